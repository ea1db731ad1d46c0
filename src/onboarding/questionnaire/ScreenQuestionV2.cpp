/*
 * Shows one question page after another in a single screen. SetData clears away the previous page,
 * begins a new run and builds header, contents and buttons; timers and guarded callbacks hang on
 * that run, which OnAnimatingOut ends. A tap goes through OnClicked to Answer, Submit or
 * ConfirmPlan, and Submit may pass through the sign-up handler before it answers. When the
 * keyboard appears, the page is lifted under a mask to bring the main button above it.
 */
#include "onboarding/questionnaire/ScreenQuestionV2.h"

#include "core/services/MobileAttribution.h"
#include "engine/draw/Group.h"
#include "engine/layout/LayoutElement.h"
#include "engine/layout/ScrollArea.h"
#include "engine/scene/Stage.h"
#include "engine/text/Label.h"
#include "model/service/User.h"
#include "onboarding/KeyboardLift.h"
#include "onboarding/account/SignupHandler.h"
#include "onboarding/account/SignupState.h"
#include "onboarding/questionnaire/QuestionContents.h"
#include "onboarding/widgets/QuestionnaireInputContainer.h"
#include "onboarding/widgets/SlideShow.h"
#include "onboarding/widgets/StudyScheduleRadioButtonGroup.h"
#include "ui/UIExtensions.h"
#include "ui/controls/ButtonText.h"
#include "ui/widgets/Header.h"
#include "ui/widgets/ImageContainerFetched.h"
#include "ui/widgets/Progress.h"
#include "ui/widgets/SoftScroll.h"

#include <algorithm>

namespace Tavro::UI {

using Model::QuestionnaireContentsType;
using Model::QuestionnaireQuestionScroll;
using Model::QuestionnaireQuestionType;

namespace {

constexpr float headerHeight = 100;
constexpr float besideCards = (375 - Space::cardWidth) / 2;
// Added to besideCards this leaves the buttons the text's width, centred, with (375 - textWidth) /
// 2 on either side.
constexpr float besideButtons = (Space::cardWidth - Space::textWidth) / 2;
constexpr float aboveButtons = 46;
constexpr float belowButtons = 20;
constexpr float buttonInSight = 40;     ///< of the first one, at least: the page fades there
constexpr float belowScrolled = 50;     ///< more room, once the end has to be scrolled to
constexpr Vec2 headerPicture{375, 197}; ///< until the real one is there

constexpr float keyboardOffsetPadding = 20;
constexpr float pauseOfHeldButton = 1;
constexpr float scrollSeconds = 0.25f;
constexpr float untilProof = 3;
constexpr float untilButton = 1;
constexpr float foldSeconds = 0.3f;

/// Fades, and lets what stands below move up.
Tween FoldUp(Node& node) {
    // The present height becomes the preferred one, where the fold starts; a minimum above 0 would
    // stop the shrinking.
    auto& room = node.GetOrAdd<LayoutElement>();
    room.SetMinHeight(0).SetPreferredHeight(node.rect.Height());
    Sequence fold;
    // One after the other: 0.15 seconds of fading, then 0.3 in which the height goes to 0. The
    // tween refers to the node's layout element, so the node must live until it has ended.
    fold.Append(DOFade(node.Add<Engine::Group>(), 0, foldSeconds / 2));
    fold.Append(To<float>(
        room, [&room] { return room.Preferred().y; },
        [&room](float height) { room.SetPreferredHeight(height); }, 0, foldSeconds));
    return fold;
}

} // namespace

ScreenQuestionV2::ScreenQuestionV2() {
    screenGroup = ScreenGroup::Questionnaire;
}

void ScreenQuestionV2::Look(Build b) {
    Build window = b.At(0, headerHeight, 375, 812 - headerHeight, Hold::TopBottom).Box();
    window.Target().Add<Mask>(); // what the keyboard lifts doesn't lie over the header
    Build lifted = window.Box();
    lift = lifted.Target().Add<KeyboardLift>(Easing::OutQuint);
    scroll = lifted.Inset({}).Add<SoftScroll>(SoftScroll::Style{
        .column = {.padding = {besideCards, 0, besideCards, belowScrolled}, .align = Align::UpperCentre}});
}

void ScreenQuestionV2::OnCreated() {
    Screen::OnCreated();
    keyboardHeightHandler->ratioChanged.Subscribe(life,
                                                  [this](float ratio) { OnKeyboardHeightChanged(ratio); });
}

// ---- A new page

void ScreenQuestionV2::SetData(Data next) {
    data = std::move(next);
    // Before anything is built, since the Build methods already hang timers and callbacks on the
    // run.
    run.Begin();
    parts = {};
    // A page with AfterDelay starts unfinished and keeps its waiting buttons off until Done is
    // called after the arrival.
    parts.isDone = data.question->scroll != QuestionnaireQuestionScroll::AfterDelay;
    dropping = Routine();
    lift->Reset();
    // Has to come before popoverContent is set anew: the old node may hang in the overlay, and its
    // handle would be lost.
    DropSheets();
    popoverContent = Build(data.overlay ? *data.overlay : node).Named("Sheets").Box();
    scroll->Column().Target().DestroyChildren();
    scroll->ShowBeginning();

    if (data.question->type == QuestionnaireQuestionType::ProgramView) mobileAttribution->QuestionnaireDone();
    PageColumn column(scroll->Column());
    if (auto& header = data.question->header; header && header->filename) BuildHeader(column, *header);
    // A copy, so that the question handed in keeps all its contents. While they are being built,
    // data.question is still the full one.
    auto page = *data.question;
    page.contents = BuildContents(column, data.question->contents, true);
    // Without the part that would have led on, the page needs its buttons.
    if (MovesOnByItself(*data.question) && !MovesOnByItself(page)) page.type = {};
    data.question = Make(page);
    BuildButtons(column);
    node.RebuildLayout();
}

void ScreenQuestionV2::BuildHeader(const PageColumn& column,
                                   const Model::QuestionnaireQuestionHeader& header) {
    auto& picture =
        column.Here().Sized(headerPicture.x, headerPicture.y).Add<ImageContainerFetchedWithPlaceholder>();
    picture.resizeOnLoad = true;
    picture.LoadFromUrl(imageUrlResolver->UrlForImage(*header.filename, header.extension.OrEmpty()));
}

void ScreenQuestionV2::BuildButtons(const PageColumn& column) {
    auto buttons = ButtonsOf(*data.question, data.checkRequirements);
    // Such a page has no primaryButton either, so the keyboard doesn't lift it.
    if (buttons.empty()) return;
    if (HasInterceptor(data.question->onLeaveInterceptors, "signup"))
        data.createAccountExists(*popoverContent);
    column.Gap(aboveButtons);
    Build layout =
        column.Here()
            .Named("ButtonLayout")
            .Column({.padding = {besideButtons, 0, besideButtons, belowButtons}, .gap = Space::options});
    for (auto& told : buttons) {
        auto& button = layout.Add<ButtonText>(told.type);
        button.SetData({.text = told.text, .onPointerClicked = run.Guard([this, told] { OnClicked(told); })});
        FitHeight(button);
        if (told.type == ButtonType::Primary) parts.primaryButton = button;
        if (told.waits) parts.waitingButtons.emplace_back(button);
    }
    if (parts.field) parts.field->IsValid().Changes(run.life, [this](bool) { UpdateButtons(); });
    UpdateButtons();
    LetSee(layout, column);
}

/// A page that is a little too high for a low phone would seem to end above its buttons.
void ScreenQuestionV2::LetSee(const Node& buttons, const PageColumn& column) const {
    node.RebuildLayout();
    const Rectangle& window = scroll->node.rect;
    // Heights count upwards. With the window's bottom at 0 and the buttons' top at 26, hidden is 0
    // + 40 - 26 = 14, and the column is tightened by that much. From 40 up nothing changes.
    float hidden = window.Box().y + buttonInSight - buttons.rect.BoundsIn(window).Top();
    if (hidden > 0) column.Tighten(hidden);
}

/// Days, plan and field have their say, and so has the page.
void ScreenQuestionV2::UpdateButtons() {
    // What the page doesn't have can't hold it up: without plans or a field, those two count as
    // met. Code that changes one of these conditions has to call this method again.
    bool ready = parts.isDone && parts.hasAllDays && (!parts.plans || parts.plans->Selected()) &&
                 (!parts.field || parts.field->IsValid().Get());
    for (auto& button : parts.waitingButtons)
        button->SetInteractable(ready);
}

// ---- Answers

void ScreenQuestionV2::OnClicked(const PageButton& button) {
    switch (button.action) {
    case PageAction::Answer: return Answer(button.optionId);
    case PageAction::Submit:
        if (parts.field->Accepts()) Submit(button.optionId);
        return;
    case PageAction::ConfirmPlan: return ConfirmPlan();
    case PageAction::End: return data.endQuestionnaire();
    case PageAction::Nothing: return;
    }
}

void ScreenQuestionV2::ConfirmPlan() {
    // Copied out first, as in Answer: the call may lead to the next SetData, which replaces data
    // and parts.
    auto confirm = data.onOptionStudyScheduleSelected;
    auto plan = parts.plans->Selected();
    confirm(plan->id, plan->followUpQuestion);
}

/// A page that leaves hears no second answer. One that stays, since the first led nowhere, does.
void ScreenQuestionV2::Answer(int optionId) {
    auto answer = data.onOptionSelected; // `data` may be another page's by the end
    answer(optionId);
}

void ScreenQuestionV2::AnswerFirst() {
    auto option = FirstOption(*data.question);
    if (!option) return log.Error("Page {id} leads nowhere", data.question->id);
    Answer(option->id);
}

void ScreenQuestionV2::Submit(int optionId) {
    // The field's own submit and the button both lead here, so a second one can come while the
    // first is still under way.
    if (signupHandler->IsBusy()) return;
    std::string text = parts.field->InputValue();
    auto& question = *data.question;
    // One field serves all three kinds, so the contents that stand on the page decide where its
    // text goes.
    if (FindContent(question, QuestionnaireContentsType::SignupEmail)) signupState->SetSignupEmail(text);
    if (FindContent(question, QuestionnaireContentsType::SignupName)) signupState->SetSignupName(text);
    if (FindContent(question, QuestionnaireContentsType::SignupPassword)) signupState->password = text;
    auto name = signupState->SignupName().Get();
    // Carries email and name as known so far, so what was typed on an earlier page comes along.
    // The password isn't part of it.
    data.setUser(Make(Model::User{.email = signupState->SignupEmail().Get(), .firstName = name}));

    BoundAction<> goOn{*this, run.Guard([this, optionId] { Answer(optionId); })};
    // With both interceptors "signup" wins. The answer is given only through goOn: at once without
    // an interceptor, otherwise when the handler calls it.
    if (HasInterceptor(question.onLeaveInterceptors, "signup"))
        signupHandler->TryToSignup(goOn);
    else if (HasInterceptor(question.onLeaveInterceptors, "updateName"))
        signupHandler->UpdateName(name.OrEmpty(), goOn);
    else
        goOn();
}

// ---- Arriving and leaving

void ScreenQuestionV2::TrackScreenView(const std::string&) {
    tavroAnalytics->ShowScreen(*this, data.question ? data.question->id : 0);
    uiState->activeScreenView = ClassName();
}

void ScreenQuestionV2::OnAnimatedIn() {
    Screen::OnAnimatedIn();
    if (data.header) data.header->Progress().AnimateCoverOut();
    if (parts.slideShow) parts.slideShow->StartCarousel();
    // With a bar, FillProofBar calls Done at its own end; the short delay below would come too
    // early.
    if (parts.proofBar)
        run.Keep(FillProofBar());
    else if (!parts.isDone)
        run.After(untilButton, [this] { Done(); });
}

void ScreenQuestionV2::OnAnimatingOut() {
    Screen::OnAnimatingOut();
    run.End();
    DropSheets();
}

void ScreenQuestionV2::DropSheets() {
    if (popoverContent) popoverContent->Destroy();
}

// ---- What moves

Routine ScreenQuestionV2::FillProofBar() {
    co_await Seconds(animationSpeedupCheck->UseOrSpeedup(untilProof));
    ScrollToBottom();
    co_await Play(parts.proofBar->AnimateToFull());
    // What proves nothing any more makes room, and only then the button may be touched.
    Tween fold = FoldUp(*parts.calculating);
    co_await Play(fold);
    // Only after the fold has ended, since its tween still writes to this node.
    parts.calculating->Destroy();
    Done();
}

void ScreenQuestionV2::Done() {
    parts.isDone = true;
    UpdateButtons();
}

void ScreenQuestionV2::ScrollToBottom() {
    // The end can only be found once the layout knows of heights that have just changed.
    node.RebuildLayout();
    ScrollToValueVertical(scroll->Area(), 0, scrollSeconds);
}

// ---- The keyboard

void ScreenQuestionV2::OnKeyboardHeightChanged(float ratio) {
    if (!parts.primaryButton || !run.Running()) return;
    // The ratio is the keyboard's share of the canvas: 0.4 of a height of 812 gives 324.8.
    if (ratio > 0)
        RiseAbove(ratio * node.stage.CanvasSize().y);
    else
        dropping = DropSoon();
}

/// Until the main button stands above the keyboard, but never so far that the field is out of sight.
void ScreenQuestionV2::RiseAbove(float keyboard) {
    // A keyboard that comes back calls off a drop that is still waiting.
    dropping = Routine();
    const Rectangle& page = lift->node.rect;
    // Measured within the lifted node, so a lift already made doesn't count. With the keyboard 300
    // high and the button 100 above the bottom, the way is 300 + 20 - 100 = 220.
    float way =
        keyboard + keyboardOffsetPadding - parts.primaryButton->node.rect.BoundsIn(page).y + page.Box().y;
    // If the field's top is 150 below the page's, those 220 are cut to 150.
    if (parts.field) way = std::min(way, page.Box().Top() - parts.field->node.rect.BoundsIn(page).Top());
    // Lift takes a share of the canvas height. Once lifted, a way below 0 is passed on as 0, or
    // the page would stay up for a lower keyboard.
    if (way > 0 || lift->Lifted()) lift->Lift(std::max(way, 0.f) / node.stage.CanvasSize().y);
}

/// The touch that took the keyboard away may be the one on the button, which mustn't move off then.
Routine ScreenQuestionV2::DropSoon() {
    co_await NextFrame(); // it doesn't know of the touch yet
    bool isHeld = parts.primaryButton && parts.primaryButton->IsDown();
    lift->Drop(nullptr, isHeld ? pauseOfHeldButton : 0);
}

} // namespace Tavro::UI
