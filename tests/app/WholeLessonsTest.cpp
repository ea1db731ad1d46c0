/*
 * Plays lessons from beginning to end and compares them with one summary per exercise, in the
 * order in which they came. The Manner given to PlayLesson decides whether the learner answers
 * rightly, makes mistakes, or puts off listening or speaking. Each test opens a course first and
 * then plays its lessons in turn. Some make it harder with failing requests, missing sounds, a
 * small screen, a clock that is moved or exercises that can't be shown. Recordings and requests
 * are checked where the summaries don't tell enough.
 */
#include "LessonPlayer.h"

namespace Tavro {
namespace {

using testing::ElementsAre;
using testing::HasSubstr;
using testing::SizeIs;

struct WholeLessons : testing::Test {
    Sandbox sandbox;
    LessonPlayer learner{sandbox};
};

TEST_F(WholeLessons, TheFirstThreeInARow) {
    learner.OpenCourse("sofia", "En la cafetería");
    // What ends as Incorrect comes again later, while NearCorrect is good enough. Of the four
    // exercises here Easy and Listening return, which makes six summaries.
    EXPECT_THAT(
        learner.PlayLesson(1, Manner::Mistaken),
        ElementsAre(
            "Easy: Incorrect Start Result Listened Stop",
            "SentenceEasy: NearCorrect [Listened] Start Tooltip Listened Result Retry Listened Result Stop",
            "Listening: Incorrect Start Listened Result Listened Stop",
            "EasyTyping: NearCorrect [Listened] (NearCorrect [Listened]) (NearCorrect) Start Tooltip "
            "Listened Result Retry Result Listened LanguageTip Stop",
            "Easy: Correct Start Result Listened Stop",
            "Listening: Correct Start Listened Result Listened Stop"));
    // A repetition needn't wait for the end: Easy returns at once, Matching and SentenceMedium
    // after the others. The first Matching has seven Results and its faultless repetition five, so
    // two tries went wrong.
    EXPECT_THAT(learner.PlayLesson(2, Manner::Mistaken),
                ElementsAre("Easy: Incorrect [Listened] Start Listened Tooltip Result Listened Stop",
                            "Easy: Correct Start Result Listened Stop",
                            "Matching: Incorrect Start Result Result Result Result Result Result Result Stop",
                            "InteractiveTip: NearCorrect Start Result Retry Listened Result Stop",
                            "SentenceMedium: Incorrect [Listened] Start Tooltip Listened Result Result "
                            "Result LanguageTip Stop",
                            "Matching: Correct Start Result Result Result Result Result Stop",
                            "SentenceMedium: Correct Start Result Result Stop"));
    // Main counts as Correct although an alternative answer was used, so it doesn't return. The
    // verdicts in parentheses belong to parts of an exercise and stand next to its overall one.
    EXPECT_THAT(
        learner.PlayLesson(3, Manner::Mistaken),
        ElementsAre(
            "Easy: Incorrect [Listened] Start Listened Result Listened Stop",
            "Matching: Incorrect Start Listened Result Listened Result Listened Result Listened "
            "Result Listened Result Stop",
            "Main: Correct [Listened] [UsedAlternative] Start Tooltip Listened Result AlternativeAnswerTip "
            "AlternativeAnswerTip Result Listened ExampleScreen Listened Stop",
            "MediumTyping: NearCorrect (NearCorrect) (NearCorrect) (NearCorrect [UsedAlternative]) "
            "Start Tooltip "
            "Result Result Result Result Stop",
            "Easy: Correct Start Result Listened Stop",
            "Matching: Correct Start Listened Result Listened Result Listened Result Stop"));
}

TEST_F(WholeLessons, ABackendThatStartsAnewAtEachAnswerLosesNone) {
    learner.OpenCourse("sofia", "En la cafetería");
    size_t exercises = 0;
    // Declared after the counter that the callback changes, and therefore destroyed before it.
    Engine::Lifetime life;
    learner.scheduler.Every(life, 0.1, [&] {
        // Goes on only when another exercise has been added since the last look, so that each gets
        // its four failures once and not every tenth of a second.
        if (learner.modes.size() <= exercises) return;
        exercises = learner.modes.size();
        for (int status : {502, 503, 504, 503}) // for four seconds
            learner.device.http.Next("/exercise", {.status = status});
    });
    // An answer that got lost or was taken for wrong would change the number: four is what this
    // lesson has without repetitions.
    EXPECT_THAT(learner.PlayLesson(1, Manner::Right), SizeIs(4));
    EXPECT_TRUE(learner.WaitFor("Empezar la lección 2"));
}

TEST_F(WholeLessons, TheLastOfACourse) {
    learner.OpenCourse("valeria", "En la cafetería");
    // Six exercises, of which all but Main are answered wrongly and return, make eleven summaries.
    // Answered rightly, ReadingComprehension has two Results instead of four and no LanguageTip.
    EXPECT_THAT(
        learner.PlayLesson(7, Manner::Mistaken),
        ElementsAre("ReadingComprehension: Incorrect Start TranscriptView TranscriptView Result Result "
                    "Result Result LanguageTip Stop",
                    "ListeningComprehension: Incorrect Start Result Result TranscriptView TranscriptView "
                    "Result Result TranscriptView TranscriptView Stop",
                    "Main: Correct [Listened] [UsedAlternative] Start Tooltip Listened Result "
                    "AlternativeAnswerTip AlternativeAnswerTip Result Listened ExampleScreen Listened Stop",
                    "NlpWriting: Incorrect Start ViewDismissed Keyboard ViewDismissed Result Stop",
                    "Easy: Incorrect Start Result Listened Stop",
                    "Listening: Incorrect Start Listened Result Listened Stop",
                    "ReadingComprehension: Correct Start TranscriptView TranscriptView Result Result Stop",
                    "ListeningComprehension: Correct Start Result Result Stop",
                    "NlpWriting: Correct Start ViewDismissed Keyboard ViewDismissed Result Stop",
                    "Easy: Correct Start Result Listened Stop",
                    "Listening: Correct Start Listened Result Listened Stop"));
}

/// Words in three rows, gaps within words, and a text of several pages.
TEST_F(WholeLessons, ALongOneOnALowPhone) {
    // Set before the course is opened, so that its screens are laid out for this size from the
    // start.
    learner.device.display.screen.Set(Engine::ScreenShape::Plain({750, 1334}));
    learner.OpenCourse("valeria", "En la estación");
    // Five exercises and three repetitions. ReadingComprehension has six Results with mistakes and
    // three without, as each question is missed once.
    EXPECT_THAT(
        learner.PlayLesson(4, Manner::Mistaken),
        ElementsAre(
            "Easy: Incorrect Start Result Listened Stop",
            "SentenceEasy: NearCorrect [Listened] Start Tooltip Listened Result Retry Listened Result Stop",
            "EasyTyping: NearCorrect [Listened] (NearCorrect [Listened]) (NearCorrect) (NearCorrect) Start "
            "Tooltip Listened Result Retry Result Listened LanguageTip Stop",
            "ReadingComprehension: Incorrect Start TranscriptView TranscriptView Result Result Result Result "
            "Result Result LanguageTip Stop",
            "Listening: Incorrect Start Listened Result Listened Stop",
            "Easy: Correct Start Result Listened Stop",
            "ReadingComprehension: Correct Start TranscriptView TranscriptView Result Result Result Stop",
            "Listening: Correct Start Listened Result Listened Stop"));
}

TEST_F(WholeLessons, WithoutASingleSound) {
    sandbox.Next("/content/sounds/", {.status = 404, .times = 1000});
    learner.OpenCourse("valeria", "En la cafetería");
    // Six, as many as the lesson has with its sounds: an exercise whose sound can't be loaded must
    // neither stall nor drop out.
    EXPECT_THAT(learner.PlayLesson(7, Manner::Right), SizeIs(6));
}

TEST_F(WholeLessons, WhoPutsOffARecordingHasNothingMoreToHear) {
    learner.OpenCourse("valeria", "En la cafetería");
    // The skipped ListeningComprehension is Incorrect but doesn't return, and Listening is left
    // out altogether, so five summaries remain of six exercises.
    EXPECT_THAT(
        learner.PlayLesson(7, Manner::NotListening),
        ElementsAre("ReadingComprehension: Correct Start TranscriptView TranscriptView Result Result Stop",
                    "ListeningComprehension: Incorrect Start Skipped Stop Stop",
                    "Main: Correct Start Tooltip Result Listened ExampleScreen Listened Stop",
                    "NlpWriting: Correct Start ViewDismissed Keyboard ViewDismissed Result Stop",
                    "Easy: Correct Start Result Listened Stop"));
    // The last request of the lesson still has to tell the backend about it.
    EXPECT_THAT(sandbox.Requests("/exercise").back().body, HasSubstr("skipSpeakingAndListening"));
}

TEST_F(WholeLessons, WhoPutsOffSoundsToMatchHasNothingMoreToHear) {
    learner.OpenCourse("sofia", "En la cafetería");
    // The first two lessons only lead to the third, so their summaries aren't looked at.
    learner.PlayLesson(1, Manner::Right);
    learner.PlayLesson(2, Manner::Right);
    // Matching is put off and doesn't return, although it ends as Incorrect. Exercises that merely
    // play a sound along the way, such as Easy and Main, stay.
    EXPECT_THAT(
        learner.PlayLesson(3, Manner::NotListening),
        ElementsAre("Easy: Correct Start Result Listened Stop", "Matching: Incorrect Start Stop Stop",
                    "Main: Correct Start Tooltip Result Listened ExampleScreen Listened Stop",
                    "MediumTyping: Correct (Correct) (Correct) (Correct) Start Tooltip Result Result Stop"));
    EXPECT_THAT(sandbox.Requests("/exercise").back().body, HasSubstr("skipSpeakingAndListening"));
}

/// How recordings are judged stands in the course.
TEST_F(WholeLessons, TheTwoOfSpeakingAndTalks) {
    learner.OpenCourse("camila", "En la cafetería");
    EXPECT_THAT(
        learner.PlayLesson(5, Manner::Mistaken),
        ElementsAre("Speaking: Correct [Listened] Start Listened Mic:Misrecognized Mic:Correct Stop",
                    "Reaction: Incorrect Start Listened Result Listened Result Listened Stop",
                    "Pronunciation: Correct [Listened] Start Listened Mic:Misrecognized PronunciationTip "
                    "Listened Listened Mic:Misrecognized PronunciationTip Mic:Correct Stop",
                    "Conversation: NearCorrect Start Result Result Result Result Stop",
                    "InteractiveTip: NearCorrect Start Result Retry Listened Result Stop",
                    "Reaction: Correct Start Listened Result Listened Result Listened Stop"));
    // Each Mic event stands for one recording: Speaking has one misrecognized and one correct,
    // which makes two of the recipe. Pronunciation has two misrecognized and one correct, which
    // makes three of the table.
    std::string recipe = "Goal 1, course 11, lesson 5, item 110501 #0, 1.4 s: Could I have the recipe?";
    std::string table = "Goal 1, course 11, lesson 5, item 110503 #0, 1.4 s: I have a {v}ery big table.";
    EXPECT_THAT(learner.Recordings(), ElementsAre(recipe, recipe, table, table, table));

    learner.Advance(3);
    bool wasMisunderstood = false;
    learner.beforeTouch = [&] {
        // The line may be gone again by the end of the lesson, so it is looked for before the
        // touches, and |= keeps a find.
        wasMisunderstood |= learner.Sees("Sorry, I didn't get that. Let's cook anyway!");
    };
    EXPECT_THAT(
        learner.PlayLesson(6, Manner::Mistaken),
        ElementsAre(
            "Easy: Incorrect Start Result Listened Stop",
            "RecitedConversation: Correct [Listened] Start Tooltip Listened Tooltip "
            "Mic:Misrecognized Mic:Correct Stop",
            "ReactBySpeaking: NearCorrect Start Tooltip MicDetailed MicDetailed MicDetailed Result Stop",
            "RoleplayBot: Correct Start ViewDismissed ViewDismissed InterlocutorLine ButtonInteraction "
            "Mic:Correct InterlocutorLine Mic:Correct InterlocutorLine Mic:Correct InterlocutorLine Result "
            "ViewDismissed Stop",
            "Easy: Correct Start Result Listened Stop"));
    EXPECT_TRUE(wasMisunderstood);
    // The misunderstood line is recorded twice under the same number, and only the count of
    // failures before it grows from 0 to 1. The list holds neither the recordings of the lesson
    // before nor the three spoken lines of RoleplayBot.
    std::string help = "Goal 1, course 11, lesson 6, item 110603 #1 after ";
    // The second line is right, so that nobody asks again.
    EXPECT_THAT(
        learner.Recordings(),
        ElementsAre("Goal 1, course 11, lesson 6, item 110602 #1, 1.4 s: Yes, I'm very hungry.",
                    "Goal 1, course 11, lesson 6, item 110602 #3, 1.4 s: Good idea! I can cut the onions.",
                    "Goal 1, course 11, lesson 6, item 110603 #0 after 0, 1.4 s: Yes, please. Thank you!",
                    help + "0, 1.4 s: Can I help?", help + "1, 1.4 s: Can I help?"));
}

TEST_F(WholeLessons, WhoCantSpeakHasNothingToSayForAnHour) {
    // Summaries begin with the name of the mode, so comparing the beginning is enough.
    // ReactBySpeaking and RoleplayBot aren't among the modes looked for.
    auto hasToSpeak = [](const std::vector<std::string>& lesson) {
        return std::ranges::any_of(lesson, [](auto& exercise) {
            return exercise.starts_with("Speaking") || exercise.starts_with("Pronunciation") ||
                   exercise.starts_with("RecitedConversation");
        });
    };
    learner.OpenCourse("camila", "En la cafetería");
    auto lesson = learner.PlayLesson(5, Manner::NotSpeaking);
    // Here the learner says that they can't speak. The exercise itself is then taken out, since
    // only what follows has to be free of speaking.
    EXPECT_EQ(lesson[0], "Speaking: Incorrect Start Stop");
    lesson.erase(lesson.begin());
    EXPECT_FALSE(hasToSpeak(lesson));
    learner.Advance(3);
    // Fifty minutes are still within the hour. Lesson 6 has a RecitedConversation when played
    // otherwise, so its absence comes from the pause.
    learner.device.clock.Advance(50 * 60);
    EXPECT_FALSE(hasToSpeak(learner.PlayLesson(6, Manner::Right)));
    learner.Advance(3);
    // Ten more minutes complete the hour: 3000 and 600 seconds make 3600. Speaking has to return
    // after that.
    learner.device.clock.Advance(10 * 60);
    learner.Tap("En la estación");
    EXPECT_TRUE(hasToSpeak(learner.PlayLesson(1, Manner::Right)));
}

/// What a role-play can't be without.
const std::string emptyTalk =
    R"(,"headerImage":{},"title":{"text":""},"userInstruction":{"text":""},"exampleConversation":[],)"
    R"("level":"basic","interlocutorIdentity":"","interlocutorVoiceName":"","interlocutorImage":{},)"
    R"("words":[],"phrases":[],"errorCases":[],"giveUpLine":{"text":"","audio":{}})";

/// Exercises that can't be shown: one of a mode that this app has never heard of, and an empty one of each.
TEST_F(WholeLessons, AnUnfitExerciseLeadsBackToTheDashboard) {
    learner.OpenCourse("lucia", "En la cafetería");
    // Starts with the unknown mode; the loop adds one item for each mode that can be answered.
    std::vector<std::string> unfit = {R"({"crossword":{"id":"m","words":["soup"]}})"};
    for (auto mode : AnsweredModes()) {
        std::string name = Name(mode);
        // Keys in the JSON begin with a small letter, so NlpWriting becomes nlpWriting.
        name[0] = char(std::tolower(name[0]));
        // Yields, for example, {"nlpWriting":{"id":"m","speakingItemId":1,"steps":[]}}. The
        // addition for a role-play begins with a comma and closes nothing, so that it fits before
        // the two last braces.
        unfit.push_back(R"({")" + name + R"(":{"id":"m","speakingItemId":1,"steps":[])" +
                        (mode == Model::ExerciseModeType::RoleplayBot ? emptyTalk : "") + "}}");
    }
    for (auto& item : unfit) {
        // Adds the item to each failure message, as all of them pass through the same lines.
        SCOPED_TRACE(item);
        // Replaces a single answer, and with status 200, so that the request succeeds and only its
        // content is unfit.
        sandbox.Next("/exercise", {.status = 200, .body = R"({"sessionItem":)" + item + "}"});
        learner.Tap("Empezar la lección 4");
        ASSERT_TRUE(learner.WaitFor("Algo salió mal")) << learner.Describe();
        learner.Tap("Continuar");
        // The same lesson can be started again, so nothing was counted as done. The next item
        // needs this button too, which is why a failure here ends the test.
        ASSERT_TRUE(learner.AdvanceUntil([&] { return learner.CanTap("Empezar la lección 4"); }))
            << learner.Describe();
        EXPECT_FALSE(learner.Sees("Algo salió mal"));
    }
}

} // namespace
} // namespace Tavro
