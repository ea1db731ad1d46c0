#include "lesson/OptionButtons.h"

#include "engine/draw/Group.h"
#include "engine/layout/LayoutElement.h"
#include "engine/text/Markup.h"
#include "engine/text/Unicode.h"
#include "lesson/FitLetters.h"
#include "lesson/ShrinkToFit.h"
#include "ui/UIExtensions.h"
#include "ui/theme/Type.h"
#include "ui/widgets/FlowLayoutGroup.h"

#include <algorithm>

namespace Tavro::UI {

static constexpr float gap = 13;
static constexpr float chipGap = 8;
static constexpr float fadeSeconds = 0.2f;
static constexpr size_t leastColumns = 2;    // a lone option isn't as wide as the screen
static constexpr size_t mostColumns = 3;     // narrower ones would break words
static constexpr size_t longestCentred = 12; // in 16-bit units

void OptionButtons::Look(Build b) {
    all = node.Add<Engine::Group>();
    if (rows == Rows::Chips) {
        node.Add<FlowLayoutGroup>(
            FlowStyle{.spacingX = chipGap, .spacingY = chipGap, .align = Align::UpperCentre});
        upper = node;
        return;
    }
    Build column = b.Column({.gap = gap});
    column.Target().Add<ShrinkToFit>();
    if (rows == Rows::Single) {
        upper = column;
        return;
    }
    for (auto* part : {&upper, &lower})
        *part = column
                    .Add<FlowLayoutGroupBody>(
                        FlowStyle{.spacingX = gap, .spacingY = gap, .align = Align::MiddleCentre})
                    .node;
}

TextAlign OptionButtons::AlignmentFor(const std::vector<std::string>& texts) {
    bool allShort = std::ranges::all_of(
        texts, [](auto& text) { return Unicode::ToUtf16(text).size() <= longestCentred; });
    return allShort ? TextAlign::Centre : TextAlign::Left;
}

void OptionButtons::SetData(Data next) {
    options = std::move(next.options);
    fade = Tween();
    all->SetAlpha(1);
    all->blocksTouches = true;

    std::vector<std::string> texts;
    for (auto& option : options)
        texts.push_back(option->text.OrEmpty());
    TextAlign alignment = rows == Rows::Single ? AlignmentFor(texts) : TextAlign::Centre;
    auto kind = rows == Rows::Single  ? OptionButton::Template::Wide
                : rows == Rows::Chips ? OptionButton::Template::Stretch
                                      : OptionButton::Template::Fixed;
    for (size_t i = 0; i < texts.size(); ++i) {
        if (i == buttons.size()) buttons.emplace_back(Build(*upper).Add<OptionButton>(kind));
        OptionButton& button = *buttons[i];
        button.node.SetActive(true);
        button.SetData({.text = Engine::EscapeMarkup(texts[i]),
                        .onPointerClicked = [onChosen = next.onChosen, i] { onChosen(i); },
                        .alignment = alignment});
        button.ToDefaultState();
    }
    for (size_t i = texts.size(); i < buttons.size(); ++i)
        buttons[i]->node.SetActive(false);
    ShareRoom();
}

void OptionButtons::ShareRoom() {
    if (rows == Rows::Single) FitBelowEachOther();
    if (lower && !FitSideBySide(mostColumns)) FitSideBySide(leastColumns);
}

/// Many options get lower, as far as they can be touched, before all gets smaller.
void OptionButtons::FitBelowEachOther() {
    float share = (node.rect.Height() + gap) / float(options.size()) - gap;
    for (size_t i = 0; i < options.size(); ++i)
        buttons[i]->node.Get<LayoutElement>()->SetMinHeight(
            std::clamp(share, Space::touch, OptionButton::height));
}

/// All get the same width and letters of the same size. False if a text is too long for so many columns, or
/// makes the letters of all too small.
bool OptionButtons::FitSideBySide(size_t most) {
    size_t above = std::min(most, rows == Rows::Halves ? options.size() / 2 : options.size());
    size_t below = options.size() - above;
    size_t columns = std::clamp(std::max(above, below), leastColumns, most);
    size_t lines = 1 + (below + most - 1) / most;
    Vec2 room = node.rect.Size() + Vec2{gap, gap};
    Vec2 size = Vec2{room.x / float(columns), room.y / float(lines)} - Vec2{gap, gap};
    std::vector<Handle<Label>> texts;
    for (size_t i = 0; i < options.size(); ++i) {
        Node& button = buttons[i]->node;
        button.SetParent(i < above ? *upper : *lower, Node::Keep::Layout);
        button.MoveToFront();
        auto& element = button.Get<LayoutElement>()->SetPreferredWidth(size.x);
        size.y = std::max(size.y, element.Min().y); // many rows get smaller as a whole
        texts.emplace_back(buttons[i]->TextLabel());
    }
    bool fits = FitLetters(texts, size);
    return fits &&
           std::ranges::all_of(texts, [](auto& text) { return text->Style().size >= Type::small.size; });
}

bool OptionButtons::BeginsRow(size_t index) const {
    auto x = [this](size_t i) { return At(i).node.rect.CanvasCentre().x; };
    return index == 0 || x(index) <= x(index - 1);
}

std::optional<size_t> OptionButtons::FirstRight() const {
    for (size_t i = 0; i < options.size(); ++i)
        if (IsRight(i)) return i;
    return std::nullopt;
}

void OptionButtons::SetInteractable(bool interactable) {
    for (size_t i = 0; i < options.size(); ++i)
        buttons[i]->SetInteractable(interactable);
}

void OptionButtons::ShowVerdict(size_t chosen) {
    for (size_t i = 0; i < options.size(); ++i) {
        if (IsRight(i))
            buttons[i]->SetCorrectness(OptionButton::Correct);
        else if (i == chosen)
            buttons[i]->SetCorrectness(OptionButton::Incorrect);
    }
}

void OptionButtons::BlankOthers(size_t chosen) {
    for (size_t i = 0; i < options.size(); ++i)
        buttons[i]->SetHidden(i != chosen && !IsRight(i));
}

void OptionButtons::Leave() {
    FadeTo(0, rows == Rows::Chips ? 0 : fadeSeconds);
}

void OptionButtons::Return() {
    FadeTo(1, fadeSeconds);
}

void OptionButtons::FadeTo(float alpha, float seconds) {
    all->blocksTouches = alpha > 0;
    Change(fade, DOFade(*all, alpha, seconds));
}

} // namespace Tavro::UI
