#include "media/audio/AudioPlayerHandle.h"

#include "engine/draw/Shape.h"
#include "ui/Tell.h"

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

bool AudioPlayerHandle::HasData(const char* operation) const {
    if (!data)
        log.Warning("Audio handler {operation} called without data being set. This means the audio has not "
                    "loaded yet",
                    operation);
    return data.has_value();
}

void AudioPlayerHandle::OnPointerDown(Pointer&) {
    if (HasData("OnPointerDown")) Tell(data->onButtonDown);
}

void AudioPlayerHandle::OnPointerUp(Pointer&) {
    if (HasData("OnPointerUp")) Tell(data->onButtonUp);
}

void AudioPlayerHandle::OnDrag(Pointer& pointer) {
    if (HasData("OnDrag")) SetX(node.Parent()->rect.FromCanvas(pointer.position).x);
}

} // namespace Tavro::UI
