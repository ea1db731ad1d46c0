#pragma once

#include "engine/inject/Inject.h"
#include "media/audio/AudioHandle.h"
#include "ui/View.h"
#include "ui/theme/AnimationParams.h"
#include "ui/theme/Art.h"

namespace Tavro::UI {

/// A small loudspeaker that sends out waves while a line is spoken.
class AudioStateIcon : public View {
public:
    /// From now on it shows whenever this sounds.
    void Bind(std::shared_ptr<AudioHandle> sound);
    void ToggleAudioStateAnimation(bool play);
    void ClearAnimationState();
    void Hide();

    Rectangle& Rect() const { return node.rect; }
    void SetAlpha(float alpha);

private:
    void Look(Build b) override;
    void OnEnabled() override;
    Routine SendWaves();
    void FadeTo(float alpha, float seconds, std::function<void()> then = nullptr);

    Inject<AnimationParams> animationParams;
    Inject<Art> art;
    std::vector<ImageRef> pictures; ///< with no, one, two and three waves
    Handle<Picture> image;
    std::shared_ptr<AudioHandle> sound;
    Subscription playback;
    RoutineSlot waves;
    TweenSlot fade;
};

} // namespace Tavro::UI
