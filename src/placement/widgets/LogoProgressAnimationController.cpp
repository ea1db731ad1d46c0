#include "placement/widgets/LogoProgressAnimationController.h"

#include "engine/draw/Group.h"
#include "engine/draw/Picture.h"

#include <cmath>

namespace Tavro::UI {

static constexpr float fromIconToTextLogoDuration = 1;
static constexpr float aboveMiddle = 60;

// The mark on the icon lies on the one in the name all the way.
static constexpr Vec2 nameSize{180, 60};
static constexpr Vec2 markInName{-62, 1};
static constexpr float markScale = 0.666f;

void LogoProgressAnimationController::Look(Build b) {
    node.rect.Fill();
    Build place = b.At((375 - nameSize.x) / 2, 94, nameSize.x, nameSize.y, Hold::Top).Box();
    Build moving = place.Named("Logo").Box();
    logo = moving;
    name = moving.Art("wordmark");
    logoFill = moving.Add<LogoPercentageAndFill>();
    icon = logoFill->Icon().Add<Engine::Group>();
    Turn(0);
}

void LogoProgressAnimationController::SetData(std::function<void()> onComplete) {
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
    logoFill->SetPercentageAndFill(1);
    Turn(1);
}

void LogoProgressAnimationController::Turn(float share) {
    turned = share;
    float top = logo->Parent()->rect.BoundsIn(node.rect).Centre().y;
    float middle = node.rect.Box().Centre().y + aboveMiddle;
    logo->rect.SetY((middle - top) * (1 - share));
    float markSize = std::lerp(1.f, markScale, share);
    Vec2 mark = markInName * share;
    logoFill->Icon().rect.SetPosition(mark);
    logoFill->Icon().rect.SetScale(markSize);
    float nameScale = markSize / markScale;
    name->node.rect.SetPosition(mark - markInName * nameScale);
    name->node.rect.SetScale(nameScale);
    icon->SetAlpha(1 - share);
    name->SetAlpha(share);
    logoFill->Number().SetAlpha(1 - share);
    if (titleGroup) titleGroup->SetAlpha(1 - share);
}

} // namespace Tavro::UI
