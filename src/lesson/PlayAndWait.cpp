#include "lesson/PlayAndWait.h"

#include "core/log/Logger.h"

namespace Tavro::UI {

constexpr float longestSilence = 5;
constexpr float step = 0.1f;

static Routine Listen(Owner& owner, std::shared_ptr<AudioHandle> audio, Stream<Heard>::Tell tell) {
    auto heard = std::make_shared<std::optional<Heard>>();
    audio->Play(
        {owner, [heard, audio](AudioPlaybackStateChange state) {
             if (state == AudioPlaybackStateChange::Play) return;
             bool failed = state == AudioPlaybackStateChange::TimeoutOrError;
             *heard = failed ? Heard::Nothing : audio->CameToItsEnd() ? Heard::Whole : Heard::Interrupted;
         }});
    for (float silence = 0; !*heard; silence = audio->IsAudioPlaying().Get() ? 0 : silence + step) {
        if (silence >= longestSilence) {
            Logger("PlayAndWait").Warning("Audio timed Out");
            *heard = Heard::Nothing;
            break;
        }
        co_await Seconds(step);
    }
    tell({**heard, nullptr});
}

Stream<Heard> PlayAndWait(Owner& owner, std::shared_ptr<AudioHandle> audio) {
    return Stream<Heard>([&owner, audio](Lifetime& life, const Stream<Heard>::Tell& tell) {
        if (!audio || !audio->HasSound()) return tell({Heard::Nothing, nullptr});
        Routine listening = Listen(owner, audio, tell);
        life.Add([listening] { listening.Stop(); });
    });
}

} // namespace Tavro::UI
