/*
 * Fills and runs two dialogues side by side, the learner's own and the example, each held in a
 * Talk with its bubbles and its play button. SetData has to come first, since OnActivated reads
 * `data` to create the lines and to choose the side to start from. If there is something to
 * correct, Present locks the controls, plays the corrections, may show a hint and unlocks again.
 * Hearing a whole dialogue goes through one shared replay, which a switch of sides stops.
 * OnDeactivated ends what is running before it drops bubbles and data.
 */
#include "exercises/reacting/ReactBySpeakingResultsSubview.h"

#include "engine/draw/Group.h"
#include "engine/layout/ScrollArea.h"
#include "ui/UIExtensions.h"
#include "ui/controls/ButtonText.h"
#include "ui/controls/IconButtonBase.h"
#include "ui/widgets/HorizontalSectionSwitcher.h"
#include "ui/widgets/ImageContainerFetched.h"
#include "ui/widgets/SoftScroll.h"

namespace Tavro::UI {

using Model::ListeningTrigger;
using Model::ListeningType;

namespace {

constexpr float partnerSize = 60;
constexpr float untilCorrections = 2;
constexpr float untilTooltip = 1;
constexpr float scrollSeconds = 0.1f;
constexpr float besidePlay = 20; ///< where a play button comes from and goes to

} // namespace

// ---- Looks

void ReactBySpeakingResultsSubview::Look(Build b) {
    sectionSwitcher = b.At(0, 100, 375, 512, Hold::TopBottom).Add<HorizontalSectionSwitcher>();
    // Both play buttons get this same place; CrossPlayButtons lets one go as the other comes.
    Build placeOfPlay = b.At(161.5f, 624, 52, 52, Hold::Bottom).Box();
    LookOfTalk(own, sectionSwitcher->LeftSide(), placeOfPlay.Named("PlayConversation"));
    LookOfTalk(example, sectionSwitcher->RightSide(), placeOfPlay.Named("PlayExample"));
    sectionSwitcher->SetHideItems(own.partner->node, example.partner->node);
    continueButton = b.At(32, 700, 311, 52, Hold::Bottom).Add<ButtonText>();
    exampleTooltipTarget = b.At(261, 112, 20, 20, Hold::Top).Box(); // the middle of the right tab

    own.play->SetData({.onPointerClicked = [this] { PlayConversation(own); }});
    example.play->SetData({.onPointerClicked = [this] { PlayConversation(example); }});
}

void ReactBySpeakingResultsSubview::LookOfTalk(Talk& talk, Build side, Build placeOfPlay) {
    talk.lines = side.Inset({}).Add<SoftScroll>(
        SoftScroll::Style{.column = {.padding = {Space::cardMargin, 14, Space::cardMargin, 20},
                                     .gap = 10,
                                     .align = Align::UpperCentre}});
    // The box is 6 higher than the picture, which leaves that much room beside the column's own
    // gap.
    Build partner = talk.lines->Column().Sized(partnerSize, partnerSize + 6).Box();
    talk.partner = partner.Pin({0.5f, 1}, {partnerSize, partnerSize})
                       .Add<ImageContainerFetched>(Fit::Cover, Corners::Round());
    talk.play = placeOfPlay.Add<IconButtonBase>(IconButtonStyle{.size = 52, .icon = Icons::play});
    // The group fades the button and takes its touches away without changing whether the button
    // itself is interactable.
    talk.playGroup = talk.play->node.Add<Engine::Group>();
}

// ---- Begin

void ReactBySpeakingResultsSubview::SetData(Data next) {
    data = std::move(next);
    // The callback is read from `data`, because `next` has been moved from.
    continueButton->SetData(
        {.text = localizationContext->GetString("Continue"), .onPointerClicked = data.onContinueSelected});
}

void ReactBySpeakingResultsSubview::OnActivated() {
    CreateUserConversation();
    CreateExampleConversation();

    bool hasHistory = data.history.has_value();
    sectionSwitcher->SetData({.leftText = localizationContext->GetString("Your conversation"),
                              .rightText = localizationContext->GetString("Example"),
                              .onSectionSwitchStart = [this](auto... how) { OnSectionSwitchStart(how...); },
                              .startFromLeft = hasHistory,
                              .shouldHideToggle = !hasHistory});
    buttonFade = Tween();
    for (Talk* talk : {&own, &example}) {
        // With a history, `own` gives true == true and is shown, `example` gives true == false and
        // is not. Without one, false == false shows the example instead.
        bool shown = hasHistory == (talk == &own);
        // An earlier crossing may have left the button 20 to the side.
        talk->play->node.rect.SetX(0);
        talk->play->node.SetActive(shown);
        talk->playGroup->SetAlpha(shown ? 1 : 0);
        talk->playGroup->blocksTouches = shown;
    }
    // Comes last, because it locks and animates the bubbles created above.
    presentation = data.run->Keep(Present());
}

/// The learner's recordings go with their lines.
void ReactBySpeakingResultsSubview::OnDeactivated() {
    // The routines and the replay work with the bubbles and with `data`, so they end before either
    // is cleared.
    presentation = Routine();
    corrections = Tween();
    audioPlayback = Routine();
    replay.Stop();
    Clear(own);
    Clear(example);
    data = {};
}

// ---- The lines

void ReactBySpeakingResultsSubview::CreateUserConversation() {
    Clear(own);
    if (!data.history) return;
    own.partner->LoadFromUrl(imageUrlResolver->UrlForImage(data.conversationData->InterlocutorImage));
    // Made once for the whole dialogue and handed to all its lines, so that corrections running at
    // the same time give one sound of each kind.
    auto strikethrough = Once(&AudioEffectController::PlayTextCorrectionStrikethrough);
    auto addition = Once(&AudioEffectController::PlayTextCorrectionWordAddition);
    for (auto& line : data.history->HistoryEntries()) {
        // A partner's line has no correctness, so the comparison is false and it stays neutral. So
        // does a PassClose line, which needs that to show its corrections.
        bool exact = line.correctness == Model::SpeechResultType::PassExact;
        auto type = line.isUser ? ListeningType::ListenedOwnRecording : ListeningType::ListenedOther;
        AddLine(
            own,
            {.text = line.text,
             .corrections = line.corrections,
             .colorState = exact ? ReactBySpeakingColorState::Perfect : ReactBySpeakingColorState::Neutral,
             .alignRight = line.isUser,
             .audio = line.audio,
             .requestStrikethroughAudio = strikethrough,
             .requestAdditionAudio = addition},
            type);
    }
}

// The opening line comes first, then for each step the expected answer and the reply to it. Two
// complete steps thus give five bubbles; a line that is null is left out.
void ReactBySpeakingResultsSubview::CreateExampleConversation() {
    Clear(example);
    auto& item = *data.conversationData;
    example.partner->LoadFromUrl(imageUrlResolver->UrlForImage(item.InterlocutorImage));
    auto add = [this](const Model::Ref<Model::SessionItemReactBySpeakingLine>& line, bool isUser) {
        if (!line) return;
        AddLine(
            example,
            {.text = line->text.OrEmpty(),
             .colorState = isUser ? ReactBySpeakingColorState::Example : ReactBySpeakingColorState::Neutral,
             .alignRight = isUser,
             .audio = audioController->Preload(line->audio)},
            isUser ? ListeningType::ListenedModel : ListeningType::ListenedOther);
    };
    add(item.openingLine, false);
    for (auto& step : item.steps) {
        add(step->exampleExpectedAnswer, true);
        add(step->responseOnPass, false);
    }
}

// Also runs before each filling, so that a second activation doesn't add its lines to the old
// ones. The nodes are destroyed through the handles, which therefore go last.
void ReactBySpeakingResultsSubview::Clear(Talk& talk) {
    for (auto& bubble : talk.bubbles)
        bubble->node.Destroy();
    talk.bubbles.clear();
    talk.lines->ShowBeginning();
}

/// `type` is what the learner listens to by a tap.
void ReactBySpeakingResultsSubview::AddLine(Talk& talk, Bubble::Data line, ListeningType type) {
    // The index is taken before the bubble is added, so the first line logs 0, the second 1. Clear
    // makes the count start again.
    line.onClicked = [this, type, index = talk.bubbles.size()] {
        LogListened(type, ListeningTrigger::SecondaryButton, index);
        tutorialController->HideTooltips();
    };
    auto& bubble = talk.lines->Column().Add<Bubble>();
    bubble.SetData(std::move(line));
    talk.bubbles.emplace_back(bubble);
}

// ---- What happens by itself

Routine ReactBySpeakingResultsSubview::Present() {
    // Without a history, or when all answers were exact, there is nothing to wait for. The
    // controls are set in that case too, because an earlier presentation may have ended while they
    // were locked.
    bool corrects = data.history && !data.history->AreAllEntriesExactMatch();
    SetInteractable(!corrects);
    if (!corrects) co_return;
    co_await Seconds(untilCorrections);
    Tween correcting = ShowCorrections();
    co_await correcting;
    if (auto tooltip = TooltipAfterSequence()) {
        co_await Seconds(untilTooltip);
        ShowTooltip(*tooltip);
    }
    SetInteractable(true);
}

// All lines start at 0, so the whole lasts as long as its longest line. The slot keeps it within
// reach of OnDeactivated.
Tween ReactBySpeakingResultsSubview::ShowCorrections() {
    Sequence together;
    for (auto& bubble : own.bubbles)
        together.Insert(0, bubble->PlayTextCorrections());
    Tween playing = Play(together);
    corrections = playing;
    return playing;
}

/// However many lines ask for it.
std::function<void()> ReactBySpeakingResultsSubview::Once(void (AudioEffectController::*play)()) {
    // The first call swaps false for true and plays; later ones find true and do nothing. The flag
    // is shared because the function is copied into several lines, and a plain bool would be
    // copied with it.
    return data.run->Guard([this, play, played = std::make_shared<bool>()] {
        if (!std::exchange(*played, true)) (*audioEffectController.*play)();
    });
}

// Reads the history without checking for one, which Present has done before. A failed answer goes
// first, but if its hint is no longer due, a close answer in the same dialogue can still bring up
// the other.
std::optional<TutorialType> ReactBySpeakingResultsSubview::TooltipAfterSequence() const {
    using enum TutorialType;
    if (data.isInSLT) return std::nullopt;
    // Only asks. The hint is marked in ShowTooltip, so one that is cut off during the pause before
    // it stays due.
    auto isDue = [this](TutorialType hint) { return tutorialTracker->ShouldShowTutorial(hint); };
    if (data.history->IsAnyEntryIncorrect() && isDue(ReactBySpeakingResultExampleTab))
        return ReactBySpeakingResultExampleTab;
    if (data.history->IsAnyEntryCloseCorrect() && isDue(ReactBySpeakingTapSpeechBubbleToListen))
        return ReactBySpeakingTapSpeechBubbleToListen;
    return std::nullopt;
}

void ReactBySpeakingResultsSubview::ShowTooltip(TutorialType tooltip) {
    tutorialTracker->ShouldShowTutorialMarkAsShown(tooltip);
    if (tooltip == TutorialType::ReactBySpeakingResultExampleTab)
        return tutorialController->ShowTooltipLeft_ArrowRightTop(
            {.text = localizationContext->GetString("See the example conversation"),
             .target = exampleTooltipTarget,
             .offset = {0, -20},
             .maxWidth = 165,
             .showPrimaryClickIndicator = true});

    auto mayImprove = [](const Handle<Bubble>& bubble) {
        auto& line = bubble->GetData();
        return line.alignRight && line.colorState == ReactBySpeakingColorState::Neutral;
    };
    // The result is used without a check for the end: this hint requires a PassClose answer, and
    // its line is on the right and neutral. The line found may also be an earlier failed one,
    // which looks the same to this test.
    const Bubble& line = **std::ranges::find_if(own.bubbles, mayImprove);
    ScrollToBottom(own.lines->Area(), line.node, scrollSeconds);
    tutorialController->ShowTooltipTop(
        {.text = localizationContext->GetString("Tap the sentences to listen to them"),
         .target = line.TopEdge(),
         .setTargetAsParent = true});
}

// ---- What the learner does

void ReactBySpeakingResultsSubview::PlayConversation(const Talk& talk) {
    audioController->StopAudio();
    // The dialogue is told by its address, so `talk` has to be the member itself, not a copy.
    LogListened(&talk == &own ? ListeningType::ListenedAll : ListeningType::ListenedAllExample,
                ListeningTrigger::PrimaryButton);
    audioPlayback = data.run->Keep(HearAll(talk));
}

// `talk` is still used after the wait and by the callbacks that scroll to each line, so it has to
// outlive this call. Single bubbles are locked meanwhile.
Routine ReactBySpeakingResultsSubview::HearAll(const Talk& talk) {
    tutorialController->HideTooltips();
    SetBubblesInteractable(false);
    std::vector<LineReplay::Line> sounds;
    for (auto& bubble : talk.bubbles)
        sounds.push_back({bubble->GetData().audio, [&talk, bubble] {
                              ScrollToBottom(talk.lines->Area(), bubble->node, scrollSeconds);
                          }});
    replay.Play(*data.run, std::move(sounds), 0, nullptr);
    co_await Until([this] { return !replay.IsPlaying(); }); // also when another sound ends it
    SetBubblesInteractable(true);
}

void ReactBySpeakingResultsSubview::OnSectionSwitchStart(bool toLeft, float seconds) {
    tutorialController->HideTooltips();
    data.results->events.Add(
        data.studyItemEvents->EventViewDismissed(toLeft ? "OwnConversation" : "ExampleConversation"));
    audioPlayback = Routine();
    replay.Stop();
    audioController->StopAudio();
    // HearAll has been ended above and may not have reached its own unlocking.
    SetBubblesInteractable(true);
    CrossPlayButtons(toLeft, seconds);
}

/// The one that goes takes no touches from now on.
void ReactBySpeakingResultsSubview::CrossPlayButtons(bool toLeft, float seconds) {
    // To the left, `side` is -20: the own button comes from -20 and the example's leaves to 20. To
    // the right, both signs turn round.
    Talk& arriving = toLeft ? own : example;
    Talk& leaving = toLeft ? example : own;
    float side = toLeft ? -besidePlay : besidePlay;
    // Only a hidden button is put to the side. One that is still leaving when the learner switches
    // back returns from where it is, without a jump.
    if (!arriving.play->node.ActiveSelf()) arriving.play->node.rect.SetX(side);
    arriving.play->node.SetActive(true);
    arriving.playGroup->blocksTouches = true;
    leaving.playGroup->blocksTouches = false;

    Sequence cross;
    cross.Insert(0, DOFade(*arriving.playGroup, 1, seconds).Ease(Easing::OutBack));
    cross.Insert(0, DOFade(*leaving.playGroup, 0, seconds).Ease(Easing::OutBack));
    cross.Insert(0, DOMoveX(arriving.play->node, 0, seconds).Ease(Easing::OutBack));
    cross.Insert(0, DOMoveX(leaving.play->node, -side, seconds).Ease(Easing::OutBack));
    cross.OnComplete([button = leaving.play] { button->node.SetActive(false); });
    buttonFade = Play(cross);
}

// `index` is the line's place in its dialogue; for a whole dialogue it stays at its default of 0.
void ReactBySpeakingResultsSubview::LogListened(ListeningType type, ListeningTrigger trigger, size_t index) {
    data.results->events.Add(data.studyItemEvents->EventListened(type, trigger, false, int(index)));
}

// The example's play button is left out: controls are locked only when there is a history, and
// then that button is hidden and the locked switcher can't bring it in.
void ReactBySpeakingResultsSubview::SetInteractable(bool interactable) {
    SetBubblesInteractable(interactable);
    sectionSwitcher->SetInteractable(interactable);
    own.play->SetInteractable(interactable);
    continueButton->SetInteractable(interactable);
}

// Covers both dialogues, whichever is in view, so that a switch doesn't lead to bubbles left
// locked.
void ReactBySpeakingResultsSubview::SetBubblesInteractable(bool interactable) {
    for (Talk* talk : {&own, &example})
        for (auto& bubble : talk->bubbles)
            bubble->SetInteractable(interactable);
}

} // namespace Tavro::UI
