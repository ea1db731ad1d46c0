/*
 * Lays out a tip's paragraph whose last word can be a button. Label text can't hold a button, so
 * the text ends with an invisible sprite as wide as the word, and PlaceWord() lays the button over
 * it. The word must therefore be sized before the text is set, and placed again whenever the
 * paragraph is resized.
 */
#include "exercises/speaking/TipParagraph.h"

#include "engine/draw/Picture.h"
#include "engine/draw/Shape.h"
#include "engine/layout/LayoutElement.h"
#include "engine/text/Label.h"
#include "ui/UIExtensions.h"

namespace Tavro::UI {

// ---- The word

static constexpr float beforeWord = 32; // with the icon
static constexpr float afterWord = 12;
static constexpr float plateMargin = 6; // it is lower than a finger needs

void WordToHear::Look(Build b) {
    Build body = b.Inset(Edges::Sides(0, plateMargin)).Plate(Plate::disc);
    plate = *body.Target().Get<Shape>();
    background = *plate;
    icon = body.At(9, 7, 18, 18).Icon(Icons::replay, Colours::blue, 18);
    label = body.Inset({beforeWord, 0, afterWord, 0}).Text(Type::bodyBold);
    label->SetPlace(TextPlace::Middle);
    label->SetWrapping(false);
}

void WordToHear::SetWord(const char* iconName, const std::string& text, Colour colour) {
    icon->SetName(iconName);
    label->SetPlainText(text);
    label->SetTint(colour);
    // The width is measured after the text is set. A text 60 wide gives 32 + 60 + 12 = 104.
    node.rect.SetSize({beforeWord + label->PreferredWidth() + afterWord, Space::touch});
}

void WordToHear::DoOnButtonDown() {
    TweenGraphicColor(background, backgroundPressedColor);
    ShowShadow(*plate, false);
}

void WordToHear::DoOnButtonUp() {
    TweenGraphicColor(background, backgroundColor);
    ShowShadow(*plate, true);
}

// ---- The paragraph

void TipParagraph::Look(Build b) {
    node.Add<LayoutElement>().SetFlexible({1, -1});
    text = node.Add<Label>(std::string_view(), Type::body.At(16, 28).In(Colours::slate));
    word = b.Pin({0, 1}, {}).Add<WordToHear>();
    // With its pivot in the middle, the word can be put straight onto the centre of the sprite's
    // box.
    word->node.rect.SetPivot({0.5f, 0.5f});
}

void TipParagraph::SetText(const std::string& markup) {
    text->SetText(markup);
    node.SetActive(!markup.empty());
    word->node.SetActive(false);
}

void TipParagraph::SetText(const std::string& markup, const char* icon, const std::string& spoken,
                           Colour colour, std::function<void()> onListen) {
    word->SetWord(icon, spoken, colour);
    word->SetData({.onPointerClicked = std::move(onListen)});
    // An unseen picture as wide as the word keeps its place, which is the text's last character.
    text->SetSprites({{.width = word->node.rect.Width() / text->Style().size}});
    SetText(markup + "<sprite index=0 color=#" + HexOf(Colours::clear) + ">");
    // The plain SetText() has just hidden the word, and PlaceWord() skips a hidden one, so it has
    // to be shown between the two calls.
    word->node.SetActive(true);
    PlaceWord();
}

void TipParagraph::PlaceWord() {
    // A resize can come before Look() has made the word, or while the paragraph has none to show.
    // While the word is active the text ends with the sprite, so there is at least one character.
    if (!word || !word->node.ActiveSelf()) return;
    Engine::Rect place = text->CharacterBox(int(text->Layout().Characters().size()) - 1);
    Engine::Rect box = node.rect.Box();
    word->node.rect.SetPosition({place.Centre().x - box.x, place.Centre().y - box.Top()});
}

} // namespace Tavro::UI
