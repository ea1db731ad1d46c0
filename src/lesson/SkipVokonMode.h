#pragma once

#include "core/preferences/UserPreferences.h"
#include "model/content/ExerciseExchange.h"

namespace Tavro {

/// What the learner can't do for a while: each request for an item tells it.
inline Model::SkipVokon SkipVokonMode(const UserPreferences& preferences, Engine::WallTime utcNow) {
    if (preferences.ShouldSkipSpeakingAndListening(utcNow)) return Model::SkipVokon::SkipSpeakingAndListening;
    return preferences.ShouldSkipSpeaking(utcNow) ? Model::SkipVokon::SkipSpeaking
                                                  : Model::SkipVokon::DontSkip;
}

} // namespace Tavro
