/*
 * Takes in a typed answer and later shows the judged one in its place. A change of the text runs
 * through OnValueChanged, which keeps it if it fits, drops surplus blanks, or goes back to
 * `inputPreviousText`. Enter runs through OnSubmit, which submits or refuses, and enough refusals
 * submit anyway. While `body` is active the field is open and FitToText sizes it; after
 * ShowAnswer, FitToAnswer sizes the verdict until Reset. SetData has to come before any typing, as
 * the default `longestText` of 0 refuses every letter.
 */
#include "exercises/typing/ChunkInput.h"

#include "core/text/TextUtilities.h"
#include "engine/draw/Group.h"
#include "engine/draw/Shape.h"
#include "engine/input/InputField.h"
#include "engine/layout/LayoutElement.h"
#include "engine/scene/Stage.h"
#include "engine/text/Label.h"
#include "engine/text/Unicode.h"
#include "ui/UIExtensions.h"
#include "ui/controls/ButtonNoLinkedGraphic.h"

#include <algorithm>
#include <cmath>

namespace Tavro::UI {
namespace {

constexpr float caretPadding = 2;
constexpr float lineBelow = 8;
constexpr float doubleEnter = 0.25f; // seconds between two that are one

} // namespace

void ChunkInput::Look(Build b) {
    place = node.Add<LayoutElement>();
    Build typed = b.Box();
    body = typed;
    // The whole place is touched, not only the text. So the field itself can't set the caret.
    body->Add<ButtonNoLinkedGraphic>(false).SetData({[this] { Click(); }});
    body->Add<TouchArea>();

    if (!style.isGap)
        typed.Pin({0.5f, 0}, {Space::textWidth, 2}, {0, -lineBelow}).Fill({.fill = Colours::track});
    Build back = typed.Pin({0.5f, 0.5f}, {0, style.plateHeight})
                     .Plate({.fill = Colours::sky, .corners = Corners::All(Radius::typed)});
    plate = back;
    // Touches go through the plate to the button behind it, which answers them with Click.
    plate->Add<Engine::Group>().blocksTouches = false;
    inputField = back.Inset(Edges::Sides(style.inside, 0)).Add<InputField>();
    answer = b.Text(style.lettering);
    answer->SetSprites({{.width = 0.3f, .height = 0.9f, .rise = -0.1f}}); // a surplus blank
}

void ChunkInput::OnCreated() {
    View::OnCreated();
    inputField->changed.Subscribe(life, [this](const std::string&) { OnValueChanged(); });
    inputField->caretMoved.Subscribe(life, [this] { inputField->SetCaretToEnd(); });
    inputField->ended.Subscribe(life, [this](InputField::End reason) {
        // An end that the program caused isn't passed on: the owners answer `doOnEndEdit` by
        // bringing the keyboard back.
        if (reason != InputField::End::Programmatic) OnEndEdit();
    });
    inputField->submitted.Subscribe(life, [this](const std::string&) { OnSubmit(); });
}

void ChunkInput::SetData(Data next) {
    data = std::move(next);
    Reset();
}

void ChunkInput::Reset() {
    // Only refused submissions are forgotten here. `tooLong` starts again in ActivateInput, so
    // IsOverfull keeps its answer until then.
    notToBeSubmitted = 0;
    isSubmittedByUser = false;
    inputPreviousText.clear();
    inputField->SetText("");
    inputField->SetInteractable(true);
    body->SetActive(true);
    answer->SetText("");
    FitToText();
}

std::string ChunkInput::UserAnswer() const {
    return TextUtilities::CleanAnswer(inputField->Text());
}

bool ChunkInput::IsOpen() const {
    return body->ActiveSelf();
}

bool ChunkInput::IsTyped() const {
    // The test for emptiness is needed because without a `maySubmit` even an empty answer may be
    // submitted.
    return isSubmittedByUser || (!UserAnswer().empty() && MaySubmit());
}

// ---- The keyboard

void ChunkInput::ActivateInput(const ChunkInput* next) {
    if (!IsOpen()) return;
    // Makes a submitted field live again: while this is set, OnSubmit ignores Enter and OnEndEdit
    // tells nobody.
    isSubmittedByUser = false;
    inputField->SetInteractable(true);
    inputField->next = next ? next->inputField : nullptr;
    inputField->Select();
    tooLong = 0;
}

void ChunkInput::ExpectSecondEnter() {
    // OnSubmit ignores Enter before this time. After a call at 10 s, one at 10.1 s is dropped and
    // one at 10.3 s counts. Any change of the text sets it to 0, so a quick answer isn't held up.
    enterCountsFrom = node.stage.motion.Now() + doubleEnter;
}

void ChunkInput::DeactivateField() {
    inputField->Deselect();
}

void ChunkInput::SetShouldBlockKeyboardDeselect(bool block) {
    inputField->keepsFocus = block;
}

void ChunkInput::Click() {
    if (!IsOpen()) return;
    ActivateInput();
    if (data.doOnClicked) data.doOnClicked();
}

void ChunkInput::OnValueChanged() {
    enterCountsFrom = 0;
    // Surplus blanks make room. The one behind the last word stays if it can, or the next letter would join
    // that word.
    bool refused = !FitToText() && !Put(AnswerSoFar()) && !Put(UserAnswer());
    if (refused) {
        Put(inputPreviousText);
        Wiggle();
    }
    inputField->SetCaretToEnd();
    // Read back from the field after all corrections, so it is the text that the next refused
    // keystroke returns to.
    inputPreviousText = inputField->Text();
    if (data.doOnValueChanged) data.doOnValueChanged();
    // Comes last because it may submit: by then the text is back to what fitted, and the owner has
    // heard of the change.
    if (refused) Refuse(tooLong, data.doOnTooLong);
}

std::string ChunkInput::AnswerSoFar() const {
    // The dot shields a blank at the end from being cleaned away, and is then taken off: "cat "
    // becomes "cat ." and "cat " again.
    std::string answer = TextUtilities::CleanAnswer(inputField->Text() + '.');
    answer.pop_back();
    return answer;
}

bool ChunkInput::Put(const std::string& text) {
    inputField->SetText(text);
    return FitToText();
}

void ChunkInput::OnEndEdit() {
    log.Verbose("ChunkInput OnEndEdit");
    keyboardHeightHandler->SetKeyboardHeightToOnInputFieldDeSelect();
    if (!isSubmittedByUser && data.doOnEndEdit) data.doOnEndEdit();
}

void ChunkInput::OnSubmit() {
    inputField->next = nullptr; // whoever hears of this leads on
    if (isSubmittedByUser || node.stage.motion.Now() < enterCountsFrom) return; // the key was pressed twice
    log.Verbose("ChunkInput OnSubmit");
    if (MaySubmit()) return Submit();
    // The cleaned text is stored, too, so that a keystroke refused later doesn't bring the blank
    // back.
    Put(inputPreviousText = UserAnswer()); // what is missing follows without a blank
    Refuse(notToBeSubmitted, data.doOnRefused);
}

// `attempts` is either `tooLong` or `notToBeSubmitted`, so the two kinds are counted apart. With
// `mostAttempts` 2 the first refusal only tells, the second tells and then submits. With 0 nothing
// is counted.
void ChunkInput::Refuse(int& attempts, const std::function<void()>& tell) {
    if (tell) tell();
    if (data.mostAttempts > 0 && ++attempts >= data.mostAttempts) Submit();
}

void ChunkInput::Submit() {
    // Set before the field is locked, so that OnEndEdit doesn't report an end of editing that
    // follows from it.
    isSubmittedByUser = true;
    inputField->SetInteractable(false);
    if (data.doOnSubmit) data.doOnSubmit();
}

// ---- Look

void ChunkInput::OnResized() {
    IsOpen() ? void(FitToText()) : FitToAnswer();
}

/// False if the text is longer than allowed, or than its place even in the smallest letters and can't scroll.
bool ChunkInput::FitToText() {
    auto textWidth = [this] { // blanks at the end count
        auto& layout = inputField->Layout();
        return layout.Caret(int(layout.Characters().size())).x - layout.Caret(0).x;
    };
    float around = caretPadding + 2 * style.inside;
    TextStyle letters = style.lettering.In(Colours::blue);
    // Measured in full size each time. Otherwise letters that shrank for a long text couldn't grow
    // again once some of it is deleted.
    inputField->SetStyle(letters);
    float fullWidth = textWidth();
    // Asks the row for the width in full size; the letters shrink only if it grants less.
    place->SetPreferred(
        {std::max(fullWidth, data.leastWidth) + around + 2 * style.outside, style.plateHeight});

    float size = SizeToFit(fullWidth, around + 2 * style.outside);
    inputField->SetStyle(Resized(letters, std::max(size, style.smallestLetters)));
    float room = node.rect.Width() - 2 * style.outside;
    float plateWidth = std::max(textWidth(), data.leastWidth) + around;
    bool scrolls = style.isGap || data.scrolls;
    plate->rect.SetWidth(scrolls ? std::min(plateWidth, room) : plateWidth);
    // `size` is what the text would need, before it was raised to the smallest letters. If it
    // needs 7.75 and 8 is the smallest, it is drawn in 8 and refused unless it scrolls. Length is
    // counted in UTF-16 units, so a character outside the basic plane takes two.
    return Unicode::ToUtf16(inputField->Text()).size() <= data.longestText &&
           (scrolls || size >= style.smallestLetters);
}

/// Of the letters, for a text that is so wide in full size. It goes down in steps: each size that was ever
/// shown keeps its font in memory.
float ChunkInput::SizeToFit(float textWidth, float around) const {
    constexpr float step = 0.25f;
    // With letters of 20, a width of 200, 24 around and a text of 210, this is 20 * 176 / 210 =
    // 16.76, rounded down to 16.75 so that it still fits. An empty text divides by 0; as long as
    // there is room, the minimum turns that into full size.
    float size = style.lettering.size * std::min(1.f, (node.rect.Width() - around) / textWidth);
    return std::floor(size / step) * step;
}

void ChunkInput::Wiggle() {
    constexpr float shake = 2;
    body->rect.SetY(-shake);
    Sequence moves;
    float at = 0;
    // The body starts at -2 and heads for 2, -2, 2 and 0, one move every 0.1 s. The last one
    // brings it back to rest.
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
    // This also makes IsOpen false: clicks and ActivateInput do nothing from here on, and
    // OnResized fits the verdict, until Reset.
    body->SetActive(false); // the keyboard goes with it
    answer->SetStyle(style.lettering.In(colour).Centred());
    answer->SetText(markup);
    FitToAnswer();
}

void ChunkInput::FitToAnswer() {
    // Back to full size before measuring, as an earlier fit may have shrunk the style. Colour and
    // alignment stay.
    TextStyle letters = Resized(answer->Style(), style.lettering.size);
    answer->SetStyle(letters);
    float width = answer->PreferredWidth();
    float size = SizeToFit(width, style.isGap ? 0 : caretPadding + 2 * style.inside);
    answer->SetStyle(Resized(letters, std::max(size, style.smallestLetters)));
    // The width is the one in full size, but the height is read after shrinking, so that an answer
    // higher than the plate gets its room.
    place->SetPreferred({width, std::max(answer->PreferredHeight(), style.plateHeight)});
}

} // namespace Tavro::UI
