#include "placement/widgets/LogoProgressAnimationController.h"

#include "engine/draw/Group.h"
#include "engine/draw/Picture.h"
#include "engine/layout/LayoutElement.h"

#include <cmath>

namespace Tavro::UI {

static constexpr float fromIconToTextLogoDuration = 1;

static constexpr Vec2 nameSize{150, 50};
static constexpr Vec2 markOfName{0.155f, 0.518f}; ///< its middle, in shares
static constexpr float markScale = 0.554f;        ///< against the one on the icon

// From the upper left corner.
static constexpr float iconTop = 12;
static constexpr Vec2 markOnIcon{Space::textWidth / 2, -iconTop - LogoPercentageAndFill::iconSize / 2};
static constexpr Vec2 markAtTop{nameSize.x * markOfName.x, -nameSize.y*(1 - markOfName.y)};

void LogoProgressAnimationController::Look(Build b) {
    name = b.Pin({0, 1}, nameSize).Art("wordmark");
    name->node.rect.SetPivot(markOfName);
    logoFill = b.Pin({0, 1}, {LogoPercentageAndFill::iconSize, LogoPercentageAndFill::iconSize})
                   .Add<LogoPercentageAndFill>();
    logoFill->node.rect.SetPivot({0.5f, 0.5f});
    number = logoFill->node.Add<Engine::Group>();
    TakeRoom(iconTop + LogoPercentageAndFill::height);
    Turn(0);
}

void LogoProgressAnimationController::TakeRoom(float height) {
    Vec2 size{Space::textWidth, height};
    node.rect.SetSize(size);
    node.GetOrAdd<LayoutElement>().SetMin(size).SetPreferred(size).SetFlexible({0, 0});
}

void LogoProgressAnimationController::SetData(std::function<void()> onComplete) {
    TakeRoom(iconTop + LogoPercentageAndFill::height);
    Turn(0);
    logoFill->SetPercentageAndFill(0);
    Sequence whole;
    whole.Append(To(*logoFill, &LogoPercentageAndFill::GetPercentage,
                    &LogoPercentageAndFill::SetPercentageAndFill, 1, from0to100Duration)
                     .Ease(Easing::Linear));
    whole.Append(To(*this, &LogoProgressAnimationController::Turned, &LogoProgressAnimationController::Turn,
                    1, fromIconToTextLogoDuration)
                     .Ease(Easing::InOutCubic));
    movement = Play(whole.OnComplete(std::move(onComplete)));
}

void LogoProgressAnimationController::MarkAsDone() {
    movement = Tween();
    TakeRoom(nameSize.y);
    logoFill->SetPercentageAndFill(1);
    Turn(1);
}

/// The mark on the icon lies on the one in the name all the way.
void LogoProgressAnimationController::Turn(float share) {
    turned = share;
    Vec2 mark = markOnIcon + (markAtTop - markOnIcon) * share;
    float scale = std::lerp(1.f, markScale, share);
    logoFill->node.rect.SetPosition(mark);
    logoFill->node.rect.SetScale(scale);
    name->node.rect.SetPosition(mark);
    name->node.rect.SetScale(scale / markScale);
    name->SetAlpha(share);
    number->SetAlpha(1 - share);
    if (titleGroup) titleGroup->SetAlpha(1 - share);
}

} // namespace Tavro::UI
