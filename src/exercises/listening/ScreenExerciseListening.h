#pragma once

#include "lesson/CannotNowButton.h"
#include "lesson/ExerciseModes.h"
#include "lesson/ListenButton.h"
#include "lesson/OptionButtons.h"
#include "lesson/ScreenExerciseBase.h"
#include "media/audio/AudioVisualizer.h"
#include "model/content/ComprehensionItems.h"

namespace Tavro::UI {

/// A sentence is heard, and the learner picks what answers the question about it. Afterwards it can be read.
class ScreenExerciseListening : public ScreenExercise<Model::SessionItemListening> {
public:
    void OnAnimatingIn() override;
    void OnAnimatedIn() override;
    void OnAnimatedOut() override;

private:
    void Look(Build b) override;
    void OnQuestion() override;

    Routine LockOptions();
    Routine Autoplay();
    void OnAudioPlaying(bool playing);

    void Pick(size_t index);
    void CannotListenNow();
    void ShowAnswerSide(bool shown);

    static constexpr Logger log = LogFactory::Create<ScreenExerciseListening>();
    Inject<AudioEffectController> audioEffectController;

    Handle<Label> labelQuestion;
    Handle<AudioVisualizer> audioVisualizer;
    Handle<ListenButton> listenButton;
    // ---- While the learner listens
    Handle<OptionButtons> options;
    Handle<CannotNowButton> cannotListenButton;
    // ---- After the answer
    Handle<Node> answer;
    Handle<Label> labelAnswer;
    Handle<Label> labelTranslation;
    Handle<ButtonText> continueButton;

    std::shared_ptr<AudioHandle> answerAudio;
    bool autoplayStarted = false;
};

ExerciseMode ListeningMode();

} // namespace Tavro::UI
