/*
 * Shows what a role-play is about before its chat: a header picture, title and instruction, and a
 * group of word and sentence lists. `SetData` brings the item along with the callbacks for going
 * on to the chat or back to the dashboard. `Look` builds the nodes and fills the handles, so
 * nothing may reach through a handle before it has run. `FitHeader` then sizes the picture for the
 * screen.
 */
#pragma once

#include "core/localisation/LocalizationContext.h"
#include "lesson/ScreenSubViewBase.h"
#include "lesson/StudyItemEvents.h"
#include "model/content/RoleplayBotItem.h"
#include "session/state/ExerciseState.h"

namespace Tavro {
class TavroAnalytics;
class TutorialTracker;
} // namespace Tavro

namespace Tavro::UI {

class ButtonText;
class HighlightedClickablePhrases;
class HighlightedClickableTextGroup;
class IconButtonBase;
class ImageContainerFetched;
class ImageUrlResolver;
class ScreenRun;
class NlpWritingCorrectionTooltip;
class SoftScroll;
class SwipeIndicator;
class TavroEventSystem;

/// What the role-play is about. One button further, there are words and sentences that help in it.
class RoleplayBotIntroSubview : public ScreenSubViewBase {
public:
    struct Data {
        // This and `studyItemEvents` are plain pointers that own nothing, so what they point to
        // has to outlive its use here.
        ScreenRun* run = nullptr;
        Model::Ref<Model::SessionItemRoleplayBot> item;
        Model::Ref<Model::SessionItemResult> results;
        const StudyItemEvents* studyItemEvents = nullptr;
        std::function<void()> onShowChat;
        std::function<void()> onReturnToDashboard;
    };
    /// Closed, at its top, and without anything of the item before.
    void SetData(Data next);

private:
    void Look(Build b) override;
    // `gap` parts the heading from what follows, and `below` is the padding at the panel's lower
    // end. The builder is returned so that the caller can add the list itself.
    Build Panel(Build lists, const char* heading, float gap, float below) const;
    void OnDeactivated() override;
    void FitHeader(Vec2 screen);

    void ShowLists();
    void WordsOrSentencesPressed();
    void OnShowHiddenContent();
    void OnClickExit();
    void Leave(std::function<void()> way);

    Routine StartTutorials();
    void OnEndDrag();

    Inject<ExerciseState> exerciseState;
    Inject<ImageUrlResolver> imageUrlResolver;
    Inject<LocalizationContext> localizationContext;
    Inject<TavroAnalytics> tavroAnalytics;
    Inject<TavroEventSystem> tavroEventSystem;
    Inject<TutorialTracker> tutorialTracker;

    Handle<SoftScroll> scroll;
    Handle<ImageContainerFetched> headerImage;
    Handle<Label> title;
    Handle<Label> instruction;
    Handle<Engine::Group> hiddenContent; ///< the lists
    Handle<Node> wordPanel;
    Handle<Node> phrasePanel;
    Handle<HighlightedClickableTextGroup> clickableWords;
    Handle<HighlightedClickablePhrases> clickableSentences;
    Handle<NlpWritingCorrectionTooltip> wordTooltip;
    Handle<NlpWritingCorrectionTooltip> sentenceTooltip;
    Handle<Node> tooltipBounds;
    // `Look` gives this and `showChatButton` the same rectangle, so showing both would stack one
    // on the other.
    Handle<ButtonText> completedButton;
    Handle<ButtonText> showChatButton;
    Handle<IconButtonBase> exitButton;
    Handle<SwipeIndicator> swipe;

    Data data;
    bool hasScrolled = false; ///< the learner, by a finger
    RoutineSlot tutorial;
    TweenSlot appearing;
};

} // namespace Tavro::UI
