/*
 * Looks up the mode for a type, in the order of the list.
 */
#include "lesson/ExerciseModes.h"

namespace Tavro::UI {

const ExerciseMode* ExerciseModes::Find(Model::ExerciseModeType type,
                                        const FeatureFlagsService& features) const {
    for (auto& mode : modes) {
        // If the first of two entries for a type is switched off by its features, the second is
        // taken.
        if (mode.type == type && (!mode.isInUse || mode.isInUse(features))) return &mode;
    }
    return nullptr;
}

} // namespace Tavro::UI
