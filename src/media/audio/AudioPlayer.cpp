#include "media/audio/AudioPlayer.h"

#include "engine/device/KeepAwake.h"
#include "engine/draw/Shape.h"
#include "engine/text/Label.h"
#include "media/TimeText.h"
#include "media/audio/AudioPlayerHandle.h"
#include "media/audio/SessionItemAudioController.h"
#include "ui/Tell.h"
#include "ui/controls/IconButtons.h"

#include <algorithm>
#include <numeric>

namespace Tavro::UI {

/// So much is left to hear for whoever goes to the end.
constexpr float secondsAtTheEnd = 0.2f;
constexpr float secondsBetweenUpdates = 0.05f;

static float Sum(std::span<const float> lengths) {
    return std::accumulate(lengths.begin(), lengths.end(), 0.f);
}

void AudioPlayer::Look(Build b) {
    constexpr Vec2 barSize{AudioPlayerHandle::knobEndingPosition - AudioPlayerHandle::knobStartingPosition,
                           8};
    node.rect.SetSize({barSize.x, 142});
    Meter& bar = b.Pin({0.5f, 1}, barSize).Bar(Colours::blue);
    playHead = Build(bar.node).Pin({0.5f, 0.5f}, {20, 20}).Add<AudioPlayerHandle>();
    currentTime = b.Pin({0, 1}, {60, 16}, {0, -18}).Text(Type::caption.In(Colours::slate));
    totalDuration = b.Pin({1, 1}, {60, 16}, {0, -18}).Text(Type::caption.In(Colours::slate).Right());
    playButton = b.Pin({0.5f, 0}, {72, 72}).Named("play").Add<IconButtonPrimaryLarge<>>(Icons::play, 40);
    pauseButton = b.Pin({0.5f, 0}, {72, 72}).Named("pause").Add<IconButtonPrimaryLarge<>>(Icons::pause, 40);
    currentTime->SetPlainText(TimeText(0));
    totalDuration->SetPlainText(TimeText(0));
}

void AudioPlayer::OnCreated() {
    View::OnCreated();
    playButton->SetData({.onPointerClicked = [this] { OnPlayClick(); }});
    pauseButton->SetData({.onPointerClicked = [this] { OnPauseClick(); }});
    ShowButton(false);
    status.Changes(life, [this](Status now) { OnStatus(now); });
}

void AudioPlayer::OnEnabled() {
    OnStatus(status.Get());
}

void AudioPlayer::OnDisabled() {
    keepAwake->Set(false);
}

Node& AudioPlayer::PlayRect() const {
    return playButton->node;
}

void AudioPlayer::SetData(Data next) {
    if (status.Get() == Status::Playing) audio->StopAudio();
    data = std::move(next);
    lengths.clear();
    for (auto& clip : data.clips)
        lengths.push_back(clip ? clip->Seconds() : 0);
    place = {};
    seeking = false;

    playHead->SetData({[this] { OnHandleDown(); }, [this] { OnHandleUp(); }});
    playHead->SetX(AudioPlayerHandle::knobStartingPosition);
    currentTime->SetPlainText(TimeText(0));
    totalDuration->SetPlainText(TimeText(int(Sum(lengths))));
    playButton->SetInteractable(!data.clips.empty());
    status.Set(Status::Idle);
    if (data.autoplay) PlayFrom({});
}

// ---- Playing

void AudioPlayer::PlayFrom(Place start) {
    if (start == Place()) heardSomething = false;
    for (; start.clip < data.clips.size(); start = {start.clip + 1, 0}) {
        if (auto clip = data.clips[start.clip]; clip && clip->Frames()) {
            place = start;
            audio->PlayClip(clip, {.entryPoint = start.seconds},
                            {*this, [this](AudioPlaybackStateChange state) { OnPlayback(state); }});
            return;
        }
        log.Warning("Clip {number} is gone and is passed over", start.clip);
    }
    Complete();
}

void AudioPlayer::OnPlayback(AudioPlaybackStateChange state) {
    if (state == AudioPlaybackStateChange::Play) {
        heardSomething = true;
        status.Set(Status::Playing);
    } else if (audio->CameToItsEnd()) {
        PlayFrom({place.clip + 1, 0});
    } else if (status.Get() == Status::Playing) {
        status.Set(Status::Idle); // another sound took its place
    }
}

void AudioPlayer::Complete() {
    place = {};
    if (!heardSomething) return status.Set(Status::Idle);
    status.Set(Status::Complete);
    Tell(data.doOnComplete);
}

void AudioPlayer::Stop() {
    bool wasPlaying = status.Get() == Status::Playing;
    status.Set(Status::Paused);
    if (wasPlaying) audio->StopAudio();
    data.clips.clear();
    lengths.clear();
    place = {};
    playButton->SetInteractable(false);
}

// ---- Touch

void AudioPlayer::OnPlayClick() {
    Handle<AudioPlayer> self(*this);
    if (status.Get() != Status::Paused) place = {};
    Tell(data.onClick);
    if (self) PlayFrom(place);
}

void AudioPlayer::OnPauseClick() {
    if (status.Get() != Status::Playing) return;
    place.seconds = audio->ActiveAudioSource().Seconds();
    status.Set(Status::Paused);
    audio->Pause();
    Handle<AudioPlayer> self(*this);
    Tell(data.onPauseEvent);
    if (self) Tell(data.onClick);
}

void AudioPlayer::OnHandleDown() {
    xPosBeforeSeek = playHead->X();
    seeking = true;
}

void AudioPlayer::OnHandleUp() {
    float x = playHead->X();
    Handle<AudioPlayer> self(*this);
    if (x < xPosBeforeSeek) Tell(data.onRewindEvent);
    if (self && x > xPosBeforeSeek) Tell(data.onFastForwardEvent);
    if (!self || !std::exchange(seeking, false)) return;

    constexpr float start = AudioPlayerHandle::knobStartingPosition;
    if (Sum(lengths) > 0)
        PlayFrom(PlaceAt(lengths, (x - start) / (AudioPlayerHandle::knobEndingPosition - start)));
    else
        playHead->SetX(start);
}

AudioPlayer::Place AudioPlayer::PlaceAt(std::span<const float> lengths, float share) {
    float total = Sum(lengths);
    float left = std::clamp(total * share, 0.f, std::max(0.f, total - secondsAtTheEnd));
    for (size_t i = 0; i < lengths.size(); ++i) {
        if (left < lengths[i]) return {i, left};
        left -= lengths[i];
    }
    return {};
}

// ---- Look

void AudioPlayer::OnStatus(Status now) {
    bool playing = now == Status::Playing;
    keepAwake->Set(playing);
    buttons->Stop();
    following->Stop();
    if (now == Status::Idle && Active())
        buttons = ShowPlayLater();
    else
        ShowButton(playing);

    if (playing) following = FollowSound();
    if (now == Status::Complete) {
        currentTime->SetPlainText(TimeText(0));
        playHead->SetX(AudioPlayerHandle::knobStartingPosition);
    }
}

void AudioPlayer::ShowButton(bool playing) {
    playButton->node.SetActive(!playing);
    pauseButton->node.SetActive(playing);
}

Routine AudioPlayer::ShowPlayLater() {
    // Who goes on at once with another sound sees no button flash.
    co_await Seconds(0.2f);
    ShowButton(false);
}

Routine AudioPlayer::FollowSound() {
    for (;;) {
        if (!seeking) UpdatePlayBar();
        co_await Seconds(secondsBetweenUpdates);
    }
}

void AudioPlayer::UpdatePlayBar() {
    float inClip = audio->ActiveAudioSource().Seconds();
    float played = SecondsBefore(place.clip) + inClip;
    currentTime->SetPlainText(TimeText(int(played)));
    if (lengths.at(place.clip) - inClip < secondsAtTheEnd) return;
    constexpr float start = AudioPlayerHandle::knobStartingPosition;
    playHead->SetX(std::lerp(start, AudioPlayerHandle::knobEndingPosition, played / Sum(lengths)));
}

float AudioPlayer::SecondsBefore(size_t clip) const {
    return Sum(std::span(lengths).first(clip));
}

} // namespace Tavro::UI
