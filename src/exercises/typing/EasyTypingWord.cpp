/*
 * Builds a row of the letters before a gap, the gap and the letters after it, and registers the
 * gap with the sentence's GapGroup. From then on the group moves the keyboard, while this word's
 * limits decide what the gap accepts.
 */
#include "exercises/typing/EasyTypingWord.h"

#include "engine/layout/LayoutElement.h"
#include "engine/layout/LinearGroup.h"
#include "engine/text/Label.h"
#include "engine/text/Markup.h"
#include "engine/text/Unicode.h"
#include "ui/controls/ButtonNoLinkedGraphic.h"

namespace Tavro::UI {

void EasyTypingWord::Look(Build b) {
    node.Add<HorizontalGroup>(LinearStyle{.align = Align::MiddleLeft});
    node.Add<LayoutElement>().SetMinHeight(Space::touch);
    // The whole word can be touched, and Click passes that on to the gap.
    node.Add<ButtonNoLinkedGraphic>(false).SetData({[this] { gap->Click(); }});
    before = b.Text(Type::answer);
    gap = b.Add<ChunkInput>(
        ChunkStyle{.smallestLetters = 8, .plateHeight = 36, .inside = 3, .outside = 1, .isGap = true});
    after = b.Text(Type::answer);
}

void EasyTypingWord::SetData(Data next, GapGroup& gaps) {
    for (auto& [label, text] : {std::pair(before, next.word.before), {after, next.word.after}}) {
        label->SetPlainText(text);
        label->node.SetActive(!text.empty());
        label->node.GetOrAdd<LayoutElement>().SetMin({label->PreferredWidth(), -1}); // only the gap gives way
    }
    size_t length = Unicode::ToUtf16(next.answer).size();
    auto hasLength = [length](const std::string& text) { return Unicode::ToUtf16(text).size() == length; };
    // For four missing letters, a fifth keystroke is refused and a second such try submits the
    // four. Three letters are refused at the first Enter and submitted at the second. The length
    // is in UTF-16 units because `longestText` is. The gap is as wide as its answer from the
    // start; `before` only serves to measure that, having the same lettering.
    gaps.Add(*gap,
             {.longestText = length,
              .leastWidth = before->PreferredSizeOf(EscapeMarkup(next.answer)).x,
              .maySubmit = hasLength,
              .mostAttempts = 2,
              .doOnValueChanged = next.onValueChanged,
              .doOnSubmit = next.onSubmit,
              .doOnTooLong = next.onTooLong,
              .doOnRefused = next.onTooShort},
             next.answer);
}

} // namespace Tavro::UI
