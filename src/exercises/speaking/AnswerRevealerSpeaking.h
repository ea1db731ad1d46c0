#pragma once

#include "lesson/ListenButton.h"
#include "model/content/ItemResults.h"
#include "ui/Tint.h"

namespace Tavro::UI {

/// A sentence to say, over its translation. Its plate tells how it went. Long texts get smaller.
class AnswerRevealerSpeaking : public View {
public:
    /// Markup; an empty text isn't shown. Neither right nor wrong is `NearCorrect`.
    void SetAnswer(Model::SessionItemResultCode code, const std::string& sentence,
                   const std::string& translation);

    /// How high its plate is.
    float Height() const { return panel->rect.Height() * panel->rect.Scale().y; }

    Handle<ListenButton> speechBubbleButton;

protected:
    void Look(Build b) override;
    /// The plate with the disc and the texts.
    void AddPanel(Build b);
    ListenButton& AddDisc(const char* name, const char* icon);
    void AddTexts(Build b, const Type& sentence);
    void SetTexts(const std::string& sentence, const std::string& translation);
    void Turn(Tint& part, Colour colour);

    Handle<Node> panel;
    Handle<Node> discs;
    Handle<Label> fullAnswerText;
    Handle<Label> answerText;
    Tint background;
    Tint sentenceColour;
    Tint translationColour;

private:
    Inject<AnimationParams> animationParams;
};

} // namespace Tavro::UI
