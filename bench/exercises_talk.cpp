#include "Frames.h"
#include "exercises/reacting/ReactBySpeakingInterlocutorGraphic.h"
#include "media/audio/SessionItemAudioController.h"
#include "media/testing/MediaStage.h"

namespace Tavro::UI {
namespace {

/// The partner's picture grows, pulses with the voice and shrinks.
void PartnerSpeaks(benchmark::State& state) {
    MediaStage stage;
    stage.Serve("https://content/marcus.png", PictureFile(stage.device.assets, "person-marcus"));
    auto& partner =
        Build(stage.Root()).Pin({0.5f, 0.5f}, {110, 110}).Add<ReactBySpeakingInterlocutorGraphic>();
    partner.SetData(Make(Model::Image{.url = "https://content/marcus.png"}));
    auto voice = stage.Get<SessionItemAudioController>().HandleFromClip(DecodeClip(ToneFile(0.8f)));
    partner.Follow(*voice);

    int frame = 0;
    auto begin = [&] { frame = 0; };
    auto speak = [&] {
        if (frame == 0)
            partner.ScaleLarger(ReactBySpeakingInterlocutorGraphic::VoiceLineState::Initial, 0.4f);
        if (frame == 24) voice->Play();
        if (frame == 76) partner.ScaleForIdle();
        ++frame;
    };
    TimeFrames(state, stage, 100, begin, speak);
}
BENCHMARK(PartnerSpeaks)->UseManualTime()->Unit(benchmark::kMillisecond)->Iterations(1000);

} // namespace
} // namespace Tavro::UI
