#pragma once

#include "core/text/HoleText.h"
#include "exercises/reacting/ReactBySpeakingHistory.h"
#include "ui/View.h"

namespace Engine {
class LayoutElement;
}

namespace Tavro::UI {

class AnimatedStrikethrough;

enum class ReactBySpeakingColorState {
    Neutral,
    Perfect, ///< exactly the model answer
    Example  ///< a learner's line of the example
};

/// What a learner said, on its way to the model answer. At first all of it is grey and what was left out
/// can't be seen. Then, step by step, what is right turns green, what is too much is struck out, and what was
/// left out gets its room and drops in.
class ReactBySpeakingCorrectionMarkedText : public View {
public:
    using Correction = ReactBySpeakingHistory::Correction;

    struct Data {
        std::string text;
        ReactBySpeakingColorState correctnessState = ReactBySpeakingColorState::Neutral;
        std::vector<Correction> corrections; ///< only neutral texts show them
    };
    void SetData(Data next);

    bool HasStrikethroughs() const { return Has(Model::TextOperationType::Delete); }
    bool HasAdditions() const { return Has(Model::TextOperationType::Insert); }

    // ---- The steps, in their order

    Tween AnimateCorrectParts(float seconds);
    Tween AnimateIncorrectParts(float seconds);
    Tween AnimateSpacingForAdditions(float seconds);
    Tween AnimateAdditionsDrop(float seconds);

private:
    /// Of the pieces that change.
    struct Present {
        Colour correct;
        Colour addition;
        float additionSize = 0; ///< 1 is full
    };

    void Look(Build b) override;
    bool Has(Model::TextOperationType type) const;
    std::string Markup(const Present& of) const;
    void Show(const Present& next);

    Colour CorrectColour() const { return present.correct; }
    void SetCorrectColour(Colour colour);
    float AdditionSize() const { return present.additionSize; }
    void SetAdditionSize(float size);
    void MeasureGrowth();
    void SetDrop(float share);

    Handle<Label> visibleText;
    Handle<LayoutElement> room;
    Handle<AnimatedStrikethrough> strikethrough;
    std::vector<Correction> corrections;
    HoleText text; ///< its holes are the corrections
    Present present;
    float heightBefore = 0;
    float heightAfter = 0;
};

} // namespace Tavro::UI
