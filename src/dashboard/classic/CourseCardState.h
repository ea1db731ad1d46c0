#pragma once

#include "model/service/Dashboard.h"

namespace Engine {
class Label;
}

namespace Tavro::UI {

/// An English text with the numbers in its holes.
struct CountedText {
    const char* source = "";
    int first = 0;
    int second = 0;

    bool operator==(const CountedText& other) const;
    void ShowIn(Engine::Label& label) const;
};

/// What a course's card says. `completed` also holds for a course without lessons: nobody is sent there.
struct CourseCardState {
    explicit CourseCardState(const Model::Course& course, bool debug = false);

    int lessons = 0;
    int done = 0;
    bool completed = false;
    bool started = false; ///< the lesson that comes next
    bool showsStart = false;
    CountedText progress;    ///< on the closed card
    CountedText lessonsDone; ///< on the open one
    CountedText lessonName;
    CountedText button;
};

/// What a goal's card says of its courses.
CountedText GoalProgressText(const Model::Goal& goal, bool active);

/// Whether the goal has been reached.
bool IsCompleted(const Model::Goal& goal);

} // namespace Tavro::UI
