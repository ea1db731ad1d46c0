#pragma once

#include "ui/controls/ButtonBase.h"

namespace Tavro::UI {

/// A word in a text that can be heard.
class WordToHear : public ButtonBase {
public:
    /// Gives it the width that the word needs.
    void SetWord(const char* iconName, const std::string& word, Colour colour);

private:
    void Look(Build b) override;
    void DoOnButtonDown() override;
    void DoOnButtonUp() override;
    void DoOnInteractableChanged(bool) override {}

    Handle<Shape> plate;
    Handle<Icon> icon;
    Handle<Label> label;
};

/// A paragraph of a tip. It may end with a word to listen to, which stands in the running text.
class TipParagraph : public View {
public:
    /// Markup; an empty text isn't shown.
    void SetText(const std::string& markup);
    void SetText(const std::string& markup, const char* icon, const std::string& word, Colour colour,
                 std::function<void()> onListen);

    WordToHear& Word() const { return *word; }

private:
    void Look(Build b) override;
    void OnResized() override { PlaceWord(); }
    void PlaceWord();

    Handle<Label> text;
    Handle<WordToHear> word;
};

} // namespace Tavro::UI
