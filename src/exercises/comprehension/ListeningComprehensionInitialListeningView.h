#pragma once

#include "core/localisation/LocalizationContext.h"
#include "exercises/comprehension/ComprehensionIntroView.h"
#include "lesson/CannotNowButton.h"
#include "media/audio/AudioPlayer.h"
#include "model/content/ComprehensionItems.h"

namespace Tavro::UI {

/// The whole recording, before there are questions.
class ListeningComprehensionInitialListeningView : public ComprehensionIntroView {
public:
    struct Data {
        Model::Ref<Model::SessionItemListeningComprehension> item;
        std::function<void()> onPostponeClicked;
        std::function<void()> onContinueFromIntroView;
        bool shouldHideCannotListenAndShowAnswerButton = false;
    };
    void SetData(Data next);
    /// Until it comes, there is nothing to play. When no clip could be had, the questions can be reached
    /// without it.
    void SetRecording(AudioPlayer::Data recording);
    bool HasRecording() const { return !audioPlayerIntro->ClipSet().empty(); }
    /// The learner has begun to listen.
    bool IsInUse() const {
        return HasRecording() && audioPlayerIntro->PlayerStatus().Get() != AudioPlayer::Status::Idle;
    }
    /// The learner can't listen now: nothing works any more.
    void PutOff();

    Node& PlayButton() const { return audioPlayerIntro->PlayRect(); }

private:
    void Look(Build b) override;
    void OnDeactivated() override { audioPlayerIntro->Stop(); }
    void ShowWayOn(bool withoutListening);

    Inject<LocalizationContext> localizationContext;
    Handle<AudioPlayer> audioPlayerIntro;
    Handle<CannotNowButton> postponeButton;
    Handle<ButtonText> answerTheQuestionsButton;
};

} // namespace Tavro::UI
