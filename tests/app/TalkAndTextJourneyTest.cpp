/*
 * Plays the speaking and writing exercises of a course through the app's screens and checks what
 * the learner sees, what was recorded and what the backend was sent. Both fixtures own a sandbox
 * and a learner built on it; one opens a course in each test, the other finds its way to an
 * interview in its constructor. A test plays up to an exercise, handles it by hand, then lets
 * PlayOn finish and looks for that exercise's summary, which gives mode, verdict and events in
 * order. Some tests let the backend refuse or vanish halfway.
 */
#include "LessonPlayer.h"
#include "model/service/WritingAnalysis.h"

namespace Tavro {
namespace {

using Mode = Model::ExerciseModeType;
using testing::Contains;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::SizeIs;
using testing::StartsWith;

struct TalkAndText : testing::Test {
    // Returns as soon as the text is submitted, without waiting for a grade, so that each test can
    // wait for success or failure itself.
    void Write() {
        learner.Tap("Empezar a escribir");
        learner.Type(text);
        learner.Tap("Corregir mi texto");
    }

    // An ampersand, brackets, an emoji, an accent and curly apostrophes have to come through
    // typing and JSON unchanged, as the request is compared with this very string.
    const std::string text =
        "Last weekend José & I was go to the market [with my sister]. We buyed fruit and "
        "flowers 😀, but it’s late, and he don’t like parties.";
    // Has to stand before the learner, which is constructed from it and destroyed before it.
    Sandbox sandbox;
    LessonPlayer learner{sandbox};
};

TEST_F(TalkAndText, ATalkWithHelpAndATextWithMistakesLeadToTheEndOfTheCourse) {
    learner.OpenCourse("rosa", "En la cafetería");
    learner.PlayTo(Mode::ReactBySpeaking, 6);
    learner.Tap("Ayuda");
    ASSERT_TRUE(learner.Sees("PALABRAS ÚTILES")) << learner.Describe();
    // The second recording is turned down and the third makes up for it. That gives three
    // MicDetailed events and the verdict NearCorrect in the summary.
    for (auto* reply : {"¡Excelente!", "Intenta de nuevo", "¡Muy bien!"}) {
        ASSERT_TRUE(learner.Speak());
        EXPECT_TRUE(learner.WaitFor(reply, 3)) << learner.Describe();
    }
    EXPECT_EQ(learner.VoicesAfter("PlayConversation"), "PLPLPLP");
    learner.Tap("Ejemplo");
    EXPECT_EQ(learner.VoicesAfter("PlayExample"), "PPPPP");
    learner.Tap("PlayExample"); // and leaves while it sounds
    EXPECT_THAT(learner.PlayOn(Manner::Right),
                Contains("ReactBySpeaking: NearCorrect Start Tooltip MicDetailed MicDetailed MicDetailed "
                         "Result Listened ViewDismissed Listened Listened Stop"));
    auto recordings = learner.Recordings();
    // Drops what was recorded on the way here. At least three entries are needed for the range to
    // be valid.
    recordings.erase(recordings.begin(), recordings.end() - 3);
    // The rejected line keeps its number: #1 is sent once after 0 failures and again after 1.
    EXPECT_THAT(
        recordings,
        ElementsAre("Goal 1, course 11, lesson 6, item 110603 #0 after 0, 1.4 s: Yes, please. Thank you!",
                    "Goal 1, course 11, lesson 6, item 110603 #1 after 0, 1.4 s: Can I help?",
                    "Goal 1, course 11, lesson 6, item 110603 #1 after 1, 1.4 s: Can I help?"));

    learner.Advance(3);
    learner.PlayTo(Mode::NlpWriting, 7);
    Write();
    ASSERT_TRUE(learner.AdvanceUntil([&] { return learner.CanTap("Continuar"); })) << learner.Describe();
    learner.Advance(3);
    learner.TapWords("buyed");
    EXPECT_TRUE(learner.WaitFor("bought?", 2)) << learner.Describe();
    // A tip replaces the one before it, so "bought?" has to be gone. The two taps are the two
    // Tooltip events at the end of the summary.
    learner.TapWords("he don’t");
    EXPECT_TRUE(learner.WaitFor("he doesn’t?", 2)) << learner.Describe();
    EXPECT_FALSE(learner.Sees("bought?"));
    EXPECT_THAT(
        learner.PlayOn(Manner::Right),
        Contains("NlpWriting: Correct Start ViewDismissed Keyboard ViewDismissed Result Tooltip Tooltip "
                 "Stop"));
    auto requests = sandbox.Requests("/nlp-writing");
    ASSERT_THAT(requests, SizeIs(1));
    // Compares the decoded text, so it doesn't matter how the JSON escapes it.
    EXPECT_EQ(*Model::FromJson<Model::NlpWritingRequest>(requests[0].body)->data->text, text);
    EXPECT_TRUE(learner.WaitFor("Curso completado")) << learner.Describe();
}

TEST_F(TalkAndText, ATextOutlivesABackendThatIsGoneWhileItIsGraded) {
    learner.OpenCourse("valeria", "En la cafetería");
    learner.PlayTo(Mode::NlpWriting, 7);
    // Must be set up before Write(), which sends the request that it waits for.
    auto death = learner.LoseBackendAt("/nlp-writing");
    Write();
    ASSERT_TRUE(learner.WaitFor("Algo falló", 60)) << learner.Describe();
    // The loss has to be complete before Start() brings the backend up again.
    death.get();
    learner.Tap("Cerrar");
    ASSERT_TRUE(learner.WaitFor(text)) << learner.Describe();

    sandbox.Start();
    // Only submits: Write() would type the text a second time. The summary has one ViewDismissed
    // more than that of an undisturbed text.
    learner.Tap("Corregir mi texto");
    EXPECT_THAT(
        learner.PlayOn(Manner::Right),
        Contains("NlpWriting: Correct Start ViewDismissed Keyboard ViewDismissed ViewDismissed Result "
                 "Stop"));
}

/// In a job interview. Grace doesn't understand the first three answers.
struct Interview : testing::Test {
    // Fatal assertions can't be used in a constructor, so the result of WaitFor is ignored and a
    // failure only shows in the test's own checks.
    Interview() {
        learner.LogIn("rosa");
        learner.WaitFor("En la cafetería");
        learner.Advance(3);
        learner.DragFrom({0, 0}, {0, 500});
        for (auto* what : {"Inglés para el trabajo", "Cambiar de objetivo", "Una entrevista"})
            learner.Tap(what);
        learner.PlayTo(Mode::ReactBySpeaking, 1);
    }
    // The advice changes with each attempt, and the third ends them. A failed ASSERT leaves only
    // this method, not the test that calls it.
    void SpeakUnclearly() {
        for (auto* advice : {"Inténtalo de nuevo. Esta vez, habla más fuerte y claro.",
                             "Habla más fuerte y claro. ¡Tú puedes!", "Buen intento, sigamos."}) {
            ASSERT_TRUE(learner.Speak()) << learner.Describe();
            ASSERT_TRUE(learner.WaitFor(advice)) << learner.Describe();
        }
    }

    Sandbox sandbox;
    LessonPlayer learner{sandbox};
};

TEST_F(Interview, WhoIsntUnderstoodThreeTimesCanGiveUp) {
    SpeakUnclearly();
    learner.Tap("Continuar");
    ASSERT_TRUE(learner.WaitFor("I work in a store.")) << learner.Describe();
    EXPECT_FALSE(learner.Sees("Tu conversación"));
    // Giving up after three attempts counts as Incorrect.
    EXPECT_THAT(learner.PlayOn(Manner::Right),
                Contains("ReactBySpeaking: Incorrect Start MicDetailed MicDetailed MicDetailed Result Stop"));
}

TEST_F(Interview, OrTryAgain) {
    SpeakUnclearly();
    learner.Tap("Intentar de nuevo");
    ASSERT_TRUE(learner.WaitFor("Di que trabajas en una tienda.")) << learner.Describe();
    ASSERT_TRUE(learner.Speak());
    ASSERT_TRUE(learner.WaitFor("Pregunta cuándo puedes empezar.")) << learner.Describe();
    ASSERT_TRUE(learner.Speak());
    // The failed attempts don't weigh on the new try, which ends as Correct.
    EXPECT_THAT(learner.PlayOn(Manner::Right), Contains(StartsWith("ReactBySpeaking: Correct")));
}

TEST_F(Interview, ARefusedRecordingIsSentAgainOrReplacedByAnother) {
    // The six refusals are shared by the first sending and the one after "Reintentar". Once six
    // requests have come in they are used up, and the next recording is accepted.
    sandbox.Next("/vokon", {.status = 503, .times = 6});
    learner.Speak();
    ASSERT_TRUE(learner.WaitFor("Algo falló", 60)) << learner.Describe();
    learner.Tap("Reintentar");
    ASSERT_TRUE(learner.AdvanceUntil([&] { return sandbox.Requests("/vokon").size() == 6; }, 60));
    // A set keeps equal sounds once, so a size of 1 means that all six requests carried the same
    // recording.
    std::set<std::string> sounds;
    for (auto& request : sandbox.Requests("/vokon"))
        sounds.insert(request.parts.at("audioSample"));
    EXPECT_THAT(sounds, SizeIs(1));

    learner.Tap("Cerrar");
    learner.Speak();
    ASSERT_TRUE(learner.WaitFor("Inténtalo de nuevo. Esta vez, habla más fuerte y claro."))
        << learner.Describe();
    EXPECT_THAT(learner.Recordings().back(), HasSubstr("#0 after 0")); // nothing was counted
}

TEST_F(Interview, WithoutAMicrophoneTheLessonGoesOn) {
    learner.device.microphone.devices.clear();
    ASSERT_TRUE(learner.WaitFor("No hay micrófono")) << learner.Describe();
    learner.Tap("Saltar");
    // Skipping for want of a microphone counts as Correct, unlike three failed attempts.
    EXPECT_THAT(learner.PlayOn(Manner::Right), Contains("ReactBySpeaking: Correct Start Skipped"));
}

} // namespace
} // namespace Tavro
