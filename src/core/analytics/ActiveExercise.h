#pragma once

#include <string>
#include <string_view>

namespace Tavro {

struct ActiveExerciseIds {
    int goalId = 0;
    int courseId = 0;
    int lessonId = 0;
    int exerciseItemId = 0;

    bool operator==(const ActiveExerciseIds&) const = default;
    std::string ToString() const;
};

/// What analytics read of the running lesson. The session's exercise state is one.
struct ActiveExercise {
    virtual ~ActiveExercise() = default;
    /// Only while a lesson runs.
    virtual ActiveExerciseIds Ids() const = 0;
    virtual int ItemId() const = 0;
    virtual std::string_view ModeName() const = 0;
};

} // namespace Tavro
