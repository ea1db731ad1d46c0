#pragma once

#include "model/content/Shared.h"

namespace Tavro::UI {

/// What a part of the language is called, in English: give it to `LocalizationContext`. A lesson of no area
/// is a revision.
const char* SkillAreaName(Model::SkillArea area);
/// By the name that the backend uses within texts; null for any other word.
const char* SkillAreaName(std::string_view backendName);
/// The icon font's glyph.
const char* SkillAreaIcon(Model::SkillArea area);
/// A drawing for its lessons.
const char* SkillAreaPicture(Model::SkillArea area);

} // namespace Tavro::UI
