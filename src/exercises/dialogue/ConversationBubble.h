#pragma once

#include "exercises/AnswerRevealerSentence.h"
#include "exercises/dialogue/SpokenLine.h"
#include "media/audio/AudioHandle.h"
#include "ui/Tint.h"

namespace Tavro::UI {

/// A line of a dialogue under way: the sentence, perhaps with gaps, over its translation.
class ConversationBubble : public SpokenLine {
public:
    static constexpr Edges margins = Edges::Sides(16, 14);

    struct Data {
        std::string targetText; ///< gaps in braces; the correct text when it is empty
        std::string translatedText;
        std::string correctText;
        bool isUser = false;
        bool isMini = false;                ///< only as wide as a gap
        std::shared_ptr<AudioHandle> audio; ///< for whoever plays the line; the loudspeaker follows it
        std::function<void()> onClick;
    };
    void SetData(Data next);
    const Data& GetData() const { return data; }
    /// From now on the line is heard so.
    void SetAudio(std::shared_ptr<AudioHandle> audio);

    AnswerRevealerSentence& AnswerRevealer() const { return *answerRevealer; }
    void HideTranslation(bool hide);
    void ButtonInteractable(bool interactable) { button->SetInteractable(interactable); }

    enum Verdict { Neutral, Correct, Incorrect };
    /// A right line is shown whole and in green. Otherwise its words stay as they are.
    void SetCorrectness(Verdict verdict);
    /// The line is shown whole, in green if it is right.
    void SetCorrectnessReaction(Verdict verdict);

    /// Swings to its speaker's side: the line was answered.
    void Settle(float delay = 0);

private:
    struct LineColours {
        Colour plate;
        Colour translation;
    };

    void LookOfPlate(Build b) override;
    LineColours ColoursFor(Verdict verdict) const;
    void Paint(Verdict verdict);
    void ShowWhole(bool correct);
    float Padding() const;
    void SetPadding(float padding);

    Inject<AnimationParams> animationParams;
    Handle<AnswerRevealerSentence> answerRevealer;
    Handle<Label> translation;
    Tint plate;
    Tint translationColour;
    TweenSlot settling;
    Data data;
};

} // namespace Tavro::UI
