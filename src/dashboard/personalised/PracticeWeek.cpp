/*
 * Shows a practice week with its progress and a panel that leads on. SetData fills the texts, the
 * progress and the panel, but opens the panel only for a completed programme; otherwise one of the
 * routines opens it. Each routine lets the old state stand for a moment, starts the progress
 * animation with the panel behind it, and times its effects alongside.
 */
#include "dashboard/personalised/PracticeWeek.h"

#include "dashboard/personalised/CompletionPanel.h"
#include "dashboard/personalised/PracticeWeekProgress.h"
#include "engine/draw/Shape.h"
#include "engine/layout/LayoutElement.h"
#include "engine/layout/LinearGroup.h"
#include "engine/text/Label.h"

namespace Tavro::UI {
namespace {

constexpr Edges weekPadding{0, 20, 0, 26};
constexpr Edges textPadding{14, 0, 21, 0};
constexpr float titleToDays = 2;

constexpr float secondsBefore = 0.5f; ///< the learner sees the old state first

constexpr auto weekCompletedText = Tr("Week completed!");

} // namespace

// ---- Look

void PracticeWeek::Look(Build b) {
    node.Add<VerticalGroup>(LinearStyle{.padding = weekPadding, .align = Align::UpperCentre});
    node.Add<LayoutElement>().SetPreferredWidth(Space::cardWidth);
    node.Add<Shape>(Plate::largeCard);
    Build texts = b.Column({.padding = textPadding, .gap = titleToDays});
    title = texts.Text(Type::h2);
    description = texts.Text(Type::small.In(Colours::slate));
    progress = b.Add<PracticeWeekProgress>();
    completed = b.Add<CompletionPanel>();
}

// ---- Data

void PracticeWeek::SetData(Data data) {
    auto& texts = *localizationContext;
    auto& week = *data.practiceWeek;
    // The number goes in with its tags: week 3 fills the hole as [blue]3[/blue].
    title->SetText(texts.GetString(week.title.OrEmpty(),
                                   "[blue]" + std::to_string(week.activePracticeWeek) + "[/blue]"));
    description->SetText(
        texts.GetString(week.description.OrEmpty(), week.firstPracticeDay, week.lastPracticeDay));
    progress->SetData(data);

    // The widest completion wins: a completed programme hides the week's flag, and a completed
    // week hides the day's. With none of them set, the panel is left unfilled.
    if (data.isProgramCompleted) {
        completed->SetData({.text = texts.GetString(weekCompletedText)});
        completed->ShowAtOnce();
    } else if (data.weekCompleted) {
        // Only filled here; ExpandWeekCompleted opens it once the progress has been told.
        completed->SetData({.text = texts.GetString(weekCompletedText),
                            .buttonText = texts.GetString("Go to the next week"),
                            .onClicked = data.completedAction});
    } else if (data.dayCompleted) {
        completed->SetData({.text = texts.GetString("Practice day completed!"),
                            .buttonText = texts.GetString("Go to the next day"),
                            .onClicked = data.completedAction});
    }
}

// ---- Completion

Routine PracticeWeek::ExpandCompleted() {
    co_await Seconds(secondsBefore);
    // Kept and awaited at the end, so that the sound at 0.6 s and the particles at 2 s are timed
    // from the start and don't wait for the panel.
    Routine expanding = ExpandAfter(progress->AnimateCompletion());
    co_await Seconds(0.1f);
    audioEffectController->PlayWeekOrDayCompleted();
    co_await Seconds(1.4f);
    progress->PlayParticles();
    co_await expanding;
}

Routine PracticeWeek::ExpandWeekCompleted() {
    co_await Seconds(secondsBefore);
    // As for a day, but later: the sound comes at 1.3 s and the particles at 2.3 s.
    Routine expanding = ExpandAfter(progress->WeekAnimateCompletion());
    co_await Seconds(0.8f);
    audioEffectController->PlayWeekOrDayCompleted();
    co_await Seconds(1);
    progress->PlayParticles();
    co_await expanding;
}

Routine PracticeWeek::ProgramCompleted() {
    // Given no button, in place of what SetData may have put there for the next day or week.
    completed->SetData({.text = localizationContext->GetString(weekCompletedText)}); // nothing comes after it
    co_await Seconds(secondsBefore);
    Routine expanding = ExpandAfter(progress->WeekAnimateCompletion());
    // Particles at 2 s, and no sound from here.
    co_await Seconds(1.5f);
    progress->PlayParticles();
    co_await expanding;
}

Node& PracticeWeek::WayOn() const {
    return completed->node;
}

// The panel waits for the whole animation, so whoever awaits this finds both finished.
Routine PracticeWeek::ExpandAfter(Tween completion) {
    co_await completion;
    co_await completed->Open();
}

} // namespace Tavro::UI
