/*
 * Removes in place the items whose mode is on a fixed list; a lesson that loses all its items
 * stays in the course.
 */
#include "NewModes.h"

#include <set>

namespace Tavro::SandboxParts {

static const std::set<std::string> modesToCome = {"roleplayBot"};

void LeaveOutNewModes(Course& course) {
    for (Lesson& lesson : course.lessons)
        std::erase_if(lesson.items, [](const Item& item) { return modesToCome.contains(item.mode); });
}

} // namespace Tavro::SandboxParts
