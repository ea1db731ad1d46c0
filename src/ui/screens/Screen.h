#pragma once

#include "core/analytics/NamedScreen.h"
#include "core/analytics/TavroAnalytics.h"
#include "engine/inject/Inject.h"
#include "session/state/UserInterfaceState.h"
#include "ui/View.h"

namespace Tavro::UI {

/// A page that covers the canvas. A container moves it in and out and calls its four hooks.
///
/// `Look` builds into the safe-area holder, which is as large as the screen; `Hold` keeps parts away from the
/// phone's edges. The page is white until a look says otherwise.
class Screen : public View, public NamedScreen {
public:
    /// Flows compare them to choose how a screen slides.
    enum class ScreenGroup { Start = 0, Login = 1, Questionnaire = 2, Exercise = 4 };
    ScreenGroup Group() const { return screenGroup; }

    std::string_view ClassName() const override;

    virtual void OnAnimatingIn() { TrackScreenView(); }
    /// `nameOverride` is for classes that stand for several views.
    virtual void TrackScreenView(const std::string& nameOverride = {});
    virtual void OnAnimatingOut() {}
    virtual void OnAnimatedIn() {}
    virtual void OnAnimatedOut() {}

    /// Whether it is the splash that a lesson starts with.
    virtual bool IsLessonSplash() const { return false; }

    /// Fades apart from the page behind it.
    Engine::Group& SafeArea() const { return *safeArea; }

    /// Moves a full-height picture down a little on very long screens. Each call moves it again.
    static void AdjustBackgroundPosition(Handle<Node> image);

protected:
    void OnCreated() override;
    void SetPage(const BoxStyle& style);

    Inject<TavroAnalytics> tavroAnalytics;
    Inject<UserInterfaceState> uiState;
    ScreenGroup screenGroup = ScreenGroup::Start;

private:
    Handle<Shape> page;
    Handle<Engine::Group> safeArea;
};

} // namespace Tavro::UI
