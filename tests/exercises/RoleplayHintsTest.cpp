/*
 * Checks the hint bar of the roleplay exercise: a button is offered, a tap on it asks for hints,
 * and one second later the answer arrives as words or as an error. The fixture plays the part of
 * the chat: it passes callbacks in with SetData, records what they are told and moves the time on
 * with Advance. A test picks the outcome by replacing `answer`, then goes through Begin, Offer and
 * Ask in that order. The second suite brings the same bar into its states and takes pictures of
 * them at two heights.
 */
#include "ExercisePictures.h"
#include "exercises/roleplay/RoleplayBotHints.h"
#include "exercises/roleplay/RoleplayBotSkeleton.h"
#include "exercises/roleplay/ScreenExerciseRoleplayBot.h"
#include "ui/screens/ScreenRun.h"
#include "ui/widgets/SwipeIndicator.h"

namespace Tavro::UI {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;
using Hints = Model::List<Model::Text>;

// Expected when the request fails, and also when it succeeds but brings nothing to show.
constexpr const char* failed = "Ahora no hay ideas. Inténtalo de nuevo.";
const Hints threeHints = {"how many", "of course", "white or brown?"};
// Too wide for the bar, unlike the three above, so this row runs in from its end and can be
// dragged.
const Hints longHints = {"I would like two onions and some garlic", "where can I buy the bread", "of course"};

struct ItemWithHints : Component {
    ScreenRun run;
};

struct RoleplayHints : testing::Test {
    RoleplayHints() {
        run.Begin();
        hints = Build(stage.Root()).Inset({}).Add<RoleplayBotHints>();
        Begin();
    }
    // Starts a new conversation on the same bar. `told` is not cleared here, so it collects over
    // several calls.
    void Begin() {
        hints->SetData({.run = &run,
                        .onBarShowing = [this] { told += "open "; },
                        .onBarHiding = [this] { told += "closed "; },
                        .hintLater = [this](Routine hint) { hintToCome = std::move(hint); },
                        .hideAndResetTooltips =
                            [this] {
                                // As the chat does
                                stage.Get<FlowTutorialController>().HideTooltips();
                                // Empties the slot before the next line starts a new wait, so the
                                // old hint can't come up beside it.
                                hintToCome = Routine();
                                hints->StartDelayedTooltipIfNeeded();
                            },
                        .getHints = [this] { return answer.Delay(stage.scheduler, 1); }});
        stage.Advance();
    }
    // The 0.3 s let the button fade in, as it can't be tapped before.
    void Offer() {
        hints->ShowButtonAndResetShownState(0);
        stage.Advance(0.3f);
    }
    // Returns 0.3 s after the tap, so the answer is then still about 0.7 s away. The waits in the
    // tests count on this.
    void Ask() {
        Offer();
        stage.Tap("Hint");
        stage.Advance(0.3f);
    }
    /// From left to right, as far as they are in the bar.
    std::vector<std::string> Words() {
        // Takes in every text on the stage, so an error message is found here just like a hint.
        std::vector<std::string> words;
        for (auto& thing : stage.Things())
            if (!thing.text.empty()) words.push_back(thing.text);
        return words;
    }
    float LeftOf(std::string_view word) {
        for (auto* label : stage.Root().GetInChildren<Label>())
            if (label->Text() == word) return label->node.rect.BoundsIn(stage.Root().rect).x;
        // A comparison with NAN is false, so an expectation about a word that isn't there fails
        // instead of passing by chance.
        return NAN;
    }

    // The order of these fields matters: the stage is built from the mode, and `run` refers to a
    // component inside the stage.
    const ExerciseMode mode = RoleplayBotMode();
    ExerciseStage stage{mode};
    ScreenRun& run = stage.Root().Add<ItemWithHints>().run;
    Handle<RoleplayBotHints> hints;
    Stream<Hints> answer = Stream<Hints>::Of(threeHints);
    std::string told;
    RoutineSlot hintToCome;
};

TEST_F(RoleplayHints, ShowWhatFitsUntilTheLearnerHasSpoken) {
    EXPECT_FALSE(stage.CanTouch("Hint"));
    Ask();
    EXPECT_FALSE(stage.CanTouch("Hint"));
    EXPECT_EQ(stage.Root().GetInChildren<RoleplayBotSkeleton>().size(), 1);
    stage.Advance(2);
    EXPECT_THAT(Words(), ElementsAre("how many", "of course", "white or brown?"));
    // The skeleton has to stop its animation once the words have replaced it, or the stage would
    // go on asking for frames.
    EXPECT_FALSE(stage.stage.NeedsFrame()) << "what nobody sees goes on";

    // Has no effect, because the hints were already used in this turn. Only
    // ShowButtonAndResetShownState, called by Offer below, makes the button available again.
    hints->ShowButtonIfNotUsed(0); // the recording was too short
    stage.Advance(0.3f);
    EXPECT_FALSE(stage.CanTouch("Hint"));
    hints->FadeOutWords();
    stage.Advance(0.3f);
    EXPECT_THAT(Words(), IsEmpty());
    EXPECT_EQ(told, "open closed ");
    Offer();
    EXPECT_TRUE(stage.CanTouch("Hint"));
}

TEST_F(RoleplayHints, AnErrorIsToldAndLeavesAnotherTry) {
    // Four ways to get nothing: an error, an empty list, a list of blank texts, and a stream that
    // ends without a value.
    for (auto& none : {Stream<Hints>::Fail(std::runtime_error("no network")), Stream<Hints>::Of({}),
                       Stream<Hints>::Of({"", Model::Text()}), Stream<Hints>::Empty()}) {
        Begin();
        answer = none;
        Ask();
        stage.Advance(1.5f);
        EXPECT_THAT(Words(), ElementsAre(failed));

        answer = Stream<Hints>::Of({"<b>soup</b>"});
        // Works without another Offer, since the failure has brought the button back by itself.
        stage.Tap("Hint");
        stage.Advance(1.5f);
        // The tags are part of the expected text: hints are shown literally and not read as
        // markup.
        EXPECT_THAT(Words(), ElementsAre("<b>soup</b>"));
    }
}

TEST_F(RoleplayHints, LateAnswersAreDropped) {
    struct Case {
        const char* what;
        std::function<void()> happens;
    };
    // Each event comes about 0.7 s before the answer is due. With two kinds of answer this makes
    // six combinations, and none may leave words, an error or a button behind.
    const Case cases[] = {{"the recording was sent", [&] { hints->FadeOutWords(); }},
                          {"the next conversation began", [&] { Begin(); }},
                          {"the item is over", [&] { run.Begin(); }}};
    for (auto& late : {Stream<Hints>::Of(threeHints), Stream<Hints>::Fail(std::runtime_error("late"))}) {
        answer = late;
        for (auto& c : cases) {
            Begin();
            Ask();
            hints->FadeOutButton(); // the learner speaks
            c.happens();
            stage.Advance(2);
            EXPECT_THAT(Words(), IsEmpty()) << c.what;
            EXPECT_FALSE(stage.CanTouch("Hint")) << c.what;
        }
    }
}

TEST_F(RoleplayHints, AFailureWhileTheLearnerSpeaksDoesntBringTheButton) {
    answer = Stream<Hints>::Fail(std::runtime_error("no network"));
    Ask();
    hints->FadeOutButton();
    stage.Advance(2);
    EXPECT_FALSE(stage.CanTouch("Hint"));
    // A failed request doesn't count as used, so the button may return, but only after the given
    // 1.5 s: not yet after 1 s, but after 2 s.
    hints->ShowButtonIfNotUsed(1.5f); // cancelled
    stage.Advance(1);
    EXPECT_FALSE(stage.CanTouch("Hint"));
    stage.Advance(1);
    EXPECT_TRUE(stage.CanTouch("Hint"));
}

TEST_F(RoleplayHints, ALongRowRunsInAndFollowsTheFinger) {
    answer = Stream<Hints>::Of(longHints);
    Ask();
    stage.Advance(0.9f);
    hints->FadeOutWords(); // before the finger comes: it is there the next time
    stage.Advance(1);

    Ask();
    // With the 0.3 s from Ask this is 1.02 s after the tap, so the row has only just arrived. Its
    // last hint already lies left of 187.5, the right edge of a stage 375 wide with its origin in
    // the centre.
    stage.Advance(0.72f);
    EXPECT_LT(LeftOf("of course"), 187.5f) << "begins with its end";
    stage.Advance(0.6f);
    float first = LeftOf(longHints[0]->c_str());
    // The row has now run to its beginning, 36 from the left edge at -187.5, which gives -151.5.
    EXPECT_NEAR(first, 20 + 16 - 187.5f, 0.5f);

    EXPECT_EQ(stage.Root().GetInChildren<SwipeIndicator>().size(), 1);
    stage.Drag(longHints[0]->c_str(), {-100, 0});
    // Asks for 80 of the 100 dragged, which leaves room for the part of the way that passes before
    // the drag takes hold.
    EXPECT_LT(LeftOf(longHints[0]->c_str()), first - 80);
    stage.Advance(3);
    EXPECT_FALSE(stage.stage.NeedsFrame());

    Begin();
    Ask();
    stage.Advance(2);
    EXPECT_THAT(stage.Root().GetInChildren<SwipeIndicator>(), IsEmpty()) << "once on this device";
}

TEST_F(RoleplayHints, HesitantLearnersAreToldOfThemOnce) {
    Offer();
    hints->StartDelayedTooltipIfNeeded();
    // The tooltip is due between 4.8 s and 5.8 s after the call.
    stage.Advance(4.8f);
    EXPECT_FALSE(stage.Sees("¿Necesitas ayuda?"));
    stage.Advance(1);
    EXPECT_TRUE(stage.Sees("¿Necesitas ayuda?"));

    auto isTold = [&] {
        // Takes away a tip that is still showing, so that Sees can only find a new one.
        stage.Get<FlowTutorialController>().RemoveOldTips();
        hints->StartDelayedTooltipIfNeeded();
        stage.Advance(6);
        return stage.Sees("¿Necesitas ayuda?");
    };
    EXPECT_FALSE(isTold());
    Begin();
    Ask(); // knows it already
    EXPECT_FALSE(isTold());
    Begin();
    Offer();
    // Begin makes the tip possible again: it is held back for one conversation, not for good.
    EXPECT_TRUE(isTold());
}

struct RoleplayHintsPictures : ExercisePictures {};

TEST_P(RoleplayHintsPictures, ShowEachState) {
    const ExerciseMode mode = RoleplayBotMode();
    Phone phone(mode);
    ScreenRun& run = phone.Root().Add<ItemWithHints>().run;
    run.Begin();
    Build(phone.Root()).Fill(Plate::page);
    auto& hints = Build(phone.Root()).Inset({}).Add<RoleplayBotHints>();
    // Goes through a whole request on the same bar and takes the picture `seconds` after the tap.
    // `answer` is captured by reference, so the tap that reads it has to happen before this
    // returns.
    auto show = [&](const char* name, const Stream<Hints>& answer, float seconds) {
        hints.SetData({.run = &run,
                       .onBarShowing = [] {},
                       .onBarHiding = [] {},
                       .hideAndResetTooltips = [&] { phone.Get<FlowTutorialController>().RemoveOldTips(); },
                       .getHints = [&] { return answer.Delay(phone.scheduler, 1); }});
        hints.ShowButtonAndResetShownState(0);
        phone.Advance(0.5f);
        phone.Tap("Hint");
        phone.Advance(seconds);
        phone.Shoot(std::string("roleplay-hints-") + name);
    };
    // 0.5 s is less than the delay of the answer, so the bar is still loading. The longer waits
    // below show what came of it.
    show("loading", Stream<Hints>::Of(threeHints), 0.5f);
    show("words", Stream<Hints>::Of(threeHints), 2);
    show("long", Stream<Hints>::Of(longHints), 2.5f);
    show("error", Stream<Hints>::Fail(std::runtime_error("")), 2);
    hints.SetData({.run = &run, .hintLater = [](Routine) {}, .hideAndResetTooltips = [] {}});
    hints.ShowButtonAndResetShownState(0);
    hints.StartDelayedTooltipIfNeeded();
    phone.Advance(6);
    phone.Shoot("roleplay-hints-help");
}

INSTANTIATE_TEST_SUITE_P(Heights, RoleplayHintsPictures, testing::Values(812, 667));

} // namespace
} // namespace Tavro::UI
