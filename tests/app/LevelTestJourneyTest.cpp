/*
 * Takes the level test from its first page to the dashboard, by hand or with the automatic player,
 * and checks the way, what is saved and what the backend is told. `LevelTestTaker` answers by
 * itself and notes each page and exercise in `way`, so a test mostly says how far to go and
 * compares the list. `Events` and `Places` turn the sandbox's requests into short texts for
 * comparing. The later tests break the way off, by closing the app, by a link or by refused
 * requests, and check where it goes on.
 */
#include "LevelTestTaker.h"
#include "devtools/player/DebugAutoPlayer.h"
#include "model/service/BackendEvents.h"

namespace Tavro {
namespace {

using namespace Model;
using testing::ElementsAre;
using testing::IsEmpty;

std::string Join(const std::vector<std::string>& words) {
    std::string line;
    for (auto& word : words)
        line += (line.empty() ? "" : " ") + word;
    return line;
}

/// What the backend was told, a line for each section.
std::vector<std::string> Events(const Sandbox& sandbox) {
    std::vector<std::string> sections;
    std::string feedback; // is sent together with the end of a section, and either may come first
    // Needs a line to add to, so the start of a section has to come before its other events.
    auto add = [&](const std::string& event) { sections.back() += ", " + event; };
    auto addFeedback = [&] {
        if (!feedback.empty()) add(std::exchange(feedback, ""));
    };
    Opt<SkillArea> skill;
    for (auto& request : sandbox.Requests("/send-event")) {
        auto event = FromJson<SendEventRequest>(request.body);
        if (auto& start = event->sltSubsectionStart) {
            // A second start closes the lesson before it, so its feedback is written now. At the
            // very first start there is no line yet to write it to.
            if (!sections.empty()) addFeedback();
            std::string lesson = Name(*start->initialLevel) + (start->isShortSection ? "" : " long");
            // `exchange` stores the new skill and gives the old one. At first there is none, so a
            // new line begins; a second lesson of the same skill goes on in its line: "Vocabulary:
            // Basic, -> Elementary, 0/2, Basic long".
            if (std::exchange(skill, start->skillArea) == start->skillArea)
                add(lesson);
            else
                sections.push_back(Name(*start->skillArea) + ": " + lesson);
        }
        // Kept back until the next start or the end of the test. So "-> Elementary" stands before
        // "0/2" whichever of the two was sent first.
        if (auto& said = event->sltSubsectionFeedback)
            feedback = std::to_string(said->correctCount) + "/" + std::to_string(said->itemCount);
        if (auto& section = event->sltSectionDone) add("-> " + Name(*section->calculatedUserLevel));
        if (auto& test = event->sltDone) {
            // No start follows the last section, so its feedback has to be written here, before
            // the line with the result.
            addFeedback();
            sections.push_back(Name(*test->userLevel) + " by " + std::to_string(test->levelPoints));
        }
    }
    return sections;
}

/// Each new place that was saved: "1.0" is the first section's short part.
std::vector<std::string> Places(const Sandbox& sandbox) {
    std::vector<std::string> places;
    for (auto& request : sandbox.Requests("/slt-state")) {
        auto state = FromJson<StartingLevelState>(request.body);
        std::string place = std::to_string(state->step) + "." + std::to_string(state->testIndex) +
                            (state->completed ? " completed" : "");
        // Only a repetition right after the same place is dropped. "7.0" and "7.0 completed" are
        // different places, and going back to an earlier one would show.
        if (places.empty() || places.back() != place) places.push_back(place);
    }
    return places;
}

struct LevelTestJourney : testing::Test {
    /// The phone is switched off and, some time later, on again.
    void Reopen() {
        // The new one copies from the old one, which therefore has to exist until the copy is
        // complete. Its `way` starts empty, so tests compare only what comes after reopening.
        auto later = std::make_unique<LevelTestTaker>(*taker);
        taker = std::move(later);
    }
    /// Fails until the app gives up.
    void Refuse(const std::string& path, int status = 500) {
        sandbox.Next(path, {.status = status, .times = everyAttempt});
    }
    bool InTest() { return taker->ActiveScene() == Scene::StartingLevelSceneV2; }
    void WayGoesOn(const std::vector<std::string>& expected) {
        // Compares just the next steps: it stops as soon as there are as many as expected and says
        // nothing of what follows.
        taker->way.clear();
        taker->TakeUntil([&] { return taker->way.size() >= expected.size(); });
        EXPECT_EQ(taker->way, expected);
    }

    // Declared before `taker`, which is built from it and has to be destroyed first.
    Sandbox sandbox;
    std::unique_ptr<LevelTestTaker> taker = std::make_unique<LevelTestTaker>(sandbox);
};

// ---- The whole way

constexpr auto skillsRight =
    "1 2 Cómo funciona 15 16 17 "
    "Vocabulario 31 Easy EasyTyping 41 Easy EasyTyping 41 Easy EasyTyping 41 Easy EasyTyping 41 "
    "43 Matching SentenceMedium 45 51 "
    "Gramática 32 SentenceMedium EasyTyping 41 SentenceMedium EasyTyping 41 SentenceMedium EasyTyping 41 "
    "SentenceMedium EasyTyping 41 43 SentenceEasy Main 45 51 "
    "Lectura 33 ReadingComprehension 41 ReadingComprehension 41 ReadingComprehension 41 "
    "ReadingComprehension 41 43 ReadingComprehension 47 52 53 "
    "Escritura 34 NlpWriting 84 51 "
    "Escucha 35 Listening Listening 41 Listening Listening 41 Listening Listening 41 "
    "Listening Listening 41 43 ListeningComprehension Listening 45 51 "
    "Habla 36 Pronunciation 61 Pronunciation 62 Pronunciation 63 Pronunciation 64 65 "
    "Pronunciation Speaking 66 68 programme 90 92 94 95 96";
// Differs from the way with right answers after the first short lesson: 42 comes in place of 41
// and leads straight to the section's last lesson, which ends with 46 or 48 instead of 45 or 47.
// Writing is the same in both, speaking has its four short lessons in both and differs only in 67
// for 66, and 95 is missing at the end.
constexpr auto skillsWrong =
    "1 2 Cómo funciona 15 16 17 Vocabulario 31 Easy EasyTyping 42 Matching SentenceEasy 46 51 "
    "Gramática 32 SentenceMedium EasyTyping 42 SentenceEasy Main 46 51 "
    "Lectura 33 ReadingComprehension 42 ReadingComprehension 48 52 53 "
    "Escritura 34 NlpWriting 84 51 "
    "Escucha 35 Listening Listening 42 ListeningComprehension Listening 46 51 "
    "Habla 36 Pronunciation 61 Pronunciation 62 Pronunciation 63 Pronunciation 64 65 "
    "Pronunciation Speaking 67 68 programme 90 92 94 96";

TEST(LevelTestJourneys, LeadEveryVersionToTheDashboardOfItsLevel) {
    constexpr auto highGoal = "Inglés para el trabajo", lowGoal = "Inglés para viajar";
    constexpr auto laterDashboard = "Tu primera semana";
    // Version 4 also has short lessons for writing, and asks for no opinion meanwhile.
    std::string version4 = skillsWrong;
    // 13 is the length of "NlpWriting 84". If that text were no longer in the way, `replace` would
    // throw, since `find` would give no valid position.
    version4.replace(version4.find("NlpWriting 84"), 13, "NlpWriting 42 NlpWriting 46");
    struct Case {
        const char* learner;
        bool right;
        std::string way;
        UserLevel level;
        const char* dashboard;
    };
    for (auto& [learner, right, way, level, dashboard] : std::vector<Case>{
             {"carmen", true,
              "1 Primera lección Matching SentenceMedium 21 Segunda lección Easy SentenceMedium 22 30 "
              "programme 40 41 44 45 46",
              UserLevel::Upperintermediate, highGoal},
             {"bruno", false,
              "1 Primera lección Matching SentenceMedium 21 Segunda lección Easy SentenceMedium 22 "
              "Tercera lección Easy SentenceEasy 23 30 programme 40 41 44 46",
              UserLevel::Beginner, lowGoal},
             {"julia", false, version4, UserLevel::Beginner, lowGoal},
             {"pablo", true, skillsRight, UserLevel::Upperintermediate, laterDashboard},
             {"nora", true, skillsRight, UserLevel::Upperintermediate, highGoal},
             {"hugo", false, skillsWrong, UserLevel::Beginner, laterDashboard}}) {
        SCOPED_TRACE(learner);
        // A new sandbox for each learner, so neither saved places nor queued answers pass from one
        // case to the next.
        Sandbox sandbox;
        LevelTestTaker taker(sandbox);
        taker.answersRight = right;
        taker.Begin(learner);
        // Up to version 3 the last answer says that it was hard; later the first one agrees with the result.
        bool choosesLast = !right && std::string_view(learner) == "bruno";
        if (choosesLast) taker.option = 2;
        taker.TakeAll();
        EXPECT_EQ(Join(taker.way), way);
        EXPECT_EQ(taker.Test().State()->userLevel, level);
        EXPECT_TRUE(taker.WaitFor(dashboard)) << taker.Describe();
        EXPECT_THAT(taker.Errors(), IsEmpty());
    }
}

TEST_F(LevelTestJourney, TellsTheBackendOfEachStep) {
    taker->answersRight = false;
    taker->Begin("hugo");
    taker->TakeAll();
    // Sections 1 to 6 each have the places 0, 1 and 2. The last place is saved twice, and only the
    // second save says that the test is completed.
    EXPECT_EQ(Join(Places(sandbox)), "-1.0 0.0 1.0 1.1 1.2 2.0 2.1 2.2 3.0 3.1 3.2 4.0 4.1 4.2 5.0 5.1 5.2 "
                                     "6.0 6.1 6.2 7.0 7.0 completed");
    // With wrong answers each section has one short and one long lesson, except for two. Writing
    // has only the long one. Speaking has four short ones, and the first three bring feedback but
    // no level, so "->" first appears with the fourth.
    EXPECT_THAT(Events(sandbox),
                ElementsAre("Vocabulary: Basic, -> Elementary, 0/2, Basic long, -> Elementary, 0/2",
                            "Grammar: Basic, -> Elementary, 0/2, Basic long, -> Elementary, 0/2",
                            "Reading: Basic, -> Elementary, 0/1, Basic long, -> Elementary, 0/1",
                            "Writing: Basic long, -> Basic, 0/1",
                            "Listening: Basic, -> Elementary, 0/2, Basic long, -> Elementary, 0/2",
                            "Speaking: Basic, 0/1, Basic, 0/1, Basic, 0/1, Basic, -> Basic, 0/1, "
                            "Basic long, -> Elementary, 0/2",
                            "Beginner by 0"));
}

/// By the automatic player, which doesn't wait anywhere.
struct PlayedLevelTest : LevelTestJourney {
    void Begin(const std::string& learnerKey) {
        // The kind of build is set before the app opens, and the player is taken from the
        // container after that. `Play` uses `player`, so `Begin` has to come first.
        taker->Build(debugBuild);
        taker->Begin(learnerKey);
        player = taker->container.Get<UI::DebugAutoPlayer>();
        taker->Preferences().autoPlayExerciseSkipTime.Set(0);
        taker->Preferences().autoPlayDashboardSkipTime.Set(0);
    }
    void Play(bool on) {
        taker->Preferences().autoPlayExercises.Set(on);
        // The callback counts how often the player stopped by itself. Tests that reach the
        // dashboard expect none.
        player->SetAutoplayState([this] { ++stops; });
    }
    bool Reaches(Scene scene) {
        return taker->AdvanceUntil([&] { return taker->ActiveScene() == scene; }, 400);
    }

    std::shared_ptr<UI::DebugAutoPlayer> player;
    int stops = 0;
};

TEST_F(PlayedLevelTest, TheFirstVersion) {
    Begin("carmen");
    Play(true);
    EXPECT_TRUE(Reaches(Scene::DashboardScene)) << taker->Describe();
    EXPECT_EQ(stops, 0);
}

TEST_F(PlayedLevelTest, SwitchedOnBetweenTwoLessonsAndOnTheNextDashboard) {
    taker->answersRight = false;
    Begin("hugo");
    // Up to this page the taker answers, wrongly, and from here on the player takes over in the
    // middle of a section.
    taker->TakeUntilPage(42);
    Play(true);
    EXPECT_TRUE(Reaches(Scene::PersonalizedDashboardScene)) << taker->Describe();
    EXPECT_EQ(stops, 0);

    Play(false);
    taker->Advance(10);
    auto lessons = [this] { return sandbox.Requests("/start-exercise").size(); };
    // The requests of the test itself are still in the list, so only growth shows that the player
    // has begun a lesson from the dashboard.
    size_t before = lessons();
    Play(true);
    EXPECT_TRUE(taker->AdvanceUntil([&] { return lessons() > before; }, 30)) << taker->Describe();
}

TEST_F(LevelTestJourney, ItsFirstPageSlidesIn) {
    taker->LogIn("pablo");
    auto buttonX = [&] {
        for (auto& thing : taker->Things())
            if (thing.text == "Empezar") return thing.box.x;
        // Without a button the first check passes and the second fails, so the slide counts only
        // if the button is really there.
        return 375.f;
    };
    ASSERT_TRUE(taker->AdvanceUntil([&] { return taker->FlowIsOpen(); }));
    EXPECT_GT(buttonX(), 0);
    taker->Advance(1);
    EXPECT_LT(buttonX(), -100);
}

// ---- With interruptions

TEST_F(LevelTestJourney, GoesOnWhereTheAppWasClosed) {
    taker->answersRight = false;
    taker->Begin("hugo");

    taker->TakeUntilPage(31); // before a lesson
    Reopen();
    // Closed on the page before the lesson, the app comes back with the title of the section and
    // the same page.
    WayGoesOn({"Vocabulario", "31", "Easy"});
    Reopen(); // in the middle of it
    // The lesson that was broken off begins again with its first exercise. Nothing of its "Easy"
    // is kept.
    WayGoesOn({"Vocabulario", "31", "Easy", "EasyTyping", "42", "Matching", "SentenceEasy", "46"});
    taker->TakeUntilPage(51); // that the section is done
    Reopen();
    // Once page 51 was shown the section counts as done, so the next one follows.
    WayGoesOn({"Gramática", "32", "SentenceMedium"});

    taker->TakeUntilPage(92); // at the end
    Reopen();
    taker->option = 1; // no reminders
    taker->TakeAll();
    EXPECT_EQ(Join(taker->way), "92 94 96");
    Reopen();
    EXPECT_TRUE(taker->WaitFor("Tu primera semana")) << "The test comes again";
}

TEST_F(LevelTestJourney, GoesOnWithTheQuestionAfterALesson) {
    taker->Begin("carmen");
    taker->TakeUntilPage(22);
    Reopen();
    taker->TakeUntilPage(45); // that the advanced skip a part of the programme
    // 22 is shown again although it was already reached. The lesson before it is not repeated.
    EXPECT_EQ(Join(taker->way), "22 30 programme 40 41 44");
    Reopen();
    taker->TakeAll();
    EXPECT_EQ(Join(taker->way), "45 46");
}

/// Also when the saves are slow.
TEST_F(LevelTestJourney, ALessonThatWasInterruptedComesAgain) {
    taker->Begin("carmen");
    taker->TakeUntilPage(1);
    // Set only after page 1, so it meets the saves made during the lessons.
    taker->HoldUp("/slt-state", 3, 1000);
    taker->TakeUntil([this] { return !taker->way.empty() && taker->way.back() == "Segunda lección"; });
    taker->Advance(10);
    // Reopens while the second lesson is under way. Its title has to come back, and not the first
    // lesson or the question after the second.
    Reopen();
    WayGoesOn({"Segunda lección", "Easy"});
}

/// On a page between two lessons. Theirs comes, or the learner's own anew.
TEST_F(LevelTestJourney, GoesToWhomALinkSignsIn) {
    for (auto* learner : {"pablo", "hugo"}) {
        taker = std::make_unique<LevelTestTaker>(sandbox);
        taker->Begin("hugo");
        taker->TakeUntilPage(41);
        taker->device.links.opened.Fire(taker->ResetLinkOf(learner));
        // Time to sign in. `WayGoesOn` then clears the way, so page 41 of the interrupted test
        // doesn't count.
        taker->Advance(5);
        if (std::string_view(learner) == "pablo")
            WayGoesOn({"1", "2", "Cómo funciona"});
        else
            WayGoesOn({"Vocabulario", "31", "Easy"});
    }
}

// ---- With failures

TEST_F(LevelTestJourney, ALessonThatDoesntStartCanBeTriedAgain) {
    taker->answersRight = false;
    taker->Begin("hugo");
    taker->TakeUntilPage(31);
    Refuse("/start-exercise");
    taker->TakeUntil([this] { return taker->Sees("Algo falló"); });
    taker->Tap("Aceptar");
    WayGoesOn({"Vocabulario", "31", "Easy", "EasyTyping"});

    taker->TakeUntilPage(42);
    Refuse("/start-exercise"); // of the next one within the section
    taker->TakeUntil([this] { return taker->Sees("Algo salió mal"); });
    taker->Tap("Continuar");
    // The short lesson is not taken again. After the title and page 31 it goes on with the long
    // one, whose start had failed.
    WayGoesOn({"Vocabulario", "31", "Matching", "SentenceEasy", "46", "51", "Gramática"});
}

TEST_F(LevelTestJourney, EndsWithTheSession) {
    taker->Begin("hugo");
    taker->TakeUntilPage(31);
    // Twice as many refusals as `Refuse` queues, so a second round of attempts is refused too and
    // the app has to end the session.
    sandbox.Next("/start-exercise", {.status = 401, .times = 2 * everyAttempt});
    taker->TakeUntil([this] { return taker->ActiveScene() == Scene::SignupScene; });
    taker->Advance(1);
    EXPECT_FALSE(taker->FlowIsOpen());
}

TEST_F(LevelTestJourney, CanBeFinishedThoughNothingIsSaved) {
    taker->Begin("carmen");
    // Enough refusals for the whole test. The notice is accepted once, and the way must then lead
    // to the end.
    sandbox.Next("/slt-state", {.status = 500, .times = 1000});
    taker->TakeUntil([this] { return taker->Sees("Algo falló"); });
    taker->Tap("Aceptar");
    taker->TakeAll();
    // With her answers saved, carmen gets "Inglés para el trabajo", as the next test shows. Here
    // the backend never received a state, and the dashboard is the one for travelling.
    EXPECT_TRUE(taker->WaitFor("Inglés para viajar"));
}

TEST_F(LevelTestJourney, AsksForTheNewDashboardAgain) {
    taker->Begin("carmen");
    taker->TakeUntilPage(46);
    // Set on the last page, so that it meets the request for the new dashboard. The refusals are
    // used up when "Aceptar" is tapped, and the next request succeeds.
    Refuse("/dashboard");
    taker->TakeUntil([this] { return taker->Sees("Algo falló"); });
    EXPECT_THAT(taker->Errors(), testing::Contains(testing::HasSubstr("dashboard:classicDashboard")));
    taker->Tap("Aceptar");
    taker->TakeAll();
    EXPECT_TRUE(taker->WaitFor("Inglés para el trabajo"));
}

} // namespace
} // namespace Tavro
