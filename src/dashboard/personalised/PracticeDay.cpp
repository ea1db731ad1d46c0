/*
 * Builds a day's page from its data, from top to bottom: the greeting, a column with the lessons
 * and, where the day is done and a callback is given, a card that leads to the next day.
 * LookOfGreeting and AddLesson are virtual steps that SetData calls, so a derived page can change
 * them and keep the order. Both steps find what they need in the stored data.
 */
#include "dashboard/personalised/PracticeDay.h"

#include "core/localisation/LocalizationContext.h"
#include "dashboard/personalised/CompletionPanel.h"
#include "dashboard/personalised/GreetingGround.h"
#include "dashboard/personalised/PersonalizedDashboardItem.h"
#include "dashboard/shared/PersonalTexts.h"
#include "engine/layout/LinearGroup.h"
#include "engine/text/Label.h"
#include "media/pictures/ImageUrlResolver.h"
#include "ui/UIExtensions.h"

namespace Tavro::UI {
namespace {

constexpr float greetingToDay = 20;
constexpr float greetingToLessons = 16;
constexpr Edges aroundCompletion{20, 8, 20, 19}; ///< its panel has some room of its own
constexpr float belowTop = 0.8f;                 ///< where the way to the next day comes to stand

} // namespace

// Adds just the group that stacks the parts; the parts depend on the data and wait for SetData.
void PracticeDay::Look(Build) {
    node.Add<VerticalGroup>();
}

void PracticeDay::SetData(Data next) {
    // Has to come first: the greeting, the titles and AddLesson read the member, not the argument.
    data = std::move(next);
    Build page(node);
    LookOfGreeting(page);

    Build column = page.Column(
        {.padding = {Space::cardMargin, greetingToLessons, Space::cardMargin, 0}, .gap = Space::cards});
    // Null when all lessons are done, and then no card is marked as active.
    auto active = ActiveLesson(data.lessons);
    for (auto& lesson : data.lessons)
        AddLesson(column, lesson, lesson == active);
    if (data.dayCompleted && data.onClickedDayComplete) LookOfCompletion(column);
}

// ---- Greeting

void PracticeDay::LookOfGreeting(Build b) {
    Build texts = GreetingGround(b, data.headerImage, *imageUrlResolver).Column({.gap = Space::titleToText});
    texts.Text(Type::h1, GreetingTitle());
    texts.Text(Type::small.In(Colours::slate), GreetingDescription());
    // The column's gap already gives titleToText, so the padding adds only what is left up to
    // greetingToDay.
    texts.Column({.padding = {0, greetingToDay - Space::titleToText, 0, 0}}).Text(Type::h2, DayTitle());
}

std::string PracticeDay::Personal(const Model::Text& text) const {
    return PersonalText(localizationContext->GetString(text.OrEmpty()), signedIn->CurrentLearner().Get(),
                        data.practiceDayNumber);
}

// The number goes in with its tags: day 3 fills the hole as [grammar]3[/grammar].
std::string PracticeDay::DayTitle() const {
    return localizationContext->GetString(
        data.practiceDayTitle.OrEmpty(), "[grammar]" + std::to_string(data.practiceDayNumber) + "[/grammar]");
}

// ---- Lessons

void PracticeDay::AddLesson(Build column, const PersonalizedLesson& lesson, bool active) {
    column.Add<PersonalizedDashboardItem>().SetData({.lesson = lesson,
                                                     .activeLesson = active,
                                                     .completed = data.dayCompleted,
                                                     .scrollRect = data.scrollRect,
                                                     .onStartExercise = data.onStartExercise});
}

void PracticeDay::LookOfCompletion(Build b) {
    Build card = b.Column({.plate = Plate::largeCard, .padding = aroundCompletion});
    // Kept for ShowCompletion, which needs the card's place after this method has returned.
    completion = card;
    auto& panel = card.Add<CompletionPanel>();
    panel.SetData({.text = localizationContext->GetString("Practice day completed!"),
                   .buttonText = localizationContext->GetString("Go to the next day"),
                   .onClicked = data.onClickedDayComplete});
    panel.ShowAtOnce();
    // Not awaited, so SetData can return while the routine still waits for the end of the frame.
    ShowCompletion();
}

Routine PracticeDay::ShowCompletion() {
    // The cards have only just been added; the wait gives the layout time to place them before the
    // scroll goal is taken from the card.
    co_await EndOfFrame();
    if (data.scrollRect) ScrollBelowTop(*data.scrollRect, *completion, belowTop);
}

} // namespace Tavro::UI
