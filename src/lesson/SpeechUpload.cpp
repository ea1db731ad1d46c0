/*
 * Encodes a recording on a worker, then sends it with a JSON description to be assessed or
 * transcribed. Both ways share the same file and description steps and differ in the endpoint and
 * the kind of request.
 */
#include "lesson/SpeechUpload.h"

#include "client/ClientInfo.h"

namespace Tavro::UI {

Stream<SharedBytes> SpeechUpload::MakeFile(ClipRef clip) {
    // The worker gets its own shared hold on the clip and the writer, and doesn't touch `this`.
    return Stream<SharedBytes>::OnWorker(*scheduler, [clip, savWav = savWav.Shared()] {
        std::string bytes = SavWav::Encode(*clip, clip->Seconds());
        // The saved copy is a by-product: if writing it fails, the bytes in memory are still sent.
        try {
            log.Debug("Saved {filePath}", savWav->Save("recording.wav", bytes));
        } catch (const std::exception& error) {
            log.Warning("The recording can't be kept: {problem}", error.what());
        }
        // Moved only now, as Save above still needs the bytes.
        return ShareBytes(std::move(bytes));
    });
}

std::string SpeechUpload::Describe(const Recording& recording) const {
    return Model::ToJson(
        *Model::Make(Model::VokonMetaData{recording.item, recording.context, recording.recognition,
                                          ClientInfo::GetSystemInfo(*platform, *buildSettings)}));
}

Stream<Model::Ref<Model::VokonResponse>> SpeechUpload::Assess(const Recording& recording) {
    // The description is made when Assess is called, not when the file is ready, so `recording`
    // needn't outlive the call. `this` is captured plainly and must live until the stream is done.
    return MakeFile(recording.clip).Then([this, description = Describe(recording)](SharedBytes bytes) {
        return requests->CreateVokon("vokon",
                                     client->Create().VokonApi().VokonWithHttpInfoAsync(
                                         {.audioSample = std::move(bytes), .vokonMetaData = description}));
    });
}

Stream<Model::Ref<Model::RpbTranscriptionResponse>> SpeechUpload::Transcribe(const Recording& recording) {
    return MakeFile(recording.clip).Then([this, description = Describe(recording)](SharedBytes bytes) {
        // Here `description` is copied, not moved, so the lambda keeps its own.
        auto call = client->Create().RoleplayBotApi().RpbTranscriptionWithHttpInfoAsync(
            {.audioSample = std::move(bytes), .vokonMetaData = description});
        return requests->CreateRoleplayBotRequest("rpb-transcription", std::move(call),
                                                  RequestKind::BotTranscription);
    });
}

} // namespace Tavro::UI
