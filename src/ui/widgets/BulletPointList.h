#pragma once

#include "ui/View.h"

namespace Tavro::UI {

/// A heading with points below it.
class BulletPointList : public View {
public:
    /// What it stands on: the night of the lesson splash, or a card of its own.
    enum class Ground { Night, Card };
    explicit BulletPointList(Ground ground = Ground::Night) : ground(ground) {}

    struct Data {
        std::string title;
        std::vector<std::string> points;
        bool done = false;
        bool doneAnimation = false; ///< the mark waits for `ShowDone`
        bool review = false;
        Colour reviewColor;
    };
    void SetData(Data next);
    /// The mark drops in beside the heading.
    Routine ShowDone();

private:
    void Look(Build b) override;
    template<class Point>
    void AddPoint(const std::string& text);

    Ground ground;
    Handle<Label> title;
    Handle<Node> points;
    Handle<Node> doneRect;
    Handle<Engine::Group> doneCanvas;
    TweenSlot drop;
    Data data;
};

} // namespace Tavro::UI
