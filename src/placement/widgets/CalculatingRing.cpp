#include "placement/widgets/CalculatingRing.h"

#include "core/localisation/LocalizationContext.h"
#include "engine/layout/LayoutElement.h"
#include "engine/text/Label.h"
#include "ui/widgets/AnimatedTextDots.h"

namespace Tavro::UI {

static constexpr Vec2 size{200, 200};
static constexpr float numberHeight = 48;
static constexpr Vec2 textSize{140, 40};
static constexpr float textBelowMiddle = 46;

void CalculatingRing::Look(Build b) {
    ProgressCircular::Look(b);
    node.rect.SetSize(size);
    node.Get<LayoutElement>()->SetMin(size).SetPreferred(size);
    label->SetStyle(Type::number.At(40, numberHeight).Centred());
    float aroundNumber = (size.y - numberHeight) / 2;
    label->node.rect.Fill({0, aroundNumber, 0, aroundNumber});
    Type lettering = Type::small.In(Colours::slate).Centred();
    auto& text =
        b.Pin({0.5f, 0.5f}, textSize, {0, -textBelowMiddle}).Translated(lettering, Tr("Calculating..."));
    text.node.Add<AnimatedTextDots>(AnimatedTextDots::InTurns(lettering));
    calculatingText = text.node;
}

void CalculatingRing::SetProgress(float progress) {
    ProgressCircular::SetProgress(progress);
    calculatingText->SetActive(progress < 1);
}

} // namespace Tavro::UI
