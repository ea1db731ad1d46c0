#pragma once

#include "core/util/BoundAction.h"
#include "core/util/Scene.h"
#include "engine/inject/Inject.h"
#include "engine/scene/Scenes.h"
#include "lesson/screens/ScreenSkeleton.h"
#include "ui/screens/ScreenRun.h"
#include "ui/theme/AnimationParams.h"
#include "ui/theme/Art.h"

namespace Engine {
class Group;
}

namespace Tavro::UI {

class ScreenLessonStartBase;

/// Brings a lesson's splash over a dashboard while the lesson starts, and takes it away again. Stands in the
/// node that holds the dashboard's page; the splash comes beside the page, which gives way to it.
///
///     splash->Open(screenLessonFactory->Create(*content), ScreenSkeleton::Style::Lesson, goBack);
///     answer.Subscribe(splash->start.life, ...);
///     co_await splash->LoadLesson(Scene::ExerciseScene);
///
/// Whatever is started for the lesson belongs to `start`, which ends when the splash is closed: a late answer
/// never reaches the next splash.
class LessonSplashPresenter : public Component {
public:
    enum class State { Closed, SlidingIn, Open, SlidingOut };

    explicit LessonSplashPresenter(Node& page) : page(page) {}

    /// With its skeleton and a way back. A splash that is still there goes at once.
    void Open(Handle<ScreenLessonStartBase> newSplash, ScreenSkeleton::Style skeleton, BoundAction<> onBack);
    /// `fill` gives the splash its content, which is shown once the slide has ended, too.
    void Fill(const std::function<void()>& fill);
    /// What it shows can't be tapped any more.
    void ShutOff();
    /// Any number of times, in any state. Destroys the splash once it is out.
    void Close();
    void CloseAtOnce();
    /// Ends what was started for the lesson. The splash stays, for whoever takes the whole page away.
    void GiveUp();

    /// Makes the lesson's scene behind the splash. Closing takes it away again.
    Routine LoadLesson(Scene scene) { return start.Keep(Load(scene)); }

    State GetState() const { return state; }
    const Handle<ScreenLessonStartBase>& Splash() const { return splash; }

    ScreenRun start;

private:
    void OnCreated() override;
    void OnDestroyed() override { UnloadLesson(); }
    Routine Load(Scene scene);
    void AddBackButton(Colour colour, BoundAction<> onBack);
    Sequence Slide(float splashX, float pageX);
    void Reveal();
    void Clear();
    void UnloadLesson();

    Inject<AnimationParams> animationParams;
    Inject<Scenes> scenes;
    Inject<Art> art;
    ImageRef night; ///< the splashes' drawing, kept so that none of them begins with a slow frame
    Handle<Node> page;
    Handle<Engine::Group> pageGroup;
    Handle<ScreenLessonStartBase> splash;
    Handle<Node> backButton; ///< until the splash has its own
    Handle<Node> lesson;     ///< the scene behind the splash
    TweenSlot slide;
    State state = State::Closed;
};

} // namespace Tavro::UI
