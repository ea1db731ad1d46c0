/*
 * Times the results of a talk as they slide into view. LongTalk is the stage and also keeps the
 * data: Begin hides the view and writes a new history and example, then SlideIn hands both to the
 * view and moves it in. SlideIn depends on what Begin left behind, so Begin has to come first in
 * each run.
 */
#include "Frames.h"
#include "exercises/reacting/ReactBySpeakingResultsSubview.h"
#include "media/testing/MediaStage.h"

namespace Tavro::UI {
namespace {

using namespace Model;

/// Twelve lines that were said, half of them corrected, beside as many of the example.
struct LongTalk : MediaStage {
    LongTalk() {
        // Both bindings are made before the view is added, so that they are in the container from
        // the view's first moment.
        container.Bind<FlowTutorialController>().One();
        container.Bind<TutorialTracker>().One();
        view = Build(Root()).Inset({}).Add<ReactBySpeakingResultsSubview>();
    }
    /// Each in other words: nothing of it was drawn before.
    void Begin() {
        // The view is switched off while its data is replaced, so the last run's results don't
        // stay on the stage.
        view->Deactivate();
        screen.run.Begin();
        history = {};
        SessionItemReactBySpeaking example{.id = "a"};
        for (int i = 0; i < 6; ++i) {
            // The count is never set back: the first run has the numbers 1 to 6, the second 7 to
            // 12. That is what makes every text new.
            std::string number = " " + std::to_string(++lines);
            auto line = Make(SessionItemReactBySpeakingLine{
                .text = "Of course. Could you tell me where the tomatoes are?" + number});
            history.AddInterlocutorLine("Here they are. Do you need anything else for the soup?" + number,
                                        nullptr);
            // These operations have a start and an end that isn't included, with the space after a
            // word counted in. "Can you " is 0 to 8 and goes, "Could you " is 8 to 18 and comes,
            // "are " is 32 to 36 and goes. The last one ends at 53, right before the number, so a
            // longer number moves nothing.
            history.AddUserLine(
                "Can you Could you tell me where are the tomatoes are?" + number, SpeechResultType::PassClose,
                nullptr,
                {Operation(TextOperationType::Delete, 0, 8), Operation(TextOperationType::Insert, 8, 18),
                 Operation(TextOperationType::Equals, 18, 32), Operation(TextOperationType::Delete, 32, 36),
                 Operation(TextOperationType::Equals, 36, 49), Operation(TextOperationType::Insert, 49, 53)});
            // One line serves as the answer to a pass, to both failures and as the example, so the
            // outcome of a step makes no difference to the text.
            example.steps.Add(Make(SessionItemReactBySpeakingStep{.prompt = "Ask.",
                                                                  .promptAfterIncorrectAnswer = "Ask.",
                                                                  .clues = "where",
                                                                  .modelAnswers = {"Where?"},
                                                                  .forbiddenAnswers = {"No."},
                                                                  .responseOnPass = line,
                                                                  .responseOnFirstFailure = line,
                                                                  .responseOnSecondFailure = line,
                                                                  .exampleExpectedAnswer = line}));
        }
        item = Make(std::move(example));
    }
    static Ref<TextOperation> Operation(TextOperationType type, int start, int end) {
        return Make(TextOperation{.operationType = type, .startIndex = start, .endIndex = end});
    }
    void SlideIn() {
        // Run and events are passed by address. They belong to a component in the stage's tree, so
        // they outlast the single run of the benchmark.
        view->SetData({.run = &screen.run,
                       .results = Make(SessionItemResult()),
                       .studyItemEvents = &screen.studyItemEvents,
                       .conversationData = item,
                       .history = history});
        view->MoveToView(false);
    }

    int lines = 0;
    Ref<SessionItemReactBySpeaking> item;
    ReactBySpeakingHistory history;
    // Made before the constructor's body runs, as is the empty handle below, which gets its view
    // only there.
    struct Screen : Component {
        ScreenRun run;
        StudyItemEvents studyItemEvents;
    }& screen = Root().Add<Screen>();
    Handle<ReactBySpeakingResultsSubview> view;
};

/// The view is filled and comes in.
void SlideToResults(benchmark::State& state) {
    LongTalk talk;
    bool begins = false;
    auto begin = [&] {
        talk.Begin();
        begins = true;
    };
    auto doing = [&] {
        // The flag is read and cleared in one step, so the view is filled and sent in once, in the
        // first frame after Begin, and the other frames only show the movement.
        if (std::exchange(begins, false)) talk.SlideIn();
    };
    // About a third of a second at 60 frames a second.
    constexpr int framesOfSlide = 19;
    TimeFrames(state, talk, framesOfSlide, begin, doing);
}
BENCHMARK(SlideToResults)->UseManualTime()->Unit(benchmark::kMillisecond);

} // namespace
} // namespace Tavro::UI
