/*
 * Checks the two kinds of page that show something being made and then its result. A page with a
 * hidden continuation moves on by itself after a while, and the callback can hand it the result so
 * that both appear on one page. The tests follow the timing of that step, what happens when the
 * page leaves early, how the result is updated, and where its button leads. All of them go through
 * Show and read the notes the callback leaves.
 */
#include "core/services/TavroEventAnalytics.h"
#include "lesson/BindLesson.h"
#include "media/testing/MediaStage.h"
#include "model/record/Record.h"
#include "placement/BindPlacement.h"
#include "placement/screens/MakePage.h"
#include "ui/testing/Flaws.h"

#include <gmock/gmock.h>

namespace Tavro::UI {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;
using Kind = Model::InfoFlowItemType;

/// A page on which something is made. What it leads to is told as "item by option".
struct ProgressTest : testing::Test {
    // The bindings come before the state is asked for. The number 95 is where a skip leads, and
    // the two levels fill the list of the result.
    ProgressTest() {
        stage.container.Bind<TavroEventAnalytics>().One();
        BindLesson(stage.container);
        BindPlacement(stage.container);
        stage.Get<StartingLevelTestState>().SetResponse(Make(Model::SLTDashboardResponse{
            .startingLevelState = Make(Model::StartingLevelState{
                .resultLevels = {Level(Model::UserLevel::Basic), Level(Model::UserLevel::Intermediate)}}),
            .startingLevelDashboard =
                Make(Model::StartingLevelDashboard{.upperIntermediateProgramSkipId = 95})}));
    }
    static Model::Ref<Model::StartingLevelResultLevel> Level(Model::UserLevel level) {
        return Make(Model::StartingLevelResultLevel{.level = level});
    }

    // Has neither options nor a continuation, so by itself it gives the page nowhere to go.
    FlowItem Item(Kind kind) {
        FlowItem item;
        item.type = kind;
        item.title = "Creamos tu programa";
        item.description = "Ordenamos las lecciones para tu nivel.";
        return item;
    }
    // The option must never be seen or taken. Of the two continuations the first counts, so the
    // page is expected to tell "92 by 2".
    FlowItem Passing(Kind kind) {
        FlowItem item = Item(kind);
        item.options = {{.id = 1, .description = "Nunca", .followUpQuestion = 7}};
        item.hiddenContinuation = {{.id = 2, .followUpQuestion = 92}, {.id = 3, .followUpQuestion = 93}};
        return item;
    }
    // The marker stands between two texts, so the list has words before and after it. The button
    // leads to 96 unless the action sends the learner elsewhere.
    FlowItem Result(Kind kind, const char* action = "") {
        FlowItem item = Item(kind);
        item.title = "Tu programa, Lucía";
        item.description = "Empiezas en el nivel básico y tienes dos niveles por delante:"
                           "#LEVEL_LIST_IN_SLT_V4#Terminas el primero el 14 de marzo.";
        item.options = {
            {.id = 1, .description = "Continuar", .followUpQuestion = 96, .specialAction = action}};
        return item;
    }
    ScreenStartingLevelBase::Data DataFor(FlowItem item) {
        return {.question = std::move(item),
                .nextQuestion =
                    [this](int next, int option) {
                        told.push_back(std::to_string(next) + " by " + std::to_string(option));
                        // The result is put on the page from within the page's own call. Taking it
                        // out of follows first means a later call, such as the tap on the button,
                        // finds nothing and leaves the page alone.
                        if (follows) page->UpdateData(DataFor(*std::exchange(follows, {})));
                    },
                .sltV4 = true,
                .sltState = &stage.Get<StartingLevelTestState>()};
    }
    void Show(FlowItem item) {
        // A test may already have destroyed the page itself, which is why the handle is asked
        // first.
        if (page) page->node.Destroy();
        page = static_cast<ScreenStartingLevelBase&>(MakePage(stage.Root(), DataFor(std::move(item))));
        page->OnAnimatingIn();
        stage.Advance(0.3f);
        page->OnAnimatedIn();
    }

    MediaStage stage;
    Handle<ScreenStartingLevelBase> page;
    std::optional<FlowItem> follows; ///< on the same page
    std::vector<std::string> told;
};

TEST_F(ProgressTest, MovesOnByItselfOnceAndTheResultComesOnTheSamePage) {
    // Each kind goes through the same steps, so notes and result are set anew.
    for (Kind kind : {Kind::Radial, Kind::Programme}) {
        std::string name = kind == Kind::Radial ? "radial-" : "programme-";
        told.clear();
        follows = Result(kind);
        Show(Passing(kind));
        EXPECT_FALSE(stage.Sees("Nunca"));
        stage.Advance(0.8f);
        stage.Shot(name + "1.png");
        stage.Advance(1.2f);
        stage.Shot(name + "2.png");
        // 2.45 after the entry nothing has been told, and 0.1 later it has, so the step falls
        // between 2.45 and 2.55.
        stage.Advance(0.45f);
        EXPECT_THAT(told, IsEmpty());
        stage.Advance(0.1f);
        EXPECT_THAT(told, ElementsAre("92 by 2"));
        // Waits longer than a whole first run, so a second step of its own would be noted.
        stage.Advance(3);
        stage.Shot(name + "3.png");
        EXPECT_THAT(told, ElementsAre("92 by 2"));
        EXPECT_TRUE(stage.Sees("Tu programa, Lucía"));
        EXPECT_FALSE(stage.Sees("Creamos tu programa"));
        stage.Tap("Continuar");
        EXPECT_THAT(told, ElementsAre("92 by 2", "96 by 1"));
    }
}

// Both ways of leaving are tried before the step is due: an exit animation at 1, with the page
// still there, and a destroyed page at 2.2. The waits afterwards reach past 2.55.
TEST_F(ProgressTest, APageThatLeavesLeadsNowhere) {
    for (Kind kind : {Kind::Radial, Kind::Programme}) {
        Show(Passing(kind));
        stage.Advance(1);
        page->OnAnimatingOut();
        stage.Advance(3);
        Show(Passing(kind));
        stage.Advance(2.2f);
        page->node.Destroy();
        stage.Advance(1);
    }
    EXPECT_THAT(told, IsEmpty());
}

TEST_F(ProgressTest, OnlyItsOwnKindComesOnTheSamePage) {
    Show(Result(Kind::Radial));
    // The refused update comes first and must not keep the page from taking the next one.
    EXPECT_FALSE(page->UpdateData(DataFor(Result(Kind::Programme))));
    EXPECT_TRUE(page->UpdateData(DataFor(Result(Kind::Radial))));
}

TEST_F(ProgressTest, EachLevelIsListedOnceHoweverOftenThePageIsUsed) {
    Show(Result(Kind::Programme));
    // The same result again. The list has to be replaced, not added to, or the level would be
    // counted twice.
    page->UpdateData(DataFor(Result(Kind::Programme)));
    stage.Advance(1);
    EXPECT_EQ(std::ranges::count(stage.Things(), "intermedio", &TestStage::Thing::text), 1);

    auto empty = Result(Kind::Programme);
    // With no text before the marker, neither the list nor the text after it is expected, and what
    // the last update showed has to go.
    empty.description = "#LEVEL_LIST_IN_SLT_V4#Nada";
    page->UpdateData(DataFor(empty));
    stage.Advance(1);
    EXPECT_FALSE(stage.Sees("intermedio"));
    EXPECT_FALSE(stage.Sees("Nada"));
}

TEST_F(ProgressTest, WhoeverIsAboveIntermediateSkips) {
    using enum Model::UserLevel;
    constexpr auto skip = "upperIntermediateProgramSkip";
    struct {
        Kind kind;
        const char* action;
        Model::UserLevel level;
        const char* way;
    } cases[] = {
        {Kind::Radial, skip, Intermediate, "96 by 1"},    {Kind::Radial, skip, Upperintermediate, "95 by -1"},
        {Kind::Radial, "", Upperintermediate, "96 by 1"}, {Kind::Programme, skip, Intermediate, "96 by 1"},
        {Kind::Programme, skip, Advanced, "95 by -1"},    {Kind::Programme, "", Advanced, "96 by 1"},
    };
    for (auto& [kind, action, level, way] : cases) {
        // Set before the page is shown, and again for each case, as the state is shared.
        stage.Get<StartingLevelTestState>().State()->userLevel = level;
        told.clear();
        Show(Result(kind, action));
        stage.Advance(0.5f);
        stage.Tap("Continuar");
        EXPECT_THAT(told, ElementsAre(way));
    }
}

TEST_F(ProgressTest, WithoutOptionsThereIsNoButtonAndItStays) {
    for (Kind kind : {Kind::Radial, Kind::Programme}) {
        Show(Item(kind));
        // Well past the 2.55 at which a page with a continuation would have moved on.
        stage.Advance(4);
        EXPECT_THAT(told, IsEmpty());
        // With nothing to wait for, no percentage stands still at its start.
        EXPECT_FALSE(stage.Sees("0%"));
    }
}

TEST_F(ProgressTest, LongTextsFitALowScreen) {
    // 1334 pixels at two to a unit make the low screen of 667. It is set before any page is built.
    stage.device.display.screen.Set(ScreenShape::Plain({750, 1334}));
    for (Kind kind : {Kind::Radial, Kind::Programme}) {
        std::string name = kind == Kind::Radial ? "radial-low-" : "programme-low-";
        int number = 0;
        // Copies, so the doubling stays within this round. The shots are numbered 1 to 4: the
        // passing page short and long, then the result short and long.
        for (auto item : {Passing(kind), Result(kind)}) {
            for (bool twice : {false, true}) {
                // The second pass changes the item in place, so the short form has to come first.
                // In the result this doubles the marker too, and the list is asked for twice.
                if (twice) {
                    item.title += " " + item.title;
                    item.description += " " + item.description;
                }
                Show(item);
                // Early enough that the passing page is still at work when it is photographed and
                // checked.
                stage.Advance(0.8f);
                stage.Shot(name + std::to_string(++number) + ".png");
                EXPECT_THAT(Flaws(page->node), IsEmpty());
                EXPECT_THAT(Overlaps(stage), IsEmpty());
            }
        }
    }
}

} // namespace
} // namespace Tavro::UI
