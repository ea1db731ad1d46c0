#pragma once

#include "lesson/OptionButtons.h"

namespace Tavro::UI {

/// The words to put into a sentence, as chips at the lower end of an exercise, and a row of round buttons
/// above them. A third row of chips moves the buttons up. `place` is where buttons and two rows stand.
class WordBoard : public View {
public:
    /// Where the screen adds its round buttons.
    Build Buttons() const { return Build(*buttons); }
    OptionButtons& Words() const { return *words; }
    /// Empty chips look out from behind the words: others follow these.
    void ShowMoreToCome(bool shown) { moreToCome->SetActive(shown); }

private:
    void Look(Build b) override;

    Handle<Node> buttons;
    Handle<OptionButtons> words;
    Handle<Node> moreToCome;
};

} // namespace Tavro::UI
