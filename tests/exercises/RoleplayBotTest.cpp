/*
 * Plays whole conversations through the roleplay exercise and checks what the learner sees and
 * hears, what is logged and what result comes out. A test builds a RoleplayStage or one of the two
 * stages derived from it, queues what the bot or the server will answer, opens the item with Begin
 * or Show, and then moves on with Say, Tap and Advance. An answer has to be queued before the step
 * that asks for it. The outcome is read from event lines, results, progress texts and recorded
 * requests. Timing is mostly pinned by two checks, one shortly before the moment and one shortly
 * after.
 */
#include "Roleplays.h"
#include "engine/layout/ScrollArea.h"
#include "engine/reactive/Alive.h"
#include "ui/UIExtensions.h"

#include <gmock/gmock.h>

namespace Tavro::UI {
namespace {

using Model::SessionItemResultCode;
using testing::Contains;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;
using testing::Not;
using testing::SizeIs;

/// The lines of the bot in a result, each with its kind, and the result.
std::vector<std::string> LinesOfBot(const Model::Ref<Model::SessionItemResult>& result) {
    // Cuts the first word off, so "InterlocutorLine Default: Bye. #6" becomes "Default: Bye. #6"
    // and "Result Correct" becomes "Correct". A line without a space stays whole, because npos + 1
    // wraps to 0. The order of the events is kept, which puts the result behind the lines spoken
    // before it.
    std::vector<std::string> lines;
    for (auto& line : EventLines(result))
        if (line.starts_with("InterlocutorLine ") || line.starts_with("Result"))
            lines.push_back(line.substr(line.find(' ') + 1));
    return lines;
}

// Asks the one controller that the bot's lines, the useful sentences and the replay are all
// checked through, so true doesn't tell which of them is heard. Tests have to arrange that a
// single candidate is left.
bool IsSpeaking(RoleplayStage& stage) {
    return stage.Get<SessionItemAudioController>().IsPlaying();
}

// The reference run, with the complete log in its order. The number after # is the place of the
// line in the conversation, counted from 0; the opening line has place 0 and shows no number.
// Three answers and three replies therefore end at #6.
TEST(Roleplay, RunsFromTheFirstLineToTheEnd) {
    RoleplayStage stage;
    stage.Begin();
    for (int turn = 0; turn < 3; ++turn)
        stage.Say();
    stage.AwaitContinue();
    stage.Tap("Continuar");
    ASSERT_EQ(stage.results.size(), 1);
    EXPECT_THAT(EventLines(stage.results[0]),
                ElementsAre("Start", "ViewDismissed InitialIntroView", "ViewDismissed UsefulWords",
                            "InterlocutorLine Default: Hi! Do you like soup?", "Mic Correct: Yes, please. #1",
                            "InterlocutorLine Default: Good idea. #2", "Mic Correct: Yes, please. #3",
                            "InterlocutorLine Default: Good idea. #4", "Mic Correct: Yes, please. #5",
                            "InterlocutorLine Default: Good idea. #6", "Result Correct",
                            "ViewDismissed ChatView", "Stop"));
    // The first two answers bring 0.40 each up to 0.80. The third closes a third of the remaining
    // gap, 0.80 + 0.20 / 3 = 0.8667, which is written as 0.86, cut and not rounded. The end of the
    // talk then fills it to 1.00.
    EXPECT_THAT(stage.progress,
                ElementsAre("Correct 0.40", "Correct 0.80", "Correct 0.86", "Correct 1.00", "Correct 1.00"));
    EXPECT_FALSE(stage.offersSkip);
    // The opening line, three answers and three replies make 7, so feedback is asked for after the
    // last reply has joined the conversation.
    EXPECT_EQ(stage.Sent<Model::RpbFeedbackRequest>("rpb/feedback").at(0)->conversationSoFar.size(), 7u);
    for (auto& line : stage.device.console.Lines()) {
        EXPECT_THAT(line.text, Not(HasSubstr("Yes, please"))) << "What people say isn't for logs";
        EXPECT_THAT(line.text, Not(HasSubstr("Good idea")));
    }
}

// An animation or timer that goes on asking for frames while nothing changes would keep the screen
// drawing. The two places where a learner may linger are checked: the wait for an answer and the
// finished page, each after some time to settle.
TEST(Roleplay, RestsWhileItWaitsForTheLearner) {
    RoleplayStage stage;
    stage.Begin();
    stage.Say();
    ASSERT_TRUE(stage.AwaitTurn());
    stage.Advance(1);
    EXPECT_FALSE(stage.stage.NeedsFrame());
    stage.BotSays({.endOfConversation = true, .interlocutorLineText = "Bye."});
    stage.Say();
    stage.AwaitContinue();
    stage.Advance(3);
    EXPECT_FALSE(stage.stage.NeedsFrame());
}

// A quick reply is held back and a slow one is not delayed further. An answer that takes 0.5 s
// still appears about 4.25 s after the request, while one that takes 10 s appears about when it
// arrives.
TEST(Roleplay, TheBotThinksForAMomentAndNoLonger) {
    for (auto [delay, earliest] : {std::pair(0.5, 4.25f), std::pair(10., 10.f)}) {
        RoleplayStage stage;
        stage.Begin();
        stage.BotSays({.interlocutorLineText = "Sure."}, delay);
        stage.Say();
        // The clock starts here, when the request has gone out, and not at the end of Say.
        // Otherwise the time for writing the answer down would be counted as thinking.
        EXPECT_TRUE(stage.AdvanceUntil([&] { return stage.RequestsFor("interlocutor-line") > 0; }));
        auto isThere = [&] { return LinesOfBot(stage.Screen().Results()).back() == "Default: Sure. #2"; };
        // Together the two calls leave a window from 0.1 s before the expected moment to 0.2 s
        // after it. For the quick reply that is 4.15 to 4.45 s.
        EXPECT_FALSE(stage.AdvanceUntil(isThere, earliest - 0.1f));
        EXPECT_TRUE(stage.AdvanceUntil(isThere, 0.3f));
    }
}

/// Each turn is (h)eard, (u)nheard, (l)ost on its way, or heard by a bot that then has (n)o answer. After the
/// (e)nd the bot has enough.
struct Trouble {
    // One letter per turn, read from left to right. An "e" isn't a turn itself: it marks the turn
    // before it as the one whose reply closes the talk.
    const char* turns;
    // What LinesOfBot should return. The result code stands last if the talk ends, and is absent
    // if it goes on.
    std::vector<const char*> botAndResult;
    // The heading of the closing page, or nullptr for a talk that is still open after the last
    // turn.
    const char* title;
};

// Failures in a row lead from one error line to the next and then to giving up, whether the answer
// or the bot's reply was lost: "lnl" gives #2, #4 and the farewell at #6. A reply in between
// starts the count anew, so "lhl" ends with the first error line again. Three unheard answers
// don't stop the talk by themselves, but the result is Incorrect when the bot closes it.
TEST(Roleplay, EndsWhateverFails) {
    const char* opening = "Default: Hi! Do you like soup?";
    for (auto& [turns, expected, title] : std::vector<Trouble>{
             {"lnl",
              {opening, "ErrorLine: Sorry, could you say that again? #2",
               "ErrorLine: One more time, please. #4", "GiveUpLine: Let's talk later! #6", "Incorrect"},
              "¡Buen esfuerzo!"},
             {"lhl",
              {opening, "ErrorLine: Sorry, could you say that again? #2", "Default: Sure. #4",
               "ErrorLine: Sorry, could you say that again? #6"},
              nullptr},
             {"uuue",
              {opening, "Default: Sure. #2", "Default: Sure. #4", "Default: Bye. #6", "Incorrect"},
              "¡No te rindas!"},
         }) {
        RoleplayStage stage;
        stage.Begin();
        std::string_view all = turns;
        for (size_t i = 0; i < all.size() && all[i] != 'e'; ++i) {
            // True for the turn right before "e". In "uuue" that is i = 2, so the bot says "Sure."
            // twice and then "Bye." with the end flag.
            bool isLast = i + 1 < all.size() && all[i + 1] == 'e';
            if (all[i] == 'l') {
                stage.SayInVain();
                continue;
            }
            // The reply or its failure is queued before Say, since Say sets off the request that
            // will use it up.
            if (all[i] == 'n')
                stage.Fail("rpb/interlocutor-line");
            else
                stage.BotSays(
                    {.endOfConversation = isLast, .interlocutorLineText = isLast ? "Bye." : "Sure."});
            stage.Say(all[i] == 'u' ? "" : "Yes.");
        }
        // Without a title there is no closing page to wait for. What has to hold is that the
        // learner gets another turn, and no result line may have been added.
        if (!title) {
            EXPECT_TRUE(stage.AwaitTurn());
            EXPECT_THAT(LinesOfBot(stage.Screen().Results()), testing::ElementsAreArray(expected)) << turns;
            continue;
        }
        stage.AwaitContinue();
        EXPECT_THAT(LinesOfBot(stage.Screen().Results()), testing::ElementsAreArray(expected)) << turns;
        EXPECT_TRUE(stage.Sees(title)) << stage.Describe();
        // A failed talk gets neither the feedback panel nor a feedback request, and it can be left
        // by the ordinary button. The result stays Incorrect although the progress is filled to
        // 1.00.
        EXPECT_FALSE(stage.Sees("Comentarios de la IA"));
        EXPECT_EQ(stage.RequestsFor("rpb/feedback"), 0u);
        EXPECT_FALSE(stage.offersSkip);
        stage.Tap("Continuar");
        EXPECT_EQ(stage.results.at(0)->resultCode, SessionItemResultCode::Incorrect);
        EXPECT_EQ(stage.progress.back(), "Incorrect 1.00");
    }
}

// Covers both ways a sentence from the word list could leak into the talk. With no delay it is
// already playing when the talk starts and has to be stopped. With 1.5 s its sound is still
// loading at that tap and must not start when it arrives.
TEST(Roleplay, AUsefulSentenceIsNotHeardInTheTalk) {
    for (double delay : {0., 1.5}) {
        auto item = SoupForTwo();
        item.phrases = {Said("See you at seven!")};
        item.phrases[0]->audio = Sound("sentence");
        RoleplayStage stage;
        stage.device.http.Next("/sentence", {.status = 200, .body = ToneFile(9)}, delay);
        stage.Show({.roleplayBot = Make(item)});
        stage.Advance(0.5f);
        stage.Tap("Ver palabras útiles");
        stage.Advance(2);
        stage.TapWords("See you");
        stage.Advance(0.5f);
        // Makes sure that the two cases really differ: half a second after the tap the first one
        // sounds and the second one is still silent.
        EXPECT_EQ(IsSpeaking(stage), delay == 0);
        stage.Tap("Empezar a conversar");
        stage.Advance(0.5f);
        // The silence is watched for another 1.5 s, long enough for the late sound to arrive. What
        // is heard in the 2 s after that is the opening line.
        EXPECT_FALSE(stage.AdvanceUntil([&] { return IsSpeaking(stage); }, 1.5f)) << "Emma still thinks";
        EXPECT_TRUE(stage.AdvanceUntil([&] { return IsSpeaking(stage); }, 2));
    }
}

// The offer to skip comes with an answer that wasn't understood. It is withdrawn at the third one
// in a row, and an understood answer doesn't bring it. The unheard answer after "Yes." brings it
// back, which shows that the count began anew.
TEST(Roleplay, WhoIsNotUnderstoodCanSkipUntilTheBotEndsIt) {
    RoleplayStage stage;
    stage.Begin();
    std::vector<bool> offered;
    for (auto* heard : {"", "", "", "Yes.", ""}) {
        stage.BotSays({.interlocutorLineText = "Sure."});
        stage.Say(heard);
        stage.Advance(1);
        offered.push_back(stage.offersSkip);
        // The notice stays in the chat with the answer it belongs to. It is therefore expected in
        // the fourth turn too, where "Yes." was understood, because older answers still show it.
        EXPECT_EQ(stage.Sees("No se entendió"), !*heard || offered.size() > 1);
    }
    EXPECT_THAT(offered, ElementsAre(true, true, false, false, true));
}

// A line that can't be heard has to stay long enough to be read before the learner's turn comes.
// Both causes are covered: an opening line that has no audio at all, and a reply whose audio can't
// be decoded.
TEST(Roleplay, ALineWithoutASoundCanBeRead) {
    RoleplayStage stage;
    auto item = SoupForTwo();
    item.openingLine->audio = nullptr;
    stage.Begin(item);
    stage.Advance(2.5f); // dots, and the way to the middle
    // The turn must come between 1.8 and 3 s after the line has reached its place. Coming at once
    // would mean that the missing sound was taken for one that has ended.
    EXPECT_FALSE(stage.AwaitTurn(1.8f));
    EXPECT_TRUE(stage.AwaitTurn(1.2f));
    stage.BotSays({.interlocutorLineAudio = "not a sound", .interlocutorLineText = "Sure."});
    stage.Say();
    stage.Advance(5);
    EXPECT_FALSE(stage.AwaitTurn(1.5f));
    EXPECT_TRUE(stage.AwaitTurn(1.5f));
}

// The first request then goes out with an empty conversation, before the learner has said
// anything. Its reply takes place 0, which is why no number follows the text.
TEST(Roleplay, WithoutAnOpeningLineTheBotIsAskedForOne) {
    RoleplayStage stage;
    auto item = SoupForTwo();
    item.openingLine = nullptr;
    stage.Begin(item);
    ASSERT_TRUE(stage.AwaitTurn());
    EXPECT_THAT(LinesOfBot(stage.Screen().Results()), ElementsAre("Default: Good idea."));
    auto asked = stage.Sent<Model::RpbInterlocutorLineRequest>("rpb/interlocutor-line");
    EXPECT_THAT(asked.at(0)->conversationSoFar, SizeIs(0));
}

// ---- Skipping and leaving

TEST(Roleplay, CanBeSkippedAtAnyMoment) {
    struct Moment {
        // Added to the messages of the checks, since the same checks run for all six moments.
        const char* name;
        // Brings a stage that has just begun to the moment in question and returns in the middle
        // of it, with sounds, requests or a finger still under way.
        std::function<void(RoleplayStage&)> come;
    };
    for (auto& [name, come] : std::vector<Moment>{
             {"dots", [](auto& stage) { stage.Advance(1); }},
             {"the overlay grows", [](auto& stage) { stage.Advance(2); }},
             {"the bot speaks",
              [](auto& stage) {
                  stage.AdvanceUntil([&] { return IsSpeaking(stage); });
                  EXPECT_TRUE(IsSpeaking(stage));
              }},
             {"the button is held",
              [](auto& stage) {
                  EXPECT_TRUE(stage.AwaitTurn());
                  // Finger 7 stays down across the skip. It is lifted after the next round has
                  // begun, so that a release which belongs to the old round reaches the new one.
                  stage.stage.input.Down(7, stage.Root().rect.ToCanvas({0, -310}));
                  stage.Advance(1.5f);
              }},
             {"a line is written down", [](auto& stage) { stage.Say("Yes.", 3); }},
             {"the bot thinks",
              [](auto& stage) {
                  // The reply takes 3 s and the skip comes after 1, so it falls due when the next
                  // round is already on the screen. It must not turn up there.
                  stage.BotSays({.interlocutorLineText = "Sure."}, 3);
                  stage.Say();
                  stage.Advance(1);
              }},
         }) {
        RoleplayStage stage;
        stage.Begin();
        come(stage);
        auto logged = stage.Lines();
        // Two calls in a row, as from a double tap, must yield a single result.
        stage.Screen().SkipCorrect();
        stage.Screen().SkipCorrect();
        ASSERT_THAT(stage.results, SizeIs(1)) << name;
        EXPECT_EQ(stage.results[0]->resultCode, SessionItemResultCode::Incorrect);
        EXPECT_EQ(stage.results[0]->durationMs, stage.results[0]->exercisingDurationMs);
        logged.push_back("Skipped");
        stage.Advance(0.5f);
        EXPECT_FALSE(IsSpeaking(stage)) << name;

        stage.Begin(); // on the same screen
        stage.stage.input.Up(7, {});
        stage.Advance(1.5f);
        // Compared after the second round has run for a while. The finished result has to hold
        // what was logged up to the skip, plus "Skipped", and nothing that arrived later.
        EXPECT_EQ(EventLines(stage.results[0]), logged) << name;
        // The new round shows its own three opening events and no trace of the release or of an
        // old answer. That it then reaches the learner's turn shows that nothing of the old state
        // blocks it.
        EXPECT_THAT(stage.Lines(),
                    ElementsAre("Start", "ViewDismissed InitialIntroView", "ViewDismissed UsefulWords"))
            << name;
        ASSERT_TRUE(stage.AwaitTurn()) << name;
        EXPECT_THAT(LinesOfBot(stage.Screen().Results()), ElementsAre("Default: Hi! Do you like soup?"));
    }
}

// The same item is played twice, so anything left over from the first round would be found by the
// checks at the start of the second. Those checks come before the first Say, because the texts are
// legitimate later on.
TEST(Roleplay, TheNextOneShowsNothingOfTheLast) {
    RoleplayStage stage;
    for (int item = 1; item <= 2; ++item) {
        stage.Begin();
        for (auto* old : {"Good idea.", "Conversación completada", "Comentarios de la IA", "Continuar"})
            EXPECT_FALSE(stage.Sees(old));
        stage.Say();
        // Start, two dismissed views, the opening line and the answer make 5. A log that wasn't
        // emptied would hold more.
        EXPECT_THAT(stage.Lines(), SizeIs(5));
        stage.BotSays({.endOfConversation = true, .interlocutorLineText = "Good idea."});
        stage.Say();
        stage.AwaitContinue();
        EXPECT_TRUE(stage.Sees("Conversación completada"));
        stage.Tap("Continuar");
        stage.Leave();
    }
}

// Counts living clips before and after the parked screen is destroyed. If the number falls, the
// screen was still holding clips after Leave, and recordings would pile up in memory for as long
// as it is kept.
TEST(Roleplay, AParkedScreenKeepsNoRecordings) {
    RoleplayStage stage;
    stage.Begin();
    stage.Say();
    stage.Say();
    stage.Screen().SkipCorrect();
    stage.Leave();
    stage.device.Forget();
    stage.Advance(0.3f);
    int parked = Alive<Clip>::Count();
    stage.Screen().node.Destroy();
    stage.Advance();
    EXPECT_EQ(Alive<Clip>::Count(), parked);
}

// Show stops at the intro, unlike Begin, so nothing has been answered yet. Leaving there goes
// straight back and reports no result.
TEST(Roleplay, TheIntroLeavesWithoutAQuestion) {
    RoleplayStage stage;
    stage.Show({.roleplayBot = Make(SoupForTwo())});
    EXPECT_FALSE(stage.showsTopBar);
    stage.Tap("Exit");
    EXPECT_EQ(stage.returns, 1);
    EXPECT_THAT(stage.results, IsEmpty());
}

TEST(Roleplay, TwoTapsAreOne) {
    RoleplayStage stage;
    stage.Show({.roleplayBot = Make(SoupForTwo())});
    stage.Advance(0.5f);
    stage.Tap("Ver palabras útiles");
    stage.Advance(2);
    // The place is taken once, before the first tap. The second tap then lands on the same spot
    // even if the button is already on its way out.
    Vec2 button = stage.PlaceOf("Empezar a conversar");
    stage.TapAt(button);
    stage.TapAt(button);
    ASSERT_TRUE(stage.AwaitTurn());
    // A second tap that counted would show up as another dismissed view or a second opening line.
    EXPECT_THAT(stage.Lines(),
                ElementsAre("Start", "ViewDismissed InitialIntroView", "ViewDismissed UsefulWords",
                            "InterlocutorLine Default: Hi! Do you like soup?"));
}

// ---- The microphone

TEST(Roleplay, WithoutAMicrophoneThereIsAWayOn) {
    RoleplayStage stage;
    stage.device.microphone.devices.clear();
    stage.Begin();
    stage.Advance(1);
    EXPECT_TRUE(stage.Sees("No hay micrófono")) << stage.Describe();
    stage.Tap("Volver al inicio");
    EXPECT_EQ(stage.returns, 1);

    RoleplayStage other;
    other.Begin();
    ASSERT_TRUE(other.AwaitTurn());
    other.device.microphone.devices.clear();
    other.Advance(2);
    other.Tap("Saltar");
    EXPECT_EQ(other.results.at(0)->resultCode, SessionItemResultCode::Incorrect);
}

// The microphone disappears after the last answer, when it is no longer needed. The notice may
// appear while the bot still speaks, but it must not turn a finished talk into a skipped one.
TEST(Roleplay, NoMicrophoneIsMissedWhenAllIsSaid) {
    RoleplayStage stage;
    stage.Begin();
    stage.BotSays({.endOfConversation = true, .interlocutorLineText = "Bye."});
    stage.Say();
    stage.device.microphone.devices.clear();
    ASSERT_TRUE(stage.AdvanceUntil([&] { return stage.Sees("No hay micrófono"); }, 2));
    ASSERT_TRUE(stage.AdvanceUntil([&] { return stage.Lines().back().starts_with("Result"); }, 20));
    // The result has been logged by now, so this tap must not deliver one. The result is delivered
    // through "Continuar" and stays Correct.
    stage.Tap("Saltar");
    EXPECT_THAT(stage.results, IsEmpty());
    stage.AwaitContinue();
    // A device that comes and goes again on the closing page must not bring back a notice that
    // covers the button.
    stage.device.microphone.devices = {"Another"};
    stage.Advance(2);
    stage.device.microphone.devices.clear();
    stage.Advance(2);
    stage.Tap("Continuar");
    EXPECT_EQ(stage.results.at(0)->resultCode, SessionItemResultCode::Correct);
}

TEST(Roleplay, WhoRefusesTheMicrophoneCanSkip) {
    RoleplayStage stage;
    stage.Begin();
    ASSERT_TRUE(stage.AwaitTurn());
    // Cleared by hand, so that the check below can't be satisfied by an earlier offer.
    stage.offersSkip = false;
    stage.device.permissions.SetGranted(Engine::Permission::Microphone, false);
    stage.Speak();
    stage.Advance(0.5f);
    stage.Tap("Ahora no");
    EXPECT_TRUE(stage.offersSkip);
    // The press was ended by the question about the permission and not by the learner, so it must
    // not be logged as an answer that was too short.
    EXPECT_THAT(stage.Lines(), Not(Contains("Mic too short")));
}

// Neither a press of 0.5 s nor a press that slides 250 units to the left sends anything for
// transcription. They are logged differently, as too short and as cancelled, and afterwards the
// button has to work again.
TEST(Roleplay, ATouchOrASlideIsNoAnswer) {
    RoleplayStage stage;
    stage.Begin();
    ASSERT_TRUE(stage.AwaitTurn());
    stage.Advance(0.5f);
    EXPECT_TRUE(stage.Sees("Responde en inglés"));
    stage.Hold(stage.microphone, 0.5f);
    stage.Advance(0.5f);
    EXPECT_TRUE(stage.Sees("Mantén presionado para grabar"));
    stage.Drag(stage.microphone, {-250, 0}, 1);
    stage.Advance(2);
    EXPECT_TRUE(stage.CanTouch(stage.microphone));
    EXPECT_FALSE(stage.Sees("Responde en inglés")); // once is enough
    auto lines = stage.Lines();
    EXPECT_THAT(std::vector(lines.end() - 2, lines.end()), ElementsAre("Mic too short", "Mic cancelled"));
    EXPECT_EQ(stage.RequestsFor("rpb/transcription"), 0u);
}

// ---- Listening and translating

/// The button of this name in the bubble with this line.
void TapInBubble(RoleplayStage& stage, const char* line, const char* button) {
    for (auto& thing : stage.Things()) {
        auto* bubble = thing.node->GetInParents<ChatBubble>();
        if (thing.Name() == button && bubble && bubble->Text() == line) {
            stage.TapAt(thing.box.Centre());
            return stage.Advance(0.1f);
        }
    }
    throw std::runtime_error(std::string("No ") + button + " in " + line + "\n" + stage.Describe());
}

// Otherwise the recording would pick up the bot's voice. A hold of 0.4 s is enough to show that
// the press itself stops the sound, whether or not an answer comes of it.
TEST(Roleplay, ThePressOnTheRecordButtonSilencesALine) {
    RoleplayStage stage;
    stage.Begin();
    ASSERT_TRUE(stage.AwaitTurn());
    TapInBubble(stage, "Hi! Do you like soup?", "Listen");
    EXPECT_TRUE(IsSpeaking(stage));
    EXPECT_EQ(stage.Lines().back(), "Listened Other");
    stage.Hold(stage.microphone, 0.4f);
    EXPECT_FALSE(IsSpeaking(stage));
}

// A translation that comes with the item is shown after a pause and without a request. A line made
// up by the bot has none, so the server is asked, with the text sent as it is, tags included.
TEST(Roleplay, EachLineHasItsOwnTranslation) {
    RoleplayStage stage;
    stage.Begin();
    stage.BotSays({.interlocutorLineText = "Buy <b>bread</b>."});
    stage.Say();
    ASSERT_TRUE(stage.AwaitTurn());
    stage.Advance(0.5f);
    TapInBubble(stage, "Hi! Do you like soup?", "Translate");
    stage.Advance(0.7f);
    EXPECT_FALSE(stage.Sees("¡Hola! ¿Te gusta la sopa?"));
    stage.Advance(1);
    EXPECT_TRUE(stage.Sees("¡Hola! ¿Te gusta la sopa?")) << stage.Describe();
    EXPECT_EQ(stage.RequestsFor("rpb/translation"), 0u);

    // The answer takes 4 s and the round is skipped at once, so it falls due in the next round,
    // where no bubble may show it.
    stage.device.http.Next("rpb/translation", {.status = 200, .body = R"({"translation": "Compra pan."})"},
                           4);
    TapInBubble(stage, "Buy <b>bread</b>.", "Translate");
    auto asked = stage.Sent<Model::RpbTranslationRequest>("rpb/translation");
    EXPECT_EQ(asked.at(0)->translationData->lineToTranslate, "Buy <b>bread</b>.");
    EXPECT_EQ(stage.Lines().back(), "ButtonInteraction Translation #2");
    stage.Screen().SkipCorrect();
    stage.Begin();
    stage.Advance(4);
    EXPECT_FALSE(stage.Sees("Compra pan."));
}

TEST(Roleplay, NothingIsHeardOrHintedAtWhileTheLearnerSpeaks) {
    RoleplayStage stage;
    stage.Begin();
    stage.Say();
    ASSERT_TRUE(stage.AwaitTurn());
    stage.Advance(0.5f);
    // A translation that comes meanwhile begins the wait for hints anew.
    stage.device.http.Next("rpb/translation", {.status = 200, .body = R"({"translation": "Bien."})"}, 2);
    TapInBubble(stage, "Good idea.", "Translate");
    stage.stage.input.Down(7, stage.PlaceOf(stage.microphone));
    stage.Advance(0.5f);
    // Taken while the button is held. An equal count at the end proves that no sound began in the
    // whole time, which IsSpeaking, asked at single moments, couldn't.
    size_t played = stage.device.audio.played.size();
    TapInBubble(stage, "Good idea.", "Listen");
    for (int second = 0; second < 9; ++second) {
        EXPECT_FALSE(stage.Sees("¿Necesitas ayuda?")) << second;
        stage.Advance(1);
    }
    EXPECT_EQ(stage.device.audio.played.size(), played);
    EXPECT_THAT(stage.Lines(), Not(Contains(HasSubstr("Listened"))));
    stage.stage.input.Up(7, stage.PlaceOf(stage.microphone));
    stage.Advance(0.5f);
    // The same tap works after the release, so the silence before came from the held button and
    // not from a missed tap.
    TapInBubble(stage, "Good idea.", "Listen");
    EXPECT_TRUE(IsSpeaking(stage));
}

// ---- What comes is seen

/// The whole text, within the window of the chat.
bool SeesWhole(RoleplayStage& stage, std::string_view text) {
    for (auto& thing : stage.Things())
        if (thing.text == text) return thing.box.height > thing.node->rect.Height() - 1;
    return false;
}

// Runs on a low screen, where a few bubbles already overfill the window and scrolling matters.
struct LowRoleplay : RoleplayStage {
    LowRoleplay() { device.display.screen.Set(ScreenShape::Plain({750, 1334})); }
    ChatView& Chat() { return *Screen().node.GetInChildren<ChatView>().at(0); }
    // Queues the translation, taps and waits until it has come and unfolded. The text goes into
    // the JSON as it is, so it must not contain quotes or backslashes. For a line that brings its
    // own translation the queued one isn't shown.
    void Translate(const char* line, const std::string& translation) {
        device.http.Next("rpb/translation",
                         {.status = 200, .body = R"({"translation": ")" + translation + "\"}"}, 0.5);
        TapInBubble(*this, line, "Translate");
        Advance(1.5f);
    }
};

TEST(RoleplayChat, ShowsEachTranslationWhole) {
    const std::string translation =
        "Dos cebollas, un poco de ajo y tal vez también un manojo de perejil, por "
        "favor. ¿Puedes comprar además el pan?";
    LowRoleplay stage;
    stage.Begin();
    for (auto* line : {"One.", "Two.", "Three."}) {
        stage.BotSays({.interlocutorLineText = line});
        stage.Say();
    }
    ASSERT_TRUE(stage.AwaitTurn());
    stage.Advance(0.5f);
    stage.Translate("Two.", "Dos.");
    stage.Translate("Three.", translation);
    EXPECT_TRUE(SeesWhole(stage, translation)) << stage.Describe();
    // Of a line further up that isn't quite in the window
    constexpr float hidden = 15;
    // Bubble 2 is "One.", after the opening line and the first answer. It is placed with 15 units
    // outside the window, so unfolding has to scroll for the line itself as well as for the new
    // text.
    ScrollToBottom(stage.Chat().Scroll(), stage.Chat().Bubbles().at(2)->node, -1, -hidden);
    stage.Advance();
    // The prefix makes this text differ from the translation already shown, which SeesWhole could
    // otherwise find instead.
    stage.Translate("One.", "Otra " + translation);
    EXPECT_TRUE(SeesWhole(stage, "Otra " + translation)) << stage.Describe();
}

// An unfolding bubble pushes the lines below it down. The scroll position is 0 at the end of the
// chat and has to be there again afterwards, with the translation still whole in view.
TEST(RoleplayChat, LeavesTheEndInViewWhenAnOlderLineUnfolds) {
    LowRoleplay stage;
    stage.Begin();
    stage.BotSays({.interlocutorLineText = "Two."});
    stage.Say();
    ASSERT_TRUE(stage.AwaitTurn());
    stage.Advance(0.5f);
    stage.Translate("Hi! Do you like soup?", "");
    EXPECT_TRUE(SeesWhole(stage, "¡Hola! ¿Te gusta la sopa?")) << stage.Describe();
    EXPECT_NEAR(stage.Chat().Scroll().Vertical(), 0, 0.001f);
}

TEST(RoleplayChat, DoesntTearAwayWhoReadsFurtherUp) {
    LowRoleplay stage;
    stage.Begin();
    for (int turn = 0; turn < 2; ++turn)
        stage.Say();
    ASSERT_TRUE(stage.AwaitTurn());
    stage.Say();
    stage.Advance(1); // written down, and the bot thinks
    stage.DragFrom({0, 0}, {0, -250}, 0.5f);
    float reads = stage.Chat().Scroll().Vertical();
    EXPECT_GT(reads, 0.3f);
    size_t lines = stage.Chat().Bubbles().size();
    ASSERT_TRUE(stage.AdvanceUntil([&] { return stage.Chat().Bubbles().size() > lines; }, 3));
    stage.Advance(0.5f);
    // A jump to the end would give 0. Since reads is above 0.3, the limit lies above 0.1 and
    // catches it. The slack of 0.2 is there because a new bubble changes the length that the
    // position refers to.
    EXPECT_GT(stage.Chat().Scroll().Vertical(), reads - 0.2f);
}

// ---- The end

struct TalkedThrough : RoleplayStage {
    TalkedThrough() {
        Begin();
        for (int turn = 0; turn < 3; ++turn)
            Say();
        AdvanceUntil([this] { return Sees("Escuchar la conversación"); }, 20);
    }
};

// The panels that follow a talk would scroll the chat away from the line being replayed. They are
// held back until the replay is over and must then come fully into view without any scrolling by
// the learner.
TEST(Roleplay, WhoListensToAllAtOnceStillSeesWhatFollows) {
    TalkedThrough stage;
    stage.Advance(0.6f); // the partner goes back to her place
    stage.Tap("Escuchar la conversación");
    stage.Advance(5);
    EXPECT_TRUE(IsSpeaking(stage));
    EXPECT_FALSE(stage.Sees("Conversación completada")) << "it keeps to the line that is heard";
    stage.AdvanceUntil([&] { return stage.CanTouch("Ver comentarios"); }, 20);
    stage.Advance(1);
    for (auto* text : {"Conversación completada", "Ver comentarios"})
        EXPECT_TRUE(SeesWhole(stage, text)) << stage.Describe();
}

// Listening to a single line holds the view just as the full replay does. The check comes about 2
// s after the replay button appeared, when the first panel would otherwise have come and moved the
// chat.
TEST(Roleplay, ALineThatIsHeardAgainStaysInView) {
    TalkedThrough stage;
    stage.Advance(0.6f);
    stage.Tap("Escuchar la conversación");
    stage.Advance(0.5f);
    TapInBubble(stage, "Hi! Do you like soup?", "Listen");
    stage.Advance(0.8f);
    ASSERT_TRUE(IsSpeaking(stage));
    EXPECT_TRUE(SeesWhole(stage, "Hi! Do you like soup?"));
}

TEST(Roleplay, ThePanelsComeOneAfterTheOther) {
    TalkedThrough stage;
    stage.Advance(0.9f);
    EXPECT_FALSE(stage.Sees("Conversación completada"));
    auto& chat = *stage.Screen().node.GetInChildren<ChatView>().at(0);
    const Engine::Rectangle& window = chat.Scroll().Viewport().rect;
    float lastLine = chat.Bubbles().back()->node.rect.BoundsIn(window).y;
    EXPECT_GE(lastLine, window.Box().y + 20) << "It stands above the soft edge";
    stage.Advance(0.3f);
    EXPECT_TRUE(stage.Sees("Conversación completada"));
    stage.Advance(1.9f);
    EXPECT_FALSE(stage.Sees("Comentarios de la IA"));
    stage.Advance(0.3f);
    EXPECT_TRUE(stage.Sees("Comentarios de la IA"));
    stage.Advance(2.6f);
    EXPECT_FALSE(stage.CanTouch("Continuar"));
    stage.Advance(0.3f);
    EXPECT_TRUE(stage.CanTouch("Continuar"));
}

// Opens the feedback before "Continuar" can be touched and goes through the whole report. The way
// on has to appear afterwards all the same, and sending the opinion must not deliver a second
// result.
TEST(Roleplay, ALearnerWhoReportsAtOnceCanGoOn) {
    TalkedThrough stage;
    ASSERT_TRUE(stage.AdvanceUntil([&] { return stage.CanTouch("Ver comentarios"); }));
    stage.Tap("Ver comentarios");
    const char* link = "Reportar un error en los comentarios";
    ASSERT_TRUE(stage.AdvanceUntil([&] { return stage.CanTouch(link); })) << stage.Describe();
    stage.Advance(1.2f); // the page scrolls
    stage.Tap(link);
    stage.Advance(5);
    ASSERT_TRUE(stage.Sees("Tomamos nota")) << stage.Describe();
    stage.Tap("¿Quieres contarnos qué salió mal?");
    stage.Type("Not what I said");
    stage.Tap("Enviar mi opinión");
    ASSERT_TRUE(stage.AdvanceUntil([&] { return stage.CanTouch("Continuar"); })) << stage.Describe();
    EXPECT_TRUE(stage.Sees("Comentarios de la IA"));
    auto lines = stage.Lines();
    EXPECT_THAT(lines, Contains("ButtonInteraction Feedback"));
    EXPECT_EQ(lines.back(), "ButtonInteraction ReportInaccurateFeedback");
    stage.Advance(0.5f);
    stage.Tap("Continuar");
    EXPECT_EQ(stage.results.size(), 1);
}

// The feedback is loaded and asked for before the replay starts, so nothing but the replay can
// hold it back. It doesn't count as shown in the analytics until it really is, and then it comes
// into view by itself.
TEST(Roleplay, FeedbackThatIsThereLongSinceWaitsForTheReplayToo) {
    TalkedThrough stage;
    stage.AwaitContinue();
    stage.Tap("Ver comentarios");
    stage.Advance(1);
    stage.Tap("Escuchar la conversación");
    stage.Advance(6);
    EXPECT_TRUE(IsSpeaking(stage));
    EXPECT_EQ(stage.analytics->Count("tavro_roleplay_bot_feedback_shown"), 0);
    stage.Advance(10);
    EXPECT_TRUE(SeesWhole(stage, "¡Muy bien!")) << stage.Describe();
}

// Here the feedback is slow, and the replay is started a second time from its beginning. The text
// has to wait for the running replay, and an interruption counts as its end just as the last line
// does. Both starts are logged.
TEST(Roleplay, FeedbackWaitsForTheReplay) {
    RoleplayStage stage;
    stage.device.http.Next("rpb/feedback", {.status = 200, .body = R"({"feedback": "Bravo"})"}, 12);
    stage.Begin();
    for (int turn = 0; turn < 3; ++turn)
        stage.Say();
    stage.AwaitContinue();
    stage.Tap("Ver comentarios");
    stage.Tap("Escuchar la conversación");
    stage.Advance(3);
    stage.Tap("Escuchar la conversación"); // from the first line again
    stage.Advance(5);
    EXPECT_TRUE(IsSpeaking(stage));
    EXPECT_THAT(stage.Describe(), Not(HasSubstr("Bravo")));
    // What interrupts the replay ends it.
    stage.Get<SessionItemAudioController>().StopAudio();
    stage.Advance(2);
    // The feedback may lie below the window, so the page is dragged up before the text is looked
    // for.
    for (int drags = 0; drags < 3; ++drags)
        stage.DragFrom({0, 0}, {0, 250});
    stage.Advance(1);
    EXPECT_THAT(stage.Describe(), HasSubstr("Bravo"));
    EXPECT_THAT(stage.Lines(), Contains("Listened All").Times(2));
}

} // namespace
} // namespace Tavro::UI
