#pragma once

#include "exercises/WordOrder.h"
#include "lesson/OptionButtons.h"
#include "ui/overlays/ScrollingTexts.h"

namespace Tavro::UI {

/// The words to put into a sentence, as chips at the lower end of an exercise, and a row of round buttons
/// above them. Its place is drawn for two rows of chips. More rows move the buttons up, and after the fifth
/// they scroll.
class WordBoard : public View {
public:
    /// What stands above ends where it is drawn, or higher if it would get under the buttons. Its parent
    /// reaches down to them.
    explicit WordBoard(Node& above) : above(above) {}

    /// Where the screen adds its round buttons.
    Build Buttons() const { return Build(*buttons); }
    OptionButtons& Words() const { return *words; }
    /// The options of whichever mode.
    template<class Option>
    void SetWords(const Model::List<Model::Ref<Option>>& options, std::function<void(size_t)> onChosen) {
        OptionButtons::Data data{.onChosen = std::move(onChosen)};
        for (auto& option : options)
            data.options.Add(Make(Model::SessionItemOption{.text = option->text}));
        SetWords(std::move(data));
    }
    void SetWords(OptionButtons::Data data);
    /// The last word that can be taken back comes back. False if there is none. `undo` stays while an earlier
    /// one may follow.
    bool TakeBack(WordOrder& order, ButtonBase& undo);
    /// For another try: those that aren't in a gap can be chosen.
    void Return(const WordOrder& order);
    /// Behind each word another chip looks out: others follow these.
    void ShowMoreToCome(bool shown) { moreToCome->SetEnabled(shown); }

private:
    void Look(Build b) override;
    void KeepClear();

    Handle<Node> above;
    Handle<Node> column;
    Handle<Node> buttons;
    Handle<ScrollingTexts> window; ///< of the words
    Handle<OptionButtons> words;
    Handle<Component> moreToCome;
};

} // namespace Tavro::UI
