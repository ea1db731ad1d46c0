#pragma once

#include "engine/audio/Clip.h"
#include "ui/View.h"

namespace Tavro::UI {

/// Held to speak, slid to the left to cancel; shows how long the recording is.
class RecordingButton : public View {
public:
    struct Data {
        std::function<void()> onDown;
        std::function<void()> onUp;
        std::function<void()> onCancel;
        std::function<void()> onTooShort;
        Handle<Label> text; ///< shows the time
    };
    void SetData(Data next);
    void SetInteractable(bool interactable);
    /// Forgets the recording.
    void Clear();

    const ClipRef& AudioClip() const { return clip; }
    float AudicClipLenght() const;

private:
    Data data;
    ClipRef clip;
};

} // namespace Tavro::UI
