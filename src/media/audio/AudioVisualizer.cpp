#include "media/audio/AudioVisualizer.h"

#include "engine/draw/Painter.h"
#include "media/audio/SessionItemAudioController.h"

#include <algorithm>
#include <array>

namespace Tavro::UI {

constexpr float stepSeconds = 0.18f;

AudioVisualizer::AudioVisualizer() = default;

float AudioVisualizer::HeightOf(float strength, float minHeight, float maxHeight) {
    constexpr float strengthOfHighest = 160.f / 2200;
    return std::lerp(minHeight, maxHeight, std::clamp(strength / strengthOfHighest, 0.f, 1.f));
}

void AudioVisualizer::Look(Build) {
    SetLineAmount(bars.amount);
}

void AudioVisualizer::SetData(SessionItemAudioController& controller) {
    audio = controller;
    playback.End();
    playback = controller.IsAnyAudioPlaying().Subscribe(life, [this](bool playing) { Follow(playing); });
}

void AudioVisualizer::OnEnabled() {
    if (audio) Follow(audio->IsPlaying());
}

void AudioVisualizer::Follow(bool playing) {
    following->Stop();
    if (playing)
        following = FollowSound();
    else
        MoveTo(std::vector(heights.size(), bars.minHeight));
}

Routine AudioVisualizer::FollowSound() {
    for (;;) {
        std::array<float, 1024> pitches;
        audio->ActiveAudioSource().Spectrum(pitches);
        std::vector<float> next(heights.size());
        for (size_t i = 0; i < next.size(); ++i)
            next[i] = HeightOf(pitches[i], bars.minHeight, bars.maxHeight);
        MoveTo(std::move(next));
        co_await Seconds(stepSeconds);
    }
}

void AudioVisualizer::MoveTo(std::vector<float> next) {
    if (next == heights) return;
    auto share = std::make_shared<float>(0.f);
    auto set = [this, share, from = heights, next](float value) {
        *share = value;
        for (size_t i = 0; i < std::min(heights.size(), next.size()); ++i)
            heights[i] = std::lerp(from[i], next[i], value);
        Repaint();
    };
    Change(move, To<float>(
                     *this, [share] { return *share; }, set, 1, stepSeconds));
}

void AudioVisualizer::SetLineAmount(int amount) {
    bars.amount = std::clamp(amount, 0, 1024);
    heights.resize(size_t(bars.amount), bars.minHeight);
    node.rect.SetSize({float(bars.amount) * (bars.width + bars.gap) - bars.gap, bars.maxHeight});
    Repaint();
}

void AudioVisualizer::SetColor(Colour colour) {
    bars.colour = colour;
    Repaint();
}

void AudioVisualizer::TweenColor(Colour colour, float seconds) {
    Change(colouring, To(*this, &AudioVisualizer::Color, &AudioVisualizer::SetColor, colour, seconds));
}

void AudioVisualizer::Reset() {
    playback.End();
    audio = nullptr;
    Follow(false);
}

void AudioVisualizer::Draw(Painter& painter) const {
    Rect box = node.rect.Box();
    float x = box.x;
    for (float height : heights) {
        Colour colour = height > bars.minHeight ? bars.colour : bars.restColour.value_or(bars.colour);
        painter.Box({x, box.Centre().y - height / 2, bars.width, height}, colour, Corners::Round());
        x += bars.width + bars.gap;
    }
}

} // namespace Tavro::UI
