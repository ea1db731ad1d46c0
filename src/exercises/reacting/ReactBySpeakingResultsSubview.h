#pragma once

#include "core/localisation/LocalizationContext.h"
#include "core/preferences/TutorialTracker.h"
#include "exercises/reacting/ReactBySpeakingConversationBubble.h"
#include "lesson/FlowTutorialController.h"
#include "lesson/LineReplay.h"
#include "lesson/ScreenSubViewBase.h"
#include "lesson/StudyItemEvents.h"
#include "media/audio/SessionItemAudioController.h"
#include "media/pictures/ImageUrlResolver.h"
#include "model/content/ReactBySpeakingItem.h"
#include "ui/AudioEffectController.h"
#include "ui/screens/ScreenRun.h"

namespace Tavro::UI {

class ButtonText;
class HorizontalSectionSwitcher;
class IconButtonBase;
class ImageContainerFetched;
class SoftScroll;

/// The end of a spoken dialogue: what the learner said, which corrects itself, beside an example.
class ReactBySpeakingResultsSubview : public ScreenSubViewBase {
public:
    struct Data {
        ScreenRun* run = nullptr; ///< all that is started here ends with it
        Model::Ref<Model::SessionItemResult> results;
        const StudyItemEvents* studyItemEvents = nullptr;
        Model::Ref<Model::SessionItemReactBySpeaking> conversationData;
        std::optional<ReactBySpeakingHistory> history; ///< without one, only the example is shown
        std::function<void()> onContinueSelected;
        bool isInSLT = false;
    };
    /// Each time before it moves into view: when it has left, nothing of the dialogue is kept.
    void SetData(Data next);

private:
    using Bubble = ReactBySpeakingConversationBubble;

    /// One of the two dialogues, with what belongs to it.
    struct Talk {
        Handle<SoftScroll> lines;
        Handle<ImageContainerFetched> partner;
        Handle<IconButtonBase> play;
        Handle<Engine::Group> playGroup;
        std::vector<Handle<Bubble>> bubbles;
    };

    void Look(Build b) override;
    static void LookOfTalk(Talk& talk, Build side, Build placeOfPlay);
    void OnActivated() override;
    void OnDeactivated() override;

    // ---- The lines
    void CreateUserConversation();
    void CreateExampleConversation();
    void Clear(Talk& talk);
    void AddLine(Talk& talk, Bubble::Data line, Model::ListeningType type);

    // ---- What happens by itself
    Routine Present();
    Tween ShowCorrections();
    std::function<void()> Once(void (AudioEffectController::*play)());
    /// The hint that is due when the corrections are done.
    std::optional<TutorialType> TooltipAfterSequence() const;
    void ShowTooltip(TutorialType tooltip);

    // ---- What the learner does
    void PlayConversation(const Talk& talk);
    Routine HearAll(const Talk& talk);
    void OnSectionSwitchStart(bool toLeft, float seconds);
    void CrossPlayButtons(bool toLeft, float seconds);
    void LogListened(Model::ListeningType type, Model::ListeningTrigger trigger, size_t index = 0);
    void SetInteractable(bool interactable);
    void SetBubblesInteractable(bool interactable);

    Inject<LocalizationContext> localizationContext;
    Inject<ImageUrlResolver> imageUrlResolver;
    Inject<SessionItemAudioController> audioController;
    Inject<AudioEffectController> audioEffectController;
    Inject<FlowTutorialController> tutorialController;
    Inject<TutorialTracker> tutorialTracker;

    Handle<HorizontalSectionSwitcher> sectionSwitcher;
    Handle<Node> exampleTooltipTarget;
    Handle<ButtonText> continueButton;
    Talk own;
    Talk example;
    Data data;

    RoutineSlot presentation;
    TweenSlot corrections;
    RoutineSlot audioPlayback;
    LineReplay replay;
    TweenSlot buttonFade;
};

} // namespace Tavro::UI
