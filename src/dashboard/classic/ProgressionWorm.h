#pragma once

#include "ui/View.h"

#include <vector>

namespace Tavro::UI {

class EventLongPress;

/// The mark of one lesson: its number, or a check when it is done.
class ProgressionWormTickmark : public View {
public:
    enum class State { Done, Current, Undone };
    struct Data {
        State state = State::Undone;
        std::string text;
        std::function<void()> onLongPress;
    };
    void SetData(Data data);

private:
    void Look(Build b) override;

    Handle<Node> halo;
    Handle<Shape> background;
    Handle<Node> tickmark;
    Handle<Label> text;
    Handle<EventLongPress> eventLongPress;
};

/// The lessons of a course on a line. It shows those around the learner's next one; the card cuts off the
/// rest.
class ProgressionWorm : public View {
public:
    struct Data {
        int lessonCount = 0;
        int completedLessonCount = 0;
        std::function<void(int lessonIndex)> onLongPress;
    };
    void SetData(Data next);

private:
    void Look(Build b) override;

    Handle<Node> backlineImage;
    Handle<Node> content;
    Data data;
};

/// Where the worm's parts stand, from the left end of its content.
struct WormPlan {
    struct Mark {
        int lessonIndex;
        float x;
        ProgressionWormTickmark::State state;
    };
    std::vector<Mark> marks;
    float lineX;
    float lineWidth;
};
WormPlan WormWindow(int lessons, int done);

} // namespace Tavro::UI
