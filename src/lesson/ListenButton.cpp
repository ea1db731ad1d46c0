#include "lesson/ListenButton.h"

namespace Tavro::UI {

void ListenButton::SetData(Data next) {
    following.End();
    auto audio = next.audio;
    IconButtonBase::SetData({.onPointerClicked = [audio, onListen = std::move(next.onListen)] {
        if (onListen) onListen();
        if (audio) audio->Play();
    }});
    SetInteractable(audio != nullptr);
    if (audio)
        audio->IsAudioPlaying().Subscribe(following, [this](bool playing) { SetInteractable(!playing); });
}

} // namespace Tavro::UI
