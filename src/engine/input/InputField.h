#pragma once

#include "engine/input/Keyboard.h"
#include "engine/input/Pointer.h"
#include "engine/input/TextEdit.h"
#include "engine/layout/LayoutPart.h"
#include "engine/text/TextLayout.h"

namespace Engine {

class Input;

/// A text field as a phone offers it: typing, caret, selection and clipboard, without any decoration. Its
/// text is always plain. In a layout a field of several lines asks for the height of its text.
class InputField : public LayoutPart, public ClickHandler, public DragHandler {
public:
    enum class Content { Standard, Email, Password };
    enum class Capitals { None, Sentences };
    enum class Autofill { None, Email, UserName, Name, Password, NewPassword };
    /// Why editing ended.
    enum class End {
        Done,         ///< the keyboard's Done key, or Enter
        Next,         ///< the same where a next field is set
        Cancel,       ///< the keyboard was put away, or Escape
        Programmatic, ///< by `Deselect`, or the field went away
        Elsewhere     ///< something else was touched
    };

    explicit InputField(TextStyle style = {});

    // ---- Attributes. A phone's keyboard follows them; set them before the field is selected.

    bool multiline = false;
    Capitals capitals = Capitals::None;
    Autofill autofill = Autofill::None;
    bool autocorrect = false;
    /// Where Done leads; the key is called Next then.
    Handle<InputField> next;
    /// Neither Done nor a touch elsewhere takes the keyboard away.
    bool keepsFocus = false;
    /// Whether a finger that moves over the selected field marks text. If not, the page around it scrolls.
    bool dragsMark = true;

    /// A touch there, such as on a button above the keyboard, doesn't count as one elsewhere.
    void StaySelectedOn(Node& node) { companions.push_back(node); }

    /// Passwords are shown as dots and can't be copied.
    void SetContent(Content content);
    Content ContentType() const { return content; }
    void SetInteractable(bool interactable);
    /// Also no while a group around it says so.
    bool Interactable() const;

    // ---- Events of what the learner does, in this order

    Event<std::string> changed;
    /// The caret or the selected range is another one.
    Event<> caretMoved;
    /// The field got the keyboard or lost it; also by `Select` and `Deselect`.
    Event<bool> selected;
    Event<End> ended;
    /// Editing ended by Done or Next.
    Event<std::string> submitted;

    // ---- Text and caret. Changing them by code tells nobody.

    std::string Text() const { return edit.Utf8(); }
    void SetText(std::string_view text);
    /// Counted in code points, as are all characters of a `TextLayout`.
    int Caret() const { return edit.Caret(); }
    void SetCaret(int place);
    void SetCaretToEnd() { SetCaret(edit.Length()); }
    int SelectionStart() const { return edit.SelectionStart(); }
    int SelectionEnd() const { return edit.SelectionEnd(); }

    /// Opens the keyboard for this field.
    void Select();
    void Deselect() { Finish(End::Programmatic); }
    bool Selected() const;

    // ---- Look

    void SetStyle(const TextStyle& style);
    const TextStyle& Style() const { return style; }
    Colour caretColour = Colour::Hex(0x007AFF);
    Colour selectionColour = Colour::Hex(0xCCE4FF);
    float caretWidth = 2.5f;

    /// The text as it is laid out, and where its origin stands in the field's own space.
    const TextLayout& Layout() const { return layout; }
    Vec2 LayoutOrigin() const;
    /// What the whole text needs in one line.
    float PreferredWidth() const { return layout.PreferredSize().x; }
    Rect CaretBox() const;

    LayoutNeeds Needs(Axis axis) override;

private:
    friend class Input;

    void Type(std::string_view text);
    void Press(const KeyPress& key);
    void Touched(const Node* touched);
    void Finish(End reason);
    /// The one that leads here.
    void SelectPrevious();

    void OnPointerClick(Pointer& pointer) override;
    void OnBeginDrag(Pointer& pointer) override;
    void OnDrag(Pointer& pointer) override;
    void OnEndDrag(Pointer& pointer) override;
    void OnDisabled() override;
    void OnResized() override;
    void Draw(Painter& painter) const override;

    /// Does what the learner wants and tells what came of it.
    void Edit(const std::function<void(TextEdit&)>& change);
    void Refresh();
    void LayOut();
    void FitWidth();
    void ScrollToCaret();
    void MoveByLine(TextEdit& text, bool down, bool select) const;
    int PlaceAt(const Pointer& pointer) const;
    void ShowEditBar();
    void HideEditBar();
    Routine Blink();

    Input& input;
    std::vector<Handle<Node>> companions;
    TextEdit edit;
    TextStyle style;
    TextLayout layout;
    Content content = Content::Standard;
    Vec2 scrolled;
    RoutineSlot blink;
    bool interactable = true;
    bool caretShown = false;
};

} // namespace Engine
