#pragma once

#include "core/log/Logger.h"
#include "engine/audio/Clip.h"
#include "engine/inject/Inject.h"
#include "engine/reactive/Property.h"
#include "media/audio/AudioPlaybackStateChange.h"
#include "ui/View.h"

#include <span>

namespace Engine {
class KeepAwake;
}

namespace Tavro::UI {

class AudioPlayerHandle;
class IconButtonBase;
class SessionItemAudioController;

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
    void OnChangePlayer() { OnPauseClick(); }

    const std::vector<ClipRef>& ClipSet() const { return data.clips; }
    const Property<Status>& PlayerStatus() const { return status; }
    /// The play button, for tooltips.
    Node& PlayRect() const;

    /// A moment of the whole recording.
    struct Place {
        size_t clip = 0;
        float seconds = 0;
        bool operator==(const Place&) const = default;
    };
    /// Where a share of the whole lies, 0..1; at its end a little is left to hear.
    static Place PlaceAt(std::span<const float> lengths, float share);

private:
    static constexpr Logger log = LogFactory::Create<AudioPlayer>();

    void Look(Build b) override;
    void OnCreated() override;
    void OnEnabled() override;
    void OnDisabled() override;

    void OnPlayClick();
    void OnPauseClick();
    void OnHandleDown();
    void OnHandleUp();

    void PlayFrom(Place start);
    void OnPlayback(AudioPlaybackStateChange state);
    void Complete();

    void OnStatus(Status now);
    void ShowButton(bool playing);
    Routine ShowPlayLater();
    Routine FollowSound();
    void UpdatePlayBar();
    float SecondsBefore(size_t clip) const;

    Inject<SessionItemAudioController> audio;
    Inject<KeepAwake> keepAwake;
    Handle<Label> currentTime;
    Handle<Label> totalDuration;
    Handle<IconButtonBase> playButton;
    Handle<IconButtonBase> pauseButton;
    Handle<AudioPlayerHandle> playHead;

    Data data;
    Property<Status> status;
    std::vector<float> lengths; ///< of the clips, in seconds
    Place place;                ///< of the clip that plays, or where it was paused
    bool heardSomething = false;
    bool seeking = false;
    float xPosBeforeSeek = 0;
    RoutineSlot buttons;
    RoutineSlot following;
};

} // namespace Tavro::UI
