#pragma once

#include "model/content/Envelope.h"

namespace Tavro {
class ExerciseState;
}

namespace Tavro::UI {

/// The lesson that is being played. Taken once when it starts: the dashboard may go on to the next course
/// before the learner has said how this one was.
struct LessonContext {
    int goalId = 0;
    int courseId = 0;
    int lessonId = 0;
    Model::Text sessionId;
    Model::Ref<Model::SessionSplash> splash;

    static LessonContext Of(const ExerciseState& state);
};

} // namespace Tavro::UI
