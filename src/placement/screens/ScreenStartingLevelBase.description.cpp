/*
 * Builds the description of an item out of the pieces that SplitDescription finds.
 * BuildDescription sets them below each other in a column of their own, and BuildPiece chooses by
 * kind: lists come from the results in the test's state, sounds from its evaluation, and plain
 * text goes to BuildParagraph, which pages may override. Pieces whose results aren't there are
 * passed over, while the others are still built.
 */
#include "placement/screens/ScreenStartingLevelBase.h"
#include "lesson/screens/SkillAreas.h"
#include "placement/state/StartingLevelTestStateV2.h"
#include "placement/widgets/PronunciationResultField.h"
#include "placement/widgets/SkillIconGroup.h"
#include "ui/widgets/ListLabels.h"

namespace Tavro::UI {

static constexpr float betweenPieces = 16;
static constexpr float betweenPoints = 8;
static constexpr auto skipTip = "/starting-level-test/v4/SkipTipImg.png";

void ScreenStartingLevelBase::BuildDescription(const PageColumn& column) {
    auto pieces = SplitDescription(data.question.description);
    PageColumn parts(TextColumn(column.Here().Named("Pieces").Box(), betweenPieces));
    // Taken by reference, since the last piece is told by its address. A skip tip in any other
    // place is left out.
    for (auto& piece : pieces)
        if (piece.kind != DescriptionPiece::Kind::SkipTip || &piece == &pieces.back())
            BuildPiece(parts, piece);
}

void ScreenStartingLevelBase::BuildPiece(const PageColumn& column, const DescriptionPiece& piece) {
    using enum DescriptionPiece::Kind;
    // Null outside of the test; goals and levels then build nothing, not even an empty list.
    auto state = data.sltState ? data.sltState->State() : nullptr;
    std::vector<std::string> points;
    switch (piece.kind) {
    case GoalList:
        if (!state) return;
        for (auto& goal : state->resultGoals)
            if (goal) points.push_back(goal->name.OrEmpty());
        return BuildList(column, points);
    case LevelList:
        if (!state) return;
        for (auto& level : state->resultLevels)
            if (level) points.push_back(localizationContext->GetString(Wire(level->level)));
        return BuildList(column, points);
    case SkillIcons: {
        // Counts through the enum's numbers, so the skills from Vocabulary to Speaking must stay
        // in one unbroken row.
        for (int skill = int(Model::SkillArea::Vocabulary); skill <= int(Model::SkillArea::Speaking); ++skill)
            points.push_back(SkillAreaName(Model::SkillArea(skill)));
        return column.Here().Add<SkillIconGroup>().SetData(points);
    }
    case SkipTip: BuildDrawing(column, imageUrlResolver->UrlForStartingLevelTestImageId(skipTip)); return;
    case Sounds: return BuildSounds(column, piece.sounds);
    default: return BuildParagraph(column, piece.text);
    }
}

void ScreenStartingLevelBase::BuildParagraph(const PageColumn& column, const std::string& text) {
    column.Text("Description", ReplaceTags(text), Type::body.In(Colours::slate));
}

void ScreenStartingLevelBase::BuildList(const PageColumn& column, const std::vector<std::string>& points) {
    Build list = TextColumn(column.Here().Box(), betweenPoints);
    for (auto& point : points)
        list.Add<LabelBulletpoint>().SetData({.text = point});
}

/// Only later versions of the test listen to the learner's sounds.
void ScreenStartingLevelBase::BuildSounds(const PageColumn& column, const std::vector<std::string>& sounds) {
    // A cast of null gives null, so a page outside of the test stops here just like one with an
    // older test.
    auto* test = dynamic_cast<StartingLevelTestStateV2*>(data.sltState);
    if (!test) return;
    Build list = TextColumn(column.Here().Box(), betweenPoints);
    for (auto& sound : sounds)
        list.Add<PronunciationResultField>().SetData(
            {.symbol = sound, .text = localizationContext->GetString(test->GetPhonemesEvaluation(sound))});
}

} // namespace Tavro::UI
