#pragma once

#include "core/device/KeyboardHeightHandler.h"
#include "core/log/Logger.h"
#include "ui/View.h"
#include "ui/theme/AnimationParams.h"

namespace Engine {
class InputField;
class LayoutElement;
} // namespace Engine

namespace Tavro::UI {

/// What is touched beside an answer takes its keyboard away for so long.
inline constexpr float untilKeyboardReturns = 0.5f;

/// How typed answers look.
struct ChunkStyle {
    Type lettering = Type::answer;
    float smallestLetters = Type::small.size; ///< for texts that are longer than their place
    float plateHeight = 40;
    float inside = 10; ///< from the plate's sides to the text
    float outside = 0; ///< from the plate's sides to what stands beside it
    /// It is a gap in a row of words and grows with its text, up to the whole row. Otherwise it has a place
    /// of its own, with a line below.
    bool isGap = false;
};

/// An answer to be typed: blue on a plate that grows with it, in smaller letters when it gets longer than its
/// place. Once it was judged, the marked answer or the right one stands there instead. What is typed is never
/// markup, and the caret stays behind it.
class ChunkInput : public View {
public:
    explicit ChunkInput(const ChunkStyle& style = {}) : style(style) {}

    struct Data {
        size_t longestText = 0;                            ///< in 16-bit units
        bool scrolls = false;                              ///< instead of refusing wide texts, as gaps do
        float leastWidth = 0;                              ///< of the text's room in a gap
        std::function<bool(const std::string&)> maySubmit; ///< without one, anything

        /// So many attempts of one kind, too long or not to be submitted, submit what stands there. 0 is
        /// never.
        int mostAttempts = 0;

        std::function<void()> doOnEndEdit; ///< before it submits, the Done key ends it, too
        std::function<void()> doOnValueChanged;
        std::function<void()> doOnClicked;
        std::function<void()> doOnSubmit;
        std::function<void()> doOnTooLong; ///< the last keystroke was refused
        std::function<void()> doOnRefused; ///< what was submitted may not be
    };
    /// Empty, for another answer.
    void SetData(Data next);
    /// Empty, for the same one.
    void Reset();

    /// Opens the keyboard, also for what was submitted already. Its Next key names `next`, if there is one;
    /// who hears of the submission leads there.
    void ActivateInput(const ChunkInput* next = nullptr);
    /// The Enter that led here may come twice. For a moment it counts only once something was typed.
    void ExpectSecondEnter();
    void DeactivateField();
    /// Neither the keyboard nor a touch elsewhere ends the typing.
    void SetShouldBlockKeyboardDeselect(bool block);
    /// The learner touched it, or the word around it.
    void Click();

    /// Without surplus blanks.
    std::string UserAnswer() const;
    /// No verdict stands in its place.
    bool IsOpen() const;
    /// It was submitted, or was left with something in it that may be.
    bool IsTyped() const;
    /// It was submitted because more and more was typed than it takes.
    bool IsOverfull() const { return data.mostAttempts > 0 && tooLong >= data.mostAttempts; }

    // Markup in place of what was typed.
    void ShowCorrectAnswer(const std::string& markup, bool neutral = false);
    void ShowWrongAnswer(const std::string& markup);
    void Wiggle();

private:
    static constexpr Logger log = LogFactory::Create<ChunkInput>();

    void Look(Build b) override;
    void OnCreated() override;
    void OnResized() override;

    void OnValueChanged();
    /// The answer, and the blank behind its last word if there is one.
    std::string AnswerSoFar() const;
    /// In place of what was typed; false if it doesn't fit.
    bool Put(const std::string& text);
    void OnEndEdit();
    void OnSubmit();
    void Submit();
    /// One more attempt that was refused.
    void Refuse(int& attempts, const std::function<void()>& tell);
    bool MaySubmit() const { return !data.maySubmit || data.maySubmit(UserAnswer()); }

    bool FitToText();
    void FitToAnswer();
    float SizeToFit(float textWidth, float around) const;
    void ShowAnswer(const std::string& markup, Colour colour);

    Inject<AnimationParams> animationParams;
    Inject<KeyboardHeightHandler> keyboardHeightHandler;

    ChunkStyle style;
    Handle<LayoutElement> place; ///< what it asks of its row
    Handle<Node> body;           ///< what gives way to the answer
    Handle<Node> plate;
    Handle<InputField> inputField;
    Handle<Label> answer;
    TweenSlot wiggle;
    Data data;
    std::string inputPreviousText; ///< the last that fitted
    double enterCountsFrom = 0;    ///< in seconds of app time
    int tooLong = 0;               ///< attempts since the keyboard came
    int notToBeSubmitted = 0;
    bool isSubmittedByUser = false;
};

} // namespace Tavro::UI
