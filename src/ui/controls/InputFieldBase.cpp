/*
 * Builds a text field with a label and a line, and passes the events of the engine's InputField
 * on. OnCreated connects them: each event first updates the look or the public properties, then
 * reaches the hooks for derived classes or the callbacks. The label's position is one number,
 * raised, from 0 in the field to 1 above it. Selection moves it by a tween, while texts set by
 * code move it at once.
 */
#include "ui/controls/InputFieldBase.h"

#include "core/text/TextUtilities.h"
#include "engine/draw/Shape.h"
#include "engine/input/InputField.h"
#include "engine/layout/LayoutElement.h"
#include "engine/text/Label.h"
#include "ui/UIExtensions.h"

namespace Tavro::UI {
namespace {

constexpr float fieldHeight = 54;
constexpr float underlineTop = 52;
constexpr float underlineHeight = 2;
constexpr float iconOverhang = 4; // its box reaches over the line, so that the icon stands 18 before its end
constexpr Edges fieldEdges{0, 10, Space::touch - iconOverhang, -1};

constexpr float inputLabelLoweredYPos = -20;
// In place of the text the label is as large as the text.
constexpr float loweredScale = Type::lead.size / Type::label.size;

} // namespace

void InputFieldBase::Look(Build b) {
    node.rect.SetSize({Space::textWidth, fieldHeight});
    node.Add<LayoutElement>().SetPreferred({Space::textWidth, fieldHeight}).SetFlexible({1, -1});

    inputLabel = b.Pin({0, 1}, {Space::textWidth, Type::label.line}).Text(Type::label.In(Colours::slate));
    labelTint = *inputLabel;
    // The insets leave 54 - 52 - 2 = 0 below, so the line lies on the lower edge.
    Shape& line = b.Inset({.top = underlineTop, .bottom = fieldHeight - underlineTop - underlineHeight})
                      .Fill(Plate::Round(Colours::track));
    line.solid = false;
    underline = line;

    Node& field = b.Named("Field").Inset(fieldEdges).Box();
    inputField = field.Add<InputField>(Type::lead);
    SetRaised(0);
}

Build InputFieldBase::IconPlace() const {
    // Below the field's own node, so that a touch there doesn't take the keyboard away.
    return Build(inputField->node).Pin({1, 0.5f}, {Space::touch, Space::touch}, {Space::touch, 0}).Box();
}

void InputFieldBase::OnCreated() {
    View::OnCreated();
    // Look must have made inputField by now. The subscriptions are tied to life, as they capture
    // this.
    inputField->selected.Subscribe(life, [this](bool selected) { selected ? OnSelect() : OnDeselect(); });
    inputField->changed.Subscribe(life, [this](const std::string& text) {
        // A listener of onChanged may destroy the field, so the handle is asked before the hook is
        // called.
        Handle<InputFieldBase> self = this;
        onChanged.Set(text);
        if (self) DoOnValueChanged();
    });
    inputField->ended.Subscribe(life, [this](InputField::End) { onEndEditing.Fire(); });
    inputField->submitted.Subscribe(life, [this](const std::string& text) {
        if (auto callback = callbacks.onSubmit) callback(text);
    });
}

// ---- Text

std::string InputFieldBase::Text() const {
    return inputField->Text();
}

std::string InputFieldBase::TrimmedText() const {
    std::string text = Text();
    return std::string(TextUtilities::TrimBlanks(text));
}

void InputFieldBase::SetText(std::string_view text) {
    inputField->SetText(text);
    // Before the listeners are told, so that they find the label where the new text needs it.
    CheckExpansionState();
    Handle<InputFieldBase> self = this;
    onChanged.Set(Text());
    if (self) DoOnValueChanged();
}

bool InputFieldBase::IsValid() const {
    // Judges the text untrimmed: without a validator, a single blank is valid.
    return validator ? validator->Validate(Text()) : !Text().empty();
}

void InputFieldBase::SetLabel(std::string_view text) {
    inputLabel->SetText(text);
    CheckExpansionState();
}

void InputFieldBase::SetNextField(InputFieldBase& next) {
    inputField->next = next.inputField;
}

void InputFieldBase::StaySelectedOn(Node& other) {
    inputField->StaySelectedOn(other);
}

// ---- Selection

void InputFieldBase::Select() {
    inputField->Select();
}

void InputFieldBase::Deselect() {
    inputField->Deselect();
}

void InputFieldBase::OnSelect() {
    // Starts from wherever the label is, so selecting the field while the label sinks turns it
    // round without a jump.
    Change(rise, To(*this, &InputFieldBase::Raised, &InputFieldBase::SetRaised, 1,
                    animationParams->inputFieldAnimationDuration));
    ShowColours();
    DoOnSelect();
    if (auto callback = callbacks.onSelected) callback();
}

void InputFieldBase::OnDeselect() {
    // Over a text the label stays up, or it would cover what was typed.
    if (Text().empty())
        Change(rise, To(*this, &InputFieldBase::Raised, &InputFieldBase::SetRaised, 0,
                        animationParams->inputFieldAnimationDuration));
    ShowColours();
    DoOnDeselect();
    if (auto callback = callbacks.onDeselected) callback();
}

void InputFieldBase::SetError(bool error) {
    hasError = error;
    ShowColours();
}

void InputFieldBase::ShowColours() {
    bool selected = inputField->Selected();
    // An error outranks selection and stays through focus changes until SetError(false).
    Colour text = hasError ? Colours::brick : selected ? Colours::blue : Colours::slate;
    Colour line = hasError ? Colours::red : selected ? Colours::blue : Colours::track;
    float seconds = animationParams->inputFieldAnimationDuration;
    Change(labelTint.change, labelTint.To(text, seconds));
    Change(underline.change, underline.To(line, seconds));
}

// ---- Label

void InputFieldBase::CheckExpansionState() {
    // While selected the label is up or on its way, even with no text, so OnSelect's tween is left
    // alone.
    if (inputField->Selected()) return;
    // Stopped first, or a running tween would overwrite the position set next.
    rise = Tween();
    SetRaised(Text().empty() ? 0 : 1);
}

void InputFieldBase::SetRaised(float share) {
    raised = share;
    // At 0 the label is 20 lower and as large as the text; at 0.5 it is 10 lower and halfway in
    // size; at 1 it has its own place and size.
    inputLabel->node.rect.SetY(inputLabelLoweredYPos * (1 - share));
    inputLabel->node.rect.SetScale(loweredScale + (1 - loweredScale) * share);
}

} // namespace Tavro::UI
