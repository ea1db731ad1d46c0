#pragma once

#include "model/content/Envelope.h"

#include <vector>

// What lesson and dashboards work out from an item or its progress.
namespace Tavro::Model::ExerciseExtensions {

// The pictures of the envelope's item, without absent entries.
std::vector<Ref<Image>> Images(const Ref<SessionItemAlternatives>& item);
std::vector<Ref<Image>> Images(const Ref<FollowingItem>& item);

// Also those of the items that may come next, but not of the ones after them.
std::vector<Ref<Image>> RecursiveImages(const Ref<SessionItemAlternatives>& item);

} // namespace Tavro::Model::ExerciseExtensions

namespace Tavro::Model {

// The ratio as a number from 0 to 1. Nothing, and a ratio over 0, give 0.
float AsFloat(const Ref<Fraction>& fraction);
float AsFloat(const Fraction& fraction);
float AsFloat(const Progress& progress);
float CurrentAsFloat(const Ref<SessionProgress>& progress);
float ReviewEndAsFloat(const Ref<SessionProgress>& progress);

} // namespace Tavro::Model
