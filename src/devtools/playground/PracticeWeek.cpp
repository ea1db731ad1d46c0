/*
 * Shows a practice week card above three buttons, each of which plays one of its completions. A
 * button puts a fresh card in place and starts the story on that one; when the card calls its
 * completed action, week 3 with two days done is shown again. The column held in `card` stays for
 * the life of the view, and just its children are replaced.
 */
#include "dashboard/personalised/PracticeWeek.h"
#include "devtools/playground/Pages.h"
#include "ui/controls/ButtonText.h"

namespace Tavro::UI::Playground {

namespace {

/// Week 3 of a programme with some of its seven days done.
Model::Ref<Model::PracticeWeek> ThirdWeek(int done) {
    // Two weeks of seven days come before week 3, so it runs from day 15 to 21. The active day
    // follows from `done`: 2 gives 2/7 and day 17, 6 gives 6/7 and day 21. Keep `done` at 6 or
    // below, since 7 would make day 22 active, past the last day.
    return Make(Model::PracticeWeek{.title = "Practice week {0}",
                                    .description = "From day {0} to day {1}",
                                    .activePracticeWeek = 3,
                                    .firstPracticeDay = 15,
                                    .lastPracticeDay = 21,
                                    .progress = Make(Model::Fraction{.numerator = done, .denominator = 7}),
                                    .activePracticeDay = 15 + done,
                                    .activePracticeDayText = "Day {0}"});
}

/// Each button completes something; the card's own one begins anew.
class QuickWeek : public View {
    using Story = Routine (PracticeWeek::*)();

    void Look(Build b) override {
        node.rect.Fill();
        b.Plate(Plate::airPage);
        Build page =
            b.Scroll({.padding = {Space::cardMargin, 80, Space::cardMargin, 40}, .gap = Space::cards});
        // Has to be set before the first Show, which empties it.
        card = page.Column();
        Show({.practiceWeek = ThirdWeek(2)});
        AddButton(page, "Terminar el día", {.practiceWeek = ThirdWeek(2), .dayCompleted = true},
                  &PracticeWeek::ExpandCompleted);
        AddButton(page, "Terminar la semana", {.practiceWeek = ThirdWeek(6), .weekCompleted = true},
                  &PracticeWeek::ExpandWeekCompleted);
        // The same data as for the week's end; just the story differs.
        AddButton(page, "Terminar el programa", {.practiceWeek = ThirdWeek(6), .weekCompleted = true},
                  &PracticeWeek::ProgramCompleted);
    }
    void AddButton(Build page, const char* text, PracticeWeek::Data data, Story story) {
        data.completedAction = [this] { Show({.practiceWeek = ThirdWeek(2)}); };
        // Keeps its own copy of the data, so each press starts from the same state however often
        // it is used.
        auto tell = [=, this] { (Show(data).*story)(); };
        page.Add<ButtonText>(ButtonType::Basic).SetData({.text = text, .onPointerClicked = tell});
    }
    // The returned card lives until the next Show, so don't hold on to the reference.
    PracticeWeek& Show(const PracticeWeek::Data& data) {
        card->DestroyChildren();
        auto& week = Build(*card).Add<PracticeWeek>();
        week.SetData(data);
        return week;
    }

    Handle<Node> card;
};

} // namespace

void PracticeWeekCard(Build page) {
    page.Add<QuickWeek>();
}

} // namespace Tavro::UI::Playground
