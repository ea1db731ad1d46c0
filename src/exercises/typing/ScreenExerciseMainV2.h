#pragma once

#include "exercises/ExampleView.h"
#include "exercises/typing/AnimatedMainModeV2Views.h"
#include "exercises/typing/SynonymPopup.h"
#include "lesson/ExerciseModes.h"
#include "lesson/ScreenExerciseBase.h"
#include "model/content/TypingItems.h"

namespace Tavro::UI {

class ImageUrlResolver;

/// The learner types the translation of a sentence, sees what was wrong with it, and then an example.
class ScreenExerciseMainV2 : public ScreenExercise<Model::SessionItemMain> {
public:
    void OnAnimatingIn() override;
    void OnAnimatingOut() override;
    void OnAnimatedIn() override;

protected:
    void Skip() override;

private:
    using Category = CheckedInputResults::CorrectnessCategory;

    void Look(Build b) override;
    void OnQuestion() override;
    std::string Answer() const;
    void InitializeInput();
    void OnInputActive();

    // ---- After the answer
    void OnUserInputChecked(const CheckedInputResults& checked);
    Routine ShowFullyCorrect();
    Routine ShowIssues(Category category, int alternativeIndex);
    Routine WaitBeforeReveal(Category category);
    Routine ShowAlternativePopup(int index);
    Routine PlayAnswer();
    void LogModelHeard(Model::ListeningTrigger trigger);
    void Retry();
    void ShowExample();
    void ToNextExercise(const Ending& ending);
    void CleanUp();

    // ---- Hints
    Routine HelpWhoHesitates();
    bool ShowTranslationTooltip();
    void ShowListeningTooltip();
    void ShowTopTooltip(const std::string& text);
    void WarnWhoAlwaysListens();

    static constexpr Logger log = LogFactory::Create<ScreenExerciseMainV2>();
    Inject<AudioEffectController> audioEffectController;
    Inject<ImageUrlResolver> imageUrlResolver;

    Handle<AnimatedMainModeV2Views> views;
    Handle<CheckedUserInputMainModeV2> checkedUserInput;
    Handle<ExampleView> example;
    SynonymPopup synonymPopup;

    std::shared_ptr<AudioHandle> answerAudio;
    std::shared_ptr<AudioHandle> exampleAudio;
    RoutineSlot afterAnswer;
    bool listened = false;
};

ExerciseMode MainModeV2();

/// How long a nearly right answer can be looked at before the right one takes its place: longer for longer
/// ones. `length` is in 16-bit units.
float NearCorrectAnswerDelay(size_t length);

} // namespace Tavro::UI
