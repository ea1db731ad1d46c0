/*
 * Slides a lesson's splash in beside the dashboard's page and out again, and keeps the scene that
 * is loaded behind it. `state` decides which calls have an effect: `Open` leads through
 * `SlidingIn` to `Open`, `Close` through `SlidingOut` to `Closed`. What was started for the lesson
 * ends as soon as closing begins, while the splash itself is destroyed only in `Clear`, after the
 * slide.
 */
#include "dashboard/shared/LessonSplashPresenter.h"

#include "engine/draw/Group.h"
#include "engine/scene/Stage.h"
#include "lesson/screens/ScreenLessonStartBase.h"
#include "ui/UIExtensions.h"
#include "ui/controls/IconButtonBase.h"

namespace Tavro::UI {

static constexpr float dimmed = 0.6f;

void LessonSplashPresenter::OnCreated() {
    pageGroup = page->GetOrAdd<Engine::Group>();
    night = art->Get("night");
    DrawAhead(node.stage, night, night->Size());
}

void LessonSplashPresenter::Open(Handle<ScreenLessonStartBase> newSplash, ScreenSkeleton::Style skeleton,
                                 BoundAction<> onBack) {
    // Has to come before the new state is set, because `Clear` puts the page back to 0 and leaves
    // the state at `Closed`.
    CloseAtOnce();
    state = State::SlidingIn;
    start.Begin();
    // The page takes no taps from here until `Clear` gives them back.
    pageGroup->blocksTouches = false;

    splash = newSplash;
    splash->ShowSkeleton(skeleton);
    splash->node.SetParent(node, Node::Keep::Layout);
    // With a width of 400 the splash goes from 400 to 0 and the page from 0 to -400. The dimmer is
    // placed at -400, one width to the left.
    float width = node.rect.Width();
    splash->node.rect.SetX(width);
    Engine::Group& dimmer = splash->BgDimmer();
    dimmer.node.SetActive(true);
    dimmer.node.rect.SetX(-width);
    dimmer.SetAlpha(0);

    Sequence in = Slide(0, -width);
    in.Join(DOFade(dimmer, dimmed, animationParams->slidingScreenDuration));
    slide = Play(in.OnComplete([this] {
        state = State::Open;
        Reveal();
    }));
    AddBackButton(skeleton == ScreenSkeleton::Style::Lesson ? Colours::white : Colours::ink,
                  std::move(onBack));
}

void LessonSplashPresenter::AddBackButton(Colour colour, BoundAction<> onBack) {
    auto& button = Build(splash->node)
                       .At(4, 50, Space::touch, Space::touch, Hold::Top)
                       .Named("Back")
                       .Add<IconButtonBase>(IconButtonStyle{.icon = Icons::back,
                                                            .iconColour = colour,
                                                            .press = IconButtonStyle::Press::NoPlate,
                                                            .plate = false});
    button.SetData({.onPointerClicked = std::move(onBack)});
    backButton = button.node;
}

void LessonSplashPresenter::Fill(const std::function<void()>& fill) {
    // During the slide out the splash still exists, but its lesson has been given up.
    if (!splash || state == State::SlidingOut) return;
    if (backButton) backButton->Destroy();
    fill();
    Reveal();
}

// Called after the fill and after the slide in, as either may come last. The skeleton goes with
// the later of the two: content that arrives during the slide stays covered until `state` is
// `Open`.
void LessonSplashPresenter::Reveal() {
    if (state == State::Open && splash && splash->IsReady()) splash->HideSkeleton();
}

void LessonSplashPresenter::ShutOff() {
    if (splash) splash->node.GetOrAdd<Engine::Group>().blocksTouches = false;
}

void LessonSplashPresenter::Close() {
    // A second call must not start the slide out afresh. `CloseAtOnce` does go on in `SlidingOut`,
    // and cuts the slide short.
    if (state == State::Closed || state == State::SlidingOut) return;
    state = State::SlidingOut;
    GiveUp();
    ShutOff();
    splash->BgDimmer().SetAlpha(0);
    slide = Play(Slide(node.rect.Width(), 0).OnComplete([this] { Clear(); }));
}

void LessonSplashPresenter::CloseAtOnce() {
    if (state == State::Closed) return;
    GiveUp();
    Clear();
}

// Leaves `state` and the splash as they are, so `Close` still works afterwards.
void LessonSplashPresenter::GiveUp() {
    start.End();
    UnloadLesson();
}

void LessonSplashPresenter::Clear() {
    // `CloseAtOnce` may come in the middle of a slide, which would otherwise go on moving the
    // page.
    slide = Tween();
    if (splash) splash->node.Destroy();
    page->rect.SetX(0);
    pageGroup->blocksTouches = true;
    state = State::Closed;
}

// Both moves share one duration and one curve, so page and splash stay a full width apart all the
// way, even if `Close` turns them round half way.
Sequence LessonSplashPresenter::Slide(float splashX, float pageX) {
    float seconds = animationParams->slidingScreenDuration;
    Easing curve = animationParams->slidingScreenOutCurve;
    Sequence both;
    both.Append(DOMoveX(splash->node, splashX, seconds).Ease(curve));
    both.Join(DOMoveX(*page, pageX, seconds).Ease(curve));
    return both;
}

// ---- The lesson behind it

Routine LessonSplashPresenter::Load(Scene scene) {
    auto loaded = co_await scenes->Load(Name(scene));
    if (loaded) lesson = *loaded;
}

/// Once the learner is in the lesson, the scene is theirs.
void LessonSplashPresenter::UnloadLesson() {
    // The handle is emptied below in either case, so a second call does nothing.
    if (lesson && scenes->Active().Get() != lesson) scenes->Unload(*lesson);
    lesson = nullptr;
}

} // namespace Tavro::UI
