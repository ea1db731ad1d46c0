#pragma once

#include "core/localisation/LocalizationContext.h"
#include "exercises/comprehension/ComprehensionQuestionView.h"
#include "lesson/CannotNowButton.h"
#include "media/audio/AudioPlayer.h"
#include "ui/controls/IconButtons.h"

namespace Tavro::UI {

/// A question about a clip, which can be heard again. Once that was done, it can be heard slowly and read.
class ListeningComprehensionQuestionsView : public ComprehensionQuestionView {
public:
    enum class Speed { Normal, Slow };

    struct Data {
        std::function<void(Speed)> onListenClicked;
        std::function<void()> onTranscriptViewSelected;
        std::function<void()> onPostponeSelected;
        bool hasTranscript = false;
        bool isSltV4 = false;
        bool hideCannotButtons = false;
    };
    /// For each question anew.
    void SetData(Data next);
    /// The slow clip has come.
    void EnableSlowListening();

    /// The learner was away: the player is closed.
    Tween MoveToView(bool fromLeft) override;
    /// Shows the player for a clip.
    void Listen(Speed speed);
    AudioPlayer& Player() const { return *audioPlayerQuestion; }
    bool HasListened() const { return hasListened; }
    /// The learner can't listen now: nothing works any more.
    void PutOff();

    Node& ListenButton() const { return mainListenButton->node; }

private:
    void Look(Build b) override;
    void OnDeactivated() override { audioPlayerQuestion->Stop(); }
    void Refresh();

    Inject<LocalizationContext> localizationContext;
    Handle<IconButtonBase> mainListenButton;
    Handle<AudioPlayer> audioPlayerQuestion; ///< takes its place
    Handle<IconButtonBase> speedButton;      ///< plays the clip that isn't in the player
    Handle<IconButtonBase> transcriptButton;
    Handle<CannotNowButton> postponeButton;

    Data data;
    std::optional<Speed> inPlayer;
    bool hasSlowClip = false;
    bool hasListened = false;
};

} // namespace Tavro::UI
