#pragma once

#include "ui/View.h"

namespace Tavro::UI {

/// A skill and the level reached in it, which comes in from both sides with its tick.
class SkillLevelListItem : public View {
public:
    /// Without a line above it.
    explicit SkillLevelListItem(bool first = true) : first(first) {}

    void SetData(const std::string& type, const std::string& level);
    /// For the caller to play. Until then only the skill is seen.
    Sequence AnimateToVisible();

private:
    void Look(Build b) override;

    bool first;
    Handle<Label> typeText;
    Handle<Label> skillLevelText;
    Handle<Icon> checkmark;
};

} // namespace Tavro::UI
