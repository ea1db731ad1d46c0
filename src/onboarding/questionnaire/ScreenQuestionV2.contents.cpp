/*
 * Builds the contents of a question page, with a Build method for each kind that Kinds lists.
 * BuildContents filters by requirement and hands each content to BuildContent, which looks up the
 * method, calls it and removes what it added if it throws. The methods stack their nodes in the
 * PageColumn and leave in parts what is needed once the page stands, such as the plans, the field
 * or the proof bar. Some kinds lead on by themselves, through AnswerFirst. The same path fills the
 * sheet behind a guarantee, with isPage false.
 */
#include "onboarding/questionnaire/ScreenQuestionV2.h"
#include "core/text/TextUtilities.h"
#include "engine/layout/LayoutElement.h"
#include "engine/text/Label.h"
#include "model/content/Shared.h"
#include "onboarding/questionnaire/QuestionContents.h"
#include "onboarding/widgets/CardSchedule.h"
#include "onboarding/widgets/CardTestimonial.h"
#include "onboarding/widgets/PopoverQuestionnaire.h"
#include "onboarding/widgets/PreparingProgramGroup.h"
#include "onboarding/widgets/ProgramPromise.h"
#include "onboarding/widgets/QuestionnaireInputContainer.h"
#include "onboarding/widgets/QuestionnaireTable.h"
#include "onboarding/widgets/QuestionnaireTextListContainer.h"
#include "onboarding/widgets/QuestionnaireTextWithLinks.h"
#include "onboarding/widgets/SlideShow.h"
#include "onboarding/widgets/StudyScheduleRadioButtonGroup.h"
#include "ui/controls/IconBadges.h"
#include "ui/controls/SpinningRing.h"
#include "ui/widgets/AnimatedTextDots.h"
#include "ui/widgets/DayPicker.h"
#include "ui/widgets/ImageContainerFetched.h"
#include "ui/widgets/Progress.h"

#include <algorithm>
#include <stdexcept>

namespace Tavro::UI {

using Content = Model::QuestionnaireContentsType;

// ---- One line a kind

const std::vector<ScreenQuestionV2::Kind>& ScreenQuestionV2::Kinds() {
    using Page = ScreenQuestionV2;
    // The third value, needsQuestion, marks the kinds that must not stand in a sheet: they write
    // to parts, which belongs to the page, or answer its question or, like the guarantee, hang up
    // a sheet of their own. A new kind that does one of these needs it too. A kind that isn't
    // listed is logged and left out.
    static const std::vector<Kind> kinds = {
        {Content::Title, &Page::BuildTitle},
        {Content::Description, &Page::BuildDescription},
        {Content::Footnote, &Page::BuildFootnote},
        {Content::StudySchedule, &Page::BuildStudySchedule, true},
        {Content::SignupEmail, &Page::BuildField, true},
        {Content::SignupName, &Page::BuildField, true},
        {Content::SignupPassword, &Page::BuildField, true},
        {Content::DaySelection, &Page::BuildDaySelection, true},
        {Content::DaySelectionConfirm, &Page::BuildDaySelectionConfirm},
        {Content::ProgramPromise, &Page::BuildProgramPromise},
        {Content::Paragraphs, &Page::BuildParagraphs},
        {Content::List, &Page::BuildList},
        {Content::ProofProgress, &Page::BuildProofProgress, true},
        {Content::Slideshow, &Page::BuildSlideshow, true},
        {Content::PreparingProgram, &Page::BuildPreparingProgram, true},
        {Content::Guarantee, &Page::BuildGuarantee, true},
        {Content::AppRating, &Page::BuildAppRating},
        {Content::StartHereImage, &Page::BuildStartHereImage},
        {Content::Testimonial, &Page::BuildTestimonial},
        {Content::Table, &Page::BuildTable},
        {Content::Bubble, &Page::BuildBubble},
        {Content::PreparingProgramSimple, &Page::BuildPreparingProgramSimple, true},
        {Content::ScheduleSummary, &Page::BuildScheduleSummary},
    };
    return kinds;
}

/// What can't be built is left out; the rest of the page stands.
ScreenQuestionV2::ContentList ScreenQuestionV2::BuildContents(const PageColumn& column,
                                                              const ContentList& contents, bool isPage) {
    ContentList standing;
    for (auto& content : contents) {
        if (!content || !data.checkRequirements(content->requirements)) continue;
        if (BuildContent(column, *content, isPage)) standing.Add(content);
    }
    // SetData puts this list in place of the page's contents, so whoever looks into the question
    // later, such as Submit, finds only what really stands on the page.
    return standing;
}

bool ScreenQuestionV2::BuildContent(const PageColumn& column, const Contents& content, bool isPage) {
    auto kind = std::ranges::find_if(Kinds(), [&](auto& known) { return content.type == known.type; });
    if (kind == Kinds().end()) {
        log.Warning("{kind}. Not implemented yet.", Name(content.type));
        return false;
    }
    if (kind->needsQuestion && !isPage) {
        log.Warning("{kind} can't stand in a sheet", Name(content.type));
        return false;
    }
    Node& parent = column.Here();
    // Marks where this content begins, so that a failure halfway can be undone without touching
    // what stands above it.
    size_t before = parent.ChildCount();
    try {
        (this->*kind->build)(column, content);
        return true;
    } catch (const std::exception& error) {
        log.Error("{kind} can't be built: {problem}", Name(content.type), error.what());
        // Everything from the mark on goes. With 5 children before and 8 now, the one at index 5
        // is destroyed three times, as the next moves up each time; the loop relies on Destroy
        // lowering the count at once.
        while (parent.ChildCount() > before)
            parent.Child(before).Destroy();
        return false;
    }
}

// ---- Texts

void ScreenQuestionV2::BuildTitle(const PageColumn& column, const Contents& content) {
    column.Gap(40);
    column.Text("Title", data.replaceTags(*content.text), Type::title);
}

void ScreenQuestionV2::BuildDescription(const PageColumn& column, const Contents& content) {
    column.Gap(28);
    column.Text("Description", data.replaceTags(*content.text), Type::body.In(Colours::slate));
}

void ScreenQuestionV2::BuildFootnote(const PageColumn& column, const Contents& content) {
    column.Gap(12);
    column.Text("Footnote", data.replaceTags(*content.text), Type::caption.In(Colours::slate));
}

/// Stands close to what it is the heading of.
static void AddHeading(const PageColumn& column, const char* name, const std::string& text) {
    if (text.empty()) return;
    column.Text(name, text, Type::bodyBold);
    column.Gap(8);
}

void ScreenQuestionV2::BuildParagraphs(const PageColumn& column, const Contents& content) {
    for (auto& paragraph : content.paragraphs) {
        if (!paragraph || !data.checkRequirements(paragraph->requirements)) continue;
        column.Gap(28);
        AddHeading(column, "ParagraphLabel", paragraph->label.OrEmpty());
        column.Text("Paragraph", data.replaceTags(paragraph->text), Type::body.In(Colours::slate));
    }
}

void ScreenQuestionV2::BuildList(const PageColumn& column, const Contents& content) {
    auto isShown = [this](auto& item) { return item && data.checkRequirements(item->requirements); };
    // Without an item to show, the heading and its gap would stand there alone.
    if (std::ranges::none_of(content.listItems, isShown)) return;
    column.Gap(28);
    AddHeading(column, "ListHeading", data.replaceTags(content.listHeading));
    // Except for "none", the container lays out the items and gets the callbacks to check and fill
    // them itself. With "none" they are set below as plain paragraphs with titles.
    if (content.listType != "none") {
        column.Add<QuestionnaireTextListContainer>({.listItems = content.listItems,
                                                    .listType = content.listType.OrEmpty(),
                                                    .checkRequirements = data.checkRequirements,
                                                    .replaceTags = data.replaceTags});
        return;
    }
    bool isFirst = true;
    for (auto& item : content.listItems) {
        if (!item) continue;
        // The first item stands close to the list's heading; the gap comes only between items, so
        // three of them get two gaps.
        if (!std::exchange(isFirst, false)) column.Gap(28);
        AddHeading(column, "ListItemTitle", item->title.OrEmpty());
        if (!item->text.OrEmpty().empty())
            column.Text("NoneListItemParagraph", data.replaceTags(item->text), Type::body.In(Colours::slate));
    }
}

void ScreenQuestionV2::BuildAppRating(const PageColumn& column, const Contents& content) {
    column.Gap(50);
    column.Text("AppRating", data.replaceTags(*content.appRatingTexts->def),
                Type::body.In(Colours::slate).Centred());
    column.Gap(30);
}

// ---- The programme

void ScreenQuestionV2::BuildStudySchedule(const PageColumn& column, const Contents& content) {
    // Caught in BuildContent, which leaves this content out, so the page is then treated as one
    // without plans.
    if (!HasPlans(content)) throw std::invalid_argument("There is no plan to choose");
    column.Gap(28);
    auto& plans = column.Add<StudyScheduleRadioButtonGroup>(
        {.studySchedules = content.studySchedules,
         .currentlySelectedSchedule = data.questionnaireState->studySchedule,
         .replaceTagsCallback = data.replaceTags});
    plans.onSelected = [this, isFirst = true]() mutable {
        bool isAnother = parts.plans->Selected() != data.questionnaireState->studySchedule;
        if (isAnother) data.onSaveDaySelection({}); // it has other days
        UpdateButtons();
        // The flag lives in the lambda: only the first choice scrolls down, and later ones leave
        // the page where the learner has put it.
        if (std::exchange(isFirst, false)) ScrollToBottom();
    };
    // The callback above reads parts.plans, and UpdateButtons asks it for the selection, so the
    // handle has to be here before the first tap.
    parts.plans = plans;
}

void ScreenQuestionV2::BuildDaySelection(const PageColumn& column, const Contents& content) {
    auto& wanted = *content.daySelectionOptions;
    // More days than the picker has could never be reached, and the waiting buttons would stay off
    // for good.
    int target = std::min(wanted.days, DayPicker::dayCount);
    auto& days = data.questionnaireState->days;
    column.Gap(20);
    auto& picker = column.Here().Add<DayPicker>();
    // A learner who comes back with enough days needn't touch the picker: for a target of 3, 3
    // stored days count at once, 2 don't.
    parts.hasAllDays = int(days.size()) >= target;
    picker.dayValid = [this](bool valid) {
        parts.hasAllDays = valid;
        UpdateButtons();
    };
    picker.onChanged = [this, &picker] { data.onSaveDaySelection(picker.Days()); };
    picker.SetData(
        {.title = wanted.textInProgress ? std::optional(*wanted.textInProgress) : std::nullopt,
         .days = std::vector<int>(days.begin(), days.end()),
         .targetDayCount = target,
         .targetDayCountSelectedCallback = [this] { ScrollToBottom(); },
         .doneText = wanted.textDone.OrEmpty(),
         .replaceTagsCallback = [this](const std::string& text) { return data.replaceTags(text); }});
}

void ScreenQuestionV2::BuildDaySelectionConfirm(const PageColumn& column, const Contents&) {
    std::vector<Model::Ref<Model::QuestionnaireListItem>> items;
    // The days come from the state, in its order, and are passed on as list items like those of
    // any other list. The strong tag is written for replaceTags, which the container gets as well.
    for (int day : data.questionnaireState->days) {
        std::string name =
            TextUtilities::Capitalised(localizationContext->GetString(DayPicker::DayToString(day)));
        items.push_back(Make(Model::QuestionnaireListItem{.text = "<strong>" + name + "</strong>"}));
    }
    column.Gap(28);
    column.Add<QuestionnaireTextListContainer>({.listItems = items,
                                                .listType = "normal",
                                                .checkRequirements = data.checkRequirements,
                                                .replaceTags = data.replaceTags});
}

void ScreenQuestionV2::BuildScheduleSummary(const PageColumn& column, const Contents&) {
    column.Gap(50);
    column.Add<CardSchedule>({data.questionnaireState->studySchedule});
    column.Gap(10);
}

void ScreenQuestionV2::BuildProgramPromise(const PageColumn& column, const Contents& content) {
    ProgramPromise::Data promise{.initialLevel = data.initialLevel};
    std::string months;
    // The month placeholders have rules only when a plan is chosen, so they can be used in this
    // branch alone.
    if (data.questionnaireState->studySchedule) {
        promise.startMonth = data.replaceTags("#START_MONTH#");
        promise.endMonth = data.replaceTags("#END_MONTH#");
        months = data.replaceTags("#MONTHS#");
    } else {
        // Before there is a plan the content brings its own length: with 3, the promise runs from
        // the current month to getMonthLater(3) and totals "3 Months".
        int count = content.programPromiseOptions->months;
        promise.startMonth = data.getCurrentMonth();
        promise.endMonth = data.getMonthLater(count);
        months = std::to_string(count);
    }
    promise.totalMonths = months + " " + localizationContext->GetString("Months");
    column.Gap(48);
    column.Add<ProgramPromise>(promise);
    column.Gap(20);
}

void ScreenQuestionV2::BuildTable(const PageColumn& column, const Contents& content) {
    column.Gap(40);
    column.Add<QuestionnaireTable>({content.tableOptions, data.replaceTags});
    column.Gap(20);
}

void ScreenQuestionV2::BuildGuarantee(const PageColumn& column, const Contents& content) {
    auto& guarantee = *content.guaranteeOptions;
    // Hangs in popoverContent and not in the column, so it takes no room on the page and goes when
    // DropSheets destroys that node.
    Handle<PopoverQuestionnaire> sheet = Build(*popoverContent).Add<PopoverQuestionnaire>();
    sheet->SetData({.modal = guarantee.modal, .createContents = [this](Node& parent, auto& contents) {
                        BuildContents(PageColumn(parent), contents, false);
                    }});
    std::string handle = guarantee.modal->handle.OrEmpty();
    std::string text = data.replaceTags(guarantee.text);
    // Filled in with the same string that is the key of the link below, so that the link matches
    // the text. With the handle "our promise", "Read #HANDLE#" becomes "Read our promise", and the
    // last two words open the sheet.
    TextUtilities::ReplaceAll(text, "#HANDLE#", handle);

    column.Gap(60);
    column.Here().Add<IconSeal>();
    column.Gap(60);
    AddHeading(column, "GuaranteeLabel", data.replaceTags(guarantee.label));
    // The link keeps a handle and asks it first, as the sheet may already be destroyed when the
    // tap comes.
    column.Add<QuestionnaireTextWithLinks>({.text = text, .links = {{handle, [sheet] {
                                                                         if (sheet) sheet->Show();
                                                                     }}}});
}

// ---- Pictures and people

void ScreenQuestionV2::BuildStartHereImage(const PageColumn& column, const Contents& content) {
    auto& picture = column.Here()
                        .Sized(Space::textWidth, 140)
                        .Add<ImageContainerFetchedWithPlaceholder>(Fit::Cover, Corners::All(Radius::card));
    // For this kind the text holds the address of the picture, not words to show.
    picture.LoadFromUrl(imageUrlResolver->UrlForImage(Model::Make(Model::Image{.url = *content.text})));
}

void ScreenQuestionV2::BuildBubble(const PageColumn& column, const Contents& content) {
    column.Gap(60);
    auto& picture =
        column.Here().Sized(160, 160).Add<ImageContainerFetchedWithPlaceholder>(Fit::Cover, Corners::Round());
    picture.LoadFromUrl(imageUrlResolver->UrlForQuestionnaireImageId(*content.bubbleOptions->filename, 1));
    column.Gap(20);
}

void ScreenQuestionV2::BuildTestimonial(const PageColumn& column, const Contents& content) {
    column.Gap(50);
    column.Add<CardTestimonial>({content.testimonialOptions});
    column.Gap(22);
}

// ---- Sign-up

void ScreenQuestionV2::BuildField(const PageColumn& column, const Contents& content) {
    constexpr float aroundField = 24;
    column.Gap(aroundField);
    // Submitting in the field itself gives the answer of the page's first option; a page without
    // options falls back to id 1.
    auto first = FirstOption(*data.question);
    int option = first ? first->id : 1;
    // Email, name and password share this one handle. UpdateButtons, Submit and RiseAbove all ask
    // it, so a page can have only one field.
    parts.field = column.Add<QuestionnaireInputContainer>(
        {.fieldType = *content.type,
         .onSubmitCallback = run.Guard([this, option] { Submit(option); }),
         .prefillFields = data.prefillSignup,
         .onDeselected = [this] { keyboardHeightHandler->SetKeyboardHeightToOnInputFieldDeSelect(); }});
    if (content.type != Content::SignupPassword) return;
    column.Gap(aroundField);
    auto& terms = column.Here().Add<QuestionnaireTermsAndPrivacyPolicy>();
    parts.field->StaySelectedOn(terms.node); // else the links would slip away from under the finger
}

// ---- What moves on by itself

void ScreenQuestionV2::BuildSlideshow(const PageColumn& column, const Contents& content) {
    column.Gap(40); // as above a title
    // Built at rest: OnAnimatedIn starts it through parts.slideShow once the page has arrived. Its
    // end gives the answer of the first option.
    parts.slideShow = column.Add<SlideShow>(
        {.options = content.slideshowOptions, .onSlideShowFinished = run.Guard([this] { AnswerFirst(); })});
}

void ScreenQuestionV2::BuildPreparingProgram(const PageColumn& column, const Contents& content) {
    column.Gap(52);
    // Bound to run, which OnAnimatingOut ends, so that a late finish doesn't answer for a page
    // that has left.
    column.Add<PreparingProgramGroup>(
        {.items = content.preparingProgramItems, .onFinished = run.Guard([this] { AnswerFirst(); })});
    column.Gap(45);
}

void ScreenQuestionV2::BuildPreparingProgramSimple(const PageColumn& column, const Contents& content) {
    constexpr float loadingTime = 3;
    auto& texts = *content.preparingProgramSimpleOptions;
    column.Gap(52);
    column.Here().Sized(260, 232).Art("tiles");
    column.Gap(20);
    column.Text("PreparingTitle", data.replaceTags(texts.title), Type::h2.Centred());
    column.Gap(Space::titleToText);
    column.Text("PreparingText", data.replaceTags(texts.text), Type::small.In(Colours::slate).Centred());
    column.Gap(32);
    column.Here().Sized(40, 40).Add<SpinningRing>();
    // The 3 seconds count from SetData, which builds the page, and not from its arrival on the
    // screen.
    run.After(loadingTime, [this] { AnswerFirst(); });
}

void ScreenQuestionV2::BuildProofProgress(const PageColumn& column, const Contents&) {
    column.Gap(60);
    column.Here().Add<IconSeal>("medal");
    // Everything in this inner column goes once the bar is full: FillProofBar folds
    // parts.calculating up and destroys it. The medal stands outside and stays.
    PageColumn proof(column.Here().Named("Calculating").Column({.align = Align::UpperCentre}));
    parts.calculating = proof.Here();
    proof.Gap(40);
    auto& text = proof.Text("CalculatingText", localizationContext->GetString("Calculating..."),
                            Type::body.In(Colours::slate).Centred());
    text.Text().node.Add<AnimatedTextDots>(AnimatedTextDots::InTurns(Type::body.In(Colours::slate)));
    proof.Gap(24);
    parts.proofBar = proof.Here().Sized(Space::textWidth, 40).Add<ProgressBarWithPercentages>();
    parts.proofBar->SetProgress(0);
    column.Gap(20);
}

} // namespace Tavro::UI
