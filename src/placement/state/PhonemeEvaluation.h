#pragma once

#include "model/content/SpeechResponse.h"

namespace Tavro {

/// What all recordings together say of a sound that the learner practised, such as "th". A key to translate.
std::string EvaluatePhoneme(const Model::List<Model::Ref<Model::VokonResponse>>& results,
                            std::string_view phoneme);

} // namespace Tavro
