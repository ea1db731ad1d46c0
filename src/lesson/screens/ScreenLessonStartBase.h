#pragma once

#include "lesson/ScreenLessonBase.h"
#include "lesson/screens/ScreenSkeleton.h"
#include "ui/controls/ButtonText.h"

namespace Tavro::UI {

/// What all splashes that start a lesson have in common, and all that a dashboard needs of them. It shows the
/// skeleton while the lesson loads, slides the splash in, fills it, and hides the skeleton:
///
///     splash.ShowSkeleton(ScreenSkeleton::Style::Lesson);
///     ...
///     splash.SetData({...});
///     splash.HideSkeleton();
class ScreenLessonStartBase : public ScreenLessonBase {
public:
    /// Night as large as the screen, still invisible. Whoever slides the splash in lays it over the page
    /// that goes, and fades it in.
    Engine::Group& BgDimmer() const { return *bgDimmer; }
    /// It has been filled.
    bool IsReady() const { return isReady; }

    void ShowSkeleton(ScreenSkeleton::Style style);
    virtual void HideSkeleton() { skeleton->Hide(); }
    virtual void HideContent() {}
    /// What the main button does.
    virtual void OnClickedGetStarted();

protected:
    void Look(Build b) override;
    /// All between the dimmer and the buttons.
    virtual void LookOfContent(Build b) = 0;
    /// The town by night, which fades into the page below it. Returns the picture.
    static Node& LookOfNight(Build b);

    struct Actions {
        std::string buttonText;
        std::function<void()> onClickedNext;
        std::function<void()> onClickedBack; ///< without it there is no way back
    };
    void Fill(Actions next);

    Handle<Node> bottomHolder; ///< of the button
    Handle<ButtonText> button;

private:
    Handle<Engine::Group> bgDimmer;
    Handle<Node> splash; ///< all of it but the skeleton and the way back
    Handle<ButtonBase> backButton;
    Handle<ScreenSkeleton> skeleton;
    std::function<void()> onClickedNext;
    bool isReady = false;
};

} // namespace Tavro::UI
