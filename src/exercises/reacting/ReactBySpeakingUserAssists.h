#pragma once

#include "core/localisation/LocalizationContext.h"
#include "exercises/reacting/SpokenTurns.h"
#include "ui/controls/ButtonTextIcon.h"
#include "ui/controls/IconButtons.h"

namespace Tavro::UI {

/// What the learner should say, and help for it: first some words, after another answer the whole phrase.
class ReactBySpeakingUserAssists : public View {
public:
    struct Data {
        Model::Ref<Model::SessionItemReactBySpeakingStep> step;
        std::function<void()> playAnswerAudio;
        std::function<void()> onContinueButtonPressed;
        std::function<void()> onTryAgainButtonPressed;
        std::function<void(bool hasPressedPreviously)> onTipButtonPressed; ///< before, in this step
    };
    /// A new step begins with its prompt and without help.
    void SetData(Data next);

    /// The same step once more: another prompt, and who has seen the words may see the whole phrase now.
    void ShowAfterMistake();
    /// Advice after so many answers in a row that nobody understood. From the third on there is a choice.
    void ShowNotRecognized(int attempt);
    /// The prompt that was there before the advice.
    void ShowPromptAgain() { ShowPrompt(wasCorrectLastTime); }

    /// The phrase is heard alone.
    void AudioPlayingChanged(bool isPlaying) { listenToAnswerButton->SetInteractable(!isPlaying); }
    Node& TipButtonRect() const { return tipButton->node; }

private:
    void Look(Build b) override;

    void ShowPrompt(bool wasCorrect);
    void ResetButtonBackAfterCluesShown();
    void OfferHelp(const char* text, const char* icon);
    void PressHelp();
    void ShowTipBox();

    Inject<LocalizationContext> localizationContext;
    Inject<TagReplacer> tagReplacer;

    Handle<Label> promptText;
    Handle<Node> tipButtonAndBoxGroup;
    Handle<ButtonTextIcon> tipButton;
    Handle<Engine::Group> tipBox;
    Handle<Label> tipBoxTitle;
    Handle<Label> tipBoxContents;
    Handle<IconButtonBasicSmallListen> listenToAnswerButton;
    Handle<Node> choice;
    Handle<ButtonText> continueButton;
    Handle<ButtonText> tryAgainButton;

    Data data;
    bool wasCorrectLastTime = true;
    bool hasShownKeywords = false;
    TweenSlot opening;
};

/// Words with a dot between them, as markup.
std::string CluesMarkup(std::string_view clues);

} // namespace Tavro::UI
