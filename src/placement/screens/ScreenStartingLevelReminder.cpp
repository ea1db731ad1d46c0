/*
 * Fills the reminder page from a flow item and leads on through that item's options. SetDataSLT
 * begins a run, and GoOn finishes it at the first choice, so a later tap or permission answer
 * can't lead on twice. The continue button asks for the notification permission first: a grant
 * saves the reminders and takes option 0, a refusal takes option 1. Whoever goes to the settings
 * instead stays on the page until a grant comes. Leaving the page ends the run.
 */
#include "placement/screens/ScreenStartingLevelReminder.h"

#include "core/services/NotificationRegistration.h"
#include "engine/text/Label.h"
#include "ui/controls/ButtonText.h"
#include "ui/widgets/ImageContainerFetched.h"
#include "ui/widgets/SoftScroll.h"

#include <algorithm>

namespace Tavro::UI {
namespace {

constexpr float headerHeight = 100;
constexpr float belowHeader = 40;
constexpr float buttonTop = 700;
// The link stands above the button, with 4 units between them.
constexpr float linkTop = buttonTop - Space::touch - 4;
constexpr float imageHeight = 140;
constexpr float leastScreenWithImage = 740; ///< on smaller ones the choices would be out of sight
// The column is already inset by the card margin, so this adds just what the texts lack to reach
// the text margin.
constexpr float besideTexts = Space::textMargin - Space::cardMargin;

/// Whether the text had this mark, which is taken out.
bool TakeMark(std::string& text, std::string_view mark) {
    // Takes out the first occurrence only.
    size_t at = text.find(mark);
    if (at == std::string::npos) return false;
    text.erase(at, mark.size());
    return true;
}

} // namespace

void ScreenStartingLevelReminder::Look(Build b) {
    SetPage(Plate::airPage);
    // The height is chosen so that the scrolling part ends exactly where the link begins.
    scroll = b.At(0, headerHeight, 375, linkTop - headerHeight, Hold::TopBottom)
                 .Add<SoftScroll>(SoftScroll::Style{
                     .column = {.padding = {Space::cardMargin, belowHeader, Space::cardMargin, 12},
                                .gap = Space::blocks},
                     .ground = Colours::air});
    Build column = scroll->Column();
    Build texts = column.Column({.padding = Edges::Sides(besideTexts, 0), .gap = Space::blocks});
    imageFetched = texts.Sized(Space::textWidth, imageHeight)
                       .Add<ImageContainerFetched>(Fit::Inside, Corners::All(Radius::card));
    title = texts.Text(Type::title);
    description = texts.Text(Type::body.In(Colours::slate));
    LookOfChoices(column);
    notNowButton = b.At(Space::textMargin, linkTop, Space::textWidth, Space::touch, Hold::Bottom)
                       .Add<ButtonText>(ButtonType::LinkDark);
    continueButton = b.At(Space::textMargin, buttonTop, Space::textWidth, 52, Hold::Bottom).Add<ButtonText>();
}

void ScreenStartingLevelReminder::SetDataSLT(ScreenStartingLevelBase::Data next) {
    sltData = std::move(next);
    run.Begin();
    auto& item = sltData.question;
    auto replaced = [this](const std::string& text) {
        return sltData.replaceTags ? sltData.replaceTags(text) : text;
    };

    // All three must hold: an image, a URL that isn't empty and enough height. At 739 the picture
    // is hidden, at 740 it shows. The URL is dereferenced below only when this is true.
    bool hasImage =
        item.image && !item.image->url.OrEmpty().empty() && node.rect.Height() >= leastScreenWithImage;
    imageFetched->node.SetActive(hasImage);
    if (hasImage)
        imageFetched->LoadFromUrl(imageUrlResolver->UrlForStartingLevelTestImageId(*item.image->url));
    title->SetText(replaced(item.title));
    title->node.SetActive(!item.title.empty());

    std::string text = item.description;
    // The marks are taken out before any tags are replaced. They aren't text to read but decide
    // which of the two choices the page offers.
    bool hasTimePick = TakeMark(text, "#SET_REMINDER_TIME#");
    bool hasDayPick = TakeMark(text, "#PRACTICE_DAYS_WEEKDAY_LIST#");
    // Removes the blanks and line breaks that the marks leave at the end. If nothing else is left,
    // find_last_not_of gives npos, npos + 1 wraps to 0 and the whole text is erased.
    text.erase(text.find_last_not_of(" \n") + 1);
    // The plan first: the flow leaves out placeholders that it doesn't know.
    text = replaced(FillInPlan(text));
    SetData({.hasDayPick = hasDayPick, .hasTimePick = hasTimePick, .descriptionText = text});

    auto& options = item.options;
    // A button is hidden if its option is missing or nothing can lead on. An option without a
    // description gets the usual name.
    auto show = [&](ButtonText& button, size_t option, const char* usual, std::function<void()> onClick) {
        bool exists = sltData.nextQuestion && option < options.size();
        button.node.SetActive(exists);
        if (!exists) return;
        std::string name = replaced(options[option].description);
        button.SetData({.text = name.empty() ? localizationContext->GetString(usual) : name,
                        .onPointerClicked = std::move(onClick)});
    };
    // With a single option only this button shows, and a refusal takes that option too.
    show(*continueButton, 0, Tr("Continue"), [this] { AskToBeReminded(); });
    show(*notNowButton, 1, Tr("Not now"), [this] { GoOn(1); });
    node.RebuildLayout();
}

// ---- To be reminded

void ScreenStartingLevelReminder::AskToBeReminded() {
    // The callback is set before the permission is asked for, so that an answer that comes at once
    // finds it.
    AwaitPermission(true);
    HandleNotificationPermission(true);
}

void ScreenStartingLevelReminder::AwaitPermission(bool refusalCounts) {
    // Reminders are saved before GoOn, which may leave the page. A refusal that doesn't count sets
    // the callback anew, so that a later grant is still heard.
    notificationRegistration->SetCallback(run.life, [this, refusalCounts](bool granted) {
        if (granted) {
            SaveReminders();
            GoOn(0);
        } else if (refusalCounts) {
            GoOn(1);
        } else {
            AwaitPermission(false);
        }
    });
}

/// The permission is still missing when the learner leaves for the settings. The answer is what they come
/// back with; without a permission the page is still there.
void ScreenStartingLevelReminder::OpenAppSettings() {
    AwaitPermission(false);
    ScreenReminderBase::OpenAppSettings();
}

/// Whoever refuses where there is only one way takes that.
void ScreenStartingLevelReminder::GoOn(size_t option) {
    if (!run.Finish()) return;
    auto& options = sltData.question.options;
    // With one option, a refusal asks for index 1 and min(1, 0) gives 0. The options must not be
    // empty, or size() - 1 would wrap around.
    auto& chosen = options[std::min(option, options.size() - 1)];
    // A copy, so that the function outlives its own call even if that call replaces sltData.
    auto lead = sltData.nextQuestion;
    lead(chosen.followUpQuestion, chosen.id);
}

void ScreenStartingLevelReminder::OnAnimatingOut() {
    ScreenReminderBase::OnAnimatingOut();
    // A permission answer that arrives after this must not lead on from a page that is gone.
    run.End();
}

} // namespace Tavro::UI
