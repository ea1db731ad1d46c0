/*
 * Tests the introduction that comes before a roleplay conversation: its language, the opening of
 * the word lists, the stretching header, the finger that invites to scroll, and what gets logged.
 * The fixture shows an item on a stage, opens the lists by tapping, and measures where things
 * stand after time has been moved on. Several tests show one item after another on the same stage,
 * because the view is used again and must not keep anything from the item before.
 */
#include "Roleplays.h"
#include "core/preferences/TutorialTracker.h"
#include "exercises/roleplay/ScreenExerciseRoleplayBot.h"
#include "session/state/ExerciseState.h"
#include "ui/widgets/ImageContainerFetched.h"
#include "ui/widgets/SwipeIndicator.h"

#include <gmock/gmock.h>

namespace Tavro::UI {
namespace {

using testing::ElementsAre;

struct RoleplayIntro : testing::Test {
    RoleplayIntro() {
        stage.data.returnToDashboard = [this] { ++exits; };
    }
    void Show(const Model::SessionItemRoleplayBot& item = SoupForTwo()) {
        stage.Show({.roleplayBot = Make(item)});
        stage.Advance(0.5f);
    }
    // Waits until the lists have come into view. Input is switched off during that movement, so a
    // shorter wait would lose the next tap.
    void Open() {
        stage.Tap("Ver palabras útiles");
        stage.Advance(0.9f);
    }
    // Finds a thing by its name or by its text, and takes the first match. It throws when there is
    // none, so a missing element ends the test instead of giving a false position.
    Rect BoxOf(std::string_view what) {
        for (auto& thing : stage.Things())
            if (thing.Name() == what || thing.text == what) return thing.box;
        throw std::runtime_error("There is no " + std::string(what));
    }
    Vec2 CentreOf(std::string_view what) { return BoxOf(what).Centre(); }
    /// From the upper edge of the screen.
    float TopOf(std::string_view what) { return stage.Root().rect.Box().Top() - BoxOf(what).Top(); }
    Node& Header() { return stage.Root().GetInChildren<ImageContainerFetched>().at(0)->node; }
    bool HasSwipe() { return !stage.Root().GetInChildren<SwipeIndicator>().empty(); }

    const ExerciseMode mode = RoleplayBotMode();
    ExerciseStage stage{mode};
    int exits = 0;
};

TEST_F(RoleplayIntro, BeginnersReadItInSpanish) {
    using Level = Model::UserLevel;
    // Level() is the value without a known level. It is treated like Intermediate and keeps the
    // English title.
    for (auto [level, title] : {std::pair(Level(), "Soup for two"),
                                {Level::Beginner, "Una sopa para dos"},
                                {Level::Elementary, "Una sopa para dos"},
                                {Level::Intermediate, "Soup for two"}}) {
        stage.Get<ExerciseState>().userLevel = level;
        Show();
        EXPECT_TRUE(stage.Sees(title)) << int(level);
    }
}

TEST_F(RoleplayIntro, TheListsComeIntoViewBelowTheInstruction) {
    Show(SoupWithLongLists());
    EXPECT_FALSE(stage.Sees("PALABRAS ÚTILES"));
    stage.Tap("Ver palabras útiles");
    stage.Advance(0.4f);
    EXPECT_FALSE(stage.stage.input.Enabled());
    stage.Advance(0.5f);
    EXPECT_TRUE(stage.stage.input.Enabled());
    // The long page scrolls until the heading stands 236 below the upper edge. The short one
    // further down has no need to scroll, so its heading stays lower, at 390.
    EXPECT_NEAR(TopOf("PALABRAS ÚTILES"), 236, 1);
    EXPECT_TRUE(stage.CanTouch("Empezar a conversar"));

    Show(); // all of it fits
    Open();
    EXPECT_NEAR(TopOf("PALABRAS ÚTILES"), 390, 1);
}

TEST_F(RoleplayIntro, EachItemFindsItFresh) {
    Show();
    // Gathers what opening, scrolling and pulling would change, so that one comparison shows
    // whether a new item starts from the same place.
    auto look = [&] { return std::tuple(TopOf("Exit"), TopOf("Ver palabras útiles"), Header().rect.Size()); };
    auto fresh = look();
    for (int item = 0; item < 3; ++item) {
        // `fresh` was measured with the short item, so this also shows that the length of the
        // lists doesn't move the closed page.
        Show(SoupWithLongLists());
        EXPECT_EQ(look(), fresh);
        EXPECT_FLOAT_EQ(Header().rect.BoundsIn(stage.Root().rect).Top(), stage.Root().rect.Box().Top());
        EXPECT_FALSE(stage.Sees("PALABRAS ÚTILES"));
        EXPECT_FALSE(stage.Sees("Empezar a conversar"));
        Open();
        stage.Tap("soup");
        stage.Advance(0.6f);
        EXPECT_TRUE(stage.Sees("sopa"));
        // Leaves the page open, scrolled and with a word unfolded. The next Show has to undo all
        // of it.
        stage.DragFrom({0, 0}, {0, 300});
        stage.Advance(2);
    }
    Show();
    Open();
    EXPECT_FALSE(stage.Sees("sopa"));
    stage.Tap("onion");
    stage.TapWords("What do");
    stage.Tap("Empezar a conversar");
    stage.Advance(1);
    EXPECT_FALSE(stage.Sees("onion"));
}

TEST_F(RoleplayIntro, EachSelectionIsLoggedOnce) {
    auto results = StudyItemEvents::CreateResultsObject("a", 7, Model::SessionItemResultCode::Correct);
    auto events = stage.container.New<StudyItemEvents>();
    auto run = stage.container.New<ScreenRun>();
    run->Begin();
    auto& intro = Build(stage.Root()).Inset({}).Add<RoleplayBotIntroSubview>();
    // Sets the data three times before use. If handlers piled up, each tap below would be logged
    // three times.
    for (int item = 0; item < 3; ++item)
        intro.SetData({.run = run.get(),
                       .item = Make(SoupForTwo()),
                       .results = results,
                       .studyItemEvents = events.get()});
    intro.Activate();
    stage.Advance();
    Open();
    for (const char* tapped : {"onion", "onion", "onion", "bread"})
        stage.TapWords(tapped);
    stage.TapWords("See you");
    // Only unfolding is logged. Of the three taps on "onion" the second folds it up again, which
    // leaves two, and with "bread" and "See you" that makes four tooltips.
    EXPECT_THAT(EventLines(results),
                ElementsAre("ViewDismissed InitialIntroView", "Tooltip", "Tooltip", "Tooltip", "Tooltip"));
    EXPECT_EQ(stage.analytics->Count("tavro_roleplay_bot_intro_to_wordlist"), 1);
}

TEST_F(RoleplayIntro, TheHeaderReachesTheUpperEdgeWhilePulled) {
    Show();
    Engine::Input& input = stage.stage.input;
    input.Down(1, {0, 0});
    // Moves down in steps of 20 with a frame after each, as a real finger would, since y grows
    // upwards from the centre.
    for (float y = 0; y > -200; y -= 20) {
        input.Move(1, {0, y});
        stage.Advance();
    }
    Rect header = Header().rect.BoundsIn(stage.Root().rect);
    EXPECT_NEAR(header.Top(), stage.Root().rect.Box().Top(), 0.1f);
    // The header fills the gap by growing beyond its usual height of 262, to which it returns
    // after the finger has left.
    EXPECT_GT(header.height, 300);
    input.Up(1, {0, -200});
    stage.Advance(2);
    EXPECT_NEAR(Header().rect.BoundsIn(stage.Root().rect).height, 262, 0.5f);
}

TEST_F(RoleplayIntro, AFingerShowsOnceThatOneCanScroll) {
    Show(SoupWithLongLists());
    Open();
    // With the 0.9 s in Open, the finger is still missing 5.9 s after the tap and is there after
    // 7.9 s.
    stage.Advance(5);
    EXPECT_FALSE(HasSwipe());
    stage.Advance(2);
    EXPECT_TRUE(HasSwipe());
    stage.DragFrom({0, 0}, {0, 60});
    stage.Advance(3);
    EXPECT_FALSE(HasSwipe());
    EXPECT_FALSE(stage.stage.NeedsFrame());

    Show();
    Open();
    stage.Advance(8);
    EXPECT_FALSE(HasSwipe());
}

TEST_F(RoleplayIntro, NoFingerInvitesToScrollAPageThatFits) {
    Show();
    Open();
    stage.Advance(8);
    EXPECT_FALSE(HasSwipe());
}

TEST_F(RoleplayIntro, WhoHasScrolledNeedsNoFinger) {
    Show(SoupWithLongLists());
    Open();
    stage.Advance(3);
    // Scrolls before the finger is due. That counts as having learned it, so the tutorial is
    // marked as done without having been shown.
    stage.DragFrom({0, 0}, {0, 60});
    stage.Advance(6);
    EXPECT_FALSE(HasSwipe());
    EXPECT_FALSE(
        stage.Get<TutorialTracker>().ShouldShowTutorial(TutorialType::RoleplayBotIntroSubviewTutorial));
}

TEST_F(RoleplayIntro, OfTwoFingersTheFirstOneCounts) {
    struct Case {
        const char* first;
        const char* second;
        int exits;
        bool lists;
    };
    // The last two numbers of a case are the exits and whether the lists are open. Two fingers on
    // "Exit" must leave only once, and starting the conversation must win over a later "Exit".
    for (Case c :
         {Case{"Exit", "Ver palabras útiles", 1, false}, Case{"Ver palabras útiles", "Exit", 0, true},
          Case{"Exit", "Exit", 1, false}, Case{"Empezar a conversar", "Exit", 0, false}}) {
        Show();
        // "Empezar a conversar" can be seen only after the lists were opened.
        if (!stage.Sees(c.first)) Open();
        exits = 0;
        Vec2 places[]{CentreOf(c.first), CentreOf(c.second)};
        // Both fingers go down before the next frame, so only their order can decide which one
        // counts.
        for (int finger : {0, 1})
            stage.stage.input.Down(finger, places[finger]);
        stage.Advance();
        for (int finger : {0, 1})
            stage.stage.input.Up(finger, places[finger]);
        stage.Advance(1);
        EXPECT_EQ(exits, c.exits) << c.first;
        EXPECT_EQ(stage.Sees("PALABRAS ÚTILES"), c.lists) << c.first;
    }
}

} // namespace
} // namespace Tavro::UI
