/*
 * Plays lessons in which the learner talks with a bot, first one whole conversation and then what
 * can go wrong in it. Talker adds to the lesson player what a chat needs: tapping the button of a
 * certain line, waiting for the learner's turn and reading the steps that were reported.
 * RoleplayTrouble puts lessons together by queueing the sandbox's answers before the app asks for
 * them. Most of its lessons put an exercise about a cup of coffee after the talk, and seeing that
 * one proves that the lesson has gone on.
 */
#include "LessonPlayer.h"
#include "core/preferences/TutorialTracker.h"
#include "exercises/roleplay/ChatBubble.h"
#include "media/audio/SessionItemAudioController.h"
#include "model/service/LessonFeedback.h"
#include "model/service/RoleplayBot.h"
#include "model/service/RoleplayBotTranscription.h"

namespace Tavro {
namespace {

using Mode = Model::ExerciseModeType;
using testing::ElementsAre;
using testing::SizeIs;

/// "InterlocutorLine Default 2": what happened, and the number of the line unless it is the first.
std::string StepOf(const std::string& event) {
    std::string step = MemberOf(event, "eventType");
    for (auto* name :
         {"viewName", "contentType", "micResultCode", "resultCode", "listeningType", "buttonType", "index"})
        if (auto value = MemberOf(event, name); !value.empty()) step += " " + value;
    return step;
}

/// A learner who talks with bots.
struct Talker : LessonPlayer {
    using LessonPlayer::LessonPlayer;

    /// Through the intro.
    void StartTalking() {
        Tap("Ver palabras útiles");
        Tap("Empezar a conversar");
    }
    void TapOn(int line, std::string_view button) {
        // Several lines have a button of the same name, so the bubble around it has to be the
        // right one. Lines are counted from 0 over both speakers.
        for (auto& thing : Things()) {
            auto* bubble = thing.node->GetInParents<UI::ChatBubble>();
            if (bubble && bubble->Index() == line && thing.Name() == button) return Tap(*thing.node);
        }
        throw std::runtime_error("Line " + std::to_string(line) + " has no such button:\n" + Describe());
    }
    bool AwaitTurn() {
        // The red microphone can only be tapped when it is the learner's turn, so this also waits
        // out the bot's line.
        return Await([this] { return CanTap("IconButtonDragableRedMicrophone"); });
    }
    bool HearsSomebody() { return container.Get<UI::SessionItemAudioController>()->IsPlaying(); }
    /// No spinner turns and no dots hop.
    bool ComesToRest() {
        return AdvanceUntil([this] { return !stage.NeedsFrame(); });
    }
    /// The steps of the exercise that the backend has heard of last.
    std::vector<std::string> LastSteps() const {
        // Needs at least one request to /exercise, and the last of them must carry results.
        auto request = Model::FromJson<Model::ExerciseRequest>(sandbox.Requests("/exercise").back().body);
        std::vector<std::string> steps;
        for (auto& event : request->results->events)
            steps.push_back(StepOf(event.Json()));
        return steps;
    }
};

struct RoleplayJourney : testing::Test {
    Sandbox sandbox;
    Talker learner{sandbox};
};

TEST_F(RoleplayJourney, AWholeConversation) {
    learner.OpenCourse("rosa", "En la cafetería");
    learner.PlayTo(Mode::RoleplayBot, 6);
    learner.Tap("Ver palabras útiles");
    learner.Tap("bread");
    EXPECT_TRUE(learner.Sees("pan")) << learner.Describe();
    learner.TapWords("See you at seven!");
    EXPECT_TRUE(learner.WaitFor("¡Nos vemos a las siete!", 1)) << learner.Describe();
    learner.Tap("Empezar a conversar");

    learner.Tap("Hint");
    ASSERT_TRUE(learner.WaitFor("what do we need?", 2)) << learner.Describe();
    ASSERT_TRUE(learner.Speak());
    ASSERT_TRUE(learner.AwaitTurn()) << learner.Describe();
    learner.TapOn(0, "Translate");
    ASSERT_TRUE(learner.WaitFor("¡Hola! ¿Te gusta la sopa?", 2)) << learner.Describe();
    ASSERT_TRUE(learner.Speak());
    ASSERT_TRUE(learner.Speak());
    ASSERT_TRUE(learner.WaitFor("Perfect. See you tonight!")) << learner.Describe();
    ASSERT_TRUE(learner.AdvanceUntil([&] { return learner.HearsSomebody(); }, 2));
    auto feedback = sandbox.Requests("/rpb/feedback");
    ASSERT_THAT(feedback, SizeIs(1));
    EXPECT_THAT(Model::FromJson<Model::RpbFeedbackRequest>(feedback[0].body)->conversationSoFar, SizeIs(7));

    EXPECT_EQ(learner.VoicesAfter("Escuchar la conversación"), "PLPLPLP");
    learner.DragFrom({0, 0}, {0, 500});
    learner.Tap("Ver comentarios");
    learner.Tap("Reportar un error en los comentarios");
    ASSERT_TRUE(learner.WaitFor("Tomamos nota")) << learner.Describe();
    learner.Fill("¿Quieres contarnos qué salió mal?", "I said please!");
    learner.Tap("Enviar mi opinión");
    learner.Tap("Continuar");
    learner.PlayOn(Manner::Right);
    auto reports = sandbox.Requests("/feedback-lesson");
    ASSERT_THAT(reports, SizeIs(1));
    // The first line is added by the app and tells where the report was made. What the learner
    // typed follows.
    EXPECT_EQ(*Model::FromJson<Model::FeedbackLessonRequest>(reports[0].body)->feedback,
              "Inaccurate Feedback View\nI said please!");
    // Microphone steps and the bot's lines share one count, which is why their numbers alternate
    // from 1 to 6. The bot's first line is number 0 and comes without it.
    EXPECT_THAT(learner.LastSteps(),
                ElementsAre("Start", "ViewDismissed InitialIntroView", "Tooltip", "Tooltip",
                            "ViewDismissed UsefulWords", "InterlocutorLine Default", "ButtonInteraction Hint",
                            "Mic Correct 1", "InterlocutorLine Default 2", "ButtonInteraction Translation",
                            "Mic Correct 3", "InterlocutorLine Default 4", "Mic Correct 5",
                            "InterlocutorLine Default 6", "Result Correct", "ViewDismissed ChatView",
                            "Listened ListenedAll", "ButtonInteraction Feedback",
                            "ButtonInteraction ReportInaccurateFeedback", "Stop"));
}

/// Lessons that the test has put together, for what goes wrong.
struct RoleplayTrouble : RoleplayJourney {
    /// The role-play of this title.
    std::string Talk(std::string_view title = "Soup for two") {
        for (auto& exercise : sandbox.Exercises()) {
            constexpr std::string_view begin = R"({"roleplayBot":{)";
            if (!exercise.starts_with(begin) || exercise.find(title) == std::string::npos) continue;
            // The id goes in right behind the opening brace, as in {"roleplayBot":{"id":"talk 1",
            // and the count makes it new each time. So one role-play can come twice in a lesson
            // without being taken for the same exercise.
            return exercise.insert(begin.size(), R"("id":"talk )" + std::to_string(++talks) + "\",");
        }
        throw std::runtime_error("No such role-play");
    }
    void BeginLesson(const std::vector<std::string>& exercises) {
        sandbox.AnswerAsUsual();
        sandbox.Next("/start-exercise",
                     {.status = 200, .body = R"({"sessionId":"s","sessionSplash":{"new":["Soup"]}})"});
        // Answers are used up in this order, one for each request, so the exercises come as they
        // are listed.
        for (auto& exercise : exercises)
            sandbox.Next("/exercise", {.status = 200, .body = R"({"sessionItem":)" + exercise + "}"});
        learner.Begin(6);
        learner.Tap("¡Vamos!");
    }
    void BeginTalk() {
        learner.OpenCourse("rosa", "En la cafetería");
        BeginLesson({Talk(), CoffeeItem()});
        learner.StartTalking();
    }
    /// Takes the next turn; the backend writes this down.
    void Say(const std::string& heard) {
        sandbox.Next("/rpb/transcription",
                     {.status = 200,
                      .body = ToJson(Model::RpbTranscriptionResponse{.transcription = heard,
                                                                     .transcriptionBeforeAutofix = heard})});
        ASSERT_TRUE(learner.Speak()) << learner.Describe();
    }
    /// All attempts of the next request there.
    void Fail(const std::string& path) { sandbox.Next(path, {.status = 503, .times = 3}); }
    void ExpectWayOn() {
        ASSERT_TRUE(learner.Await([&] { return learner.CanTap("Continuar"); })) << learner.Describe();
        learner.Tap("Continuar");
        EXPECT_TRUE(learner.WaitFor("a cup of coffee")) << learner.Describe();
    }

private:
    int talks = 0;
};

// An empty transcription means that nothing was understood. The bot asks again after the first and
// the second, and says goodbye after the third.
TEST_F(RoleplayTrouble, WhoIsNeverHeardIsAskedTwice) {
    BeginTalk();
    for (auto* answer : {"Sorry, could you say that again?", "It's a bad connection. One more time, please.",
                         "I can't hear you well. Let's talk later!"}) {
        Say("");
        ASSERT_TRUE(learner.WaitFor(answer)) << learner.Describe();
    }
    ASSERT_TRUE(learner.WaitFor("¡No te rindas!")) << learner.Describe();
    EXPECT_TRUE(learner.ComesToRest());
    ExpectWayOn();
}

// Failures of different requests are counted together: a transcription, then the bot's line, then
// a transcription again. The second turn is transcribed well in between, and that doesn't start
// the count anew.
TEST_F(RoleplayTrouble, TheBotGivesUpWhenOneThingFailsAfterTheOther) {
    BeginTalk();
    Fail("/rpb/transcription");
    ASSERT_TRUE(learner.Speak());
    ASSERT_TRUE(learner.AwaitTurn()) << learner.Describe();
    Fail("/rpb/interlocutor-line");
    Say("Yes!");
    ASSERT_TRUE(learner.AwaitTurn()) << learner.Describe();
    Fail("/rpb/transcription");
    ASSERT_TRUE(learner.Speak());
    ASSERT_TRUE(learner.WaitFor("¡Buen esfuerzo!", 30)) << learner.Describe();
    EXPECT_TRUE(learner.ComesToRest());
    ExpectWayOn();
}

TEST_F(RoleplayTrouble, ATalkGoesOnWithoutHelp) {
    BeginTalk();
    // Only the extras fail. Transcriptions and the bot's lines still work, so the talk itself can
    // reach its end.
    for (auto* help : {"/rpb/hints", "/rpb/translation", "/rpb/feedback"})
        Fail(help);
    learner.Tap("Hint");
    ASSERT_TRUE(learner.WaitFor("Ahora no hay ideas. Inténtalo de nuevo.")) << learner.Describe();
    EXPECT_TRUE(learner.ComesToRest());
    // The hint can be asked for again, as the message promises.
    EXPECT_TRUE(learner.CanTap("Hint"));
    Say("Yes!");
    ASSERT_TRUE(learner.AwaitTurn()) << learner.Describe();
    learner.TapOn(2, "Translate");
    ASSERT_TRUE(learner.WaitFor("No pudimos traducir esta línea. Inténtalo de nuevo.")) << learner.Describe();
    EXPECT_TRUE(learner.ComesToRest());
    Say("Of course.");
    Say("Bye!");
    learner.Tap("Ver comentarios");
    ASSERT_TRUE(learner.WaitFor("Esta vez no pudimos preparar los comentarios. Disculpa la molestia."))
        << learner.Describe();
    EXPECT_FALSE(learner.Sees("Resumiendo los comentarios..."));
    EXPECT_FALSE(learner.Sees("Reportar un error en los comentarios"));
    ExpectWayOn();
}

TEST_F(RoleplayTrouble, AnAnswerThatComesAfterTheLearnerLeftIsNotHeard) {
    BeginTalk();
    // Given to the phone's network and not to the sandbox, so that the line is still on its way
    // when the learner closes the talk.
    learner.device.http.Next(
        "/rpb/interlocutor-line",
        {.status = 200,
         .body = ToJson(Model::RpbInterlocutorLineResponse{.interlocutorLineText = "Where are you?"})},
        12);
    Say("Yes!");
    learner.Tap("Back");
    learner.Tap("Cerrar la conversación");
    ASSERT_TRUE(learner.AdvanceUntil([&] { return learner.CanTap("Empezar la lección 6"); }))
        << learner.Describe();
    // The same role-play, but with a new id. Its chat must begin with the greeting and show
    // neither the learner's old line nor the late one.
    BeginLesson({Talk(), CoffeeItem()});
    learner.StartTalking();
    ASSERT_TRUE(learner.AwaitTurn()) << learner.Describe();
    // Leaves time for the late line to turn up. Checked at once, its absence would prove little.
    learner.Advance(5);
    EXPECT_TRUE(learner.Sees("Hi! Do you like soup?"));
    EXPECT_FALSE(learner.Sees("Yes!"));
    EXPECT_FALSE(learner.Sees("Where are you?"));
}

TEST_F(RoleplayTrouble, WithoutAMicrophoneTheLessonGoesOn) {
    BeginTalk();
    ASSERT_TRUE(learner.AwaitTurn());
    // The microphone goes while it is the learner's turn, after the talk has started normally.
    learner.device.microphone.devices.clear();
    ASSERT_TRUE(learner.WaitFor("No hay micrófono")) << learner.Describe();
    learner.Tap("Saltar");
    EXPECT_TRUE(learner.WaitFor("a cup of coffee")) << learner.Describe();
}

TEST_F(RoleplayTrouble, WhoRefusesTheMicrophoneCanGoOn) {
    // All three are needed for a first refusal: the permission isn't granted, the system will
    // answer no, and the app's own note about it is gone. This has to be done before the lesson
    // begins.
    learner.device.permissions.SetGranted(Engine::Permission::Microphone, false);
    learner.device.permissions.answers[Engine::Permission::Microphone] = Engine::PermissionAnswer::Denied;
    learner.device.store.Remove("micPermission");
    BeginTalk();
    ASSERT_TRUE(learner.Speak());
    learner.Tap("Continuar"); // the system asks, and the learner refuses
    // After the refusal speaking leads to another question, which is turned down in the app
    // itself.
    ASSERT_TRUE(learner.Speak());
    learner.Tap("Ahora no");
    EXPECT_TRUE(learner.ComesToRest());
    learner.Tap("Skip");
    EXPECT_TRUE(learner.WaitFor("a cup of coffee")) << learner.Describe();
}

TEST_F(RoleplayTrouble, SkippedInItsIntroItLeavesTheNextExerciseItsTopBar) {
    learner.OpenCourse("rosa", "En la cafetería");
    BeginLesson({Talk(), CoffeeItem()});
    ASSERT_TRUE(learner.WaitFor("Ver palabras útiles"));
    learner.Advance(1);
    // The intro has no way back in its top bar. Skipping it means that the chat never opens, and
    // still the next exercise must get its button.
    EXPECT_FALSE(learner.CanTap("Back"));
    learner.ExerciseShown()->SkipCorrect(); // as the automatic player does
    ASSERT_TRUE(learner.WaitFor("a cup of coffee"));
    learner.Tap("Back");
    EXPECT_TRUE(learner.WaitFor("Empezar la lección 6")) << learner.Describe();
}

TEST_F(RoleplayTrouble, TheThirdOfALessonShowsNothingOfTheFirst) {
    // Otherwise the first talk would show hints that the third doesn't, and the two descriptions
    // would differ for that reason alone.
    for (auto hint :
         {TutorialType::RoleplayBotInitialRecordTutorial, TutorialType::RoleplayBotIntroSubviewTutorial})
        learner.device.store.Set(TutorialTracker::Key(hint), true); // they come once
    learner.OpenCourse("rosa", "En la cafetería");
    // The first and the third are the same role-play under different ids, so they must look the
    // same from the intro to the first turn.
    BeginLesson({Talk(), Talk("Your questions"), Talk(), CoffeeItem()});
    // Describes the intro and the chat at its first turn, each after a pause that lets movements
    // end, and leaves the learner ready to speak.
    auto look = [&] {
        learner.WaitFor("Ver palabras útiles");
        learner.Advance(1.5f);
        std::string seen = learner.Describe();
        learner.StartTalking();
        EXPECT_TRUE(learner.AwaitTurn());
        learner.Advance(1);
        return seen + learner.Describe();
    };
    std::string first = look();
    // The first talk is left with as much behind it as possible: a hint, a line of the learner's,
    // an early end and the comments. The second is cut off after a turn that wasn't heard.
    learner.Tap("Hint");
    sandbox.Next("/rpb/interlocutor-line", {.status = 200,
                                            .body = ToJson(Model::RpbInterlocutorLineResponse{
                                                .endOfConversation = true, .interlocutorLineText = "Bye!"})});
    Say("Yes!");
    learner.Tap("Ver comentarios");
    ASSERT_TRUE(learner.WaitFor("Reportar un error en los comentarios", 10)) << learner.Describe();
    learner.Tap("Continuar");
    look();
    Say("");
    learner.ExerciseShown()->SkipCorrect();
    // Compares the whole descriptions, so anything left over from the two talks before makes them
    // differ.
    EXPECT_EQ(look(), first);
}

} // namespace
} // namespace Tavro
