#pragma once

#include "ui/Engine.h"

#include <span>

namespace Tavro::UI {

class FlowExerciseController;
class Screen;

/// What the automatic player does on one kind of page around a lesson's items.
struct LessonPage {
    /// Some pages stay for a while after they were answered, and don't want a second answer.
    enum class Answer { Always, EndOnce, OpinionOnce };

    bool (*isShown)(const Screen&);
    void (*press)(Screen&, FlowExerciseController&);
    Answer answer = Answer::Always;
};

/// Looked through in this order; where nothing fits, the player stops.
std::span<const LessonPage> LessonPages();

} // namespace Tavro::UI
