#pragma once

#include "ui/View.h"
#include "ui/widgets/RoundsInSight.h"

namespace Tavro::UI {

/// A text in which open gaps are underlined. The one that takes the next word may blink.
class GapLine : public View {
public:
    Label& FullAnswerText() const { return *fullAnswerText; }
    /// The upper middle of the first open gap in the world, for hints. Without one, that of the line.
    Vec2 FirstGap() const;

protected:
    explicit GapLine(const Type& lettering) : lettering(lettering) {}

    void Look(Build b) override;
    /// Markup, with gaps in it.
    void SetAnswerText(const std::string& markup);

    static std::string Gap(Colour colour);
    /// It has the label's own colour, and nothing else has. So it blinks without a new layout of the text.
    static const std::string blinkingGap;

private:
    Tween Blink();

    Type lettering;
    Handle<Label> fullAnswerText;
    Handle<RoundsInSight> blinking;
};

} // namespace Tavro::UI
