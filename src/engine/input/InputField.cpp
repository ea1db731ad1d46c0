/*
 * Lets a learner edit text in a node and draws the outcome. Edits by keys, clicks and drags go
 * through `Edit`, which changes the `TextEdit`, refreshes and then fires the events. `edit` holds
 * text and caret, `layout` what is drawn of them; both count characters alike, so places pass
 * between them unconverted. After a change of text, style or caret, `Refresh` brings layout,
 * scrolling and blinking in line. Which field is selected stands in the shared `input.focus`.
 */
#include "engine/input/InputField.h"

#include "engine/device/Clipboard.h"
#include "engine/device/Display.h"
#include "engine/draw/Group.h"
#include "engine/draw/Painter.h"
#include "engine/scene/Stage.h"

#include <algorithm>

namespace Engine {

InputField::InputField(TextStyle style) : input(node.stage.input), style(std::move(style)) {
    LayOut();
}

// ---- Attributes

void InputField::SetContent(Content value) {
    content = value;
    Refresh();
}

void InputField::SetInteractable(bool value) {
    interactable = value;
}

bool InputField::Interactable() const {
    return interactable && Group::Interactable(node);
}

void InputField::SetStyle(const TextStyle& value) {
    style = value;
    Refresh();
}

// ---- Text and caret

void InputField::SetText(std::string_view text) {
    edit.SetText(text, multiline);
    Refresh();
}

void InputField::SetCaret(int place) {
    edit.SetCaret(place);
    Refresh();
}

// While `change` runs, `layout` still shows the text from before, so places can be looked up
// there, as `MoveByLine` and `PlaceAt` do.
void InputField::Edit(const std::function<void(TextEdit&)>& change) {
    if (!Interactable()) return;
    HideEditBar();
    TextEdit before = edit;
    change(edit);
    Refresh();

    Handle<InputField> self = this;
    // Compared before anything fires, since a handler of `changed` may move the caret again or
    // destroy the field.
    bool moved = edit.Caret() != before.Caret() || edit.Anchor() != before.Anchor();
    if (edit.Text() != before.Text()) changed.Fire(Text());
    if (self && moved) caretMoved.Fire();
}

// ---- Focus

bool InputField::Selected() const {
    return input.focus.Get().Get() == this;
}

void InputField::Select() {
    if (Selected() || !Active() || !Interactable()) return;
    if (auto* other = input.focus.Get().Get()) other->Deselect();
    Handle<InputField> self = this;
    input.focus.Set(this);
    Refresh();
    // The keyboard may still stand from the field before, with which it counted as gone.
    node.stage.device.keyboard.height.Notify();
    if (self && Selected()) selected.Fire(true);
}

// A touch on nothing, null, counts as elsewhere too and ends editing unless `keepsFocus` is set.
void InputField::Touched(const Node* touched) {
    auto holds = [&](const Handle<Node>& companion) { return companion && touched->IsWithin(*companion); };
    if (touched && (touched->IsWithin(node) || std::ranges::any_of(companions, holds))) return;
    if (!keepsFocus) Finish(End::Elsewhere);
}

void InputField::Finish(End reason) {
    if (!Selected()) return;
    HideEditBar();
    Handle<InputField> self = this;
    bool submits = reason == End::Done || reason == End::Next;
    // With `keepsFocus`, Done and Next leave the field selected and just fire `ended` and
    // `submitted`. Escape and `Deselect` take the focus even then.
    if (!submits || !keepsFocus) {
        input.focus.Set(nullptr);
        Refresh();
        selected.Fire(false);
    }
    if (self) ended.Fire(reason);
    if (self && submits) submitted.Fire(Text());
    if (self && reason == End::Next && next) next->Select();
}

void InputField::OnDisabled() {
    Deselect();
}

// Toggles before it waits: `Refresh` sets `caretShown` to false and starts this anew, so the caret
// shows first and goes after half a second.
Routine InputField::Blink() {
    for (;;) {
        caretShown = !caretShown;
        Repaint();
        co_await Seconds(0.5f);
    }
}

// ---- Keyboard

void InputField::Type(std::string_view text) {
    Edit([&](TextEdit& edit) { edit.Insert(text, multiline); });
}

void InputField::Press(const KeyPress& press) {
    using Step = TextEdit::Step;
    Step step = press.word ? Step::Word : Step::Character;
    auto move = [&](Step by, bool forwards) {
        Edit([&](TextEdit& edit) { edit.MoveCaret(by, forwards, press.shift); });
    };
    // An `x` of plus or minus `unlimited` lies beyond either end of a line, so at the caret's own
    // height this finds the line's end or start.
    auto toEndOfLine = [&](float x) {
        float y = layout.Caret(edit.Caret()).Centre().y;
        Edit([&](TextEdit& edit) { edit.SetCaret(layout.CaretAt({x, y}), press.shift); });
    };
    auto finish = [&](End reason) {
        if (!press.repeated) Finish(reason); // it would go on in the next field
    };
    switch (press.key) {
    case Key::Left: return move(step, false);
    case Key::Right: return move(step, true);
    case Key::Up: return Edit([&](TextEdit& edit) { MoveByLine(edit, false, press.shift); });
    case Key::Down: return Edit([&](TextEdit& edit) { MoveByLine(edit, true, press.shift); });
    case Key::Home: return press.word ? move(Step::Text, false) : toEndOfLine(-TextLayout::unlimited);
    case Key::End: return press.word ? move(Step::Text, true) : toEndOfLine(TextLayout::unlimited);
    case Key::Backspace: return Edit([&](TextEdit& edit) { edit.Erase(step, false); });
    case Key::Delete: return Edit([&](TextEdit& edit) { edit.Erase(step, true); });
    case Key::Enter: return multiline ? Type("\n") : finish(next ? End::Next : End::Done);
    case Key::Tab:
        if (press.shift) return press.repeated ? void() : SelectPrevious();
        return next ? finish(End::Next) : void();
    case Key::Escape: return finish(End::Cancel);
    case Key::SelectAll: return Edit([](TextEdit& edit) { edit.Select(0, edit.Length()); });
    case Key::Copy:
    case Key::Cut:
        // A password is not cut either: this returns before the selection is erased, which is done
        // by typing nothing over it.
        if (content == Content::Password || !edit.HasSelection()) return;
        node.stage.device.clipboard.Copy(edit.Selected());
        return press.key == Key::Cut ? Type({}) : void();
    case Key::Paste: return Type(node.stage.device.clipboard.Text());
    }
}

// `next` leads only forwards, so the way back is a search of the whole stage for the first field
// that leads here.
void InputField::SelectPrevious() {
    for (auto* field : node.stage.Root().GetInChildren<InputField>()) {
        if (field->next == Handle<InputField>(this)) return field->Select();
    }
}

void InputField::MoveByLine(TextEdit& text, bool down, bool select) const {
    Rect caret = layout.Caret(text.Caret());
    float middle = caret.Centre().y;
    auto lines = layout.Lines();
    size_t line = 0;
    while (line + 1 < lines.size() && middle < lines[line].box.y)
        ++line;
    // Beyond the first or last line it goes to the start or end of the text. Without lines it
    // returns here too, so the index below stays valid.
    if (down ? line + 1 >= lines.size() : line == 0)
        return text.MoveCaret(TextEdit::Step::Text, down, select);
    text.SetCaret(layout.CaretAt({caret.x, lines[down ? line + 1 : line - 1].box.Centre().y}), select);
}

// ---- Pointer

int InputField::PlaceAt(const Pointer& pointer) const {
    return layout.CaretAt(node.rect.FromCanvas(pointer.position) - LayoutOrigin());
}

void InputField::OnPointerClick(Pointer& pointer) {
    if (!Interactable()) return;
    Handle<InputField> self = this;
    bool first = !Selected();
    Select();
    if (!self || !Selected()) return;
    int caret = edit.Caret();
    Edit([&](TextEdit& edit) {
        int place = PlaceAt(pointer);
        if (pointer.taps >= 3)
            edit.Select(0, edit.Length());
        else if (pointer.taps == 2)
            edit.SelectWordAt(place);
        else
            edit.SetCaret(place);
    });
    // A single tap shows the bar only where the caret already stood in a field selected before.
    // This must follow `Edit`, which hides the bar.
    if (self && (edit.HasSelection() || (!first && edit.Caret() == caret))) ShowEditBar();
}

void InputField::OnBeginDrag(Pointer& pointer) {
    if (Selected() && !dragsMark) {
        Edit([](TextEdit& edit) { edit.SetCaret(edit.Caret()); }); // what was marked would scroll away
        return pointer.PassOn();
    }
    // In a single line only a mostly sideways drag marks: 12 across and 3 up does, 3 across and 12
    // up is passed on.
    Vec2 way = pointer.position - pointer.start;
    // A page of fields scrolls under a finger that happens to start on one.
    if (!Selected() || (!multiline && std::abs(way.y) > std::abs(way.x))) return pointer.PassOn();
    // Marking starts where the finger went down, not where it is by now; `OnDrag` then moves the
    // caret and leaves the anchor here.
    int from = layout.CaretAt(node.rect.FromCanvas(pointer.start) - LayoutOrigin());
    Edit([&](TextEdit& edit) { edit.SetCaret(from); });
}

void InputField::OnDrag(Pointer& pointer) {
    Edit([&](TextEdit& edit) { edit.SetCaret(PlaceAt(pointer), true); });
}

void InputField::OnEndDrag(Pointer&) {
    if (edit.HasSelection()) ShowEditBar();
}

/// At the caret; an empty field has all its width for it.
void InputField::ShowEditBar() {
    if (!Selected()) return;
    Rect box = edit.Length() == 0 ? node.rect.Box() : CaretBox();
    node.stage.device.keyboard.editBar.Set(node.rect.ToCanvas().BoundsOf(box));
}

void InputField::HideEditBar() {
    node.stage.device.keyboard.editBar.Set(std::nullopt);
}

// ---- Look

LayoutNeeds InputField::Needs(Axis axis) {
    if (!multiline || axis == Axis::Horizontal) return {};
    // The height depends on where lines break, hence the width first. An empty text still asks for
    // the caret's height.
    layout.SetWidth(node.rect.Width());
    return {.preferred = std::max(layout.Size().y, layout.Caret(0).height)};
}

void InputField::Refresh() {
    LayOut();
    ScrollToCaret();
    if (multiline)
        NeedsChanged();
    else
        Repaint();
    // The caret is to be seen as long as somebody types.
    caretShown = false;
    if (Selected())
        blink = Blink();
    else
        blink->Stop();
}

void InputField::LayOut() {
    // One dot for each code point keeps caret places valid: `pässe` gives five dots, though it has
    // six bytes in UTF-8.
    std::string shown = content == Content::Password
                            ? Unicode::Encode(std::u32string(edit.Text().size(), U'•'))
                            : edit.Utf8();
    layout.SetPlain(shown, style);
    FitWidth();
}

void InputField::FitWidth() {
    // A single line that doesn't fit must not wrap, as it scrolls instead: in a room of 200, a
    // text of 180 gets 200, one of 260 gets `unlimited`.
    float room = node.rect.Width();
    layout.SetWidth(multiline || layout.PreferredSize().x <= room ? room : TextLayout::unlimited);
}

void InputField::OnResized() {
    FitWidth();
    ScrollToCaret();
}

void InputField::ScrollToCaret() {
    Rect caret = layout.Caret(edit.Caret());
    Vec2 room = node.rect.Size();
    Vec2 size = layout.Size();
    // Shifts the view no further than the caret needs. With room 100, a text 250 wide and a caret
    // at 140 that is 2.5 wide, `from` goes from 0 to 42.5. The clamp pulls the text back when it
    // has become shorter.
    auto follow = [](float& from, float start, float end, float room, float whole) {
        from = std::max(std::min(from, start), end - room);
        from = std::clamp(from, 0.f, std::max(0.f, whole - room));
    };
    // Layout heights are negative below the origin; negated they count downwards from the top, as
    // `scrolled.y` does.
    if (multiline)
        follow(scrolled.y, -caret.Top(), -caret.y, room.y, std::max(size.y, -caret.y));
    else
        follow(scrolled.x, caret.x, caret.x + caretWidth, room.x, std::max(size.x, caret.x) + caretWidth);
}

Vec2 InputField::LayoutOrigin() const {
    Rect box = node.rect.Box();
    if (multiline) return {box.x, box.Top() + scrolled.y};
    float height = std::max(layout.Size().y, layout.Caret(0).height);
    return {box.x - scrolled.x, box.Centre().y + height / 2};
}

Rect InputField::CaretBox() const {
    Rect caret = layout.Caret(edit.Caret());
    Vec2 origin = LayoutOrigin();
    return {origin.x + caret.x - caretWidth / 2, origin.y + caret.y, caretWidth, caret.height};
}

void InputField::Draw(Painter& painter) const {
    Rect box = node.rect.Box();
    Vec2 origin = LayoutOrigin();
    // The caret stands half outside at both ends of a line.
    painter.PushClip({box.x - caretWidth, box.y, box.width + 2 * caretWidth, box.height});
    if (Selected() && edit.HasSelection()) {
        auto characters = layout.Characters();
        for (auto& line : layout.Lines()) {
            // The selection's part in this line: 3 to 12 in a line of 0 to 8 gives 3 to 8, and the
            // right edge is that of character 7. Skipping empty parts keeps `to - 1` valid.
            int from = std::max(edit.SelectionStart(), line.characters.first);
            int to = std::min(edit.SelectionEnd(), line.characters.End());
            if (from >= to) continue;
            float left = characters[size_t(from)].box.x;
            float right = characters[size_t(to - 1)].box.Right();
            painter.Box({origin.x + left, origin.y + line.box.y, right - left, line.box.height},
                        selectionColour);
        }
    }
    painter.Text(layout, origin);
    if (Selected() && caretShown) painter.Box(CaretBox(), caretColour, Corners::All(caretWidth / 2));
    painter.Pop();
}

} // namespace Engine
