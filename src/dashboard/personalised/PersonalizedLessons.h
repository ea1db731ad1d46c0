#pragma once

#include "model/service/PersonalizedDashboard.h"

#include <functional>

namespace Tavro::UI {

using PersonalizedLesson = Model::Ref<Model::PersonalizedDashboardLesson>;
using StartPersonalizedLesson = std::function<void(const PersonalizedLesson&)>;

/// A lesson that tells no progress counts as done.
bool IsDone(const Model::PersonalizedDashboardLesson& lesson);
/// The first of a day that isn't done; null when all are. Lessons that are equal to it are active, too.
PersonalizedLesson ActiveLesson(const Model::List<PersonalizedLesson>& lessons);

} // namespace Tavro::UI
