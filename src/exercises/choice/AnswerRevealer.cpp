/*
 * Shows the answer as two parts: what was there before in the line's colour, and the newest right
 * piece in green, with a blinking gap behind them while more is to come. Each call of Show
 * replaces both parts.
 */
#include "exercises/choice/AnswerRevealer.h"

#include "engine/layout/LayoutElement.h"
#include "engine/text/Markup.h"
#include "ui/UIExtensions.h"

namespace Tavro::UI {

void AnswerRevealer::Look(Build b) {
    GapLine::Look(b);
    // The base class must have added the element before.
    node.Get<LayoutElement>()->SetMinHeight(Type::h1.line); // also while there is nothing to see
}

void AnswerRevealer::Reinit(bool showUnderscore) {
    Show({}, {}, showUnderscore);
}

void AnswerRevealer::SetAnswerMain(const std::string& text, bool correct, bool showUnderscore,
                                   const std::string& target) {
    if (!showUnderscore) return correct ? Show({}, target, false) : Show(text, {}, false);
    // After "a" and "b", both right, a right "c" leaves "ab" plain and "c" green.
    std::string before = fullAnswer + answer;
    correct ? Show(before, text, true) : Show(before + text, {}, true);
}

void AnswerRevealer::SetAnswerEasy(const std::string& text, bool correct) {
    correct ? Show({}, text, false) : Show(text, {}, false);
}

void AnswerRevealer::Show(std::string before, std::string newest, bool showUnderscore) {
    fullAnswer = std::move(before);
    answer = std::move(newest);
    // The parts are escaped before they are coloured, so that signs in an answer aren't read as
    // markup.
    SetAnswerText(Engine::EscapeMarkup(fullAnswer) + Coloured(Engine::EscapeMarkup(answer), Colours::green) +
                  (showUnderscore ? blinkingGap : ""));
}

} // namespace Tavro::UI
