/*
 * Checks what a learner sees after speaking: the verdict on an answer, and the results view with
 * the learner's own talk and an example to switch to. FinishedTalk skips the exercise itself: it
 * builds a history from the static said lines and hands it to the view. Tests therefore set those
 * lines first, show the item next, and then tap and advance time. They compare sounds, recorded
 * events and what can be seen or touched; the last ones take pictures.
 */
#include "ExercisePictures.h"
#include "SpokenDialogues.h"
#include "core/preferences/TutorialTracker.h"
#include "exercises/reacting/ReactBySpeakingResultDisplay.h"
#include "exercises/reacting/ReactBySpeakingResultsSubview.h"

namespace Tavro::UI {
namespace {

using namespace Model;
using testing::ElementsAre;
using testing::IsEmpty;
using Line = SessionItemReactBySpeakingLine;
using enum SpeechResultType;

/// What the learner said, merged with the model answer: "[-struck out-] {+put in+} kept".
struct SaidLine {
    // Brackets enclose deleted text and braces inserted text. They cannot be nested or be part of
    // what was said.
    std::string marked;
    SpeechResultType result;
};

// Strips the marks from the line and turns them into operations. "[No] {Yes}" becomes the text "No
// Yes" with Delete 0 to 2, Equals 2 to 3 for the space, and Insert 3 to 6.
void Add(ReactBySpeakingHistory& history, const SaidLine& said, std::shared_ptr<AudioHandle> audio) {
    std::string text;
    ReactBySpeakingHistory::Operations operations;
    size_t begin = 0;
    // Closes the stretch since begin as one operation. An empty stretch adds none, as when a line
    // starts with a bracket. Byte positions can serve as indices because the lines used here are
    // plain ASCII.
    auto end = [&](TextOperationType type) {
        if (text.size() > begin)
            operations.Add(Make(TextOperation{
                .operationType = type, .startIndex = int(begin), .endIndex = int(text.size())}));
        begin = text.size();
    };
    for (char c : said.marked) {
        if (c == '[' || c == '{')
            end(TextOperationType::Equals);
        else if (c == ']')
            end(TextOperationType::Delete);
        else if (c == '}')
            end(TextOperationType::Insert);
        else
            text += c;
    }
    // Text after the last mark, or a line without marks, is kept text.
    end(TextOperationType::Equals);
    history.AddUserLine(text, said.result, std::move(audio), operations);
}

/// Shows only how a dialogue ended.
class FinishedTalk : public ScreenExercise<SessionItemReactBySpeaking> {
public:
    // Static, since the mode makes the screen and a test passes it nothing but the item. Both keep
    // their values until they are set again.
    static inline std::vector<SaidLine> said; ///< without any, the learner gave up
    static inline bool isInSLT;

private:
    void Look(Build b) override { view = b.Inset({}).Add<ReactBySpeakingResultsSubview>(); }
    void OnQuestion() override {
        std::optional<ReactBySpeakingHistory> history;
        // No history at all, rather than an empty one, tells the view that the learner gave up.
        if (!said.empty()) history.emplace();
        if (history && question->openingLine) AddPartner(*history, *question->openingLine);
        // The partner's reply comes from the step with the same index, so there may not be more
        // said lines than steps.
        for (size_t i = 0; i < said.size(); ++i) {
            Add(*history, said[i], sessionItemAudioController->HandleFromClip(DecodeClip(ToneFile(1))));
            AddPartner(*history, *question->steps[i]->responseOnPass);
        }
        view->SetData({.run = &run,
                       .results = results,
                       .studyItemEvents = &studyItemEvents,
                       .conversationData = question,
                       .history = std::move(history),
                       .onContinueSelected = [this] { Finish(); },
                       .isInSLT = isInSLT});
        view->MoveToView(false);
    }
    void AddPartner(ReactBySpeakingHistory& history, const Line& line) {
        history.AddInterlocutorLine(line.text.OrEmpty(), sessionItemAudioController->Preload(line.audio));
    }
    Handle<ReactBySpeakingResultsSubview> view;
};

const ExerciseMode finishedTalk{.type = ExerciseModeType::ReactBySpeaking,
                                .makeScreen = MakeScreen<FinishedTalk>};

Ref<SessionItemReactBySpeakingStep> Step(const char* answer, const char* response) {
    // Works on a copy and replaces just the answer and the reply; the rest stays as in the salad
    // dialogue.
    SessionItemReactBySpeakingStep step = *Salad().steps[0];
    step.exampleExpectedAnswer = Spoken(answer);
    step.responseOnPass = Spoken(response);
    return Make(std::move(step));
}

// With both steps answered the talk has five lines: the opening, then twice an answer and its
// reply.
SessionItemAlternatives WholeSalad() {
    SessionItemReactBySpeaking item = Salad();
    item.openingLine = Spoken("Hi! I'm making a salad. Do you want some?");
    item.steps = {Step("Yes, please. Thank you!", "Great! It's almost ready."),
                  Step("Can I help with the tomatoes?", "Yes! Please wash them.")};
    return {.reactBySpeaking = Make(std::move(item))};
}

const SaidLine exact{"Yes, please. Thank you!", PassExact};
const SaidLine close{"[I can] {Can I} help with the [tomato] {tomatoes}?", PassClose};

// Puts a result display on a stage without a dialogue around it. It accepts a phone as well, so
// the picture tests can share it.
struct Verdicts {
    explicit Verdicts(ExerciseStage& stage)
        : stage(stage),
          display(
              Build(stage.Root()).At(32, 308, 311, 98, Hold::Centre).Add<ReactBySpeakingResultDisplay>()) {
        display.Initialize();
    }
    void Show(SpeechResultType result, bool isLast, bool isFirst) {
        player.Play(display.ShowResult(result, isLast, isFirst, 0.4f));
    }
    void Hide() { player.Play(display.HideResult(0.4f)); }

    // The initialiser of player uses this member, so it has to be declared before it.
    ExerciseStage& stage;
    ReactBySpeakingResultDisplay& display;
    struct Player : Component {
        using Component::Play;
    }& player = stage.Root().Add<Player>();
};

TEST(ReactBySpeakingResultDisplay, SaysHowAnAnswerWas) {
    ExerciseStage stage(finishedTalk);
    Verdicts verdicts(stage);
    // An exact pass plays a second sound after the common one. The sounds are taken in each round,
    // so one that came late from the round before would fail the comparison.
    for (auto& [result, isFirst, word, sounds] :
         std::vector<std::tuple<SpeechResultType, bool, const char*, std::vector<std::string>>>{
             {FailSemantics, true, "Intenta de nuevo", {"Incorrect"}},
             {FailForbidden, false, "Buen intento", {"Incorrect"}},
             {PassClose, true, "¡Muy bien!", {"Correct"}},
             {PassExact, false, "¡Excelente!", {"Correct", "Excellent"}},
         }) {
        verdicts.Show(result, false, isFirst);
        stage.Advance(0.6f);
        EXPECT_TRUE(stage.Sees(word)) << stage.Describe();
        EXPECT_EQ(stage.Sounds().Take(), sounds);
        verdicts.Hide();
        stage.Advance(0.2f); // the next one comes before this one has gone
    }
    // The earlier verdicts were replaced while still hiding; the last one has time to finish and
    // must really be gone.
    stage.Advance(1);
    EXPECT_FALSE(stage.Sees("¡Excelente!"));
}

struct Results : testing::Test {
    void Show(std::vector<SaidLine> said, bool isInSLT = false) {
        // Both have to be set before the item is shown, because the screen reads them when it gets
        // its question.
        FinishedTalk::said = std::move(said);
        FinishedTalk::isInSLT = isInSLT;
        stage.Show(WholeSalad());
    }
    /// Until the learner can do something.
    void AwaitEnd() {
        ASSERT_TRUE(stage.AdvanceUntil([&] { return stage.CanTouch("Continuar"); }));
    }
    std::vector<std::string> Events() {
        auto lines = EventLines(stage.Screen().Results());
        // Relies on at least one event having been recorded, as erasing from an empty list is
        // undefined.
        lines.erase(lines.begin()); // the start
        return lines;
    }
    void Wait(const char* what, float seconds = 0.5f) {
        stage.Tap(what);
        stage.Advance(seconds);
    }
    ExerciseStage stage{finishedTalk};
};

constexpr auto hintAtExample = "Mira la conversación de ejemplo";
constexpr auto hintAtLines = "Toca las frases para escucharlas";

TEST_F(Results, WaitForTheCorrections) {
    // Both answers carry corrections, so the view has something to play before it frees its
    // buttons.
    Show({close, {"[Me] {I} like it.", PassClose}});
    stage.Sounds().Take();
    stage.Advance(3.2f);
    for (auto locked : {"Continuar", "PlayConversation", "Ejemplo", "Great! It's almost ready."})
        EXPECT_FALSE(stage.CanTouch(locked)) << locked;
    stage.Advance(0.5f);
    // Covers the whole 3.7 s since the sounds were last taken: two corrected lines, yet each sound
    // comes once.
    EXPECT_THAT(stage.Sounds().Take(),
                ElementsAre("TextCorrectionStrikethrough", "TextCorrectionWordAddition"));
    EXPECT_FALSE(stage.CanTouch("Continuar")); // the hint comes first
    stage.Advance(1);
    for (auto free : {"Continuar", "PlayConversation", "Ejemplo", "Great! It's almost ready."})
        EXPECT_TRUE(stage.CanTouch(free)) << free;
}

TEST_F(Results, HaveNothingToWaitForWhenAllWasExact) {
    Show({exact, {"Can I help?", PassExact}});
    // No time has passed since the item was shown, so the button must be free from the start.
    EXPECT_TRUE(stage.CanTouch("Continuar"));
    stage.Sounds().Take();
    stage.Advance(5);
    EXPECT_THAT(stage.Sounds().Take(), IsEmpty());
    EXPECT_FALSE(stage.Sees(hintAtExample) || stage.Sees(hintAtLines));
}

TEST_F(Results, GiveEachHintOnce) {
    const SaidLine wrong{"[No] {Yes}", FailSemantics};
    // The order of the cases matters, as one stage serves them all and remembers the hints given.
    // The first case shows no hint and uses none up, so the second still gets the example hint. An
    // answer list of wrong and exact brings none, although the hint at the lines is still due;
    // that follows in the fourth case, and the fifth has none left.
    for (auto& [said, isInSLT, hint] : std::vector<std::tuple<std::vector<SaidLine>, bool, const char*>>{
             {{close, wrong}, true, nullptr},
             {{close, wrong}, false, hintAtExample},
             {{wrong, exact}, false, nullptr},
             {{close, wrong}, false, hintAtLines},
             {{close, wrong}, false, nullptr},
         }) {
        Show(said, isInSLT);
        AwaitEnd();
        stage.Advance(0.5f);
        // Compares pointers, not characters. That works because the cases use these same two
        // constants, and a null hint equals neither.
        for (auto text : {hintAtExample, hintAtLines})
            EXPECT_EQ(stage.Sees(text), text == hint) << text;
        // Playing the conversation must also take away a hint that is still showing.
        Wait("PlayConversation");
        EXPECT_FALSE(stage.Sees(hintAtExample) || stage.Sees(hintAtLines));
    }
}

TEST_F(Results, TellWhatWasHeard) {
    Show({exact, {"Can I help?", PassExact}});
    Wait("Hi! I'm making a salad. Do you want some?");
    Wait("Yes, please. Thank you!");
    Wait("PlayConversation");
    Wait("Tu conversación"); // there already
    Wait("Ejemplo", 1);
    Wait("Can I help with the tomatoes?");
    Wait("Yes! Please wash them.");
    Wait("PlayExample");
    Wait("Tu conversación");
    // Nine taps give eight events, since choosing the talk that is already open records nothing.
    // Lines are numbered from 0 and the opening goes without a number, so the second answer is #3
    // and its reply #4.
    EXPECT_THAT(Events(), ElementsAre("Listened Other", "Listened own #1", "Listened All",
                                      "ViewDismissed ExampleConversation", "Listened #3", "Listened Other #4",
                                      "Listened AllExample", "ViewDismissed OwnConversation"));
}

TEST_F(Results, PlayAllLines) {
    Show({exact, {"Can I help?", PassExact}});
    Wait("PlayConversation", 0.3f);
    auto& sound = stage.Get<SessionItemAudioController>();
    EXPECT_TRUE(sound.IsPlaying());
    EXPECT_FALSE(stage.CanTouch("Can I help?"));
    // After 3.8 s in all the five lines cannot be through yet; after 6.8 s they must be, even with
    // short pauses between them.
    stage.Advance(3.5f); // five lines of a second
    EXPECT_TRUE(sound.IsPlaying());
    stage.Advance(3);
    EXPECT_FALSE(sound.IsPlaying());
    EXPECT_TRUE(stage.CanTouch("Can I help?"));

    Wait("PlayConversation", 0.3f);
    // Playback that stops early has to unlock the lines just as its regular end does.
    sound.Pause(); // such as by a call
    stage.Advance(0.5f);
    EXPECT_FALSE(sound.IsPlaying());
    EXPECT_TRUE(stage.CanTouch("Can I help?"));
}

TEST_F(Results, SwitchAtAnyTime) {
    Show({exact, {"Can I help?", PassExact}});
    Wait("PlayConversation", 0.3f);
    // Leaves the talk while it plays, then turns back and forth after 0.1 s each, before a switch
    // can have settled. The last choice must win, with the sound stopped and nothing of the own
    // talk left.
    Wait("Ejemplo", 0.1f);
    EXPECT_FALSE(stage.Get<SessionItemAudioController>().IsPlaying());
    Wait("Tu conversación", 0.1f);
    Wait("Ejemplo", 1.5f);
    EXPECT_FALSE(stage.Get<SessionItemAudioController>().IsPlaying());
    EXPECT_TRUE(stage.CanTouch("PlayExample") && stage.CanTouch("Can I help with the tomatoes?"));
    EXPECT_FALSE(stage.Sees("PlayConversation") || stage.Sees("Can I help?"));
}

TEST_F(Results, ShowOnlyTheExampleToWhoGaveUp) {
    Show({close});
    // Leaves the first talk before its corrections are done. Neither their sounds nor a hint may
    // turn up in the talk shown next.
    stage.Advance(1); // the item is skipped in the middle
    Show({});
    EXPECT_TRUE(stage.CanTouch("Continuar") && stage.CanTouch("PlayExample"));
    stage.Sounds().Take();
    stage.Advance(5);
    EXPECT_THAT(stage.Sounds().Take(), IsEmpty());
    EXPECT_TRUE(stage.CanTouch("Can I help with the tomatoes?"));
    for (auto hidden : {"Tu conversación", "Ejemplo", "PlayConversation", hintAtExample, hintAtLines})
        EXPECT_FALSE(stage.Sees(hidden)) << hidden;
}

} // namespace

TEST_P(ExercisePictures, SpokenVerdicts) {
    Phone phone(finishedTalk);
    Verdicts verdicts(phone);
    verdicts.Show(FailSemantics, false, true);
    phone.Advance(0.9f);
    phone.Shoot("verdict-again");
    // Comes without hiding the first verdict, so the display has to replace one that is still up.
    verdicts.Show(PassExact, true, true);
    phone.Advance(0.9f);
    phone.Shoot("verdict-excellent");
}

TEST_P(ExercisePictures, FinishedTalk) {
    Phone phone(finishedTalk);
    FinishedTalk::said = {exact, close};
    phone.Show(WholeSalad());
    phone.Advance(0.7f);
    phone.Shoot("own-talk");
    int step = 0;
    // The pictures fall 1.95, 2.6 and 3.38 s after the talk is shown, to catch the corrections at
    // different stages.
    for (float seconds : {1.25f, 0.65f, 0.78f}) {
        phone.Advance(seconds);
        SavePicture(phone, "own-talk-corrects-" + std::to_string(++step));
    }
    phone.Advance(2.3f);
    phone.Shoot("own-talk-corrected");
    // After 0.1 s the switch is still under way; one second later it has ended.
    phone.TapAndWait("Ejemplo", 0.1f);
    phone.Shoot("own-talk-switch");
    phone.Advance(1);
    phone.Shoot("own-talk-example");
}

TEST_P(ExercisePictures, LongFinishedTalk) {
    Phone phone(finishedTalk);
    SessionItemAlternatives item = WholeSalad();
    constexpr auto longAnswer = "Excuse me, could you tell me where I can find the underground station?";
    FinishedTalk::said.clear();
    for (int i = 0; i < 6; ++i) {
        // The new steps follow the two of the salad, which makes eight steps for six answers. The
        // first two long answers are thus followed by the short salad replies.
        item.reactBySpeaking->steps.Add(Step(longAnswer, longAnswer));
        FinishedTalk::said.push_back({"[Can you] {Excuse me, could you} tell me where [is] {I can find} the "
                                      "[metro] {underground station}?",
                                      FailSemantics});
    }
    phone.Show(item);
    phone.Advance(3.4f);
    phone.Shoot("own-talk-long-corrects");
    phone.Advance(2);
    phone.Shoot("own-talk-long-hint");
    // The talk has 13 lines, the opening and six pairs, so after 8.5 s it is still playing, far
    // down the list.
    phone.TapAndWait("PlayConversation", 8.5f);
    phone.Shoot("own-talk-long-plays");
    // Shows the same long item again, now without answers, so the example appears alone.
    FinishedTalk::said.clear();
    phone.Show(item);
    phone.Advance(1);
    phone.Shoot("own-talk-long-given-up");
}

} // namespace Tavro::UI
