#include "lesson/ListenButton.h"

namespace Tavro::UI {

void ListenButton::SetData(Data next) {
    following.End();
    audio = next.audio;
    allowed = true;
    IconButtonBase::SetData({.onPointerClicked = [audio = audio, onListen = std::move(next.onListen)] {
        if (onListen) onListen();
        if (audio) audio->Play();
    }});
    ShowState();
    if (audio) following = audio->IsAudioPlaying().Subscribe(life, [this](bool) { ShowState(); });
}

void ListenButton::Allow(bool nowAllowed) {
    allowed = nowAllowed;
    ShowState();
}

} // namespace Tavro::UI
