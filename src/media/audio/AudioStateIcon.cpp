#include "media/audio/AudioStateIcon.h"

#include "engine/draw/Picture.h"
#include "ui/UIExtensions.h"

namespace Tavro::UI {

constexpr float fadeInSeconds = 0.15f;
constexpr float fadeOutSeconds = 0.1f;

void AudioStateIcon::Look(Build b) {
    for (const char* name : {"sound-0", "sound-1", "sound-2", "sound-3"})
        pictures.push_back(art->Get(name));
    node.rect.SetSize({20, 20});
    image = b.Picture(Fit::Inside);
    image->SetTint(Colours::blue);
    image->Show(pictures.front());
}

void AudioStateIcon::Bind(std::shared_ptr<AudioHandle> next) {
    playback.End();
    sound = std::move(next);
    ClearAnimationState();
    if (!sound) return;
    playback =
        sound->IsAudioPlaying().Subscribe(life, [this](bool playing) { ToggleAudioStateAnimation(playing); });
}

/// A line may be heard before it appears.
void AudioStateIcon::OnEnabled() {
    if (sound && sound->IsAudioPlaying().Get()) ToggleAudioStateAnimation(true);
}

void AudioStateIcon::ToggleAudioStateAnimation(bool play) {
    if (play) {
        waves = SendWaves();
        FadeTo(1, fadeInSeconds);
        return;
    }
    FadeTo(0, fadeOutSeconds, [this] { ClearAnimationState(); });
}

Routine AudioStateIcon::SendWaves() {
    for (size_t i = 0;; ++i) {
        image->Show(pictures[i % pictures.size()]);
        co_await Seconds(animationParams->interactiveTipStepAnimationDuration / float(pictures.size()));
    }
}

void AudioStateIcon::FadeTo(float alpha, float seconds, std::function<void()> then) {
    Change(fade, DOFade(*image, alpha, seconds).OnComplete(std::move(then)));
}

void AudioStateIcon::ClearAnimationState() {
    fade->Kill();
    waves->Stop();
    SetAlpha(0);
}

void AudioStateIcon::Hide() {
    node.SetActive(false);
}

void AudioStateIcon::SetAlpha(float alpha) {
    image->SetAlpha(alpha);
}

} // namespace Tavro::UI
