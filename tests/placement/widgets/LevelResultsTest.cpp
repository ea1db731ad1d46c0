#include "engine/draw/Group.h"
#include "engine/layout/ScrollArea.h"
#include "engine/text/Label.h"
#include "lesson/screens/Celebration.h"
#include "placement/widgets/AnimatedSkillLevelElements.h"
#include "placement/widgets/OverallLevelDisplay.h"
#include "ui/testing/Flaws.h"
#include "ui/testing/ToolkitStage.h"

#include <gmock/gmock.h>

namespace Tavro::UI {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;

const SkillsAndLevels three{{"Vocabulario", "Básico"}, {"Gramática", "Elemental"}, {"Lectura", "Avanzado"}};

struct LevelResultsTest : testing::Test {
    LevelResultsTest() {
        Build page(stage.Root());
        page.Fill(celebrationPage);
        results = page.At(20, 184, Space::cardWidth, 0).Add<AnimatedSkillLevelElements>();
    }
    /// Those that have begun to come in.
    std::vector<std::string> Seen() {
        std::vector<std::string> texts;
        for (auto* label : results->node.GetInChildren<Label>()) {
            auto* group = label->node.GetInParents<Engine::Group>();
            if (!group || group->Alpha() > 0) texts.push_back(label->ShownText());
        }
        return texts;
    }
    ToolkitStage stage;
    Handle<AnimatedSkillLevelElements> results;
};

TEST_F(LevelResultsTest, LevelsComeOneAfterTheOther) {
    results->SetData(three, "Básico +", "Empiezas aquí.");
    float now = 0;
    auto seenAt = [&](float seconds) {
        stage.Advance(seconds - now);
        now = seconds;
        return Seen().size();
    };
    // Three skills are there from the beginning.
    EXPECT_EQ(seenAt(0.05f), 3 + 1);
    EXPECT_EQ(seenAt(0.2f), 3 + 1);
    EXPECT_EQ(seenAt(0.3f), 3 + 2);
    EXPECT_EQ(seenAt(0.45f), 3 + 2);
    EXPECT_EQ(seenAt(0.55f), 3 + 3);
    EXPECT_EQ(seenAt(0.7f), 3 + 3);
    EXPECT_EQ(seenAt(0.8f), 3 + 4);
    EXPECT_EQ(seenAt(1.7f), 3 + 4);
    EXPECT_EQ(seenAt(1.8f), 3 + 5);
    EXPECT_THAT(Seen(), ElementsAre("Vocabulario", "Básico", "Gramática", "Elemental", "Lectura", "Avanzado",
                                    "Básico +", "Empiezas aquí."));
}

TEST_F(LevelResultsTest, WithoutSkillsTheOverallLevelComesAtOnce) {
    results->SetData({}, "Básico", "");
    stage.Advance(0.05f);
    EXPECT_THAT(Seen(), ElementsAre("Básico"));
}

TEST_F(LevelResultsTest, BeginsAnewInMidAnimationAndEndsAsIfItHadNot) {
    const SkillsAndLevels six{
        {"Vocabulario", "Intermedio alto"}, {"Gramática", "Básico"}, {"Lectura", "Intermedio"},
        {"Escritura", "Intermedio"},        {"Escucha", "Básico"},   {"Habla", "Intermedio"}};
    auto fill = [&] {
        results->SetData(six, "Intermedio",
                         "Este es tu nivel general. Tu programa empieza aquí y llega hasta avanzado.");
    };
    auto middle = [&] {
        return results->node.GetInChildren<OverallLevelDisplay>().front()->node.rect.CanvasCentre();
    };
    fill();
    stage.Advance(0.6f);
    stage.Shot("levels-1.png");
    stage.Advance(1.25f);
    stage.Shot("levels-2.png");
    stage.Advance(2);
    stage.Shot("levels-3.png");
    Vec2 rest = middle();
    fill();
    stage.Advance(1.8f);
    fill();
    stage.Advance(4);
    EXPECT_EQ(Seen().size(), 14u);
    EXPECT_EQ(middle(), rest);

    fill();
    stage.Advance(1.6f);
    results->node.Destroy();
    stage.Advance(1);
}

TEST_F(LevelResultsTest, LongNamesTakeTwoLines) {
    results->SetData({{"Vocabulario Vocabulario", "Intermedio alto Intermedio alto"}, {"Habla", "Básico"}},
                     "Intermedio alto Intermedio alto", "Este es tu nivel.");
    stage.Advance(3);
    EXPECT_THAT(Flaws(results->node), IsEmpty());
    EXPECT_THAT(Overlaps(stage), IsEmpty());
    stage.Shot("levels-long.png");
}

TEST(LevelResults, APageThatIsTooLowFollows) {
    ToolkitStage stage;
    Build column = Build(stage.Root()).At(0, 100, 375, 400).Scroll({.padding = {20, 40, 20, 20}});
    auto& results = column.Add<AnimatedSkillLevelElements>();
    results.SetData(
        {{"Uno", "1"}, {"Dos", "2"}, {"Tres", "3"}, {"Cuatro", "4"}, {"Cinco", "5"}, {"Seis", "6"}}, "Básico",
        "Empiezas aquí.");
    stage.Advance(0.5f);
    EXPECT_FALSE(stage.Sees("Empiezas aquí."));
    stage.Advance(3);
    EXPECT_TRUE(stage.Sees("Empiezas aquí."));
}

} // namespace
} // namespace Tavro::UI
