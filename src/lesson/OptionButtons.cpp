#include "lesson/OptionButtons.h"

#include "core/text/Unicode.h"
#include "engine/draw/Group.h"
#include "engine/layout/LayoutElement.h"
#include "ui/UIExtensions.h"

#include <algorithm>

namespace Tavro::UI {

static constexpr float gap = 13;
static constexpr size_t leastColumns = 2;    // a lone option isn't as wide as the screen
static constexpr size_t longestCentred = 12; // in 16-bit units

void OptionButtons::Look(Build b) {
    all = node.Add<Engine::Group>();
    Build column = b.Column({.gap = gap});
    if (rows == Rows::Single) {
        upper = column;
        return;
    }
    upper = column.Row({.gap = gap, .align = Align::MiddleCentre});
    lower = column.Row({.gap = gap, .align = Align::MiddleCentre});
}

size_t OptionButtons::UpperCount(size_t options) const {
    if (rows == Rows::Halves) return options / 2;
    return rows == Rows::Threes ? std::min<size_t>(3, options) : options;
}

TextAlign OptionButtons::AlignmentFor(const std::vector<std::string>& texts) {
    bool allShort = std::all_of(texts.begin(), texts.end(),
                                [](auto& text) { return Unicode::ToUtf16(text).size() <= longestCentred; });
    return allShort ? TextAlign::Centre : TextAlign::Left;
}

void OptionButtons::SetData(Data next) {
    count = next.texts.size();
    fade = Tween();
    all->SetAlpha(1);
    all->blocksTouches = true;
    TextAlign alignment = rows == Rows::Single ? AlignmentFor(next.texts) : TextAlign::Centre;
    auto kind = rows == Rows::Single ? OptionButton::Template::Wide : OptionButton::Template::Fixed;
    size_t columns = std::max({leastColumns, UpperCount(count), count - UpperCount(count)});
    for (size_t i = 0; i < count; ++i) {
        if (i == buttons.size()) buttons.emplace_back(Build(*upper).Add<OptionButton>(kind));
        OptionButton& button = *buttons[i];
        button.node.SetParent(i < UpperCount(count) ? *upper : *lower, Node::Keep::Layout);
        button.node.MoveToFront();
        if (rows != Rows::Single)
            button.node.Get<LayoutElement>()->SetPreferredWidth((Space::cardWidth + gap) / float(columns) -
                                                                gap);
        button.node.SetActive(true);
        button.SetData({.text = next.texts[i],
                        .onPointerClicked = [onChosen = next.onChosen, i] { onChosen(int(i)); },
                        .alignment = alignment});
        button.ToDefaultState();
    }
    for (size_t i = count; i < buttons.size(); ++i)
        buttons[i]->node.SetActive(false);
}

void OptionButtons::SetInteractable(bool interactable) {
    for (size_t i = 0; i < count; ++i)
        buttons[i]->SetInteractable(interactable);
}

void OptionButtons::ShowVerdict(size_t chosen, const std::vector<bool>& correct) {
    for (size_t i = 0; i < count; ++i) {
        if (correct.at(i))
            buttons[i]->SetCorrectness(OptionButton::Correct);
        else if (i == chosen)
            buttons[i]->SetCorrectness(OptionButton::Incorrect);
    }
}

void OptionButtons::Leave() {
    constexpr float seconds = 0.2f;
    all->blocksTouches = false;
    Change(fade, DOFade(*all, 0, seconds));
}

void OptionButtons::BlankAllBut(const std::vector<bool>& kept) {
    for (size_t i = 0; i < count; ++i)
        buttons[i]->SetHidden(!kept.at(i));
}

} // namespace Tavro::UI
