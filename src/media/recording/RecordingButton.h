#pragma once

#include "core/localisation/LocalizationContext.h"
#include "media/recording/HeldRecording.h"
#include "media/recording/MicrophoneRequest.h"
#include "ui/AudioEffectController.h"
#include "ui/View.h"

namespace Tavro::UI {

class IconButtonDragableLargeSpeak;
class Recorder;

/// Held to speak, slid to the left to cancel; shows how long the recording is. Its strip covers what stands
/// beside the button meanwhile.
class RecordingButton : public View {
public:
    static constexpr Vec2 size{335, 96};

    struct Data {
        std::function<void()> onDown; ///< also when the app may not record; the screen asks for it then
        std::function<void()> onUp;
        std::function<void()> onCancel;
        std::function<void()> onTooShort;
        std::function<void()> onInterrupted; ///< after `onCancel`
        Handle<Label> text;                  ///< shows the time
    };
    void SetData(Data next);
    void SetInteractable(bool interactable);
    /// Forgets the recording.
    void Clear() { clip = nullptr; }

    const ClipRef& AudioClip() const { return clip; }
    float AudicClipLenght() const;

private:
    void Look(Build b) override;
    void OnDisabled() override { ShowRecording(false); }

    void Record();
    void StartRecording();
    void EndRecording();
    void CancelRecording();
    void Interrupt();
    void ShowRecording(bool shown);
    void ShowTime(int seconds);

    Inject<Recorder> recorder;
    Inject<MicrophoneRequest> microphoneRequest;
    Inject<AudioEffectController> audioEffectController;
    Inject<LocalizationContext> localizationContext;

    Handle<Node> secondBackground;
    Handle<Engine::Group> slideText;
    Handle<IconButtonDragableLargeSpeak> button;
    Data data;
    ClipRef clip;
    HeldRecording held{recorder.Shared()};
    bool waiting = true; ///< the press is so young that it may be a mere touch
};

} // namespace Tavro::UI
