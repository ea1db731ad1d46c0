/*
 * Runs a recording in up to three coroutines, each in its own slot: the wait before it, the
 * recording itself and the short tail after letting go. The microphone belongs to the frame of the
 * recording coroutine, so emptying that slot stops the recorder. Finish relies on this to end the
 * recording before it takes the clip.
 */
#include "media/recording/HeldRecording.h"

#include "engine/scene/Component.h"
#include "media/recording/Recorder.h"

#include <algorithm>
#include <limits>

namespace Tavro::UI {
namespace {

constexpr float beginDelay = 0.3f;
constexpr float tail = 0.15f;

/// Records for as long as it lives.
class OpenMicrophone {
public:
    explicit OpenMicrophone(Recorder& recorder) : recorder(recorder) { recorder.StartRecording(); }
    ~OpenMicrophone() { Close(); }
    OpenMicrophone(const OpenMicrophone&) = delete;

    void Close() {
        // The exchange lets the recorder be stopped once only, though Close is called early and
        // again by the destructor.
        if (std::exchange(open, false)) recorder.StopRecording();
    }

private:
    Recorder& recorder;
    bool open = true;
};

} // namespace

void HeldRecording::BeginDelayed(Component& owner, std::function<void()> begin) {
    beginning = Wait(owner, std::move(begin));
}

Routine HeldRecording::Wait(Component&, std::function<void()> begin) {
    co_await Seconds(beginDelay);
    begin();
}

void HeldRecording::Begin(Component& owner, std::function<void(int)> passed,
                          std::function<void()> interrupted) {
    if (!IsRecording()) recording = Record(owner, recorder, std::move(passed), std::move(interrupted));
}

Routine HeldRecording::Record(Component&, std::shared_ptr<Recorder> recorder, std::function<void(int)> passed,
                              std::function<void()> interrupted) {
    // The shared pointer in the coroutine's frame outlives this object, whose destructor still
    // needs the recorder.
    OpenMicrophone microphone(*recorder);
    int longest = recorder->MaxRecordingDuration();
    for (int second = 0; second < longest;) {
        co_await NextFrame();
        if (!recorder->IsListening()) {
            microphone.Close();
            interrupted();
            co_return;
        }
        // If a frame jumps from 2.4 to 4.1 seconds, only 4 is told. The cap at the longest
        // duration also makes the loop end.
        int now = std::min(int(recorder->GetRecordingDuration()), longest);
        if (now > second) passed(second = now);
    }
    co_await NextFrame();
    co_await NextFrame();
    microphone.Close();
    // The button is still held.
    co_await Seconds(std::numeric_limits<float>::infinity());
}

void HeldRecording::Finish(Component& owner, std::function<void(ClipRef)> finished) {
    finishing = FinishAfterTail(owner, *this, std::move(finished));
}

Routine HeldRecording::FinishAfterTail(Component&, HeldRecording& self,
                                       std::function<void(ClipRef)> finished) {
    co_await Seconds(tail);
    // Read before the recording is ended, and the tail counts too: about 0.55 seconds of holding
    // are enough.
    bool longEnough = self.recorder->GetRecordingDuration() >= shortest;
    self.recording = Routine();
    finished(longEnough ? self.recorder->GetAudioClip() : nullptr);
}

// Drops the coroutines where they stand, so a pending `begin` or `finished` isn't called any more.
void HeldRecording::Stop() {
    beginning = Routine();
    finishing = Routine();
    recording = Routine();
}

} // namespace Tavro::UI
