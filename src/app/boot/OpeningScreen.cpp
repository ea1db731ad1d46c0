/*
 * Draws the opening page and plays its animation, in which the two halves of the logo slide
 * together and the wordmark then fades in. Look places everything at its final position and keeps
 * handles to the moving parts. PlayMeeting starts from those positions, on the first frame and
 * again at a click on the button.
 */
#include "app/boot/OpeningScreen.h"

#include "core/localisation/LocalizationContext.h"
#include "engine/draw/Picture.h"
#include "engine/scene/Stage.h"
#include "ui/UIExtensions.h"
#include "ui/controls/ButtonText.h"

namespace Tavro::UI {

void OpeningScreen::Look(Build b) {
    b.Plate(Plate::page);
    b.At(57.5f, 210, 260, 260).Disc(Colours::air);
    left = b.At(107.5f, 260, 160, 160).Art("logo-left").node;
    right = b.At(107.5f, 260, 160, 160).Art("logo-right").node;
    wordmark = b.At(135.5f, 636, 104, 34, Hold::Bottom).Art("wordmark");

    auto texts = node.stage.container.Get<LocalizationContext>();
    auto& start = b.At(32, 700, 311, 52, Hold::Bottom).Add<ButtonText>(ButtonType::Primary);
    start.SetData({.text = texts->GetString("Get started"), .onPointerClicked = [this] { PlayMeeting(); }});
}

void OpeningScreen::PlayMeeting() {
    // Ends a run that is still going, so that both halves are at home. Otherwise the position read
    // below would be one on the way, and the logo would end up in the wrong place.
    meeting->Complete();
    auto comeFrom = [](Node& half, float way) {
        float home = half.rect.Position().x;
        half.rect.SetX(home + way);
        return DOMoveX(half, home, 0.4f).Ease(Easing::OutBack);
    };
    wordmark->SetAlpha(0);
    Sequence together;
    // The halves move at the same time for 0.4 and the wordmark follows for 0.3, so 0.7 in all.
    together.Append(comeFrom(*left, -70)).Join(comeFrom(*right, 70)).Append(DOFade(*wordmark, 1, 0.3f));
    meeting = Play(together);
}

} // namespace Tavro::UI
