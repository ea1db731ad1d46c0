#pragma once

#include "exercises/GapLine.h"

namespace Tavro::UI {

/// The line on which an answer comes to light, at once or piece by piece. What is still open is a blinking
/// gap.
class AnswerRevealer : public GapLine {
public:
    AnswerRevealer() : GapLine(Type::h1.Centred()) {}

    /// Empty, for the next item.
    void Reinit(bool showUnderscore);
    /// Adds a piece, of which only the newest has the colour of right answers. Without a gap the line is
    /// complete: `target` takes the place of all pieces.
    void SetAnswerMain(const std::string& text, bool correct, bool showUnderscore, const std::string& target);
    void SetAnswerEasy(const std::string& text, bool correct);

private:
    void Look(Build b) override;
    void Show(std::string fullAnswer, std::string answer, bool showUnderscore);

    std::string fullAnswer; ///< what was there before
    std::string answer;     ///< the newest piece, when it is right
};

} // namespace Tavro::UI
