#pragma once

#include "placement/widgets/LogoPercentageAndFill.h"

namespace Tavro::UI {

/// Covers a page on which something is made: the icon fills in its middle, then turns into the app's name at
/// the top and leaves the page to what was made.
class LogoProgressAnimationController : public View {
public:
    explicit LogoProgressAnimationController(float from0to100Duration = 1)
        : from0to100Duration(from0to100Duration) {}

    /// Begins anew.
    void SetData(std::function<void()> onComplete);
    /// At once as it is at the end.
    void MarkAsDone();

    Handle<Engine::Group> titleGroup; ///< the page's texts, if they go with the number

private:
    void Look(Build b) override;
    void OnResized() override { Turn(turned); }
    float Turned() const { return turned; }
    /// From 0, the icon in the middle, to 1, the name at the top.
    void Turn(float share);

    float from0to100Duration;
    float turned = 0;
    Handle<Node> logo;
    Handle<LogoPercentageAndFill> logoFill;
    Handle<Engine::Group> icon;
    Handle<Picture> name;
    TweenSlot movement;
};

} // namespace Tavro::UI
