/*
 * Puts a simulated device with a usable microphone under each test, turns touches into input and
 * notes callbacks by name. Each touch helper advances the stage after the input, so a test can
 * assert at once. Heard hands over the names and empties the list.
 */
#pragma once

#include "media/recording/MicrophoneRequest.h"
#include "media/testing/MediaStage.h"

#include <gmock/gmock.h>

namespace Tavro::UI {

/// A phone whose microphone may be used, and fingers.
class RecordingStage : public testing::Test {
protected:
    explicit RecordingStage(PlatformKind platform = PlatformKind::Android) : stage(platform) { Allow(); }

    void Allow() {
        stage.device.permissions.SetGranted(Permission::Microphone);
        stage.Get<MicrophoneRequest>().RequestMicrophone(nullptr, nullptr);
    }

    std::function<void()> Hear(const char* name) {
        // Copies the pointer, not the text, so name must stay valid until the callback runs, as a
        // string literal does.
        return [=, this] { heard.emplace_back(name); };
    }
    std::vector<std::string> Heard() { return std::exchange(heard, {}); }

    // Fingers, from the middle of the screen.
    void Down(int finger = 1, Vec2 place = {}) {
        stage.stage.input.Down(finger, place);
        stage.Advance();
    }
    void Move(float x, int finger = 1) {
        stage.stage.input.Move(finger, {x, 0});
        stage.Advance();
    }
    void Up(int finger = 1, float x = 0) {
        stage.stage.input.Up(finger, {x, 0});
        stage.Advance();
    }
    bool Listening() const { return stage.device.microphone.Recording(); }

    MediaStage stage;
    std::vector<std::string> heard;
};

} // namespace Tavro::UI
