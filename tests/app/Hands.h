#pragma once

#include "engine/input/InputField.h"
#include "engine/testing/TestStage.h"

namespace Tavro {

/// A learner's hands on a phone. They touch a thing as soon as it can be touched, and the phone's keyboard is
/// up while a field has it.
class Hands {
public:
    explicit Hands(Engine::TestStage& phone);

    void Tap(std::string_view what);
    /// Something without a text.
    void Tap(Engine::Node& what);
    /// Whether a tap would do something now.
    bool CanTap(std::string_view what);
    /// Types into the field that opens by itself, and is done with it.
    void Write(std::string_view text);
    /// Taps the first of these that can be tapped; false if none can.
    bool TapAny(std::initializer_list<std::string_view> things);
    /// The large one, if it can be used now.
    const char* Microphone();
    /// Holds the large microphone as soon as it can be used. False if there is nothing more to say.
    bool Speak();
    /// Looks several times a second, as a look takes longer than a frame. False if it doesn't come true.
    bool Await(const std::function<bool()>& condition, float seconds = 20);
    /// Leaves what is done, by a button such as "Continuar".
    bool GoOn();

    Engine::TestStage& phone;
    std::function<void()> beforeTouch = [] {};
    std::function<void()> afterTouch = [] {};

private:
    void Touch(const std::function<void()>& touch);

    Engine::Lifetime life;
};

} // namespace Tavro
