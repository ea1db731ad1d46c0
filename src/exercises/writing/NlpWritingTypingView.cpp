/*
 * Takes the learner from a task to a page to write on, and hands the text over. SetData shows the
 * task and prepares the hidden page, StartWriting crossfades to it and selects the text box, and
 * Submit closes the page before it passes the text on. Selection and keyboard changes lead to
 * KeepAboveKeyboard, which moves the bottom of the lifted part as long as isOpen holds. The
 * counter decides when the text is long enough to submit, and OpenPage combines its answer with
 * the page's state.
 */
#include "exercises/writing/NlpWritingTypingView.h"

#include "engine/draw/Group.h"
#include "engine/input/InputField.h"
#include "engine/layout/LayoutElement.h"
#include "engine/layout/ScrollArea.h"
#include "engine/layout/SizeListener.h"
#include "engine/text/Label.h"
#include "exercises/writing/NlpTextBox.h"
#include "exercises/writing/WrittenWordsCounter.h"
#include "ui/UIExtensions.h"
#include "ui/controls/ButtonText.h"
#include "ui/widgets/ImageContainerFetched.h"
#include "ui/widgets/SoftScroll.h"

namespace Tavro::UI {
namespace {

constexpr float changeSeconds = 0.4f;
constexpr float leastLift = 186;
constexpr float aboveKeyboard = 14;
constexpr float rowHeight = 52;
constexpr float softEdge = 20;

} // namespace

// ---- Look

void NlpWritingTypingView::Look(Build b) {
    Build before = b.Named("Task").Box();
    task = before.Target().Add<Engine::Group>();
    LookOfTask(before);

    Build after = b.Named("Page").Box();
    page = after.Target().Add<Engine::Group>();
    Build lifted = after.At(0, 92, 375, 660, Hold::TopBottom).Box().Box();
    liftedPart = lifted;
    LookOfPage(lifted);
}

void NlpWritingTypingView::LookOfTask(Build b) {
    taskScroll = b.At(0, 92, 375, 594, Hold::TopBottom)
                     .Add<SoftScroll>(SoftScroll::Style{.column = {.padding = {20, 20, 20, 14}, .gap = 12},
                                                        .edge = softEdge});
    Build column = taskScroll->Column();
    titleText = column.Text(Type::title);
    descriptionText = column.Text(Type::body.In(Colours::slate));
    wordLimitText = column.Text(Type::smallBold);
    picture = column.Sized(Space::cardWidth, Space::cardWidth)
                  .Add<ImageContainerFetchedWithPlaceholder>(Fit::Cover, Corners::All(Radius::largeCard));
    startTypingButton = b.At(32, 700, 311, 52, Hold::Bottom).Add<ButtonText>();
}

void NlpWritingTypingView::LookOfPage(Build b) {
    SoftScroll& scroll = b.Inset({0, 0, 0, rowHeight})
                             .Add<SoftScroll>(SoftScroll::Style{
                                 .column = {.padding = {20, 20, 20, aboveKeyboard}}, .edge = softEdge});
    nlpTextBox = scroll.Column().Add<NlpTextBox>();
    nlpTextBox->node.Add<LayoutElement>().SetFlexible({1, 1});
    // A short text has all the room there is.
    auto& column = scroll.Column().Target().GetOrAdd<LayoutElement>();
    // A raised bottom edge shortens the scroll area, so the minimum follows its size; a fixed one
    // would make even a short text scroll once the keyboard is up.
    scroll.node.GetOrAdd<SizeListener>().resized.Subscribe(
        life, [&scroll, &column] { column.SetMinHeight(scroll.node.rect.Height()); });

    Build row = b.Pin({0.5f, 0}, {375, rowHeight}).Box();
    writtenWordsCounter = row.At(20, 0, 144, rowHeight).Add<WrittenWordsCounter>();
    submitButton = row.At(174, 0, 181, rowHeight).Add<ButtonText>();
    // Pressing the button keeps the field selected. Otherwise deselecting would start to lower the
    // row while it is being pressed.
    nlpTextBox->UserInputField().StaySelectedOn(submitButton->node);
}

void NlpWritingTypingView::OnCreated() {
    ScreenSubViewBase::OnCreated();
    keyboardHeightHandler->ratioChanged.Subscribe(life, [this](float) { KeepAboveKeyboard(); });
}

// ---- The task

void NlpWritingTypingView::SetData(Data next) {
    // Comes first, as ShowTask and the callbacks below read it. Both data.run and
    // data.nlpWritingExerciseData are used without a check and have to be set.
    data = std::move(next);
    hasTypedText = false;
    ShowTask();

    bool english = data.shouldUseEnglish;
    auto limits = data.nlpWritingExerciseData->wordLimits;
    writtenWordsCounter->SetData(
        {.requiredMinimumWordsThreshold = data.nlpWritingExerciseData->requiredMinWordCount,
         .minimumWords = limits ? limits->min : 0,
         .maximumWords = limits ? limits->max : 0,
         .onReachedThresholdChanged = [this](bool reached) { submitButton->SetInteractable(reached); },
         .shouldUseEnglish = english});
    nlpTextBox->SetData(
        {.containingScrollRect = nlpTextBox->node.GetInParents<ScrollArea>(),
         .onNlpTextboxSelected = [this] { KeepAboveKeyboard(); },
         .onNlpTextboxDeSelected = [this] { KeepAboveKeyboard(); },
         .onNlpTextboxTextChanged = data.run->Guard([this](const TextLayout& text) { OnTextChanged(text); }),
         .useEnglish = english});
    submitButton->SetData({.text = localizationContext->GetString("Correct my text", english),
                           .onPointerClicked = data.run->Guard([this] { Submit(); })});
    // Comes last, since it asks the counter about its threshold, which has only now been set up
    // for this task.
    OpenPage(true);
}

void NlpWritingTypingView::ShowTask() {
    auto& item = *data.nlpWritingExerciseData;
    titleText->SetPlainText(item.title.OrEmpty());
    descriptionText->SetPlainText(item.description.OrEmpty());
    auto limits = item.wordLimits;
    // The label needs both ends: limits of 0 and 80 hide it, as does having none at all.
    bool isLimited = limits && limits->min > 0 && limits->max > 0;
    wordLimitText->node.SetActive(isLimited);
    if (isLimited)
        wordLimitText->SetText(localizationContext->GetString("Word count: {0}-{1}", data.shouldUseEnglish,
                                                              limits->min, limits->max));
    picture->node.SetActive(item.image != nullptr);
    if (item.image) picture->LoadFromUrl(imageUrlResolver->UrlForImage(item.image));
    startTypingButton->SetData(
        {.text = localizationContext->GetString("Start writing", data.shouldUseEnglish),
         .onPointerClicked = data.run->Guard([this] { StartWriting(); })});
    startTypingButton->SetInteractable(true);

    SetScrollToTop();
    // A fade still running from an earlier start would switch the task off when it completes, so
    // it is dropped before the task is shown again.
    taskFade = Tween();
    task->SetAlpha(1);
    task->node.SetActive(true);
    page->node.SetActive(false);
}

void NlpWritingTypingView::SetScrollToTop() {
    taskScroll->ShowBeginning();
}

// ---- Writing

void NlpWritingTypingView::StartWriting() {
    // Off at once, so a second press during the fade can't start the page over.
    startTypingButton->SetInteractable(false);
    tavroEventSystem->IgnoreDoubleTap();
    // The task is nearly gone before the page comes, for their texts stand in the same place.
    taskFade = Play(DOFade(*task, 0, changeSeconds).Ease(Easing::OutQuart).OnComplete([this] {
        task->node.SetActive(false);
    }));
    // Active before its field is selected further down; the selection then lifts the page through
    // onNlpTextboxSelected.
    page->node.SetActive(true);
    page->SetAlpha(0);
    pageFade = Play(DOFade(*page, 1, changeSeconds).Ease(Easing::InQuart));
    nlpTextBox->UserInputField().Select();
    if (auto callback = data.onFirstTimeTextInputSelected) callback();
}

void NlpWritingTypingView::OnTextChanged(const TextLayout& text) {
    writtenWordsCounter->UpdateWordCount(int(text.Words().size()));
    // The exchange returns the old value, so only the first change since SetData gets past this
    // line.
    if (std::exchange(hasTypedText, true)) return;
    if (auto callback = data.onFirstTimeTypedText) callback();
}

std::string NlpWritingTypingView::UserText() const {
    return nlpTextBox->Text();
}

void NlpWritingTypingView::Submit() {
    // Closing doesn't empty the text box, so UserText still finds everything afterwards.
    OpenPage(false);
    if (auto callback = data.onSubmitText) callback(UserText());
}

void NlpWritingTypingView::OpenPage(bool open) {
    // Set before Deselect, whose callback runs KeepAboveKeyboard: that has to find the page closed
    // already, or it would lower it on its way out.
    isOpen = open;
    InputField& field = nlpTextBox->UserInputField();
    if (!open) field.Deselect();
    field.SetInteractable(open);
    // The counter's callback tells of changes, so the present state is asked for here, for
    // instance on coming back with a text that is long enough.
    submitButton->SetInteractable(open && writtenWordsCounter->HasReachedThreshold());
    KeepAboveKeyboard();
}

void NlpWritingTypingView::OnMovedInView() {
    // Submit left the page closed; coming back opens it with the text still in place.
    OpenPage(true);
}

// ---- Keyboard

void NlpWritingTypingView::KeepAboveKeyboard() {
    // What slides away doesn't sink.
    if (isOpen) Change(lift, DOBottom(*liftedPart, LiftNeeded(), changeSeconds));
}

// Zero without a selected field. With one, a reach of 150 gives 186, the least, and a reach of 300
// gives 314.
float NlpWritingTypingView::LiftNeeded() const {
    if (!nlpTextBox->UserInputField().Selected()) return 0;
    return std::max(leastLift, keyboardHeightHandler->ReachAbove(*liftedPart->Parent()) + aboveKeyboard);
}

void NlpWritingTypingView::OnDeactivated() {
    // The tween is dropped first, or it could go on moving the edge after the reset.
    lift = Tween();
    SetBottom(*liftedPart, 0);
}

} // namespace Tavro::UI
