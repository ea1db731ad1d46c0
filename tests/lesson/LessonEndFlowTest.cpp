/*
 * Plays one-item lessons against the scripted backend and checks what follows the last answer: the
 * end page, the question about difficulty or the stars, the requests these send and the way back
 * to a dashboard. The fixture owns the LessonWorld and offers the steps as helpers. The rating
 * preference and the kind of dashboard are set before PlayLesson, which fills the session state,
 * starts the scene and answers the item. Time is simulated, so nothing moves on until a helper
 * advances it.
 */
#include "LessonWorld.h"

#include "core/preferences/UserPreferences.h"
#include "model/service/PersonalizedDashboard.h"
#include "model/service/SignIn.h"
#include "model/service/User.h"
#include "session/state/DashboardState.h"
#include "session/state/LoginState.h"
#include "session/state/PersonalizedDashboardState.h"

using namespace Tavro;
using namespace Tavro::UI;
using testing::AllOf;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;

class LessonEndFlowTest : public testing::Test {
protected:
    // Without this default the star page could come up in tests that expect another one.
    LessonEndFlowTest() { SetRating(false); }

    // A stored 4 brings the star page after the lesson and a 0 keeps it away.
    void SetRating(bool due) { Preference<int>(world.Get<Store>(), "KeyShowRatingScreen").Set(due ? 4 : 0); }
    /// With the dashboard as it was when the lesson began.
    void PlayLesson(int number, const std::string& item = LessonWorld::Item("a")) {
        auto& state = world.Get<ExerciseState>();
        // The goal holds the played course 11 and then course 12, so there is one to go on with
        // when 11 is completed.
        auto goal = Make(Model::Goal{.id = 1, .courses = {{world.course, next}}});
        world.Get<DashboardState>().SetResponse(
            Make(Model::DashboardResponse{.goals = {{goal}}, .selectedCourseId = 11, .selectedGoalId = 1}));
        // Numbers count from 1: 2 picks lessons[1], whose id is 1102. This replaces the first
        // lesson set by LessonWorld and has to happen before Start.
        state.activeLesson.Set(world.course->lessons[number - 1]);
        // With a single item the next request finds the queue empty and gets a null item, which
        // ends the lesson.
        world.items = {item};
        world.Start();
        Tap("right");
    }
    void SwitchPersonalizedDashboard(bool on) {
        auto dashboard = Make(Model::UserFeaturesPersonalizedDashboard{.version = "2", .on = on});
        world.Get<LoginState>().SetResponse(Make(Model::LoginResponse{
            .token = "t", .features = Make(Model::UserFeatures{.personalizedDashboard = dashboard})}));
    }
    // The time after the tap lets its effect show: PlainExercise hands in its result 0.1 s after
    // the button. Ways that end on the dashboard need about 4 seconds.
    void Tap(const char* what, float seconds = 1) {
        world.Tap(what);
        world.Advance(seconds);
    }
    // Matches the end of the address and keeps the order of sending. The body is dereferenced, so
    // the path must be one whose requests carry a body.
    std::vector<std::string> Sent(std::string_view path) {
        std::vector<std::string> bodies;
        for (auto& request : world.device.http.Requests())
            if (request.address.ends_with(path)) bodies.push_back(*request.body);
        return bodies;
    }

    // The stars are the touchable things named "Box", taken in the order in which Things() lists
    // them, so a count of 1 means the first. With fewer stars on the page than asked for, at()
    // throws instead of tapping somewhere else.
    void GiveStars(int count) {
        std::vector<Rect> stars;
        for (auto& thing : world.Things())
            if (thing.touchable && thing.Name() == "Box") stars.push_back(thing.box);
        world.TapAt(stars.at(size_t(count - 1)).Centre());
        world.Advance(1);
    }

    LessonWorld world;
    Model::Ref<Model::Course> next =
        Make(Model::Course{.id = 12, .lessons = {{Make(Model::Lesson{.lessonId = 1201})}}});
};

TEST_F(LessonEndFlowTest, AsksBeginnersForTheDifficulty) {
    PlayLesson(1);
    Tap("Continuar");
    Tap("A mi nivel");
    EXPECT_THAT(Sent("/difficulty-lesson"), ElementsAre(HasSubstr(R"("difficulty":3)")));
    // One second after the choice the answer has been sent, but the page still stands.
    EXPECT_FALSE(world.Sees("the dashboard"));
    world.Advance(4);
    EXPECT_TRUE(world.Sees("the dashboard")) << world.Describe();
}

TEST_F(LessonEndFlowTest, FewStarsLeadToATextBox) {
    SetRating(true);
    PlayLesson(2);
    Tap("Continuar");
    GiveStars(4);
    Tap("Enviar mi opinión");
    EXPECT_TRUE(world.Sees("Cuéntanos más")) << world.Describe();
    // Four stars open the text box first. The rating goes out when the box is left, even though
    // nothing was written.
    EXPECT_THAT(Sent("/feedback-lesson"), IsEmpty());
    Tap("Exit", 4);
    EXPECT_THAT(Sent("/feedback-lesson"), ElementsAre(HasSubstr(R"("rating":4)")));
    EXPECT_TRUE(world.Sees("the dashboard")) << world.Describe();
}

TEST_F(LessonEndFlowTest, WhatIsBeingSentIsSentAgainAfterAPause) {
    SetRating(true);
    PlayLesson(2);
    Tap("Continuar");
    GiveStars(5);
    // The first answer takes 8 seconds, so it is still under way when the focus goes and comes
    // back. The repeated request gets the backend's usual quick answer.
    world.device.http.Next("/feedback-lesson", {.status = 200, .body = "{}"}, 8);
    Tap("Enviar mi opinión", 0.5f);
    // Focus that was not lost must not count as a return, so there is still one request.
    world.stage.SetFocus(true); // it was here all the time
    world.Advance(0.5f);
    EXPECT_EQ(Sent("/feedback-lesson").size(), 1);
    world.stage.SetFocus(false);
    world.Advance(1);
    world.stage.SetFocus(true);
    world.Advance(1);
    auto sent = Sent("/feedback-lesson");
    ASSERT_EQ(sent.size(), 2);
    // The repetition carries the same body, not a new rating.
    EXPECT_EQ(sent[0], sent[1]);

    world.stage.SetFocus(false);
    world.stage.SetFocus(true);
    world.Advance(1);
    EXPECT_EQ(Sent("/feedback-lesson").size(), 2); // it has an answer
}

TEST_F(LessonEndFlowTest, FeedbackIsAboutTheLessonJustPlayed) {
    // With lessons 1 and 2 done, playing the third completes course 11. The active course then
    // moves on to 12 before the stars are given, yet the feedback must still name 11 and 1103.
    for (int i : {0, 1})
        world.course->lessons[i]->status = Model::LessonStatus::Completed;
    SetRating(true);
    PlayLesson(3);
    EXPECT_TRUE(world.Sees("Travel")) << world.Describe();
    Tap("Continuar");
    EXPECT_EQ(world.Get<ExerciseState>().activeCourse.Get()->id, 12);
    GiveStars(2);
    Tap("Enviar mi opinión");
    Tap("Exit", 4);
    EXPECT_THAT(Sent("/feedback-lesson"),
                ElementsAre(AllOf(HasSubstr(R"("course":11)"), HasSubstr(R"("lesson":1103)"))));
}

TEST_F(LessonEndFlowTest, AReportOnPronunciationComesFirst) {
    // The backend's follow-up to a correct answer is an end report instead of a next item. Mastery
    // rises in it from 1/4 to 3/4.
    auto item = LessonWorld::Item("a", R"(,"followingItems":[{"result":"Correct","endReport":)"
                                       R"({"initialPronunciationMastery":{"numerator":1,"denominator":4},)"
                                       R"("pronunciationMastery":{"numerator":3,"denominator":4}}}])");
    PlayLesson(2, item);
    // The report may take a while to bring up its button, so the test waits for it for at most 20
    // seconds.
    ASSERT_TRUE(world.AdvanceUntil([&] { return world.Sees("Continuar"); }, 20)) << world.Describe();
    EXPECT_TRUE(world.Sees("Tu pronunciación"));
    world.Advance(1);
    Tap("Continuar");
    EXPECT_TRUE(world.Sees("¡Lección 2 completada!")) << world.Describe();
}

TEST_F(LessonEndFlowTest, IsThatOfTheDashboardOnWhichTheLessonBegan) {
    // Only the feature is switched on. PersonalizedDashboardState has no response, and PlayLesson
    // sets a classic one, so the end page must be the classic one too.
    SwitchPersonalizedDashboard(true); // the learner has seen the classic one so far
    PlayLesson(2);
    EXPECT_TRUE(world.Sees("¡Lección 2 completada!")) << world.Describe();
}

TEST_F(LessonEndFlowTest, OfAPracticeDay) {
    SwitchPersonalizedDashboard(true);
    // Index 2 counts from 0 and is the last of three lessons, so this one completes the day. The
    // week goes from 4/5 to 5/5 and is completed as well, which makes the two events counted
    // below.
    auto day = Make(Model::PracticeDay{.number = 1, .activeLessonIndex = 2});
    for (int i = 0; i < 3; ++i)
        day->lessons.Add(Make(Model::PersonalizedDashboardLesson{.lessonId = i}));
    auto week = Make(Model::WeeklyGoal{.progress = Make(Model::Fraction{.numerator = 4, .denominator = 5})});
    world.Get<PersonalizedDashboardState>().SetResponse(
        Make(Model::PersonalizedDashboardResponse{.practiceDay = day, .weeklyGoal = week}));
    world.Get<Scenes>().Register("PersonalizedDashboardScene",
                                 [](Node& scene) { Build(scene).Text(Type::h1, "the programme"); });

    world.Get<ExerciseState>().activeCourse.Set(Make(Model::Course{.id = 11}));
    PlayLesson(2);
    EXPECT_TRUE(world.Sees("Día de práctica 1")) << world.Describe();
    EXPECT_EQ(
        world.analytics->Count("tavro_pd_day_complete") + world.analytics->Count("tavro_pd_week_complete"), 2)
        << testing::PrintToString(world.analytics->events);
    Tap("Continuar");
    // Lesson index 2 of day 1 is still asked about its difficulty, so this choice comes before the
    // dashboard.
    Tap("Algo fácil", 6);
    EXPECT_TRUE(world.Sees("the programme")) << world.Describe();
}
