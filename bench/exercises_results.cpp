#include "Frames.h"
#include "exercises/reacting/ReactBySpeakingResultsSubview.h"
#include "media/testing/MediaStage.h"

namespace Tavro::UI {
namespace {

using namespace Model;

/// Twelve lines that were said, ten of them with corrections or answers to them, and as many of the example.
struct LongTalk : MediaStage {
    LongTalk() {
        container.Bind<FlowTutorialController>().One();
        container.Bind<TutorialTracker>().One();
        auto line = Make(
            SessionItemReactBySpeakingLine{.text = "Of course. Could you tell me where the tomatoes are?"});
        auto& audio = Get<SessionItemAudioController>();
        for (int i = 0; i < 6; ++i) {
            history.AddInterlocutorLine(*line->text, audio.Preload(nullptr));
            history.AddUserLine(
                "Can you Could you tell me where are the tomatoes are?", SpeechResultType::PassClose,
                audio.Preload(nullptr),
                {Operation(TextOperationType::Delete, 0, 8), Operation(TextOperationType::Insert, 8, 18),
                 Operation(TextOperationType::Equals, 18, 32), Operation(TextOperationType::Delete, 32, 36),
                 Operation(TextOperationType::Equals, 36, 49), Operation(TextOperationType::Insert, 49, 53)});
            item->steps.Add(
                Make(SessionItemReactBySpeakingStep{.responseOnPass = line, .exampleExpectedAnswer = line}));
        }
    }
    static Ref<TextOperation> Operation(TextOperationType type, int start, int end) {
        return Make(TextOperation{.operationType = type, .startIndex = start, .endIndex = end});
    }
    void SlideIn() {
        view.SetData({.run = &run,
                      .results = Make(SessionItemResult()),
                      .studyItemEvents = &studyItemEvents,
                      .conversationData = item,
                      .history = history});
        view.MoveToView(false);
    }

    Ref<SessionItemReactBySpeaking> item = Make(SessionItemReactBySpeaking());
    ReactBySpeakingHistory history;
    ItemRun run;
    StudyItemEvents studyItemEvents;
    ReactBySpeakingResultsSubview& view = Build(Root()).Inset({}).Add<ReactBySpeakingResultsSubview>();
};

/// The view is filled and comes in.
void SlideToResults(benchmark::State& state) {
    LongTalk talk;
    bool begins = false;
    auto begin = [&] {
        talk.view.Deactivate();
        talk.run.Begin();
        begins = true;
    };
    auto doing = [&] {
        if (std::exchange(begins, false)) talk.SlideIn();
    };
    constexpr int framesOfSlide = 19;
    TimeFrames(state, talk, framesOfSlide, begin, doing);
}
BENCHMARK(SlideToResults)->UseManualTime()->Unit(benchmark::kMillisecond);

/// All lines correct themselves at once.
void Corrections(benchmark::State& state) {
    LongTalk talk;
    auto begin = [&] {
        talk.view.Deactivate();
        talk.run.Begin();
        talk.SlideIn();
        talk.Advance(2);
    };
    constexpr int framesOfCorrections = 110;
    TimeFrames(state, talk, framesOfCorrections, begin);
}
BENCHMARK(Corrections)->UseManualTime()->Unit(benchmark::kMillisecond);

} // namespace
} // namespace Tavro::UI
