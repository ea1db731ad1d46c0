#pragma once

#include "media/audio/AudioHandle.h"
#include "ui/controls/IconButtons.h"

namespace Tavro::UI {

/// Plays one sound of an item. It is off while that plays for whatever reason, and where there is none.
class ListenButton : public IconButtonBase {
public:
    explicit ListenButton(const IconButtonStyle& style = {.size = 52}) : IconButtonBase(style) {}

    struct Data {
        std::shared_ptr<AudioHandle> audio;
        std::function<void()> onListen; ///< the learner wants to hear it: log it here
    };
    void SetData(Data next);
    /// Whether it may work at all.
    void Allow(bool allowed);

private:
    void ShowState() {
        SetInteractable(allowed && audio && audio->HasSound() && !audio->IsAudioPlaying().Get());
    }

    std::shared_ptr<AudioHandle> audio;
    bool allowed = true;
    Subscription following; ///< of the sound; a new one takes its place
};

/// Where an exercise is about what is heard.
class ListenButtonLarge : public IconButtonPrimaryLarge<ListenButton> {};

} // namespace Tavro::UI
