#include "SectionWorld.h"

#include "exercises/Writings.h"
#include "exercises/writing/ScreenExerciseNlpWriting.h"
#include "ui/controls/SpinningRing.h"

using namespace Tavro;
using namespace Tavro::UI;
using testing::ElementsAre;
using testing::IsEmpty;

namespace {

/// Also where it is partly off the screen.
std::optional<float> PlaceOf(TestStage& stage, std::string_view text) {
    for (auto& thing : stage.Things())
        if (thing.text == text) return thing.node->rect.ToCanvas({}).x;
    return {};
}

bool Spins(SectionWorld& world) {
    return !world.Root().GetInChildren<SpinningRing>().empty();
}

TEST(Section, LeadsFromLessonToLessonAndBackToTheTest) {
    SectionWorld world;
    world.Enter(1);
    for (auto* word : {"a", "b", "c", "d"})
        world.items.push_back(world.Item(word));
    auto endsAfter = [&](size_t items) { world.items.insert(world.items.begin() + long(items), "null"); };
    endsAfter(2);
    endsAfter(4);
    world.StartLesson();
    world.TapAll({"right", "right"});
    EXPECT_TRUE(world.Sees("page 41")) << world.Describe();
    world.TapAll({"I knew that"});
    EXPECT_TRUE(world.Sees("word c")) << world.Describe();
    world.TapAll({"wrong", "It was hard"});
    EXPECT_TRUE(world.Sees("word d")) << world.Describe();
    world.TapAll({"right", "It suits me", "Go on"});
    world.Advance(1);
    EXPECT_TRUE(world.Sees("the test")) << world.Describe();

    EXPECT_THAT(world.StartedLessons(), ElementsAre(101, 102, 701));
    EXPECT_THAT(world.Events(),
                ElementsAre("SubsectionStart 101", "SubsectionFeedback 101", "SubsectionStart 102",
                            "SectionDone 102", "SubsectionFeedback 102", "SubsectionStart 701",
                            "SectionDone 701", "SubsectionFeedback 701"));
    auto& state = *world.Test().State();
    EXPECT_EQ(state.step, 2);
    EXPECT_EQ(state.testIndex, 0);
}

// ---- Movement

TEST(Section, PagesAndLessonsSlideInFromTheRight) {
    SectionWorld world;
    world.Enter(1);
    world.items = {world.Item("a"), "null", world.Item("b")};
    world.StartLesson();
    auto slides = [&](const char* leaving, const char* coming, const char* picture) {
        ASSERT_TRUE(world.AdvanceUntil([&] { return PlaceOf(world, coming).has_value(); }))
            << world.Describe();
        world.Advance(0.03f);
        EXPECT_NEAR(*PlaceOf(world, coming) - PlaceOf(world, leaving).value_or(0), 375, 1);
        world.Shot(picture);
        for (auto& thing : world.Things())
            if (thing.text == "right" || thing.Name() == "Back") world.TapAt(thing.box.Centre());
        world.Advance(1);
        EXPECT_FALSE(world.Sees(leaving));
    };
    world.Tap("right");
    slides("word a", "page 41", "section-page-comes.png");
    EXPECT_THAT(world.StartedLessons(), ElementsAre(101)) << "no touch counted";
    world.Tap("I knew that");
    slides("page 41", "word b", "section-lesson-comes.png");
    EXPECT_THAT(world.sent, ElementsAre("a Correct"));
    world.Tap("right");
    world.Advance(1);
    EXPECT_TRUE(world.Sees("page 41"));
}

// ---- The next lesson is late, or never comes

TEST(Section, ALateLessonIsWaitedForWhereTheLearnerCanLeave) {
    for (bool leaves : {false, true}) {
        SectionWorld world;
        world.Enter(1);
        world.items = {world.Item("a"), "null", world.Item("b")};
        world.StartLesson();
        world.TapAll({"right"});
        world.device.http.Next("/start-exercise", {.status = 200, .body = R"({"sessionId":"s"})"}, 4);
        world.Tap("I knew that");
        world.Advance(0.8f);
        EXPECT_TRUE(world.Sees("page 41") && !Spins(world)) << world.Describe();
        world.Advance(0.7f);
        EXPECT_TRUE(!world.Sees("page 41") && Spins(world)) << world.Describe();
        world.Shot("section-lesson-late.png");
        if (leaves) world.Tap("Back");
        world.Advance(4);
        EXPECT_TRUE(world.Sees(leaves ? "the test" : "word b") && !Spins(world)) << world.Describe();
    }
}

struct Failure {
    const char* what;
    int startStatus;
    const char* item;
    const char* leadsTo;
};

TEST(Section, ALessonThatFailsBehindAPageLeadsBackByOnePopup) {
    const Failure cases[] = {
        {"no session", 500, "", "the test"},
        {"no learner", 401, "", "the signup"},
        {"nothing to study", 204, "", "the test"},
        {"no item", 200, "null", "the test"},
        {"an item that can't be shown", 200, R"({"hologram":{"id":"h"}})", "the test"},
    };
    for (auto& c : cases) {
        SCOPED_TRACE(c.what);
        SectionWorld world;
        world.Enter(6);
        world.items = {world.Item("a"), "null", c.item};
        world.StartLesson();
        if (c.startStatus != 200)
            for (int i = 0; i < 3; ++i)
                world.device.http.Next("/start-exercise", {.status = c.startStatus, .body = "{}"});
        world.Tap("right");
        world.Advance(8);
        EXPECT_EQ(world.Sees("page 61"), c.startStatus != 401) << world.Describe();
        EXPECT_EQ(world.analytics->Count("tavro_popup"), 1);
        world.Tap("Continuar");
        world.Advance(0.15f);
        world.Shot(std::string("section-failed-") + c.leadsTo + ".png");
        world.Advance(3);
        EXPECT_TRUE(world.Sees(c.leadsTo)) << world.Describe();
        EXPECT_EQ(world.analytics->Count("tavro_popup"), 1);
        if (c.startStatus == 401) continue;
        EXPECT_FALSE(world.Sees("page 61"));
        world.items = {world.Item("b")};
        world.StartLesson();
        EXPECT_TRUE(world.Sees("word b")) << world.Describe();
        EXPECT_EQ(world.StartedLessons().back(), 602) << "the section goes on";
    }
}

TEST(Section, NobodyWaitsForALessonThatWasNotStarted) {
    SectionWorld world;
    world.Enter(1);
    world.items = {world.Item("a")};
    world.StartLesson();
    world.Test().StartingLevelDashboard()->dashboardItems[1]->testCorrectId = 43; // asks nothing
    world.TapAll({"right", "One more"});
    world.Advance(2);
    EXPECT_TRUE(world.Sees("the test")) << world.Describe();
}

// ---- Speaking

TEST(Section, SpeakingHasFourShortLessonsAndALongOne) {
    SectionWorld world;
    world.Enter(6);
    for (int i = 0; i < 5; ++i) {
        world.items.push_back(world.Item("a", world.Progress(5, 0)));
        world.items.push_back("null");
    }
    world.StartLesson();
    std::vector<float> bar;
    auto play = [&](std::initializer_list<const char*> pages) {
        bar.push_back(world.Bar());
        world.TapAll({"right"});
        world.TapAll(pages);
    };
    for (int i = 0; i < 3; ++i)
        play({"Speak on"});
    play({"It went well", "The last one"});
    play({"It suits me", "Go on"});
    world.Advance(2);
    EXPECT_TRUE(world.Sees("the test")) << world.Describe();
    EXPECT_THAT(world.StartedLessons(), ElementsAre(601, 602, 603, 604, 1201));
    EXPECT_THAT(bar, testing::Pointwise(testing::FloatNear(0.001f), {0.1f, 0.3f, 0.5f, 0.7f, 0.9f}));
}

TEST(Section, WhoClosedTheAppAfterTheShortSpeakingLessonsRepeatsTheLastOfThem) {
    SectionWorld world;
    world.Enter(6);
    world.Test().State()->speakingLessonIndex = 4; // on the page that asks about them
    world.items = {world.Item("a"), "null", world.Item("b")};
    world.StartLesson();
    world.TapAll({"right", "It went well", "The last one"});
    EXPECT_TRUE(world.Sees("word b")) << world.Describe();
    EXPECT_THAT(world.StartedLessons(), ElementsAre(604, 1201));
}

// ---- Writing

struct WritingSection : SectionWorld {
    explicit WritingSection(int version = 8, bool isDebugMode = false) : SectionWorld(NlpWritingMode()) {
        Get<BuildSettings>().isDebugMode = isDebugMode;
        Enter(4, version);
        items = {ToJson(Model::SessionItemAlternatives{.nlpWriting = Make(Weekend())}), "null"};
        StartLesson();
    }
    /// The grade comes some seconds after the text is handed in.
    void Write(double seconds) {
        Tap("Empezar a escribir");
        Advance(0.5f);
        Type(weekendText);
        auto grade = WeekendGrade();
        grade.wallOfTextCharIds = std::vector<int>();
        device.http.Next(
            "/nlp-writing",
            {.status = 200, .body = ToJson(Model::NlpWritingResponse{.grammarAndSpelling = Make(grade)})},
            seconds);
        Tap("Corregir mi texto");
    }
    bool IsGraded() { return Sees("82"); }
};

TEST(Section, AWritingExerciseGoesOnAfterItsQuestion) {
    for (double grade : {0.1, 3.}) {
        SCOPED_TRACE(grade);
        WritingSection world;
        world.Write(grade);
        world.Advance(0.1f);
        world.Shot("section-question-comes.png");
        world.Advance(1);
        ASSERT_TRUE(world.Sees("page 84")) << world.Describe();
        world.Tap("It was fine");
        world.Advance(0.1f);
        world.Shot("section-question-goes.png");
        world.Advance(7);
        EXPECT_FALSE(world.Sees("page 84"));
        world.Shot("section-writing.png");
        world.TapAll({"Ver mi nivel", "Go on"});
        world.Advance(2);
        EXPECT_TRUE(world.Sees("the test")) << world.Describe();
        EXPECT_EQ(world.Test().GetLevel(Model::SkillArea::Writing), "Basic");
        EXPECT_EQ(world.Test().State()->testIndex, 0);
    }
}

TEST(Section, BeforeVersion5WritingAsksAfterwards) {
    WritingSection world(4);
    world.Write(0.1);
    world.Advance(7);
    EXPECT_FALSE(world.Sees("page 84"));
    world.TapAll({"Continuar"});
    EXPECT_TRUE(world.Sees("page 41")) << world.Describe();
}

TEST(Section, OnlyDevelopersSkipATextAndAreAskedAllTheSame) {
    EXPECT_ANY_THROW(WritingSection().Tap("Skip"));
    WritingSection world(8, true);
    world.TapAll({"Skip"});
    EXPECT_TRUE(world.sent.empty());
    world.TapAll({"It was too much"}, 2);
    EXPECT_THAT(world.sent, ElementsAre("w Incorrect"));
    world.TapAll({"Go on"});
    world.Advance(2);
    EXPECT_TRUE(world.Sees("the test")) << world.Describe();
}

// ---- Leaving

TEST(Section, ALessonThatWasLeftGoesOn) {
    SectionWorld world;
    world.Enter(1);
    world.items = {world.Item("a"), world.Item("b")};
    world.StartLesson();
    world.TapAll({"right", "Back"});
    world.Advance(2);
    ASSERT_TRUE(world.Sees("the test")) << world.Describe();
    world.items = {world.Item("b")};
    world.StartLesson();
    auto starts = world.Sent<Model::StartExerciseRequest>("/start-exercise");
    EXPECT_TRUE(starts[0]->resetLesson && !starts[1]->resetLesson);
    world.TapAll({"right"});
    EXPECT_TRUE(world.Sees("page 41"));
    auto feedback = world.Events();
    EXPECT_THAT(feedback, ElementsAre("SubsectionStart 101", "SubsectionStart 101"));
}

TEST(Section, LeavesNothingBehind) {
    SectionWorld world;
    world.Enter(1);
    auto take = [&] {
        world.Test().State()->step = 1;
        for (int i = 0; i < 2; ++i) {
            world.items.push_back(world.Item("a"));
            world.items.push_back("null");
        }
        world.StartLesson();
        world.TapAll({"right", "I was lucky", "right", "It suits me", "Go on"});
        world.Advance(3);
        EXPECT_TRUE(world.Sees("the test")) << world.Describe();
        world.device.Forget();
        return Engine::WhatIsAlive();
    };
    take();
    auto second = take();
    for (int i = 0; i < 4; ++i)
        EXPECT_EQ(take(), second);
}

} // namespace
