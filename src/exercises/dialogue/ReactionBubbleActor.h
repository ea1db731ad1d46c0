#pragma once

#include "media/audio/AudioVisualizer.h"
#include "ui/controls/IconButtonBase.h"

namespace Tavro::UI {

class SessionItemAudioController;

/// A line of the partner that is only heard: sound bars, and two buttons to hear it again.
class ReactionBubbleActor : public View {
public:
    static constexpr Vec2 size{285, 68};

    /// After a tap both buttons are off until the screen switches them on again.
    struct Data {
        std::function<void()> onClickAudio;
        std::function<void()> onClickSlowAudio;
    };
    void SetData(Data next);
    void SetSlowButtonVisibility(bool visible);
    void SetAudioButtonsInteractable(bool interactable);

private:
    void Look(Build b) override;
    IconButtonBase::Data OnTap(std::function<void()> then);

    Inject<SessionItemAudioController> sessionItemAudioController;
    Handle<AudioVisualizer> audioVisualizer;
    Handle<IconButtonBase> slowAudioButton;
    Handle<IconButtonBase> audioButton;
};

} // namespace Tavro::UI
