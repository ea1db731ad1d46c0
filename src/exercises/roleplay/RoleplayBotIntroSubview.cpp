/*
 * Shows a scenario's picture, title and instruction, and leads on in two steps. The first button
 * reveals the lists of words and phrases, scrolls to them, makes room for the second button and
 * starts a routine that may bring up a swiping finger. The second button and the exit both go
 * through Leave, which blocks touches and then calls the way out. hasScrolled, set at the end of a
 * drag, keeps the finger away.
 */
#include "exercises/roleplay/RoleplayBotIntroSubview.h"

#include "core/analytics/TavroAnalytics.h"
#include "core/preferences/TutorialTracker.h"
#include "engine/draw/Group.h"
#include "engine/layout/ScrollArea.h"
#include "engine/text/Label.h"
#include "exercises/clickable/NlpWritingCorrectionTooltip.h"
#include "exercises/roleplay/HighlightedClickableTextGroup.h"
#include "exercises/roleplay/RoleplayConversation.h"
#include "media/pictures/ImageUrlResolver.h"
#include "ui/UIExtensions.h"
#include "ui/controls/ButtonText.h"
#include "ui/controls/IconButtonBase.h"
#include "ui/screens/ScreenRun.h"
#include "ui/screens/TavroEventSystem.h"
#include "ui/widgets/ImageContainerFetched.h"
#include "ui/widgets/SoftScroll.h"
#include "ui/widgets/SwipeIndicator.h"

namespace Tavro::UI {
namespace {

constexpr float listsAppear = 0.3f;
constexpr float scrollToLists = 0.8f;
constexpr float aboveLists = 220; ///< where the end of the instruction stays in view
constexpr float untilSwipe = 6.5f;
constexpr Vec2 swipeStart{0, -50};
constexpr Vec2 swipeEnd{0, 50};

} // namespace

void RoleplayBotIntroSubview::SetData(Data next) {
    data = std::move(next);
    hasScrolled = false;
    // The wait of an earlier scenario is given up, so that its finger doesn't turn up over this
    // one.
    tutorial = Routine();
    swipe->Hide();
    scroll->ShowBeginning();

    headerImage->LoadFromUrl(imageUrlResolver->UrlForImage(data.item->headerImage));
    title->SetPlainText(ScenarioText(data.item->title, exerciseState->userLevel));
    instruction->SetPlainText(ScenarioText(data.item->userInstruction, exerciseState->userLevel));
    ShowLists();

    completedButton->node.SetActive(true);
    completedButton->SetData({.text = localizationContext->GetString("See useful words"),
                              .onPointerClicked = [this] { OnShowHiddenContent(); }});
    showChatButton->node.SetActive(false);
    showChatButton->SetData({.text = localizationContext->GetString("Start the conversation"),
                             .onPointerClicked = [this] { Leave(data.onShowChat); }});
    exitButton->SetInteractable(true);
    exitButton->SetData({.onPointerClicked = [this] { OnClickExit(); }});
}

void RoleplayBotIntroSubview::ShowLists() {
    hiddenContent->node.SetActive(false);
    wordTooltip->SetData(*tooltipBounds);
    sentenceTooltip->SetData(*tooltipBounds);
    auto pressed = [this] { WordsOrSentencesPressed(); };

    // An item may lack words or phrases; the panel of the missing list is hidden and the other one
    // stays.
    wordPanel->SetActive(bool(data.item->words));
    clickableWords->SetData({.words = data.item->words, .tooltip = wordTooltip, .onPressed = pressed});
    phrasePanel->SetActive(bool(data.item->phrases));
    clickableSentences->SetData(
        {.phrases = data.item->phrases, .tooltip = sentenceTooltip, .onHighlightedWordPressed = pressed});
}

void RoleplayBotIntroSubview::WordsOrSentencesPressed() {
    data.results->events.Add(data.studyItemEvents->EventTooltip(Model::TipState::Shown));
}

// ---- The ways on

void RoleplayBotIntroSubview::OnShowHiddenContent() {
    data.results->events.Add(data.studyItemEvents->EventViewDismissed("InitialIntroView"));
    tavroAnalytics->TrackRoleplayBotIntroToWordList();
    // Blocked for as long as the scroll below takes, so that a drag doesn't cut into it.
    tavroEventSystem->BlockFor(scrollToLists);

    completedButton->node.SetActive(false);
    showChatButton->node.SetActive(true);
    // Active but clear: the lists must take part in the layout before the scroll can aim at them,
    // and they mustn't flash up before their fade.
    hiddenContent->node.SetActive(true);
    hiddenContent->SetAlpha(0);
    appearing = Play(DOFade(*hiddenContent, 1, listsAppear));
    node.RebuildLayout(); // only now there is something to scroll to
    ScrollToTop(scroll->Area(), hiddenContent->node, scrollToLists, aboveLists, Easing::InOutQuad);
    tutorial = data.run->Keep(StartTutorials());
}

void RoleplayBotIntroSubview::OnClickExit() {
    tavroAnalytics->TrackRoleplayBotIntroExit();
    // A second press would be tracked again and leave again.
    exitButton->SetInteractable(false);
    Leave(data.onReturnToDashboard);
}

/// Nothing in it can be touched from then on.
void RoleplayBotIntroSubview::Leave(std::function<void()> way) {
    tavroEventSystem->BlockFor(animationParams->slidingScreenDuration);
    // way is a copy of the stored callback, so it stays whole even if the call leads to a new
    // SetData.
    if (way) way();
}

// ---- A finger shows that there is more below

Routine RoleplayBotIntroSubview::StartTutorials() {
    // Waits out the scroll, since whether the end is in view is only settled once it has stopped.
    co_await Seconds(scrollToLists);
    if (scroll->ShowsEnd().Get()) co_return; // the hint waits for longer lists
    // Asking also marks the tutorial as shown. It is therefore used up here, even if the learner
    // scrolls during the wait that follows and never sees the finger.
    bool isNew =
        tutorialTracker->ShouldShowTutorialMarkAsShown(TutorialType::RoleplayBotIntroSubviewTutorial);
    if (!isNew || hasScrolled) co_return;
    // With the scroll before it, the finger comes 0.8 + 6.5 = 7.3 seconds after the lists were
    // opened. The learner may have dragged by then, so both conditions are checked once more.
    co_await Seconds(untilSwipe);
    if (hasScrolled || scroll->ShowsEnd().Get()) co_return;
    scroll->Area().Stop();
    swipe->ShowLooping(swipeStart, swipeEnd);
}

void RoleplayBotIntroSubview::OnEndDrag() {
    hasScrolled = true;
    swipe->FadeOut();
}

void RoleplayBotIntroSubview::OnDeactivated() {
    // The finger loops until it is told to stop, and without a drag nothing else would end it when
    // the view goes.
    swipe->Hide();
}

} // namespace Tavro::UI
