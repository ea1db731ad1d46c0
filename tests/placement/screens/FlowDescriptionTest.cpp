/*
 * Checks how a description with markers is cut into pieces a page can lay out, and how a text
 * about skill levels is taken apart. Told turns the pieces into short strings, so that a whole
 * split can be compared with a plain list. The skill level tests read the separate fields of the
 * result instead, also when some of them have nothing to hold.
 */
#include "placement/screens/FlowDescription.h"

#include <gmock/gmock.h>

namespace Tavro::UI {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;
using testing::Pair;

/// "Text:Hola" or "Sounds:z th".
std::vector<std::string> Told(const std::vector<DescriptionPiece>& pieces) {
    // Indexed by the number of the piece's kind, so the order here has to be that of
    // DescriptionPiece::Kind. A kind added in the middle would shift the names after it.
    static constexpr const char* names[]{"Text",    "GoalList", "LevelList", "SkillIcons",
                                         "SkipTip", "Sounds",   "SkillLevel"};
    std::vector<std::string> told;
    for (auto& piece : pieces) {
        std::string& line = told.emplace_back(names[size_t(piece.kind)]);
        if (piece.kind == DescriptionPiece::Kind::Text) line += ":" + piece.text;
        for (auto& sound : piece.sounds)
            line += " " + sound;
    }
    return told;
}

TEST(FlowDescription, MarkersStandApart) {
    struct Case {
        const char* description;
        std::vector<std::string> pieces;
    };
    // A marker is found with or without its hash signs, and the blanks around it go, while a blank
    // line inside a text stays. Sounds are gathered in one piece at the place of the first, even
    // with a text between them: the last case gives "sh p_asp" and then "y". Their order need not
    // be that of the description, as θ before Z comes out as "z th".
    for (auto& c : std::initializer_list<Case>{
             {"", {}},
             {"Una línea.\n\nOtra.", {"Text:Una línea.\n\nOtra."}},
             {"Tus metas:\nGOAL_LIST", {"Text:Tus metas:", "GoalList"}},
             {"#LEVEL_LIST_IN_SLT_V4#Y ya.", {"LevelList", "Text:Y ya."}},
             {"Niveles: LEVEL_LIST metas: GOAL_LIST",
              {"Text:Niveles:", "LevelList", "Text:metas:", "GoalList"}},
             {"Así se salta.#SKIP_IMG#Fácil.", {"Text:Así se salta.", "SkipTip", "Text:Fácil."}},
             {"#SKILL_LIST#", {"SkillIcons"}},
             {"Sonidos:#θ_SOUND_EVALUATION_IN_SLT_V4##Z_SOUND_EVALUATION_IN_SLT_V4#Sigue.",
              {"Text:Sonidos:", "Sounds z th", "Text:Sigue."}},
             {"#∫_SOUND_EVALUATION_IN_SLT_V4# y #P_SOUND_EVALUATION_IN_SLT_V4#",
              {"Sounds sh p_asp", "Text:y"}},
         })
        EXPECT_EQ(Told(SplitDescription(c.description)), c.pieces) << c.description;
    // The line break after the marker goes as well, so the next text is "Habla" alone.
    EXPECT_THAT(Told(SplitAtSkillLevels("Lectura #READING_STARTING_LEVEL#\nHabla")),
                ElementsAre("Text:Lectura", "SkillLevel", "Text:Habla"));
}

TEST(FlowDescription, SkillLevelsMayLackParts) {
    // Blank lines part the four blocks. Within the third, each line becomes a pair of its words
    // and its marker.
    auto texts =
        SplitSkillLevels("#OVERALL#\n\nTu nivel\n\nVocabulario #V#\nEscucha #L#\n\nFin.");
    EXPECT_EQ(texts.overallLevel, "#OVERALL#");
    EXPECT_EQ(texts.line, "Tu nivel");
    EXPECT_THAT(texts.skills, ElementsAre(Pair("Vocabulario", "#V#"), Pair("Escucha", "#L#")));
    EXPECT_EQ(texts.levelsDescription, "Fin.");

    // Without a fourth block the closing text is empty, and the one skill is still found.
    auto fewer = SplitSkillLevels("#OVERALL#\n\nTu nivel\n\nVocabulario #V#");
    EXPECT_THAT(fewer.skills, ElementsAre(Pair("Vocabulario", "#V#")));
    EXPECT_EQ(fewer.levelsDescription, "");
    EXPECT_THAT(SplitSkillLevels("").skills, IsEmpty());
}

} // namespace
} // namespace Tavro::UI
