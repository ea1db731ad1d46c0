/*
 * Checks the controls that hold a state: switches, ratings, answer options and badges. Callbacks
 * append to a shared list that is emptied when read, so an expectation covers just what was told
 * since the last one. The options fixture builds on the general one and adds an option before the
 * test body runs. Programmatic changes, taps and switching off are mixed to pin down which of them
 * change the state, which report it and which merely alter the looks.
 */
#include "engine/draw/Picture.h"
#include "engine/draw/Shape.h"
#include "engine/text/Label.h"
#include "ui/controls/IconBadges.h"
#include "ui/controls/OptionButton.h"
#include "ui/controls/RatingBar.h"
#include "ui/controls/Switch.h"
#include "ui/testing/ToolkitStage.h"

#include <gmock/gmock.h>

namespace Tavro::UI {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;

struct Controls : testing::Test {
    ToolkitStage stage;
    Build root{stage.Root()};
    std::vector<bool> told;

    template<class C, class... Args>
    C& Add(Args&&... args) {
        C& made = root.Add<C>(std::forward<Args>(args)...);
        stage.Advance();
        return made;
    }
    // Hands over the list and leaves it empty, so a later check isn't confused by earlier reports.
    std::vector<bool> Take() { return std::exchange(told, {}); }
};

TEST_F(Controls, ASwitchTellsItsStateAndEachChange) {
    // Added without the fixture's Add(), because the callback has to be in place before the first
    // step, which reports the initial state.
    auto& toggle = root.Add<SwitchBasic>();
    toggle.SetData({[this](bool on) { told.push_back(on); }});
    stage.Advance();
    EXPECT_THAT(Take(), ElementsAre(true));
    stage.Tap("SwitchBasic");
    EXPECT_THAT(Take(), ElementsAre(false));
    // The tap has already made it false, so this changes nothing and tells nothing. The next call
    // does change the state, but silently.
    toggle.SetToggled(false);
    toggle.SetToggledState(true);
    EXPECT_THAT(Take(), IsEmpty());
    EXPECT_TRUE(toggle.Toggled());

    // Once switched off, neither the tap nor the two setters may move it from true.
    toggle.SetInteractable(false);
    stage.Advance(0.2f);
    stage.Tap("SwitchBasic");
    toggle.SetToggled(false);
    toggle.SetToggledState(false);
    EXPECT_TRUE(toggle.Toggled());
    EXPECT_EQ(toggle.node.FindChild("Plate")->Get<Shape>()->Fill(), Colours::dot) << "looks off";
}

TEST_F(Controls, StarsNameTheGrade) {
    auto& bar = Add<RatingBar>();
    int clicks = 0;
    bar.SetData({[&] { ++clicks; }});
    bar.SetRating(-2);
    EXPECT_EQ(bar.CurrentRating(), 0);
    // A point in the middle of the row, 22 below its top edge. The rating counts from 1 and the
    // icons from 0, so rating 3 lights stars[2] and leaves stars[3] dark.
    stage.TapAt(Vec2{0, bar.node.rect.Box().Top() - 22}); // the third
    EXPECT_EQ(bar.CurrentRating(), 3);
    EXPECT_EQ(clicks, 1);
    stage.Advance(0.25f);
    EXPECT_TRUE(stage.Sees("Bien"));
    auto stars = bar.node.GetInChildren<Icon>();
    EXPECT_EQ(stars[2]->Tint(), Colours::sun);
    EXPECT_EQ(stars[3]->Tint(), Colours::track);
}

struct Options : Controls {
    // Initialised by a member function that uses stage and root; both belong to the base and so
    // already exist.
    OptionButton& option = AddOption();
    OptionButton& AddOption() {
        auto& made = root.Add<OptionButton>();
        made.SetData({.text = "garlic"});
        stage.Advance();
        return made;
    }
    // Not a plain read: it moves the stage on by 0.2 s so that a fade can finish. The coloured
    // shape sits on the option itself, while the child named Plate is the disc.
    Colour PlateColour() {
        stage.Advance(0.2f);
        return option.node.Get<Shape>()->Fill();
    }
    bool HasDisc() { return option.node.FindChild("Plate")->ActiveInTree(); }
};

TEST_F(Options, AVerdictHasColourAndDisc) {
    for (auto [verdict, plate] : {std::pair{1, Colours::mint}, {2, Colours::blush}, {3, Colours::cream}}) {
        option.SetCorrectness(verdict);
        EXPECT_EQ(PlateColour(), plate);
        EXPECT_TRUE(HasDisc());
        EXPECT_TRUE(option.HasBeenSelected());
    }
    stage.Tap("garlic");
    EXPECT_EQ(PlateColour(), Colours::cream) << "a press comes back to the verdict";
    // Switching off and on again must not bring the cleared verdict back.
    option.ToDefaultState();
    option.SetInteractable(false);
    option.SetInteractable(true);
    EXPECT_EQ(PlateColour(), Colours::white);
    EXPECT_FALSE(HasDisc());
}

TEST_F(Options, TheNextTextIsNeverSeenInTheLastVerdict) {
    option.SetCorrectness(OptionButton::Correct);
    stage.Advance(0.2f);
    option.ToDefaultState();
    // 0.02 s is a tenth of the time other tests allow for a fade, so white here means the colour
    // jumped.
    stage.Advance(0.02f);
    EXPECT_EQ(option.node.Get<Shape>()->Fill(), Colours::white);
}

TEST_F(Options, BlankedBeforeItAppearsItNeverShowsItsText) {
    auto& blank = root.Add<OptionButton>();
    blank.SetData({.text = "onion"});
    blank.SetHidden(true);
    stage.Advance();
    EXPECT_FALSE(stage.Sees("onion"));
}

TEST_F(Options, SwitchedOffItShowsNoNewVerdict) {
    option.SetInteractable(false);
    Colour off = PlateColour();
    // The verdict is remembered, as HasBeenSelected() shows, but neither colour nor disc gives it
    // away.
    option.SetCorrectness(2);
    EXPECT_EQ(PlateColour(), off);
    EXPECT_FALSE(HasDisc());
    EXPECT_TRUE(option.HasBeenSelected());
}

TEST_F(Options, SwitchedOffItMayKeepItsVerdict) {
    option.SetCorrectness(1);
    option.DisableColorChangeWhenNonInteractable();
    option.SetInteractable(false);
    EXPECT_EQ(PlateColour(), Colours::mint);

    // New data ends the exception made above: switched off again, the option turns to air and no
    // longer keeps mint.
    option.SetData({.text = "garlic"});
    option.SetInteractable(true);
    option.SetInteractable(false);
    EXPECT_EQ(PlateColour(), Colours::air);
}

TEST_F(Options, ABlankedOneCantBeChosen) {
    int clicks = 0;
    option.SetData({.onPointerClicked = [&] { ++clicks; }});
    option.SetHidden(true);
    EXPECT_EQ(PlateColour(), Colours::air);
    EXPECT_FALSE(stage.Sees("garlic"));
    stage.TapAt({});
    option.SetHidden(false);
    stage.Advance(0.2f);
    stage.TapAt({});
    EXPECT_EQ(clicks, 1);
}

TEST_F(Controls, ABadgeTogglesByTapsOnly) {
    Build list = root.Scroll();
    auto& badge = list.Add<IconBadgeToggle>();
    list.Sized(300, 2000).Box();
    badge.SetData(
        {.text = "Miércoles", .onToggle = [this](bool on) { told.push_back(on); }, .initialState = true});
    stage.Advance();
    EXPECT_THAT(Take(), IsEmpty());
    // The list scrolls under this drag, so the badge must not toggle. The single false reported
    // after the later tap confirms that the drag told nothing.
    stage.Drag("IconBadgeToggle", {0, 15});
    EXPECT_TRUE(badge.IsToggled());
    stage.Advance(1);
    stage.Tap("IconBadgeToggle");
    EXPECT_THAT(Take(), ElementsAre(false));
    EXPECT_TRUE(stage.Sees("M"));
}

TEST_F(Controls, TheTickIsDrawnAndRests) {
    auto& badge = Add<IconBadgeCompleteTick>();
    auto& ring = *badge.node.FindChild("Ring")->Get<Meter>();
    // The argument is not the drawing time: after 0.5 s the ring is still less than a fifth full,
    // and it is complete by 1.6 s.
    badge.DOAnimation(0.5f);
    EXPECT_EQ(ring.Amount(), 0);
    stage.Advance(0.5f);
    EXPECT_LT(ring.Amount(), 0.2f);
    stage.Advance(1.1f);
    EXPECT_EQ(ring.Amount(), 1);
    EXPECT_FALSE(stage.stage.NeedsFrame());
}

} // namespace
} // namespace Tavro::UI
