#include "onboarding/questionnaire/ScreenQuestionV2.h"

#include "core/services/MobileAttribution.h"
#include "engine/draw/Group.h"
#include "engine/layout/ScrollArea.h"
#include "engine/scene/Stage.h"
#include "model/service/User.h"
#include "onboarding/KeyboardLift.h"
#include "onboarding/account/SignupHandler.h"
#include "onboarding/account/SignupState.h"
#include "onboarding/widgets/QuestionnaireInputContainer.h"
#include "onboarding/widgets/SlideShow.h"
#include "onboarding/widgets/StudyScheduleRadioButtonGroup.h"
#include "ui/UIExtensions.h"
#include "ui/controls/ButtonText.h"
#include "ui/widgets/Header.h"
#include "ui/widgets/ImageContainerFetched.h"
#include "ui/widgets/Progress.h"
#include "ui/widgets/SoftScroll.h"

namespace Tavro::UI {

using Model::QuestionnaireContentsType;
using Model::QuestionnaireQuestionScroll;

namespace {

constexpr float headerHeight = 100;
constexpr float besideCards = (375 - Space::cardWidth) / 2;
constexpr float aboveButtons = 46;
constexpr float besideButtons = (Space::cardWidth - Space::textWidth) / 2;
constexpr float keyboardOffsetPadding = 20;
constexpr float scrollSeconds = 0.25f;
constexpr float untilProof = 3;
constexpr float untilButton = 1;

} // namespace

ScreenQuestionV2::ScreenQuestionV2() {
    screenGroup = ScreenGroup::Questionnaire;
}

ScreenQuestionV2::~ScreenQuestionV2() = default;

void ScreenQuestionV2::Look(Build b) {
    Build window = b.At(0, headerHeight, 375, 812 - headerHeight, Hold::TopBottom).Box();
    window.Target().Add<Mask>(); // what the keyboard lifts doesn't lie over the header
    Build lifted = window.Box();
    lift = lifted.Target().Add<KeyboardLift>();
    scroll = lifted.Inset({}).Add<SoftScroll>(SoftScroll::Style{
        .column = {.padding = {besideCards, 0, besideCards, 46}, .align = Align::UpperCentre}});
    Build sheets = b.Named("ForegroundFromBottom").Box();
    popoverContent = sheets;
}

void ScreenQuestionV2::OnCreated() {
    Screen::OnCreated();
    keyboardHeightHandler->ratioChanged.Subscribe(life,
                                                  [this](float ratio) { OnKeyboardHeightChanged(ratio); });
}

// ---- A new page

void ScreenQuestionV2::SetData(Data next) {
    data = std::move(next);
    run.Begin();
    inputFieldContainer = {};
    plans = {};
    slideShow = {};
    percentageLoadingBar = {};
    calculating = {};
    primaryButton = {};
    lift->Reset();
    popoverContent->DestroyChildren();
    scroll->Column().Target().DestroyChildren();
    scroll->ShowBeginning();

    if (data.question->type == Model::QuestionnaireQuestionType::ProgramView)
        mobileAttribution->QuestionnaireDone();
    PageColumn column(scroll->Column());
    if (auto& header = data.question->header) {
        auto& picture = column.Here().Add<ImageContainerFetchedWithPlaceholder>();
        picture.resizeOnLoad = true;
        picture.LoadFromUrl(
            imageUrlResolver->UrlForImage(header->filename.OrEmpty(), header->extension.OrEmpty()));
    }
    BuildContents(column, data.question->contents, true);
    BuildButtons(column);
    node.RebuildLayout();
}

void ScreenQuestionV2::BuildButtons(const PageColumn& column) {
    auto buttons = ButtonsOf(*data.question, data.checkRequirements);
    if (buttons.empty()) return;
    if (HasInterceptor(data.question->onLeaveInterceptors, "signup")) data.createAccountExists(*this);
    column.Gap(aboveButtons);
    Build layout = column.Here()
                       .Named("ButtonLayout")
                       .Column({.padding = {besideButtons, 0, besideButtons, 0}, .gap = Space::options});
    for (auto& told : buttons) {
        auto& button = layout.Add<ButtonText>(told.type);
        button.SetData({.text = told.text, .onPointerClicked = run.Guard([this, told] { OnClicked(told); })});
        bool isMain = told.type == ButtonType::Primary || told.action == PageAction::ConfirmPlan;
        if (!isMain) continue;
        primaryButton = button;
        if (inputFieldContainer)
            inputFieldContainer->IsValid().Subscribe(
                button.life, [&button](bool valid) { button.SetInteractable(valid); });
    }
    if (!primaryButton) return;
    if (plans) {
        primaryButton->SetInteractable(bool(plans->Selected()));
        plans->onSelected = [this, isFirst = true]() mutable {
            data.onSaveDaySelection({}); // another plan has other days
            primaryButton->SetInteractable(true);
            if (std::exchange(isFirst, false)) ScrollToBottom();
        };
    }
    if (data.question->scroll == QuestionnaireQuestionScroll::AfterDelay)
        primaryButton->SetInteractable(false);
}

// ---- Answers

void ScreenQuestionV2::OnClicked(const PageButton& button) {
    switch (button.action) {
    case PageAction::Answer: return Answer(button.optionId);
    case PageAction::Submit:
        if (inputFieldContainer->Accepts()) Submit(button.optionId);
        return;
    case PageAction::ConfirmPlan: {
        auto plan = plans->Selected();
        if (plan && run.Finish()) data.onOptionStudyScheduleSelected(plan->id, plan->followUpQuestion);
        return;
    }
    case PageAction::End: return data.endQuestionnaire();
    case PageAction::Nothing: return;
    }
}

/// Only the first answer of a page counts.
void ScreenQuestionV2::Answer(int optionId) {
    if (run.Finish()) data.onOptionSelected(optionId);
}

void ScreenQuestionV2::AnswerFirst() {
    if (!data.question->options.empty()) Answer(data.question->options[0]->id);
}

void ScreenQuestionV2::Submit(int optionId) {
    if (signupHandler->SignupInProgress() || signupHandler->UpdateNameInProgress()) return;
    std::string text = inputFieldContainer->InputValue();
    auto& question = *data.question;
    if (FindContent(question, QuestionnaireContentsType::SignupEmail)) signupState->SetSignupEmail(text);
    if (FindContent(question, QuestionnaireContentsType::SignupName)) signupState->SetSignupName(text);
    if (FindContent(question, QuestionnaireContentsType::SignupPassword)) signupState->password = text;
    data.setUser(Make(Model::User{.email = signupState->SignupEmail().Get(),
                                  .firstName = signupState->SignupName().Get()}));

    BoundAction<> goOn{*this, run.Guard([this, optionId] { Answer(optionId); })};
    if (HasInterceptor(question.onLeaveInterceptors, "signup"))
        signupHandler->TryToSignup(goOn);
    else if (HasInterceptor(question.onLeaveInterceptors, "updateName"))
        signupHandler->UpdateName(text, goOn);
    else
        goOn();
}

// ---- Arriving and leaving

void ScreenQuestionV2::TrackScreenView(const std::string&) {
    Screen::TrackScreenView(std::to_string(data.question ? data.question->id : 0));
}

void ScreenQuestionV2::OnAnimatedIn() {
    Screen::OnAnimatedIn();
    data.header->Progress().AnimateCoverOut();
    if (slideShow) slideShow->StartCarousel();
    if (data.question->scroll != QuestionnaireQuestionScroll::AfterDelay) return;
    if (percentageLoadingBar)
        run.Keep(FillProofBar());
    else if (primaryButton && !inputFieldContainer && !plans)
        run.After(untilButton, [this] { primaryButton->SetInteractable(true); });
}

Routine ScreenQuestionV2::FillProofBar() {
    co_await Seconds(animationSpeedupCheck->UseOrSpeedup(untilProof));
    ScrollToBottom();
    co_await Play(percentageLoadingBar->AnimateToFull());
    if (calculating) calculating->Destroy();
    if (primaryButton) primaryButton->SetInteractable(true);
}

void ScreenQuestionV2::OnAnimatingOut() {
    Screen::OnAnimatingOut();
    run.End();
}

void ScreenQuestionV2::ScrollToBottom() {
    node.RebuildLayout();
    ScrollToValueVertical(scroll->Area(), 0, scrollSeconds);
}

/// So far that the main button stands above the keyboard.
void ScreenQuestionV2::OnKeyboardHeightChanged(float ratio) {
    if (!primaryButton) return;
    if (ratio <= 0) return lift->Drop();
    float screen = node.stage.CanvasSize().y;
    const Rectangle& button = primaryButton->node.rect;
    float free = button.ToCanvas(button.Box().Min()).y + screen / 2 - keyboardOffsetPadding;
    if (screen * ratio > free) lift->Lift(ratio - free / screen);
}

} // namespace Tavro::UI
