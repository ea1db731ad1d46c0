/*
 * Cuts a flow item's description into pieces that a page can build one by one, in the order they
 * stand, with markers as kinds of their own. SplitAt does the cutting for two tables:
 * SplitDescription uses the first and then has JoinSounds gather the sounds, while
 * SplitAtSkillLevels takes one paragraph and the second. SplitSkillLevels reads another layout,
 * with parts between blank lines. No state is kept between calls, and the results own their
 * strings.
 */
#include "placement/screens/FlowDescription.h"

#include <algorithm>
#include <span>

namespace Tavro::UI {

using enum DescriptionPiece::Kind;

namespace {

struct Marker {
    std::string_view text;
    DescriptionPiece::Kind kind;
    // Empty for markers that aren't sounds; SplitAt then leaves the piece's list of sounds empty
    // too.
    std::string_view sound = {};
};

constexpr Marker markers[]{
    {"#LEVEL_LIST_IN_SLT_V4#", LevelList},
    {"#SKILL_LIST#", SkillIcons},
    {"GOAL_LIST", GoalList},
    {"LEVEL_LIST", LevelList},
    {"#SKIP_IMG#", SkipTip},
    {"#Z_SOUND_EVALUATION_IN_SLT_V4#", Sounds, "z"},
    {"#∫_SOUND_EVALUATION_IN_SLT_V4#", Sounds, "sh"},
    {"#P_SOUND_EVALUATION_IN_SLT_V4#", Sounds, "p_asp"},
    {"#T_SOUND_EVALUATION_IN_SLT_V4#", Sounds, "t_asp"},
    {"#K_SOUND_EVALUATION_IN_SLT_V4#", Sounds, "k_asp"},
    {"#B_SOUND_EVALUATION_IN_SLT_V4#", Sounds, "b"},
    {"#V_SOUND_EVALUATION_IN_SLT_V4#", Sounds, "v"},
    {"#θ_SOUND_EVALUATION_IN_SLT_V4#", Sounds, "th"},
    {"#ð_SOUND_EVALUATION_IN_SLT_V4#", Sounds, "dh"},
};

// Kept apart from the first table, so SplitDescription leaves these placeholders inside their
// paragraph.
constexpr Marker skillLevels[]{
    {"#VOCABULARY_STARTING_LEVEL#", SkillLevel}, {"#GRAMMAR_STARTING_LEVEL#", SkillLevel},
    {"#READING_STARTING_LEVEL#", SkillLevel},    {"#WRITING_STARTING_LEVEL#", SkillLevel},
    {"#LISTENING_STARTING_LEVEL#", SkillLevel},  {"#SPEAKING_STARTING_LEVEL#", SkillLevel},
};

std::string_view Trimmed(std::string_view text) {
    size_t first = text.find_first_not_of(" \n\r");
    if (first == text.npos) return {};
    return text.substr(first, text.find_last_not_of(" \n\r") + 1 - first);
}

/// What stands between two occurrences of `divider`, blank parts included.
std::vector<std::string_view> Split(std::string_view text, std::string_view divider) {
    std::vector<std::string_view> parts;
    // With "," as the divider, "a,,b" gives "a", "" and "b". The rest after the last divider is
    // added below, so the result has at least one part.
    for (size_t end; (end = text.find(divider)) != text.npos; text.remove_prefix(end + divider.size()))
        parts.push_back(text.substr(0, end));
    parts.push_back(text);
    return parts;
}

std::vector<DescriptionPiece> SplitAt(std::span<const Marker> markers, std::string_view text) {
    std::vector<DescriptionPiece> pieces;
    auto addText = [&](std::string_view part) {
        if (part = Trimmed(part); !part.empty()) pieces.push_back({.text = std::string(part)});
    };
    while (true) {
        // The longer of two that begin together comes first in the table.
        auto next =
            std::ranges::min_element(markers, {}, [&](auto& marker) { return text.find(marker.text); });
        // A marker that isn't found counts as npos, the largest position, so one that is found
        // wins. In "#LEVEL_LIST_IN_SLT_V4#" the plain LEVEL_LIST begins one character later and
        // loses. Once none is left, the whole rest becomes text.
        size_t place = text.find(next->text);
        addText(text.substr(0, place));
        if (place == text.npos) return pieces;
        DescriptionPiece piece{.kind = next->kind, .text = std::string(next->text)};
        if (!next->sound.empty()) piece.sounds.emplace_back(next->sound);
        pieces.push_back(std::move(piece));
        text.remove_prefix(place + next->text.size());
    }
}

/// Brings all to the first one's place, in the order of the table.
void JoinSounds(std::vector<DescriptionPiece>& pieces, std::string_view description) {
    auto first = std::ranges::find(pieces, Sounds, &DescriptionPiece::kind);
    if (first == pieces.end()) return;
    // Filled again from the whole description, so a sound named twice appears once, and V before Z
    // gives "z", "v".
    first->sounds.clear();
    for (auto& marker : markers)
        if (marker.kind == Sounds && description.find(marker.text) != description.npos)
            first->sounds.emplace_back(marker.sound);
    pieces.erase(std::remove_if(first + 1, pieces.end(), [](auto& piece) { return piece.kind == Sounds; }),
                 pieces.end());
}

} // namespace

std::vector<DescriptionPiece> SplitDescription(std::string_view description) {
    auto pieces = SplitAt(markers, description);
    JoinSounds(pieces, description);
    return pieces;
}

std::vector<DescriptionPiece> SplitAtSkillLevels(std::string_view paragraph) {
    return SplitAt(skillLevels, paragraph);
}

SkillLevelTexts SplitSkillLevels(std::string_view description) {
    auto parts = Split(description, "\n\n");
    SkillLevelTexts texts{.overallLevel = std::string(parts[0])};
    if (parts.size() > 1) texts.line = parts[1];
    if (parts.size() > 3) texts.levelsDescription = parts.back();
    if (parts.size() < 3) return texts;
    for (auto line : Split(parts[2], "\n")) {
        // The last space divides, so a name may have spaces itself: "Use of words B1" gives "Use
        // of words" and "B1". A line without a space is skipped.
        size_t gap = line.rfind(' ');
        if (gap != line.npos) texts.skills.emplace_back(Trimmed(line.substr(0, gap)), line.substr(gap + 1));
    }
    return texts;
}

} // namespace Tavro::UI
