/*
 * Shows a number that grows from half size while it fades in, stays for a while and fades out. The
 * label starts transparent, so nothing is seen before the first call.
 */
#include "media/recording/CountdownDisplay.h"

#include "engine/text/Label.h"
#include "ui/UIExtensions.h"

namespace Tavro::UI {

void CountdownDisplay::Look(Build b) {
    text = b.Text(Type::number.At(40, 48).In(Colours::red.WithAlpha(0)).Centred());
}

void CountdownDisplay::DisplayNumber(int number, float fadeInDuration, float visibleInterval,
                                     float fadeOutDuration) {
    text->SetPlainText(std::to_string(number));
    text->SetAlpha(0);
    node.rect.SetScale(0.5f);
    Sequence show;
    show.Append(DOScale(node, 1, fadeInDuration).Ease(Easing::OutExpo));
    // Joined, so it runs together with the growing.
    show.Join(DOFade(*text, 1, fadeInDuration).Ease(Easing::OutExpo));
    show.Interval(visibleInterval);
    show.Append(DOFade(*text, 0, fadeOutDuration));
    Change(sequence, show);
}

} // namespace Tavro::UI
