#pragma once

#include "core/device/KeyboardHeightHandler.h"
#include "core/log/Logger.h"
#include "ui/View.h"
#include "ui/theme/AnimationParams.h"

namespace Engine {
class InputField;
}

namespace Tavro::UI {

/// An answer to be typed: blue on a plate that grows with it, in smaller letters when it gets longer than its
/// place. Once it was judged, the marked answer or the right one stands there instead. What is typed is never
/// markup, and the caret stays behind it.
class ChunkInput : public View {
public:
    struct Data {
        Type lettering = Type::answer;
        float smallestLetters = 0;                         ///< what doesn't fit in them is refused
        size_t longestText = 0;                            ///< in 16-bit units
        std::function<bool(const std::string&)> maySubmit; ///< without one, anything

        std::function<void()> doOnEndEdit;
        std::function<void()> doOnValueChanged;
        std::function<void()> doOnClicked;
        std::function<void()> doOnSubmit;
    };
    /// Empty, for another answer.
    void SetData(Data next);

    /// Opens the keyboard.
    void ActivateInput();
    void DeactivateField();
    /// Neither the keyboard nor a touch elsewhere ends the typing.
    void SetShouldBlockKeyboardDeselect(bool block);

    std::string UserAnswer() const;
    /// The learner submitted it. Until then, typing may end and begin again.
    bool IsSubmittedByUser() const { return isSubmittedByUser; }

    // Markup in place of what was typed.
    void ShowCorrectAnswer(const std::string& markup, bool neutral = false);
    void ShowWrongAnswer(const std::string& markup);

private:
    static constexpr Logger log = LogFactory::Create<ChunkInput>();

    void Look(Build b) override;
    void OnCreated() override;

    void OnValueChanged(const std::string& text);
    void OnEndEdit();
    void OnSubmit();
    bool FitToText();
    float SizeToFit(float textWidth) const;
    void Wiggle();
    void ShowAnswer(const std::string& markup, Colour colour);

    Inject<AnimationParams> animationParams;
    Inject<KeyboardHeightHandler> keyboardHeightHandler;

    Handle<Node> body; ///< what gives way to the answer
    Handle<Node> plate;
    Handle<InputField> inputField;
    Handle<Label> answer;
    TweenSlot wiggle;
    Data data;
    std::string inputPreviousText; ///< the last that fitted
    bool isSubmittedByUser = false;
};

} // namespace Tavro::UI
