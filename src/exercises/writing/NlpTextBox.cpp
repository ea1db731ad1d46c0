/*
 * Feeds the learner's typing to callbacks and scrolls the surrounding page so that the caret stays
 * visible. OnCreated subscribes to the field once, while SetData swaps the callbacks and moves the
 * subscription to the scroll window it is given. A moved caret, a resized field and a resized
 * window all end in ShowCaret.
 */
#include "exercises/writing/NlpTextBox.h"

#include "engine/input/InputField.h"
#include "engine/layout/ScrollArea.h"
#include "engine/layout/SizeListener.h"
#include "ui/UIExtensions.h"

namespace Tavro::UI {
namespace {

constexpr float besideCaret = 30;

} // namespace

NlpTextBox::NlpTextBox() : WritingPad(Type::graded, {20, 24, 20, 24}) {}

void NlpTextBox::OnCreated() {
    WritingPad::OnCreated();
    // Correcting is the exercise.
    inputField->autocorrect = false;
    inputField->capitals = InputField::Capitals::Sentences;
    inputField->dragsMark = false;
    inputField->StaySelectedOn(node);
    inputField->changed.Subscribe(life, [this](const std::string&) {
        // A copy is called, so the callback can lead to SetData, which replaces data, while it
        // runs.
        if (auto callback = data.onNlpTextboxTextChanged) callback(inputField->Layout());
    });
    inputField->caretMoved.Subscribe(life, [this] { ShowCaret(); });
    inputField->node.Add<SizeListener>().resized.Subscribe(life, [this] { ShowCaret(); });
}

void NlpTextBox::SetData(Data next) {
    data = std::move(next);
    SetPlaceholder(localizationContext->GetString("Write here", data.useEnglish));
    ClearInput();
    // The subscription is bound to life, which outlasts one SetData, so the one on the former
    // window ends here.
    windowSize.End();
    auto& window = data.containingScrollRect->Viewport().GetOrAdd<SizeListener>();
    windowSize = window.resized.Subscribe(life, [this] { ShowCaret(); });
}

void NlpTextBox::DoOnSelect() {
    if (auto callback = data.onNlpTextboxSelected) callback();
}

void NlpTextBox::DoOnDeselect() {
    if (auto callback = data.onNlpTextboxDeSelected) callback();
}

/// Moves the page no further than it takes.
void NlpTextBox::ShowCaret() {
    if (!inputField->Selected()) return;
    ScrollArea& area = *data.containingScrollRect;
    const Rectangle& window = area.Viewport().rect;
    auto inWindow = [&](const Node& of, Engine::Rect box) {
        return window.ToCanvas().Inverse().BoundsOf(of.rect.ToCanvas().BoundsOf(box));
    };
    // Both boxes are turned into the window's own coordinates to be compared with its edges.
    Engine::Rect caret = inWindow(inputField->node, inputField->CaretBox());
    Engine::Rect page = inWindow(*area.Content(), area.Content()->rect.Box());
    float lowest = caret.y - besideCaret, highest = caret.Top() + besideCaret;
    // At the first and the last line all of the page's end is to be seen.
    if (lowest - page.y < caret.height) lowest = page.y;
    if (page.Top() - highest < caret.height) highest = page.Top();

    // Away from the page's ends, with the window's bottom at 0 and the caret's at 10, lowest is
    // -20 and the page has to rise by 20. The top edge counts only if the bottom needs nothing.
    float way = std::max(0.f, window.Box().y - lowest);
    if (way == 0) way = std::min(0.f, window.Box().Top() - highest);
    if (way == 0) return;
    float share = NormalizeScrollDistance(area, Axis::Vertical, way);
    bool isFar = std::abs(way) > 2 * caret.height;
    constexpr float scrollSeconds = 0.4f;
    ScrollToValueVertical(area, area.Vertical() - share, isFar ? scrollSeconds : -1);
}

} // namespace Tavro::UI
