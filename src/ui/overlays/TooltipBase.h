#pragma once

#include "core/localisation/LocalizationContext.h"
#include "core/log/Logger.h"
#include "engine/scene/Factory.h"
#include "ui/View.h"
#include "ui/controls/ClickIndicator.h"
#include "ui/overlays/TooltipArrow.h"
#include "ui/screens/TavroEventSystem.h"
#include "ui/theme/AnimationParams.h"
#include "ui/widgets/RoundsInSight.h"

namespace Tavro::UI {

/// Which part of the target a tooltip points at.
enum class TooltipPivot { Center = 0, Left = 1, Right = 2, Top = 3, Bottom = 4 };
enum class TooltipAnimationType { VerticalBounce = 0, HorizontalBounce = 1 };

/// A small bubble that points at something. It never takes a touch away from what it covers.
class TooltipBase : public View {
public:
    /// How and where a tooltip comes up.
    struct Placement {
        Handle<Node> target;
        bool showPrimaryClickIndicator = false;
        bool showSecondaryClickIndicator = false;
        bool animate = false; ///< bounces until it is hidden
        TooltipPivot pivotX = TooltipPivot::Center;
        TooltipPivot pivotY = TooltipPivot::Center;
        Vec2 offset;
        bool setTargetAsParent = false;
        TooltipAnimationType animationType = TooltipAnimationType::VerticalBounce;
    };

    /// In the next frame, when the target has its place.
    void Show(Placement placement);
    virtual void Hide(bool instant = false, bool remove = false);
    /// Above all that stands beside it.
    void ReorderObjectLayering() { node.MoveToFront(); }

protected:
    explicit TooltipBase(const TooltipArrow& arrow) : arrow(arrow) {}

    void SetText(std::string markup, std::optional<int> maxWidth, bool localiseInternally);
    /// Of the bubble and its arrow.
    void SetColour(Colour colour);

    void Look(Build b) override;
    void OnResized() override;
    void OnDestroyed() override;

    virtual void DoShow(const Placement& placement);
    void StandBeside(Node& target, bool asChild);
    /// Up or down at a point. A bubble that would leave the screen moves aside, its arrow stays.
    void PointAt(Vec2 canvasPoint, Vec2 offset);
    void ShowAndAnimate(const Placement& placement);
    void FadeTo(float alpha, float delay, Easing ease);

    Inject<AnimationParams> animationParams;
    Handle<Label> text;
    Handle<Node> bubble;
    Handle<Node> arrowNode;

private:
    static constexpr Logger log = LogFactory::Create<TooltipBase>();

    void KeepOnScreen();
    void Bounce(TooltipAnimationType type);
    void ShowClickIndicator(const Placement& placement);

    Inject<LocalizationContext> localizationContext;
    Inject<TavroEventSystem> tavroEventSystem;
    Inject<Factory<ClickIndicatorPrimary>> clickIndicatorPrimaryFactory;
    Inject<Factory<ClickIndicatorSecondary>> clickIndicatorSecondaryFactory;

    TooltipArrow arrow;
    float aside = 0; ///< of the bubble, from its place over the arrow
    Handle<Engine::Group> canvasGroup;
    Handle<ClickIndicatorBase> clickIndicator;
    Routine pendingShow; ///< not a slot: it outlives this tooltip to say that it is gone
    TweenSlot appearance;
    Handle<RoundsInSight> bounceAnimation;
    int tipMaxWidth = 325;
    bool hasData = false;
};

} // namespace Tavro::UI
