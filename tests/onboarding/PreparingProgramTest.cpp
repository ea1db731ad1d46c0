/*
 * Runs the group of progress bars against the stage's clock and checks titles, percentages,
 * colours and the moment it reports that it has finished. Prepare builds a group from JSON items,
 * and its callback counts the finish and destroys the group's own node, so the group has to
 * survive being destroyed from inside that call. Bars run one after another, and a closing second
 * follows the last.
 */
#include "onboarding/widgets/PreparingProgramGroup.h"

#include "core/preferences/UserPreferences.h"
#include "engine/draw/Shape.h"
#include "engine/text/Label.h"
#include "media/testing/MediaStage.h"
#include "model/record/Record.h"
#include "ui/testing/Flaws.h"

#include <gmock/gmock.h>

namespace Tavro::UI {
namespace {

using testing::IsEmpty;

struct PreparingProgramTest : testing::Test {
    void Prepare(std::initializer_list<const char*> items) {
        // Looks up group when it is called, not when it is made, so it can be written before group
        // is assigned below.
        PreparingProgramGroup::Data data{.onFinished = [this] {
            ++finished;
            group->node.Destroy(); // as a page that leaves
        }};
        for (auto json : items)
            data.items.Add(Model::FromJson<Model::QuestionnairePreparingProgramItem>(json));
        group = Build(stage.Root()).At(20, 100, Space::cardWidth, 0).Add<PreparingProgramGroup>();
        group->SetData(data);
        stage.Advance();
    }
    // at() throws if there is no such item. Don't keep the reference past the finish, when the
    // callback destroys the group.
    PreparingProgramItem& Item(size_t index) {
        return *group->node.GetInChildren<PreparingProgramItem>().at(index);
    }

    MediaStage stage;
    Handle<PreparingProgramGroup> group;
    int finished = 0;
};

// Durations are in milliseconds: 2 s and 3 s of bars and the closing second make 6 s in all.
constexpr auto two = R"({"label":"Uno","duration":2000,"titles":["Leyendo","Eligiendo"]})";
constexpr auto three = R"({"label":"Dos","duration":3000,"titles":["Ordenando"]})";

// The title is progress times the number of titles, rounded down: 0.49 of 4 is 1.96, so title 1,
// and 0.75 of 4 is exactly 3. A full bar has no title, nor has one without titles.
TEST(TitleAt, FollowsTheProgressAndStaysAtTheEnd) {
    struct {
        float progress;
        size_t titles;
        std::optional<size_t> title;
    } cases[] = {{0, 4, 0},     {0.49f, 4, 1}, {0.5f, 4, 2}, {0.74f, 4, 2},
                 {0.75f, 4, 3}, {1, 4, {}},    {0, 0, {}}};
    for (auto& [progress, titles, title] : cases)
        EXPECT_EQ(TitleAt(progress, titles), title) << progress;
}

TEST_F(PreparingProgramTest, BarsFillOneAfterTheOther) {
    Prepare({two, three});
    EXPECT_TRUE(stage.Sees("Leyendo\u00A0..."));
    // 1.5 s of 2 s is 0.75, which falls on the second of two titles, while the other bar still
    // waits at 0%.
    stage.Advance(1.5f);
    EXPECT_TRUE(stage.Sees("Eligiendo\u00A0..."));
    EXPECT_TRUE(stage.Sees("0%"));
    // At 3.5 s the first bar is full and the second has run 1.5 s of its 3 s.
    stage.Advance(2);
    EXPECT_TRUE(stage.Sees("Ordenando\u00A0..."));
    EXPECT_TRUE(stage.Sees("100%"));
    EXPECT_NEAR(Item(1).Progress(), 0.5f, 0.02f);
    // 5.9 s is just short of the 6 s, and the next step goes just past them.
    stage.Advance(2.4f);
    EXPECT_EQ(finished, 0);
    stage.Advance(0.2f);
    EXPECT_EQ(finished, 1);
}

TEST_F(PreparingProgramTest, ASecondLaterThePageGoesOn) {
    // Without items the closing second is all there is.
    Prepare({});
    stage.Advance(0.9f);
    EXPECT_EQ(finished, 0);
    stage.Advance(0.2f);
    EXPECT_EQ(finished, 1);

    // Set before Prepare, so that the new group runs fast from its start: it ends between 1.4 s
    // and 1.6 s instead of at 6 s. The count goes on from the first group, hence 2 at the end.
    stage.Get<UserPreferences>().shouldSpeedupAnimations.Set(true);
    Prepare({two, three});
    stage.Advance(1.4f);
    EXPECT_EQ(finished, 1);
    stage.Advance(0.2f);
    EXPECT_EQ(finished, 2);
}

TEST_F(PreparingProgramTest, ColoursComeFromTheServerWhereTheyAreColours) {
    Prepare({R"({"label":"Uno","duration":1000,"barColor":"#0CB531","textColor":"#B3261E"})",
             R"({"label":"Dos","duration":1000,"barColor":"verde","textColor":""})"});
    // The type of item is deduced, so the compiler needs the word template before
    // GetInChildren<Meter>.
    auto barOf = [](auto& item) { return item.node.template GetInChildren<Meter>().back()->Fill(); };
    EXPECT_EQ(barOf(Item(0)), Colours::green);
    // "verde" can't be read as a colour, so the bar keeps its default.
    EXPECT_EQ(barOf(Item(1)), Colours::barBlue);
    EXPECT_EQ(Item(0).node.GetInChildren<Label>().front()->Tint(), Colours::brick);
    EXPECT_EQ(Item(1).node.GetInChildren<Label>().front()->Tint(), Colours::slate);
}

TEST_F(PreparingProgramTest, LongTextsFitAndMoveNothing) {
    Prepare({R"({"label":"Tu nivel, tu meta y todo lo que ya sabes decir","duration":1000,
                 "titles":["Leyendo","Leyendo con calma todas tus respuestas"]})"});
    float home = Item(0).node.rect.CanvasCentre().y;
    // 0.7 of two titles is 1.4, so the long second title now shows, and the row must not have
    // moved at all.
    stage.Advance(0.7f);
    EXPECT_EQ(Item(0).node.rect.CanvasCentre().y, home);
    EXPECT_THAT(Flaws(stage.Root()), IsEmpty());
    stage.Shot("preparing-long.png");
}

} // namespace
} // namespace Tavro::UI
