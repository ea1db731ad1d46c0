#pragma once

#include "ui/View.h"

namespace Tavro::UI {

/// A tick or a cross over the upper right corner of what was judged.
class VerdictDisc : public View {
public:
    enum Verdict { None = 0, Correct = 1, Incorrect = 2, NearlyCorrect = 3 };

    /// Stands at the corner of this node, whatever else is laid out there.
    static VerdictDisc& Over(Build judged);
    void Show(int verdict);

private:
    void Look(Build b) override;

    Handle<Shape> disc;
    Handle<Icon> icon;
};

} // namespace Tavro::UI
