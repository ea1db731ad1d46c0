#pragma once

#include "engine/text/Label.h"
#include "ui/Engine.h"

namespace Tavro::UI {

/// Lines that grow through words of the label on the same node. They stay on their words wherever these are.
class AnimatedStrikethrough : public Component {
public:
    explicit AnimatedStrikethrough(Label& text) : text(text) {}

    void SetWords(std::vector<TextRange> next);
    /// From 0 to 1. What wraps is struck line by line.
    float Amount() const { return amount; }
    void SetAmount(float next);
    /// As they are now, in the node's own space.
    std::vector<Rect> Lines() const;

private:
    void Draw(Painter& painter) const override;

    Handle<Label> text;
    std::vector<TextRange> words;
    float amount = 0;
};

} // namespace Tavro::UI
