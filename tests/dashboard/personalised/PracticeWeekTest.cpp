/*
 * Checks the card of a practice week: where its days lie on the bar, what it says before and after
 * a completion, and how a single dot pulses. Week builds the model for the tests of bar and card,
 * and the card fixture lays the card out above a heading whose movement tells how far the card has
 * grown. Time passes only through Advance, so the waits in the tests are points on the timeline of
 * the animations and belong together with the expected values.
 */
#include "dashboard/personalised/PracticeWeekProgress.h"
#include "engine/draw/Shape.h"
#include "engine/text/Label.h"
#include "ui/testing/Flaws.h"
#include "ui/testing/ToolkitStage.h"

#include <gmock/gmock.h>

namespace Tavro::UI {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;

// The active day follows the days done: Week(2, 7) runs from day 15 to day 21 and stands on day
// 17. With all days done, as in Week(7, 7), it is day 22 and lies past the end of the week.
Model::Ref<Model::PracticeWeek> Week(int done, int days, int firstDay = 15) {
    return Make(Model::PracticeWeek{.title = "Practice week {0}",
                                    .description = "From day {0} to day {1}",
                                    .activePracticeWeek = 3,
                                    .firstPracticeDay = firstDay,
                                    .lastPracticeDay = firstDay + days - 1,
                                    .progress = Make(Model::Fraction{.numerator = done, .denominator = days}),
                                    .activePracticeDay = firstDay + done,
                                    .activePracticeDayText = "Day {0}"});
}

TEST(PracticeWeekBar, SpreadsItsDays) {
    using enum ProgressDot::DotState;
    auto days = DaysOnBar(*Week(2, 7));
    ASSERT_EQ(days.size(), 7);
    // The bar is centred on zero: six gaps of 51.13 reach from -153.4 to about 153.4.
    EXPECT_NEAR(days[0].x, -153.4f, 0.01f);
    for (size_t i = 1; i < days.size(); ++i)
        EXPECT_NEAR(days[i].x - days[i - 1].x, 51.13f, 0.01f);

    struct Case {
        int done, count;
        std::vector<ProgressDot::DotState> states;
    };
    // The first day not yet done is the active one, so a week with every day done has no active
    // dot.
    for (auto& [done, count, states] : std::vector<Case>{{0, 3, {Active, Undone, Undone}},
                                                         {2, 4, {Done, Done, Active, Undone}},
                                                         {2, 2, {Done, Done}},
                                                         {0, 1, {Active}}}) {
        std::vector<ProgressDot::DotState> shown;
        for (auto& day : DaysOnBar(*Week(done, count)))
            shown.push_back(day.state);
        EXPECT_EQ(shown, states) << done << " of " << count;
    }
    // A single day has no neighbour to measure a gap from, so it takes position 0.
    EXPECT_THAT(DaysOnBar(*Week(0, 1)), ElementsAre(DayOnBar{0, 15, Active})) << "alone in the middle";
}

struct PracticeWeekCard : testing::Test {
    PracticeWeekCard() {
        stage.Root().Add<Shape>(Colours::air);
        page.emplace(Build(stage.Root()).At(20, 296, Space::cardWidth, 0).Column({.gap = Space::blocks}));
    }
    // Replaces whatever the page held, so a card from an earlier call must not be used afterwards.
    // The heading goes in after the card because its place depends on the height of the card.
    PracticeWeek& Show(PracticeWeek::Data data) {
        page->Target().DestroyChildren();
        data.completedAction = [this] { ++taps; };
        auto& card = page->Add<PracticeWeek>();
        card.SetData(data);
        page->Text(Type::h1, "Tu programa");
        stage.Advance();
        return card;
    }
    // Wants the whole text to match and throws when it is not there, so a caller never measures an
    // empty box.
    TestStage::Thing Text(std::string_view text) {
        for (auto& thing : stage.Things()) {
            if (thing.text == text) return thing;
        }
        throw std::runtime_error("Not seen: " + std::string(text));
    }

    ToolkitStage stage;
    std::optional<Build> page;
    int taps = 0;
};

TEST_F(PracticeWeekCard, ShowsWhereTheLearnerStands) {
    Show({.practiceWeek = Week(2, 7)});
    EXPECT_TRUE(stage.Sees("Semana de práctica 3"));
    EXPECT_TRUE(stage.Sees("Del día 15 al día 21"));
    auto today = Text("Día 17");
    // Day 17 is the third of the week: -153.4 + 2 * 51.13 = -51.13, the place of its dot on the
    // bar.
    EXPECT_NEAR(today.box.Centre().x, -51.13f, 0.5f);
    EXPECT_EQ(today.node->Get<Label>()->Tint(), Colours::blue);
    stage.Advance(0.5f);
    EXPECT_THAT(Flaws(stage.Root()), IsEmpty());
    stage.Shot("practice-week.png");
}

TEST_F(PracticeWeekCard, KeepsLongDayNamesInside) {
    // No day done puts the name at the left end as "Día 162", six days done at the right end as
    // "Día 168". These are the two places where it could stick out.
    for (int done : {0, 6}) {
        auto& card = Show({.practiceWeek = Week(done, 7, 162)});
        auto today = Text("Día " + std::to_string(162 + done)).box;
        auto edges = card.node.rect.BoundsIn(stage.Root().rect);
        EXPECT_GT(today.x, edges.x);
        EXPECT_LT(today.Right(), edges.Right());
        EXPECT_THAT(Overlaps(stage), IsEmpty());
    }
}

TEST_F(PracticeWeekCard, TellsWhatIsCompleted) {
    struct Case {
        const char* name;
        PracticeWeek::Data before;
        Routine (PracticeWeek::*story)();
        const char *text, *button;
        bool daysStay, sounds;
    };
    // Each case names the routine to run and what it leaves behind. Only a completed day keeps the
    // name of the day in view, and only the programme ends without a button and without a sound.
    for (auto& [name, before, story, text, button, daysStay, sounds] :
         {Case{"day",
               {.practiceWeek = Week(2, 7), .dayCompleted = true},
               &PracticeWeek::ExpandCompleted,
               "¡Día de práctica completado!",
               "Ir al siguiente día",
               true,
               true},
          Case{"week",
               {.practiceWeek = Week(6, 7), .weekCompleted = true},
               &PracticeWeek::ExpandWeekCompleted,
               "¡Semana completada!",
               "Ir a la siguiente semana",
               false,
               true},
          Case{"short-week",
               {.practiceWeek = Week(0, 1), .weekCompleted = true},
               &PracticeWeek::ExpandWeekCompleted,
               "¡Semana completada!",
               "Ir a la siguiente semana",
               false,
               true},
          Case{"programme",
               {.practiceWeek = Week(6, 7), .weekCompleted = true},
               &PracticeWeek::ProgramCompleted,
               "¡Semana completada!",
               nullptr,
               false,
               false}}) {
        SCOPED_TRACE(name);
        auto shot = [&](const char* when) {
            stage.Shot("practice-week-" + std::string(name) + "-" + when + ".png");
        };
        auto& card = Show(before);
        std::string today = "Día " + std::to_string(before.practiceWeek->activePracticeDay);
        float below = Text("Tu programa").box.y;
        EXPECT_FALSE(stage.Sees(text));
        shot("before");

        // Empties the record, so that the count further down holds only what the story itself
        // plays.
        stage.Sounds().Take();
        // The routine is kept in a variable because its end is awaited below.
        Routine telling = (card.*story)();
        stage.Advance(0.45f);
        EXPECT_TRUE(stage.Sees(today)) << "first the old state";
        stage.Advance(0.18f);
        shot("midway");
        EXPECT_TRUE(stage.AdvanceUntil([&] { return !telling.Running(); }, 3));
        stage.Advance(0.3f);
        shot("after");
        EXPECT_EQ(stage.Sees(today), daysStay);
        EXPECT_TRUE(stage.Sees(text));
        EXPECT_EQ(stage.Sounds().Take().size(), sounds);
        EXPECT_THAT(Flaws(stage.Root()), IsEmpty());

        // Heights grow upwards, so the heading sinks by the amount the card opens: 113 with a
        // button, 39 with the text alone.
        float opened = below - Text("Tu programa").box.y;
        EXPECT_NEAR(opened, button ? 113 : 39, 1);
        if (button) stage.Tap(button);
        // Sets the count back to zero as well, since the fixture lives on through all cases.
        EXPECT_EQ(std::exchange(taps, 0), button ? 1 : 0);
    }
}

TEST_F(PracticeWeekCard, RemembersACompletedProgramme) {
    // The flag alone brings up the final state, without any story being played. The day numbers
    // are gone, and soon nothing moves any more.
    Show({.practiceWeek = Week(7, 7), .isProgramCompleted = true});
    EXPECT_TRUE(stage.Sees("¡Semana completada!"));
    EXPECT_FALSE(stage.Sees("21"));
    stage.Advance(0.1f);
    EXPECT_FALSE(stage.stage.NeedsFrame());
    stage.Shot("practice-week-programme-done.png");
}

struct Dot : testing::Test {
    float Size() const { return dot.node.GetInChildren<Shape>().front()->node.rect.Width(); }

    ToolkitStage stage;
    ProgressDot& dot = Build(stage.Root()).Add<ProgressDot>();
};

TEST_F(Dot, PulsesOnceHoweverOftenItBecomesCurrent) {
    dot.SetData(ProgressDot::DotState::Active);
    stage.Advance(0.3f);
    dot.SetData(ProgressDot::DotState::Active);
    // The second call starts the pulse afresh from 17. Were the first still running beside it, the
    // size half a second later would not be a clean peak of 20.5.
    EXPECT_EQ(Size(), 17);
    stage.Advance(0.5f);
    EXPECT_NEAR(Size(), 20.5f, 0.1f);
    dot.SetData(ProgressDot::DotState::Done);
    stage.Advance(0.3f);
    EXPECT_EQ(Size(), 9);
    EXPECT_FALSE(stage.stage.NeedsFrame());
}

TEST_F(Dot, EndsItsPulseSmall) {
    dot.SetData(ProgressDot::DotState::Active);
    stage.Advance(0.5f);
    // Half a second in, the dot is at its widest, so the loop still has to shrink it back to 17
    // before it ends.
    dot.StopAnimationAfterCurrentLoop();
    stage.Advance(1);
    EXPECT_EQ(Size(), 17);
}

} // namespace
} // namespace Tavro::UI
