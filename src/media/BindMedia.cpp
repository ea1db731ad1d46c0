#include "media/BindMedia.h"

#include "engine/device/Platform.h"
#include "media/audio/AudioLoader.h"
#include "media/audio/AudioRepository.h"
#include "media/audio/AudioUtility.h"
#include "media/audio/SessionItemAudioController.h"
#include "media/pictures/ImageFetcher.h"
#include "media/pictures/ImageLoaderAndroid.h"
#include "media/pictures/ImageLoaderPrioritizedImpl.h"
#include "media/recording/MicrophonePermissions.h"
#include "media/recording/Recorder.h"
#include "media/recording/SavWav.h"
#include "media/recording/UserRecorder.h"
#include "media/sounds/AudioEffectControllerImpl.h"
#include "media/sounds/MuteSwitchUtil.h"

namespace Tavro::UI {

static std::shared_ptr<ImageLoader> MakeImageLoader(Container& container) {
    if (container.Get<Platform>()->IsIPhone()) return container.New<ImageLoaderDefault>();
    return container.New<ImageLoaderAndroid>();
}

void BindMedia(Container& container) {
    container.Bind<AudioRepository>().One();
    container.Bind<AudioLoader>().One();
    container.Bind<AudioUtility>().One();
    container.Bind<SessionItemAudioController>().One();

    container.Bind<MuteSwitchUtil>().One();
    container.Bind<AudioEffectController>().One<AudioEffectControllerImpl>();

    container.Bind<MicrophoneRequest>().One();
    container.Bind<Recorder>().One();
    container.Bind<SavWav>().One();
    container.Bind<MicrophonePermissions>().One();
    container.Bind<UserRecorder>().Each();

    container.Bind<ImageUrlResolver>().One();
    container.Bind<ImageCache>().One();
    container.Bind<ImageFetcher>().One();
    container.Bind<ImageLoader>().By<ImageLoader>(MakeImageLoader);
    container.Bind<ImageLoaderPrioritized>().One<ImageLoaderPrioritizedImpl>();
}

} // namespace Tavro::UI
