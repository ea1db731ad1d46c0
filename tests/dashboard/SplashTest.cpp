/*
 * Opens and closes a lesson splash beside a page and checks the slide, the moment the content
 * appears and what is left afterwards. Filling and sliding may finish in either order, and closing
 * may come at any stage of them. A lesson scene loaded behind the splash must go with it, unless
 * that scene has become the active one.
 */
#include "dashboard/shared/LessonSplashPresenter.h"
#include "engine/draw/Group.h"
#include "lesson/screens/ScreenLessonStartBase.h"
#include "media/testing/MediaStage.h"

#include <gtest/gtest.h>

namespace Tavro::UI {
namespace {

using State = LessonSplashPresenter::State;

class PlainSplash : public ScreenLessonStartBase {
public:
    void Show(std::string text) {
        Fill({.buttonText = std::move(text), .onClickedNext = [] {}});
    }
    // Counts how often the content is revealed, after the base class has done its part.
    void HideSkeleton() override {
        ScreenLessonStartBase::HideSkeleton();
        ++reveals;
    }
    int reveals = 0;

private:
    void LookOfContent(Build) override {}
};

struct SplashTest : testing::Test {
    SplashTest() {
        stage.Get<Scenes>().Register("ExerciseScene", [](Node&) {});
        stage.Advance();
    }
    PlainSplash& Open() {
        auto& splash = all.Add<PlainSplash>();
        presenter.Open(splash, ScreenSkeleton::Style::Lesson, {});
        return splash;
    }
    size_t Lessons() { return stage.Get<Scenes>().Loaded().size(); }

    MediaStage stage;
    // These members build on each other and are initialised in the order of their declaration: the
    // box needs the stage, the page needs the box, and the presenter needs the page.
    Build all = Build(stage.Root()).Box();
    Node& page = all.Box();
    LessonSplashPresenter& presenter = all.Target().Add<LessonSplashPresenter>(page);
};

TEST_F(SplashTest, ShowsItsContentWhenSlideAndFillingAreDoneInEitherOrder) {
    for (bool filledFirst : {true, false}) {
        auto& splash = Open();
        // Lets the slide finish first in the second round. Filling then reveals the content at
        // once, whereas in the first round it has to wait for the slide.
        if (!filledFirst) stage.Advance(0.4f);
        presenter.Fill([&] { splash.Show("Start"); });
        EXPECT_EQ(splash.reveals, filledFirst ? 0 : 1);
        stage.Advance(0.4f);
        EXPECT_EQ(splash.reveals, 1);
        EXPECT_EQ(page.rect.Position().x, -375);
    }
}

TEST_F(SplashTest, ClosingTwiceBringsThePageBackExactly) {
    // The first close comes in the middle of the slide in, the second after its end.
    for (float at : {0.1f, 0.5f}) {
        Handle<PlainSplash> splash = Open();
        stage.Advance(at);
        presenter.Close();
        stage.Advance(0.1f);
        presenter.Close();
        presenter.Fill([] { FAIL() << "the splash is on its way out"; });
        // The page lets touches through while the splash leaves and blocks them again once it is
        // closed. The further calls to Close() must disturb neither this nor the page's return to
        // exactly 0.
        EXPECT_FALSE(page.Get<Engine::Group>()->blocksTouches);
        stage.Advance(0.4f);
        presenter.Close();
        EXPECT_FALSE(splash);
        EXPECT_EQ(page.rect.Position().x, 0);
        EXPECT_TRUE(page.Get<Engine::Group>()->blocksTouches);
        EXPECT_EQ(presenter.GetState(), State::Closed);
    }
}

TEST_F(SplashTest, WhatBelongsToOneStartNeverReachesTheNext) {
    Event<> answer;
    Open();
    int heard = 0;
    // Ties the subscription to the current start. Close() ends that start, so the late answer
    // finds no listener although the presenter lives on and has opened the next splash.
    answer.Subscribe(presenter.start.life, [&] { ++heard; });
    presenter.Close();
    Handle<PlainSplash> next = Open();
    answer.Fire();
    stage.Advance(1);
    EXPECT_EQ(heard, 0);
    EXPECT_TRUE(next);
    EXPECT_EQ(page.rect.Position().x, -375);
}

TEST_F(SplashTest, TheLessonBehindItGoesWithIt) {
    // With 0 the splash closes before any time has passed for loading; with 0.2 the loading has
    // had time to proceed.
    for (float loadingFor : {0.f, 0.2f}) {
        Open();
        presenter.LoadLesson(Scene::ExerciseScene);
        if (loadingFor > 0) stage.Advance(loadingFor);
        presenter.Close();
        stage.Advance(1);
        EXPECT_EQ(Lessons(), 0);
    }
    Open();
    presenter.LoadLesson(Scene::ExerciseScene);
    stage.Advance(0.2f);
    // Once the lesson's scene is active, destroying the presenter must no longer unload it.
    stage.Get<Scenes>().SetActive(*stage.Get<Scenes>().Find("ExerciseScene"));
    all.Target().Destroy(); // the learner is in the lesson, and the dashboard goes
    stage.Advance(1);
    EXPECT_EQ(Lessons(), 1);
}

} // namespace
} // namespace Tavro::UI
