/*
 * Looks up the name, icon and picture of a skill area in one constant table. Lookups by area turn
 * its number into an index through Find and always give an entry; the lookup by backend name
 * searches the table and may find none. A new area has to go into the table at the place of its
 * number.
 */
#include "lesson/screens/SkillAreas.h"

#include "core/localisation/LocalizationContext.h"
#include "ui/theme/Icons.h"

#include <algorithm>
#include <iterator>

namespace Tavro::UI {
namespace {

struct Entry {
    std::string_view backendName;
    const char* name;
    const char* icon;
    const char* picture;
};

/// In the order of the areas' numbers, from 1.
constexpr Entry entries[] = {
    {"Vocabulary", Tr("Vocabulary"), Icons::vocabulary, "lesson-market"},
    {"Grammar", Tr("Grammar"), Icons::grammar, "lesson-house"},
    {"Reading", Tr("Reading"), Icons::reading, "lesson-book"},
    {"Writing", Tr("Writing"), Icons::writing, "lesson-train"},
    {"Listening", Tr("Listening"), Icons::listening, "lesson-music"},
    {"Speaking", Tr("Speaking"), Icons::speaking, "lesson-family"},
    {"NotDefined", Tr("Revision"), Icons::revision, "lesson-beach"},
    {"RoleplayBot", Tr("Role-play"), Icons::rolePlay, "lesson-coffee"},
};

/// A number beyond the known ones, from a newer backend, gets the nearest entry.
const Entry& Find(Model::SkillArea area) {
    // Area 1 has index 0 and area 8 index 7; a 9 is clamped to 7, and a 0 to the first entry.
    return entries[std::clamp(int(area) - 1, 0, int(std::size(entries)) - 1)];
}

} // namespace

const char* SkillAreaName(Model::SkillArea area) {
    return Find(area).name;
}

const char* SkillAreaName(std::string_view backendName) {
    // Compares whole names with their case, so "grammar" finds nothing.
    auto entry = std::ranges::find(entries, backendName, &Entry::backendName);
    return entry == std::end(entries) ? nullptr : entry->name;
}

const char* SkillAreaIcon(Model::SkillArea area) {
    return Find(area).icon;
}

const char* SkillAreaPicture(Model::SkillArea area) {
    return Find(area).picture;
}

} // namespace Tavro::UI
