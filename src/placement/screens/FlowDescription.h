#pragma once

#include <string>
#include <string_view>
#include <utility>
#include <vector>

namespace Tavro::UI {

/// A part of a flow item's description: a paragraph, or what stands in a marker's place.
struct DescriptionPiece {
    enum class Kind {
        Text,
        GoalList,   ///< goals that the test found
        LevelList,  ///< levels up to the last of these goals
        SkillIcons, ///< the skills that the test looks at
        SkipTip,    ///< a picture of how to skip an exercise
        Sounds,     ///< how well the learner says them
        SkillLevel, ///< a line of its own for the level in one skill
    };
    Kind kind = Kind::Text;
    std::string text;                ///< with its placeholders
    std::vector<std::string> sounds; ///< by the names that speech recognition gives them

    bool operator==(const DescriptionPiece&) const = default;
};

/// From top to bottom. All sounds stand together, in their own order.
std::vector<DescriptionPiece> SplitDescription(std::string_view description);
/// Paragraphs, and the placeholders of skill levels between them.
std::vector<DescriptionPiece> SplitAtSkillLevels(std::string_view paragraph);

/// The texts of the page with each skill's level. Blank lines divide them; some may be missing.
struct SkillLevelTexts {
    std::string overallLevel;
    std::string line;                                        ///< below the title
    std::vector<std::pair<std::string, std::string>> skills; ///< each with its level
    std::string levelsDescription;
};
SkillLevelTexts SplitSkillLevels(std::string_view description);

} // namespace Tavro::UI
