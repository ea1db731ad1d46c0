/*
 * Checks the questionnaire's table, from the shares of its columns to the rows on a simulated
 * screen. Table() makes the data from JSON snippets, Show() hands it to the widget along with a
 * function for its texts, and RowOf() finds a row by a text in it. The tests then look at colours,
 * heights, layout flaws and warnings, and at tables that are refused with an exception.
 */
#include "onboarding/widgets/QuestionnaireTable.h"

#include "core/log/LogCapture.h"
#include "engine/draw/Shape.h"
#include "engine/text/Label.h"
#include "media/testing/MediaStage.h"
#include "model/record/Record.h"
#include "ui/testing/Flaws.h"

#include <gmock/gmock.h>

namespace Tavro::UI {
namespace {

using testing::ElementsAre;
using testing::FloatEq;
using testing::IsEmpty;
using testing::SizeIs;

// Both arguments are the inner parts of JSON arrays, so several columns or rows are separated by
// commas and an empty text means none.
auto Table(const std::string& columns, const std::string& rows = "") {
    return Model::FromJson<Model::QuestionnaireTableContentOptions>(R"({"columns":[)" + columns +
                                                                    R"(],"rows":[)" + rows + "]}");
}

struct QuestionnaireTableTest : testing::Test {
    void Show(const std::string& columns, const std::string& rows) {
        // The height of 0 is just a start: the table sets its own from its rows.
        table = Build(stage.Root()).At(20, 100, Space::cardWidth, 0).Add<QuestionnaireTable>();
        // The function adds "!" to each text, so a label that ends in it shows that its text went
        // through the function. The tests therefore look for "Uno!" and not "Uno".
        table->SetData({Table(columns, rows), [](const Model::Text& text) { return text.OrEmpty() + "!"; }});
        stage.Advance();
    }
    /// The row around this text.
    Shape& RowOf(std::string_view text) {
        // Goes from the label up to the first Shape, which is the row's background. An unknown
        // text throws along with a description of the stage.
        for (auto* label : table->node.GetInChildren<Label>())
            if (label->ShownText() == text) return *label->node.GetInParents<Shape>();
        throw std::runtime_error("No such text:\n" + stage.Describe());
    }

    MediaStage stage;
    Handle<QuestionnaireTable> table;
};

TEST(SharesOfTable, ComeFromTheServerForTwoColumns) {
    EXPECT_THAT(SharesOf(*Table(R"({"width":70},{"width":30})")), ElementsAre(FloatEq(0.7f), FloatEq(0.3f)));
    // Two columns fall back to halves when a width is missing or, as here, when 90 and 90 exceed
    // 100.
    EXPECT_THAT(SharesOf(*Table(R"({"width":90},{"width":90})")), ElementsAre(0.5f, 0.5f));
    EXPECT_THAT(SharesOf(*Table(R"({"width":70},{})")), ElementsAre(0.5f, 0.5f));
    // With four columns the width of 70 has no effect: the first takes half, and the others share
    // the rest, 0.5 / 3 = 1/6 each. Three columns have no such rule and throw.
    EXPECT_THAT(SharesOf(*Table(R"({"width":70},{},{},{})")),
                ElementsAre(0.5f, FloatEq(1 / 6.f), FloatEq(1 / 6.f), FloatEq(1 / 6.f)));
    EXPECT_THROW(SharesOf(*Table("{},{},{}")), std::out_of_range);
}

TEST_F(QuestionnaireTableTest, RowsTakeTurnsAndGrowWithTheirText) {
    Show(R"({"type":"string","content":"Hoy"},{"type":"string","icon":"TrophyIcon","content":"Luego"})",
         R"({"cells":[{"type":"text","content":"Uno"},{}]},
            {"cells":[{"type":"text","content":"Dos"},
                      {"type":"title","content":"Frases que ocupan más de una línea, y hasta tres"}]},
            {"cells":[{"type":"text","content":"Tres"}]})");
    // The heading counts as the first row, so the colours go white, air, white, air.
    EXPECT_EQ(RowOf("Hoy!").Fill(), Colours::white);
    EXPECT_EQ(RowOf("Uno!").Fill(), Colours::air);
    EXPECT_EQ(RowOf("Dos!").Fill(), Colours::white);
    EXPECT_EQ(RowOf("Tres!").Fill(), Colours::air);
    EXPECT_EQ(RowOf("Uno!").node.rect.Height(), 52);
    // The tallest cell sets the height: three lines and 20 of padding, which is 28 more than the
    // usual 52. The heading and three rows thus make 4 * 52 + 28 = 236. A row with fewer cells
    // than columns, such as the last, keeps the usual height.
    EXPECT_EQ(RowOf("Dos!").node.rect.Height(), 3 * Type::small.line + 20);
    EXPECT_EQ(table->node.rect.Height(), 4 * 52 + 28);
}

TEST_F(QuestionnaireTableTest, LongTextsFitIntoNarrowColumns) {
    // Four columns leave a sixth of the width to each but the first, which is where a long word is
    // most likely to run over.
    Show(R"({"type":"string"},{"type":"logo"},{"type":"string","content":"Por tu cuenta"},
            {"type":"string","content":"Academia"})",
         R"({"cells":[{"type":"text","content":"Hablas cada día, y te corrigen con paciencia"},
                      {"type":"positive-icon"},{"type":"negative-icon"},{"type":"text","content":"a veces"}]})");
    EXPECT_THAT(Flaws(stage.Root()), IsEmpty());
    stage.Shot("table-long.png");
}

TEST_F(QuestionnaireTableTest, CellsBeyondItsColumnsAreLeftOut) {
    // Has to exist before Show(), because the warning comes while the table is filled.
    LogCapture log(LogLevel::Warning);
    Show("{},{}", R"({"cells":[{},{"type":"text","content":"Dos"},{"type":"text","content":"Tres"}]})");
    EXPECT_TRUE(stage.Sees("Dos!"));
    EXPECT_FALSE(stage.Sees("Tres!"));
    EXPECT_THAT(log.Events(), SizeIs(1));
}

TEST_F(QuestionnaireTableTest, IconsDontStandAmongTexts) {
    // In a table of two columns a logo or an icon in the first one throws. The table of four
    // columns above takes both in its later columns.
    EXPECT_THROW(Show(R"({"type":"logo"},{})", ""), std::out_of_range);
    EXPECT_THROW(Show("{},{}", R"({"cells":[{"type":"positive-icon"}]})"), std::out_of_range);
}

} // namespace
} // namespace Tavro::UI
