#pragma once

#include "placement/widgets/LogoPercentageAndFill.h"

namespace Tavro::UI {

/// Heads a page on which something is made: the app's icon fills, then it moves up and becomes the app's
/// name.
class LogoProgressAnimationController : public View {
public:
    explicit LogoProgressAnimationController(float from0to100Duration = 1)
        : from0to100Duration(from0to100Duration) {}

    /// Begins anew.
    void SetData(std::function<void()> onComplete);
    /// At once as it is at the end, and no higher than the name.
    void MarkAsDone();

    Handle<Engine::Group> titleGroup; ///< texts of the page that go with the number, if there are any

private:
    void Look(Build b) override;
    void TakeRoom(float height);
    float Turned() const { return turned; }
    /// From 0, the icon, to 1, the name.
    void Turn(float share);

    float from0to100Duration;
    float turned = 0;
    Handle<Picture> name;
    Handle<LogoPercentageAndFill> logoFill;
    Handle<Engine::Group> number; ///< with the icon
    TweenSlot movement;
};

} // namespace Tavro::UI
