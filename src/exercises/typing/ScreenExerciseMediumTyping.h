#pragma once

#include "exercises/typing/MediumTypingItem.h"
#include "exercises/typing/SentenceSkeleton.h"
#include "exercises/typing/SynonymPopup.h"
#include "lesson/ExerciseModes.h"
#include "lesson/ListenButton.h"
#include "lesson/ScreenExerciseBase.h"
#include "ui/controls/ButtonText.h"
#include "ui/widgets/ImageContainerFetched.h"
#include "ui/widgets/SoftScroll.h"

namespace Tavro::UI {

class ImageUrlResolver;

/// A short text is heard and read sentence by sentence, and the learner types its missing words. At the end
/// each sentence can be heard again, and all of them in a row.
class ScreenExerciseMediumTyping : public ScreenExercise<Model::SessionItemMediumTyping> {
public:
    void OnAnimatedIn() override;
    /// From the single gaps: a few wrong ones leave half of it.
    float CalculateScore() const override;

protected:
    void Skip() override;

private:
    void Look(Build b) override;
    void OnQuestion() override;
    void OnResized() override { FitPage(); }
    void CreateSentences();

    // ---- One sentence after the other
    Routine Open();
    void BeginSentence();
    void BeginTyping();
    Routine ShowFirstTimeHint();
    void OnTyped();
    void Check();
    void ShowSynonyms(const std::vector<GradedGap>& graded);
    void GiveAnswersAway(bool wasAlternative);
    void Retry();
    Routine ToNextSentence();
    void ShowResults();

    // ---- Hearing it again
    void HearAll();
    void HearSentence(size_t index);
    void LogHeardAgain(Model::ListeningType type, Model::ListeningTrigger trigger);
    Routine Replay(bool title, size_t first, size_t end);
    void ShowTitleSpeaking(bool speaking);

    // ---- The page
    MediumTypingItem& Sentence() const { return *sentences[current]; }
    /// How far the page has made room for the listen button and the keyboard, from 0 to 1.
    float Room() const { return room; }
    void SetRoom(float share);
    void MakeRoom(bool forTyping);
    void FitPage();
    void Follow();
    void ShowIconButtons(bool shown, float delay);

    Inject<AudioEffectController> audioEffectController;
    Inject<ImageUrlResolver> imageUrlResolver;
    SynonymPopup synonymPopup;

    Handle<SoftScroll> page;
    Handle<ImageContainerFetchedWithPlaceholder> picture;
    Handle<AudioStateIcon> titleSpeaker;
    Handle<Label> titleText;
    Handle<Label> translationText;
    Handle<SentenceSkeleton> skeletonLine;  ///< while the title is heard
    Handle<SentenceSkeleton> skeletonGroup; ///< while the opening sentence is heard
    std::vector<Handle<MediumTypingItem>> sentences;

    Handle<Engine::Group> iconButtons;
    Handle<ListenButton> listenButton;
    Handle<ButtonText> retryButton;
    Handle<IconButtonBase> replayButton;
    Handle<ButtonText> continueButton;

    std::shared_ptr<AudioHandle> titleAudio;
    std::shared_ptr<AudioHandle> sentenceAudio; ///< of the present one
    std::vector<Model::SessionItemResultCode> sentenceResults;
    size_t current = 0;
    bool listened = false; ///< to the present sentence, since it was last to be typed
    bool skipped = false;
    float room = 0;
    TweenSlot roomChange;
    TweenSlot iconFade;
    RoutineSlot replay;
};

ExerciseMode MediumTypingMode();

} // namespace Tavro::UI
