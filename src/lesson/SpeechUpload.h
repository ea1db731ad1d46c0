#pragma once

#include "client/TavroClient.h"
#include "client/request/ObservableRequestFactory.h"
#include "core/log/Logger.h"
#include "core/settings/BuildSettings.h"
#include "engine/audio/Clip.h"
#include "engine/device/Platform.h"
#include "media/recording/SavWav.h"
#include "model/content/SpeechRequest.h"
#include "model/content/SpeechResponse.h"
#include "model/service/RoleplayBotTranscription.h"

namespace Tavro::UI {

/// Sends what the learner said to the backend. A recording becomes a file once, and every attempt sends these
/// very bytes. Nothing is sent before somebody subscribes.
class SpeechUpload {
public:
    struct Recording {
        ClipRef clip;
        Model::Ref<Model::SpeakingItemData> item;
        Model::Ref<Model::ItemMetaData> context; ///< see `ExerciseState::GetItemMetaData`
        Model::Ref<Model::SpeechRecognitionMeta> recognition;
    };
    /// How well it was said.
    Stream<Model::Ref<Model::VokonResponse>> Assess(const Recording& recording);
    /// What was said.
    Stream<Model::Ref<Model::RpbTranscriptionResponse>> Transcribe(const Recording& recording);

private:
    static constexpr Logger log = LogFactory::Create<SpeechUpload>();

    Stream<SharedBytes> MakeFile(ClipRef clip);
    std::string Describe(const Recording& recording) const;

    Inject<Scheduler> scheduler;
    Inject<SavWav> savWav;
    Inject<Platform> platform;
    Inject<const BuildSettings> buildSettings;
    Inject<TavroClient> client;
    Inject<ObservableRequestFactory> requests;
};

} // namespace Tavro::UI
