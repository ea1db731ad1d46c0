#pragma once

#include "media/audio/AudioHandle.h"
#include "ui/controls/IconButtonBase.h"

namespace Tavro::UI {

/// Plays one sound of an item, and is off while that plays for whatever reason.
class ListenButton : public IconButtonBase {
public:
    explicit ListenButton(const IconButtonStyle& style = {.size = 52}) : IconButtonBase(style) {}

    struct Data {
        std::shared_ptr<AudioHandle> audio;
        std::function<void()> onListen; ///< the learner wants to hear it: log it here
    };
    void SetData(Data next);

private:
    Lifetime following; ///< of the sound; a new one takes its place
};

} // namespace Tavro::UI
