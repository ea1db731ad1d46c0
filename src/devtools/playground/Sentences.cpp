/*
 * Shows a sentence with gaps in four stages, from untouched to judged, and a board of word chips
 * in different states. Every panel and chip gets its data first and its state afterwards, since
 * the state refers to gaps or words that the data brings.
 */
#include "devtools/playground/Pages.h"
#include "exercises/WordBoard.h"
#include "exercises/sentence/SentencePanel.h"
#include "ui/controls/IconButtonBase.h"

namespace Tavro::UI::Playground {

void Sentences(Build page) {
    constexpr auto line = "I'd {like} a {table}.";
    // A word's list names the gaps it fits, counted from 0 in the line above: "like" belongs in
    // gap 0. "tables" fits none, which makes the third panel wrong.
    SentenceWords words{SentenceWord{"like", {0}}, SentenceWord{"tables", {}}};
    float y = 40;
    auto next = [&]() -> SentencePanel& {
        auto& panel = page.At(32, y, 311, 136).Add<SentencePanel>();
        panel.SetData(line, "Quisiera una mesa.");
        // Panels are 136 high and move down by 156, which leaves 20 between them: they start at
        // 40, 196, 352 and 508.
        y += 156;
        return panel;
    };
    next();
    next().Sentence().SetAnswer({words[0]});
    auto& wrong = next();
    wrong.Sentence().CheckAnswers(words);
    wrong.ShowVerdict(VerdictDisc::Incorrect);
    // Changed only after the wrong panel has been checked. "table" fits gap 1, so the same list
    // now answers the whole sentence.
    words[1] = SentenceWord{"table", {1}};
    auto& right = next();
    right.Sentence().CheckAnswers(words);
    right.ShowVerdict(VerdictDisc::Correct);
}

void WordChips(Build page) {
    auto& board = page.At(20, 200, 335, 158.5f).Add<WordBoard>(page.Inset({}).Box());
    for (auto icon : {Icons::hint, Icons::listen, Icons::undo})
        board.Buttons().Add<IconButtonBase>(IconButtonStyle{.icon = icon});
    Model::List<Model::Ref<Model::SessionItemOption>> words;
    for (auto word : {"cold", "outside", "today", "a table for two", "too", "I", "reservation"})
        words.Add(Make(Model::SessionItemOption{.text = word}));
    OptionButtons& chips = board.Words();
    // A tapped chip hides itself. The index follows the order of words, so below 1 is "outside", 3
    // is "a table for two" and 4 is "too".
    chips.SetData({words, [&chips](size_t index) { chips.At(index).SetHidden(true); }});
    chips.At(1).SetHidden(true);
    chips.At(3).SetCorrectness(OptionButton::Correct);
    chips.At(4).SetCorrectness(OptionButton::Incorrect);
}

} // namespace Tavro::UI::Playground
