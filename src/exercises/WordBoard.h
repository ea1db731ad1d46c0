#pragma once

#include "engine/text/Markup.h"
#include "exercises/WordOrder.h"
#include "lesson/OptionButtons.h"

namespace Tavro::UI {

/// The words to put into a sentence, as chips at the lower end of an exercise, and a row of round buttons
/// above them. A third row of chips moves the buttons up. `place` is where buttons and two rows stand.
class WordBoard : public View {
public:
    /// Where the screen adds its round buttons.
    Build Buttons() const { return Build(*buttons); }
    OptionButtons& Words() const { return *words; }
    /// The options of whichever mode.
    template<class Option>
    void SetWords(const Model::List<Model::Ref<Option>>& options, std::function<void(size_t)> onChosen) {
        Model::List<Model::Ref<Model::SessionItemOption>> plain;
        for (auto& option : options)
            plain.Add(Make(Model::SessionItemOption{.text = Engine::EscapeMarkup(option->text.OrEmpty())}));
        words->SetData({plain, std::move(onChosen)});
    }
    /// The last word that can be taken back comes back. False if there is none. `undo` stays while an earlier
    /// one may follow.
    bool TakeBack(WordOrder& order, ButtonBase& undo);
    /// For another try: those that aren't in a gap can be chosen.
    void Return(const WordOrder& order);
    /// Lets a view end above the buttons, however many rows of words there are. It covers a parent that
    /// reaches down to them.
    void KeepClear(Node& view);
    /// Empty chips look out from behind the words: others follow these.
    void ShowMoreToCome(bool shown) { moreToCome->SetActive(shown); }

private:
    void Look(Build b) override;

    Handle<Node> column;
    Handle<Node> buttons;
    Handle<OptionButtons> words;
    Handle<Node> moreToCome;
};

} // namespace Tavro::UI
