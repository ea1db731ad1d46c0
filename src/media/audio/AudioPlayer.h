#pragma once

#include "engine/audio/Clip.h"
#include "engine/reactive/Property.h"
#include "ui/View.h"

namespace Tavro::UI {

/// Plays clips one after the other as if they were one recording, with a knob to go back and forth.
class AudioPlayer : public View {
public:
    enum class Status { Idle = 0, Playing = 1, Paused = 2, Complete = 3 };

    struct Data {
        std::vector<ClipRef> clips; ///< one that is missing is passed over
        std::function<void()> doOnComplete;
        std::function<void()> onClick;
        std::function<void()> onPauseEvent;
        std::function<void()> onRewindEvent;
        std::function<void()> onFastForwardEvent;
        bool autoplay = false;
    };
    void SetData(Data next);
    /// For good, until there are new clips.
    void Stop();
    /// As if pause was pressed.
    void OnChangePlayer();

    const std::vector<ClipRef>& ClipSet() const { return data.clips; }
    const Property<Status>& PlayerStatus() const { return status; }
    /// The play button, for tooltips.
    Node& PlayRect() const;

private:
    Data data;
    Property<Status> status;
};

} // namespace Tavro::UI
