#pragma once

#include "engine/inject/Inject.h"
#include "engine/input/Pointer.h"
#include "ui/View.h"
#include "ui/theme/AnimationParams.h"

namespace Engine {
class Meter;
}

namespace Tavro::UI {

/// The green badge of a finished lesson: a ring that closes, a disc and a tick that is drawn.
class IconBadgeCompleteTick : public View {
public:
    /// Starts from nothing after `delay` seconds.
    void DOAnimation(float delay);

private:
    void Look(Build b) override;

    Inject<AnimationParams> animationParams;
    Handle<Meter> progressBackground;
    Handle<Engine::Group> background;
    Handle<Node> iconCompleteTickLong;
    Handle<Node> iconCompleteTickShort;
    TweenSlot sequence;
};

/// A disc for a day of the week that a tap switches on and off.
class IconBadgeToggle : public View, public PressHandler {
public:
    enum class Template {
        Letter, ///< the day's first letter on the disc
        Name    ///< its first three below
    };
    explicit IconBadgeToggle(Template kind = Template::Letter) : kind(kind) {}

    struct Data {
        std::string text;
        std::function<void(bool)> onToggle;
        bool initialState = false;
    };
    void SetData(Data next);
    /// As a tap does it.
    void Toggle(bool toggled);
    /// Tells nobody.
    void SetToggleState(bool toggled);
    bool IsToggled() const { return isToggled; }

    void OnPointerDown(Pointer&) override { isDown = true; }
    void OnPointerUp(Pointer& pointer) override;
    void OnPointerExit(Pointer&) override { isDown = false; }

private:
    void Look(Build b) override;

    Template kind;
    Handle<Label> label;
    Handle<Node> background; ///< with the check on it
    std::function<void(bool)> onToggle;
    bool isDown = false;
    bool isToggled = false;
};

/// A drawing that seals something.
class IconSeal : public View {
public:
    explicit IconSeal(const char* drawing = "seal-tick") : drawing(drawing) {}

private:
    void Look(Build b) override;
    const char* drawing;
};

} // namespace Tavro::UI
