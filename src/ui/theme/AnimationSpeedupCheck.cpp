/*
 * Replaces a duration by a fixed quarter second while the preference is on, which is read anew at
 * each call.
 */
#include "ui/theme/AnimationSpeedupCheck.h"

namespace Tavro::UI {

float AnimationSpeedupCheck::UseOrSpeedup(float duration) const {
    return userPreferences->shouldSpeedupAnimations.Get() ? 0.25f : duration;
}

} // namespace Tavro::UI
