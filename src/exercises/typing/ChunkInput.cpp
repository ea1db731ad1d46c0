#include "exercises/typing/ChunkInput.h"

#include "core/text/Unicode.h"
#include "engine/draw/Group.h"
#include "engine/draw/Shape.h"
#include "engine/input/InputField.h"
#include "engine/text/Label.h"
#include "ui/UIExtensions.h"
#include "ui/controls/ButtonNoLinkedGraphic.h"

#include <algorithm>

namespace Tavro::UI {
namespace {

constexpr float plateHeight = 40;
constexpr float plateMargin = 10;
constexpr float caretPadding = 2;
constexpr float aroundText = caretPadding + 2 * plateMargin;
constexpr float lineBelow = 8;

} // namespace

void ChunkInput::Look(Build b) {
    // The whole place is touched, not only the text. So the field itself can't set the caret.
    node.Add<ButtonNoLinkedGraphic>(false).SetData({[this] {
        if (!inputField->Interactable()) return;
        inputField->Select();
        if (data.doOnClicked) data.doOnClicked();
    }});

    Build typed = b.Box();
    body = typed;
    body->Add<Engine::Group>().blocksTouches = false;
    Build underline = typed.Inset({}).Box();
    underline.Pin({0.5f, 0}, {Space::textWidth, 2}, {0, -lineBelow}).Fill({.fill = Colours::track});
    Build back = typed.Pin({0.5f, 0.5f}, {0, plateHeight})
                     .Plate({.fill = Colours::sky, .corners = Corners::All(Radius::typed)});
    plate = back;
    inputField = back.Inset(Edges::Sides(plateMargin, 0)).Add<InputField>();
    answer = b.Text(data.lettering);
    answer->SetSprites({{.width = 0.3f, .height = 0.9f, .rise = -0.1f}}); // a surplus blank
}

void ChunkInput::OnCreated() {
    View::OnCreated();
    inputField->changed.Subscribe(life, [this](const std::string& text) { OnValueChanged(text); });
    inputField->caretMoved.Subscribe(life, [this] { inputField->SetCaretToEnd(); });
    inputField->ended.Subscribe(life, [this](InputField::End reason) {
        if (reason != InputField::End::Programmatic) OnEndEdit();
    });
    inputField->submitted.Subscribe(life, [this](const std::string&) { OnSubmit(); });
}

void ChunkInput::SetData(Data next) {
    data = std::move(next);
    isSubmittedByUser = false;
    inputPreviousText.clear();
    inputField->SetText("");
    inputField->SetInteractable(true);
    body->SetActive(true);
    answer->SetText("");
    FitToText();
}

std::string ChunkInput::UserAnswer() const {
    return inputField->Text();
}

// ---- The keyboard

void ChunkInput::ActivateInput() {
    inputField->Select();
}

void ChunkInput::DeactivateField() {
    inputField->Deselect();
}

void ChunkInput::SetShouldBlockKeyboardDeselect(bool block) {
    inputField->keepsFocus = block;
}

void ChunkInput::OnValueChanged(const std::string& text) {
    bool tooLong = Unicode::ToUtf16(text).size() > data.longestText;
    if (tooLong || !FitToText()) {
        inputField->SetText(inputPreviousText);
        FitToText();
        Wiggle();
    }
    inputField->SetCaretToEnd();
    inputPreviousText = inputField->Text();
    if (data.doOnValueChanged) data.doOnValueChanged();
}

void ChunkInput::OnEndEdit() {
    log.Verbose("ChunkInput OnEndEdit");
    keyboardHeightHandler->SetKeyboardHeightToOnInputFieldDeSelect();
    if (data.doOnEndEdit) data.doOnEndEdit();
}

void ChunkInput::OnSubmit() {
    log.Verbose("ChunkInput OnSubmit");
    if (data.maySubmit && !data.maySubmit(UserAnswer())) return;
    inputField->SetInteractable(false);
    DeactivateField();
    if (data.doOnSubmit) data.doOnSubmit();
    isSubmittedByUser = true; // only now: who hears of it still sees an open answer
}

// ---- Look

/// False if the text is too long for its place even in the smallest letters.
bool ChunkInput::FitToText() {
    auto textWidth = [this] { // blanks at the end count
        auto& layout = inputField->Layout();
        return layout.Caret(int(layout.Characters().size())).x - layout.Caret(0).x;
    };
    TextStyle letters = data.lettering.In(Colours::blue);
    inputField->SetStyle(letters);
    float size = SizeToFit(textWidth());
    inputField->SetStyle(Resized(letters, std::max(size, data.smallestLetters)));
    plate->rect.SetWidth(textWidth() + aroundText);
    return size >= data.smallestLetters;
}

/// Of the letters, for a text that is so wide in full size.
float ChunkInput::SizeToFit(float textWidth) const {
    return data.lettering.size * std::min(1.f, (node.rect.Width() - aroundText) / textWidth);
}

void ChunkInput::Wiggle() {
    constexpr float shake = 2;
    body->rect.SetY(-shake);
    Sequence moves;
    float at = 0;
    for (float y : {shake, -shake, shake, 0.f}) {
        moves.Insert(at, DOMoveY(*body, y, animationParams->typingModesInputFieldShakeDuration)
                             .Ease(animationParams->typingModesInputFieldShake));
        at += 0.1f;
    }
    wiggle = Play(moves);
}

void ChunkInput::ShowCorrectAnswer(const std::string& markup, bool neutral) {
    ShowAnswer(markup, neutral ? Colours::ink : Colours::green);
}

void ChunkInput::ShowWrongAnswer(const std::string& markup) {
    ShowAnswer(markup, Colours::blue);
}

void ChunkInput::ShowAnswer(const std::string& markup, Colour colour) {
    body->SetActive(false);
    TextStyle letters = data.lettering.In(colour).Centred();
    answer->SetStyle(letters);
    answer->SetText(markup);
    float size = SizeToFit(answer->PreferredWidth());
    answer->SetStyle(Resized(letters, std::max(size, data.smallestLetters)));
}

} // namespace Tavro::UI
