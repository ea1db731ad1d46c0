#include "media/audio/AudioUtility.h"

#include "core/util/Base64.h"
#include "core/util/Errors.h"
#include "engine/device/Files.h"
#include "engine/reactive/Stream.h"

namespace Tavro::UI {

constexpr size_t maxTextBytes = 10 << 20;
constexpr auto fileName = "tempFile.wav";

static ClipRef ClipFromText(Files& files, const std::string& audioData) {
    if (audioData.size() > maxTextBytes) throw std::runtime_error("The sound text is too long");
    files.Write(fileName, FromBase64(audioData));
    auto bytes = files.Read(fileName);
    if (!bytes) throw std::runtime_error("The sound file is gone");
    return DecodeClip(*bytes);
}

void AudioUtility::GetAudioClipFromString(Lifetime& owner, std::string audioData, OnSuccess onSuccess,
                                          OnError onError) {
    jobs.push_back(std::make_shared<Job>(
        Job{std::move(audioData), std::move(onSuccess), std::move(onError), owner.Add([] {})}));
    if (!busy) Next();
}

void AudioUtility::Next() {
    busy = !jobs.empty();
    if (!busy) return;
    auto job = std::move(jobs.front());
    jobs.pop_front();
    if (!job->wanted.Active()) return Next();

    auto work = [&files = *files, job] { return ClipFromText(files, job->audioData); };
    Stream<ClipRef>::OnWorker(*scheduler, work).Subscribe(life, [this, job](Outcome<ClipRef> outcome) {
        Next();
        if (!job->wanted.Active()) return;
        Answer(*job, outcome.value.value_or(nullptr), outcome.error);
        job->wanted.End();
    });
}

void AudioUtility::Answer(const Job& job, ClipRef clip, const std::exception_ptr& error) {
    if (error) {
        log.Warning("A sound text can't be played: {problem}", MessageOf(error));
        job.onError(error);
        if (!job.wanted.Active()) return;
        clip = MakeClip(std::vector<float>(88200), 44100, 1, "EmptyClip");
    }
    if (job.onSuccess) job.onSuccess(clip);
}

} // namespace Tavro::UI
