#include "media/audio/AudioPlayerHandle.h"

#include "engine/draw/Shape.h"

#include <algorithm>

namespace Tavro::UI {

void AudioPlayerHandle::Look(Build b) {
    constexpr float diameter = 20;
    node.rect.SetSize({diameter, diameter});
    node.Add<TouchArea>();
    b.Fill({.corners = Corners::Round(), .shadow = Shadows::low});
    fillBar = node.Parent()->Get<Meter>();
    SetX(knobStartingPosition);
}

void AudioPlayerHandle::SetData(Data next) {
    data = std::move(next);
}

void AudioPlayerHandle::SetX(float x) {
    x = std::clamp(x, knobStartingPosition, knobEndingPosition);
    node.rect.SetX(x);
    if (fillBar) fillBar->SetAmount((x - knobStartingPosition) / (knobEndingPosition - knobStartingPosition));
}

void AudioPlayerHandle::OnPointerDown(Pointer&) {
    if (!data) {
        log.Warning("Audio handler OnPointerDown called without data being set. This means the audio has not "
                    "loaded yet");
        return;
    }
    if (data->onButtonDown) data->onButtonDown();
}

void AudioPlayerHandle::OnPointerUp(Pointer&) {
    if (!data) {
        log.Warning("Audio handler OnPointerUp called without data being set. This means the audio has not "
                    "loaded yet");
        return;
    }
    if (data->onButtonUp) data->onButtonUp();
}

void AudioPlayerHandle::OnDrag(Pointer& pointer) {
    if (!data) {
        log.Warning("Audio handler OnDrag called without data being set. This means the audio has not loaded "
                    "yet");
        return;
    }
    SetX(node.Parent()->rect.FromCanvas(pointer.position).x);
}

} // namespace Tavro::UI
