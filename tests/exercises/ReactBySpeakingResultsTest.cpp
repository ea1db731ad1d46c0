#include "ExercisePictures.h"
#include "core/preferences/TutorialTracker.h"
#include "exercises/reacting/ReactBySpeakingResultDisplay.h"
#include "exercises/reacting/ReactBySpeakingResultsSubview.h"
#include "model/content/ReactBySpeakingItem.h"

namespace Tavro::UI {
namespace {

using namespace Model;
using testing::AllOf;
using testing::Contains;
using testing::ElementsAre;
using testing::IsEmpty;
using Line = SessionItemReactBySpeakingLine;
using enum SpeechResultType;

/// What the learner said, merged with the model answer: "[-struck out-] {+put in+} kept".
struct SaidLine {
    std::string marked;
    SpeechResultType result;
};

void Add(ReactBySpeakingHistory& history, const SaidLine& said, std::shared_ptr<AudioHandle> audio) {
    std::string text;
    ReactBySpeakingHistory::Operations operations;
    size_t begin = 0;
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
    end(TextOperationType::Equals);
    history.AddUserLine(text, said.result, std::move(audio), operations);
}

/// Shows only how a dialogue ended.
class FinishedTalk : public ScreenExercise<SessionItemReactBySpeaking> {
public:
    static inline std::vector<SaidLine> said; ///< without any, the learner gave up
    static inline bool isInSLT;

private:
    void Look(Build b) override { view = b.Inset({}).Add<ReactBySpeakingResultsSubview>(); }
    void OnQuestion() override {
        std::optional<ReactBySpeakingHistory> history;
        if (!said.empty()) history.emplace();
        if (history && question->openingLine) AddPartner(*history, *question->openingLine);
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

Ref<Line> Says(const char* text) {
    return Make(Line{.audio = Sound(text), .text = text});
}

SessionItemAlternatives Salad() {
    SessionItemReactBySpeaking item{.id = "a",
                                    .exerciseItemId = 7,
                                    .InterlocutorImage = Drawing("person-marcus"),
                                    .openingLine = Says("Hi! I'm making a salad. Do you want some?")};
    auto add = [&](const char* answer, const char* response) {
        item.steps.Add(Make(SessionItemReactBySpeakingStep{.prompt = "Responde.",
                                                           .promptAfterIncorrectAnswer = "Responde.",
                                                           .clues = "yes",
                                                           .modelAnswers = {Text(answer)},
                                                           .forbiddenAnswers = {Text("no")},
                                                           .responseOnPass = Says(response),
                                                           .responseOnFirstFailure = Says("Sorry?"),
                                                           .responseOnSecondFailure = Says("OK."),
                                                           .exampleExpectedAnswer = Says(answer)}));
    };
    add("Yes, please. Thank you!", "Great! It's almost ready.");
    add("Can I help with the tomatoes?", "Yes! Please wash them.");
    return {.reactBySpeaking = Make(std::move(item))};
}

const SaidLine exact{"Yes, please. Thank you!", PassExact};
const SaidLine close{"[I can] {Can I} help with the [tomato] {tomatoes}?", PassClose};

struct Player : Component {
    void Show(Tween tween) { Play(std::move(tween)); }
};

struct Results : testing::Test {
    void Show(std::vector<SaidLine> said, bool isInSLT = false) {
        FinishedTalk::said = std::move(said);
        FinishedTalk::isInSLT = isInSLT;
        stage.Show(Salad());
    }
    ExerciseStage stage{finishedTalk};
};

} // namespace

TEST_P(ExercisePictures, Verdicts) {
    Phone phone(finishedTalk);
    auto& display =
        Build(phone.Root()).At(32, 308, 311, 98, Hold::Centre).Add<ReactBySpeakingResultDisplay>();
    display.Initialize();
    auto show = [&](const char* name, SpeechResultType result, bool isLast, bool isFirst) {
        Build(phone.Root()).Target().Add<Player>().Show(display.ShowResult(result, isLast, isFirst, 0.4f));
        phone.Advance(0.9f);
        phone.Shoot(name);
    };
    show("verdict-again", FailSemantics, false, true);
    show("verdict-excellent", PassExact, true, true);
}

TEST_P(ExercisePictures, FinishedTalk) {
    Phone phone(finishedTalk);
    FinishedTalk::said = {exact, close};
    phone.Show(Salad());
    phone.Advance(1.5f);
    phone.Save("talk-before");
    for (float after : {0.3f, 1.f, 1.67f}) {
        phone.Advance(after);
        phone.Save("talk-corrects-" + std::to_string(int(after * 10)));
    }
    phone.Advance(2);
    phone.Save("talk-hint");
    phone.TapAndWait("Ejemplo", 0.2f);
    phone.Save("talk-switch");
    phone.Advance(1);
    phone.Save("talk-example");
}

} // namespace Tavro::UI
