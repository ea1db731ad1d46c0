#include "LevelTestWorld.h"
#include "core/text/TextUtilities.h"

namespace Tavro {
namespace {

using namespace Model;
using enum UserLevel;
using testing::ElementsAre;

constexpr int agrees = 3;
constexpr int disagrees = -1;

// From version 4 on: a section for each skill.
struct SectionsTest : testing::Test {
    SectionsTest() {
        world.stage.device.http.otherwise = [](auto&) {
            return Engine::HttpResponse{.status = 200, .body = "{}"};
        };
    }
    void Begin(SkillArea section, const std::string& version = "4") {
        world.state->step = int(section);
        world.Enter(version);
    }
    /// Plays the next lesson as the app does, and gives its id.
    int Play(
        std::vector<float> scores, const std::function<void()>& meanwhile = [] {}) {
        auto chosen = test.ChooseLesson();
        world.Get<ExerciseState>().activeLesson.Set(chosen.lesson);
        test.LessonStarted();
        meanwhile();
        for (float score : scores)
            test.AddResult(
                Make(SessionItemResult{.resultCode = score == 1  ? SessionItemResultCode::Correct
                                                     : score > 0 ? SessionItemResultCode::NearCorrect
                                                                 : SessionItemResultCode::Incorrect}),
                score);
        end = test.FinishLesson();
        return chosen.lesson->lessonId;
    }
    void Answer(int answer) { test.HandleUserAnswer(answer, nullptr); }
    void Say(bool well) {
        auto meta =
            Make(TalpenMeta{.taggedTranscript = "", .targets = {Make(Target{.word = "", .phoneme = "th"})}});
        test.AddVokonResult(
            Make(VokonResponse{.errorClass = well ? ErrorClass::Correct : ErrorClass::MisRecognized,
                               .talpenResponse = Make(TalpenResponse{.talpenMeta = meta})}));
    }
    /// A lesson of one sentence.
    int Speak(bool well) {
        return Play({1}, [=, this] { Say(well); });
    }
    /// The app was closed: only what was saved is left.
    void Reopen() {
        world.stage.Advance(1);
        world.state = world.Saves().back();
        world.Enter(*world.state->version);
    }
    UserLevel Level(SkillArea skill) const { return *FromName<UserLevel>(test.GetLevel(skill)); }

    /// Since the last call.
    std::vector<std::string> Events() {
        world.stage.Advance(0.1f);
        std::vector<std::string> events;
        for (auto& request : world.stage.device.http.Requests())
            if (request.address.ends_with("/send-event")) {
                std::string text = *request.body;
                TextUtilities::ReplaceAll(text, "\"", "");
                events.push_back(text);
            }
        world.stage.device.http.ForgetRequests();
        return events;
    }

    LevelTestWorld world;
    StartingLevelTestStateV2& test = world.Later();
    StartingLevelTestStateV2::LessonEnd end;
};

TEST_F(SectionsTest, ShortLessonsRiseWithTheLearnerThenALongOneEndsTheSection) {
    Begin(SkillArea::Grammar);
    EXPECT_EQ(Play({1, 1, 0.5f}), 20);
    EXPECT_EQ(end.flowId, 231);
    Answer(agrees);
    EXPECT_EQ(Play({1}), 21);
    EXPECT_TRUE(test.ResetLesson());
    Answer(disagrees);
    EXPECT_EQ(Play({0, 1}), 80);
    EXPECT_EQ(end.flowId, 242);
    EXPECT_FALSE(test.IsSectionDone());
    Answer(disagrees);
    EXPECT_TRUE(test.IsSectionDone());
    EXPECT_EQ(Level(SkillArea::Grammar), Basic);
    EXPECT_EQ(test.GetShortTitle(), "FAMILIAR_RULE_3");
}

TEST_F(SectionsTest, TheEndOfASectionIsOneSave) {
    Begin(SkillArea::Grammar);
    Play({0});
    Answer(agrees);
    Play({1});
    Answer(agrees);
    world.stage.Advance(1);
    size_t before = world.Saves().size();
    test.IncreaseStep();
    test.ClearIndices();
    world.stage.Advance(1);
    auto saves = world.Saves();
    ASSERT_EQ(saves.size(), before + 1);
    EXPECT_EQ(saves.back()->step, 3);
    EXPECT_EQ(saves.back()->testIndex, 0);
    EXPECT_EQ(saves.back()->viewId, -1);
}

TEST_F(SectionsTest, TheBackendHearsHowEachLessonWent) {
    Begin(SkillArea::Vocabulary);
    test.skipCount = 1;
    Play({1, 0.5f, 0, 1});
    Answer(agrees);
    Play({1});
    Answer(disagrees);
    EXPECT_THAT(Events(),
                ElementsAre("{eventType:SLTSubsectionStart,sltSubsectionStart:{initialLevel:basic,"
                            "skillArea:Vocabulary,sltVersion:4,lessonId:10,isShortSection:true}}",
                            "{eventType:SLTSectionDone,sltSectionDone:{skillArea:Vocabulary,"
                            "lastTestLevel:basic,calculatedUserLevel:elementary,sltVersion:4,lessonId:10,"
                            "isShortSection:true}}",
                            "{eventType:SLTSubsectionFeedback,sltSubsectionFeedback:{testLevel:basic,"
                            "skillArea:Vocabulary,sltVersion:4,lessonId:10,itemCount:4,correctCount:2,"
                            "nearCorrectCount:1,incorrectCount:1,skipCount:1,familiarityRate:0.625,"
                            "familiarityThreshold:0.7,familiarityAgreement:1}}",
                            "{eventType:SLTSubsectionStart,sltSubsectionStart:{initialLevel:basic,"
                            "skillArea:Vocabulary,sltVersion:4,lessonId:70,isShortSection:false}}",
                            "{eventType:SLTSectionDone,sltSectionDone:{skillArea:Vocabulary,"
                            "lastTestLevel:basic,calculatedUserLevel:basic,sltVersion:4,lessonId:70,"
                            "isShortSection:false}}",
                            "{eventType:SLTSubsectionFeedback,sltSubsectionFeedback:{testLevel:basic,"
                            "skillArea:Vocabulary,sltVersion:4,lessonId:70,itemCount:1,correctCount:1,"
                            "familiarityRate:1.0,familiarityThreshold:0.7,familiarityResult:1}}"));
}

TEST_F(SectionsTest, TheBoundariesHaveTheirOwnPages) {
    world.state->initialLevel = Advanced;
    Begin(SkillArea::Listening);
    EXPECT_EQ(Play({1}), 53);
    Answer(agrees);
    EXPECT_EQ(test.State()->nextFlowId, 533);
    EXPECT_EQ(Level(SkillArea::Listening), Advanced);
    EXPECT_EQ(Play({1}), 113);
    EXPECT_EQ(end.flowId, 541);
    Answer(agrees);
    EXPECT_EQ(test.State()->nextFlowId, 0);
    EXPECT_EQ(Level(SkillArea::Listening), Upperintermediate);
}

TEST_F(SectionsTest, SpeakingHasFourShortLessonsAndFollowsFromOtherSkills) {
    world.state->initialLevel = Intermediate;
    Begin(SkillArea::Speaking);
    for (int lesson = 0; lesson < 4; ++lesson) {
        EXPECT_EQ(Play({0}), 60 + lesson);
        EXPECT_EQ(end.flowId, 51 + lesson);
        EXPECT_EQ(end.startsNext, lesson < 3);
    }
    Answer(agrees);
    EXPECT_TRUE(test.IsOnLongTestSection());
    EXPECT_EQ(Play({0}), 121);
    EXPECT_EQ(end.flowId, 642);
    EXPECT_EQ(Level(SkillArea::Speaking), Intermediate);
    Answer(agrees);
    EXPECT_TRUE(test.IsSectionDone());
}

TEST_F(SectionsTest, LaterWritingIsOneLongLesson) {
    world.state->initialLevel = Intermediate;
    Begin(SkillArea::Writing, "5");
    for (int starts : {1, 2}) {
        EXPECT_EQ(test.ChooseLesson().lesson->lessonId, 101) << starts;
        EXPECT_FALSE(test.IsShortTest());
    }
    test.HandleUserAnswerFromJsonIds(false);
    end = test.FinishLesson(); // nothing written: no score
    EXPECT_EQ(end.flowId, 442);
    EXPECT_EQ(Level(SkillArea::Writing), Intermediate);

    test.AddResult(Make(SessionItemResult{}), 0);
    test.FinishLesson();
    EXPECT_EQ(Level(SkillArea::Writing), Basic);
}

TEST_F(SectionsTest, WhoClosedTheAppOnASectionsLastPageGoesOnWithTheNext) {
    world.state->testIndex = 2;
    for (SkillArea section : {SkillArea::Reading, SkillArea::Speaking}) {
        Begin(section);
        EXPECT_EQ(test.State()->step, int(section) + 1);
        EXPECT_TRUE(test.IsShortTest());
        EXPECT_EQ(test.State()->levelFound, section == SkillArea::Speaking);
        EXPECT_EQ(test.TakeResumePoint()->page, -1);
        EXPECT_FALSE(test.TakeResumePoint()) << "for whoever comes from a lesson";
    }
}

TEST_F(SectionsTest, ALessonThatBeginsAnewForgetsWhatWasSaidInIt) {
    constexpr bool well = true, badly = false;
    Begin(SkillArea::Speaking);
    for (int lesson = 0; lesson < 3; ++lesson)
        Speak(well);
    Speak(badly);
    Reopen(); // on the question that follows it
    EXPECT_EQ(Speak(well), 63);
    Answer(agrees);

    Say(badly);
    test.AddResult(Make(SessionItemResult{}), 0);
    test.UpdateFlowId(36); // back on the dashboard, the learner is about to go on with it
    Reopen();
    Speak(badly);
    EXPECT_EQ(test.GetPhonemesEvaluation("th"), "improvement areas detected");
    Reopen();
    Speak(well);
    EXPECT_EQ(test.GetPhonemesEvaluation("th"), "good pronunciation");
    Answer(agrees);
    EXPECT_EQ(test.State()->vokonResults.size(), 5u);
}

TEST_F(SectionsTest, TheTestEndsOnceWithItsOverallLevel) {
    Begin(SkillArea::Speaking, "5");
    test.IncreaseStep();
    EXPECT_EQ(test.GetOverallLevel(), "Basic");
    EXPECT_TRUE(test.State()->levelFound);
    EXPECT_THAT(Events(),
                ElementsAre("{eventType:SLTDone,sltDone:{userLevel:basic,sltVersion:5,levelPoints:4}}"));
    test.IncreaseStep(); // the flow that shows the programme ends in the same way
    EXPECT_EQ(test.State()->step, 7);
    EXPECT_TRUE(Events().empty());
}

TEST_F(SectionsTest, WhatTheBackendMakesOfTheTestReachesOnlyItsLearner) {
    constexpr auto weeks = R"({"totalPracticeWeekCount":24,"resultLevels":[{"level":"intermediate"}]})";
    Begin(SkillArea::Vocabulary);
    world.Answer("/slt-state", 200, weeks);
    test.UpdateFlowId(1);
    world.stage.Advance(0.1f);
    EXPECT_EQ(test.State()->totalPracticeWeekCount, 24);
    test.UpdateFlowId(2);
    world.stage.Advance(0.1f);
    EXPECT_EQ(test.State()->resultLevels[0]->level, Intermediate); // an answer without keeps them

    world.Answer("/slt-state", 200, weeks, 1);
    test.UpdateFlowId(3);
    world.stage.Advance(0.5f);
    world.Get<LoginState>().SetResponse(Make(LoginResponse{.user = Make(User{.firstName = "Diego"})}));
    world.stage.Advance(1);
    EXPECT_EQ(test.State()->totalPracticeWeekCount, 0);
}

TEST_F(SectionsTest, NothingCrashesWhenTheBackendSendsLittle) {
    world.dashboard->dashboardItems = {};
    world.goal->courses = {};
    world.thresholds = nullptr;
    Begin(SkillArea::Vocabulary);
    EXPECT_FALSE(test.ChooseLesson().lesson);
    EXPECT_EQ(test.FinishLesson().flowId, 0);
    Answer(agrees);
    EXPECT_TRUE(test.GetCurrentUserLevels()->vocabulary->userLevel);

    world.Get<AuthenticateUser>().LogOut();
    world.state = nullptr;
    auto response = Make(SLTDashboardResponse{});
    test.SetResponse(response);
    EXPECT_FALSE(test.ChooseLesson().lesson);
    Answer(agrees);
    test.IncreaseStep();
    EXPECT_TRUE(test.State()->levelFound); // with nothing to do, the learner isn't kept here
}

} // namespace
} // namespace Tavro
