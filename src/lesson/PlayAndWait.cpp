#include "lesson/PlayAndWait.h"

#include "core/log/Logger.h"

namespace Tavro::UI {

constexpr float longestSilence = 5;
constexpr float step = 0.1f;

static Routine Listen(Owner& owner, std::shared_ptr<AudioHandle> audio, float start, float end,
                      Stream<Heard>::Tell tell) {
    auto heard = std::make_shared<std::optional<Heard>>();
    auto listen = [heard, audio](AudioPlaybackStateChange state) {
        if (state == AudioPlaybackStateChange::Play) return;
        bool failed = state == AudioPlaybackStateChange::TimeoutOrError;
        *heard = failed ? Heard::Nothing : audio->CameToItsEnd() ? Heard::Whole : Heard::Interrupted;
    };
    audio->Play(start, end, {owner, listen});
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

Stream<Heard> PlayAndWait(Owner& owner, std::shared_ptr<AudioHandle> audio, float start, float end) {
    return Stream<Heard>([&owner, audio, start, end](Lifetime& life, const Stream<Heard>::Tell& tell) {
        if (!audio || !audio->HasSound()) return tell({Heard::Nothing, nullptr});
        Routine listening = Listen(owner, audio, start, end, tell);
        life.Add([listening] { listening.Stop(); });
    });
}

} // namespace Tavro::UI
