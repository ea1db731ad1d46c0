/*
 * Times a chat of sixty bubbles while its last bubble grows, while the partner's picture moves to
 * the overlay and back, and while the view scrolls. LongTalk builds chat and overlay on one stage,
 * and its player runs the sequences that they return. A benchmark builds its talk before the
 * measuring and reuses it for all its runs.
 */
#include "Frames.h"
#include "exercises/roleplay/ChatView.h"
#include "exercises/roleplay/RoleplayBotInterlocutorOverlay.h"
#include "media/audio/SessionItemAudioController.h"
#include "media/testing/MediaStage.h"

namespace Tavro::UI {
namespace {

constexpr int lines = 60;
constexpr float seconds = 0.5f;
const char* const picture = "https://content/emma.png";
const char* const onions = "Two onions and some garlic. Can you buy the bread?";

struct LongTalk {
    // Makes Play public, so that the benchmarks can start sequences from outside a component.
    struct Player : Component {
        using Component::Play;
    };
    MediaStage stage;
    Build page{stage.Root()};
    ChatView& chat = page.Inset({}).Add<ChatView>();
    RoleplayBotInterlocutorOverlay& overlay = page.Inset({}).Add<RoleplayBotInterlocutorOverlay>();
    Player& player = stage.Root().Add<Player>();

    LongTalk() {
        // The picture is served before chat and overlay are given its address, so that an answer
        // is ready when they ask for it.
        stage.Serve(picture, PictureFile(stage.device.assets, "person-emma"));
        chat.SetData({"Una sopa para dos", "Averigua qué necesitan.", picture});
        overlay.SetData(picture);
        for (int i = 0; i < lines; ++i) {
            // Lines with an odd index are the learner's, so the last one, 59, is too.
            auto& bubble = chat.AddBubble({.index = i, .isUser = i % 2 > 0}, false);
            bubble.SetText(onions);
            bubble.DisplayText();
            bubble.DisplayButtons(true);
        }
        stage.Advance(1);
    }
    ChatBubble& Last() { return *chat.Bubbles().back(); }
};

void LastBubbleGrows(benchmark::State& state) {
    LongTalk talk;
    auto grow = [&] {
        // The buttons were shown when the talk was built; they go before the text grows. Half a
        // second is 30 frames at 60 a second, so a run of 32 lasts a little longer than the
        // animation.
        talk.Last().DisplayButtons(false);
        talk.player.Play(talk.Last().AnimateFromDotsToText(seconds));
    };
    TimeFrames(state, talk.stage, 32, grow);
}
BENCHMARK(LastBubbleGrows)->UseManualTime()->Unit(benchmark::kMillisecond)->Iterations(1000);

/// To the middle, a moment of speech, and back.
void PartnerComesAndGoes(benchmark::State& state) {
    LongTalk talk;
    auto voice = talk.stage.Get<SessionItemAudioController>().HandleFromClip(DecodeClip(ToneFile(0.5f)));
    int frame = 0;
    auto begin = [&] { frame = 0; };
    // Counts the frames of a run by itself; begin sets the count back. At 60 frames a second each
    // step takes 30 frames: the way in from 0, the half second of voice from 32, the way back from
    // 68 until 98, within the run of 100. A longer animation needs later starts and a longer run.
    auto speak = [&] {
        auto& line = talk.Last();
        auto& seen = talk.chat.InterlocutorPicture();
        if (frame == 0) {
            Sequence way = talk.overlay.Show(onions, line.node, seen, seconds);
            // Joined, the chat leaves while the overlay comes, instead of after it.
            talk.player.Play(way.Join(talk.chat.Leave(line, seconds)));
        }
        if (frame == 32) {
            talk.overlay.Follow(*voice);
            voice->Play();
        }
        if (frame == 68) {
            Sequence way = talk.chat.Return(line, seconds);
            talk.player.Play(way.Join(talk.overlay.Hide(line.node, seen, seconds)));
        }
        ++frame;
    };
    TimeFrames(state, talk.stage, 100, begin, speak);
}
BENCHMARK(PartnerComesAndGoes)->UseManualTime()->Unit(benchmark::kMillisecond)->Iterations(1000);

/// After strong flicks, up and down.
void ScrollTalk(benchmark::State& state) {
    LongTalk talk;
    auto& area = talk.chat.Scroll();
    TimeFrames(state, talk.stage, 60, [&] {
        // The direction depends on the half that the view is in, so that a flick doesn't push
        // against the end it has already reached.
        area.SetVelocity({0, area.Vertical() > 0.5f ? 9000.f : -9000.f});
    });
}
BENCHMARK(ScrollTalk)->UseManualTime()->Unit(benchmark::kMillisecond)->Iterations(1200);

} // namespace
} // namespace Tavro::UI
