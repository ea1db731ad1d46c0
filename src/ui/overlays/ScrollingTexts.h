#pragma once

#include "ui/View.h"

namespace Engine {
class ScrollArea;
}

namespace Tavro::UI {

/// A column of texts within a column of other parts, which keep their height. Where the texts get less room
/// than they need, they scroll, and fade at the lower edge as long as there is more. Texts that fit show no
/// trace of it.
class ScrollingTexts : public View {
public:
    explicit ScrollingTexts(const Stack& stack) : stack(stack) {}

    /// Where the texts are made.
    Build Column() const { return Build(*column); }
    void ShowBeginning();

private:
    void Look(Build b) override;
    void OnResized() override { Fit(); }
    void Fit();

    Stack stack;
    Handle<ScrollArea> area;
    Handle<Node> column;
    Handle<Node> moreBelow;
};

} // namespace Tavro::UI
