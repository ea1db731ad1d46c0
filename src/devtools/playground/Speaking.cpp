/*
 * Shows the results of speaking exercises: whole sentences with a verdict, single sounds with a
 * tip, and lines read aloud that fold away. Each page uses fixed answers in place of a recording,
 * and sets the answer before it shrinks, folds or expands the widget that shows it.
 */
#include "devtools/playground/Pages.h"
#include "exercises/speaking/AnswerRevealerPronunciation.h"
#include "exercises/speaking/AnswerRevealerRecited.h"
#include "exercises/speaking/PronunciationTip.h"
#include "exercises/speaking/TaggedTarget.h"

namespace Tavro::UI::Playground {

void SentencesToSay(Build page) {
    using enum Model::SessionItemResultCode;
    // The lambda owns y and changes it between calls, which is why it must be mutable. The panels
    // start at 40, 208 and 376, and 148 of each 168 is panel.
    auto next = [&, y = 40.f](auto code, const std::string& sentence) mutable {
        page.At(32, y, 311, 148)
            .Add<AnswerRevealerSpeaking>()
            .SetAnswer(code, sentence, "¿Me das la receta?");
        y += 168;
    };
    next(NearCorrect, "Could I have the recipe?");
    next(Correct, "Could I have the recipe?");
    // This sentence carries colour tags on single words, so it goes through MarkupOfTagged first.
    // The plain sentences are passed as they are.
    next(Incorrect, MarkupOfTagged("<green>Could I</green> have the <red>recipe</red>?"));
}

void SoundsToSay(Build page) {
    using namespace Model;
    Build column = page.At(32, 40, 311, 700).Column({.gap = 10});
    // Braces mark the sounds to practise, here the v in "very", "live" and "river".
    const TranslatedString answer{.target = "I'm {v}ery happy to li{v}e near the ri{v}er.",
                                  .translation = "Me alegra vivir cerca del río."};
    // The same answer is set in three ways: with no verdict, with one verdict for the whole, and
    // with one for each sound.
    column.Add<AnswerRevealerPronunciation>().SetAnswerPronunciation(answer);
    column.Add<AnswerRevealerPronunciation>().SetAnswerPronunciation(SessionItemResultCode::Correct, answer);
    auto& judged = column.Add<AnswerRevealerPronunciation>();
    // Three verdicts for the three marked sounds, so the two lists have to stay equally long when
    // the sentence changes.
    judged.SetAnswerPronunciation({"v Error: b", "Correct", "Unclear"}, answer);
    judged.Shrink(0);

    // The key is the same string as the prediction in the response below. Change one without the
    // other and the tip has no feedback for what was said.
    auto feedback =
        Make(SessionItemPronunciationFeedback{.key = "v Error: b", .content = "Sonó como [b]berry[/b]"});
    auto target = Make(SessionItemPronunciationTarget{.word = "very", .feedbacks = {feedback}});
    auto howTo = Make(HowToTip{.description = "Pon los dientes de arriba sobre el labio de abajo"});
    auto& tip = column.Add<PronunciationTip>();
    // The tip gets the exercise and the response together: one holds the possible feedback and the
    // advice, the other says which mistake was made.
    tip.SetData({.item = Make(SessionItemPronunciation{.targets = {target}, .tip = howTo}),
                 .response = Make(TalpenResponse{.predictions = {"v Error: b"}})});
    tip.Expand(0);
}

void LinesToRead(Build page) {
    using enum Model::SessionItemResultCode;
    Build lines = page.At(20, 40, 335, 0).Column({.gap = 10});
    auto next = [&](auto code, const std::string& sentence, float folded) {
        auto& line = lines.Add<AnswerRevealerRecited>();
        line.SetAnswer(code, sentence, "");
        // Folding runs from 0 to 1. The last three lines repeat one sentence at 0, 0.5 and 1, so
        // the start, the middle and the end of the movement can be seen side by side.
        line.SetFolded(folded);
    };
    next(NearCorrect, "Good idea! I can cut the onions.", 0);
    next(Incorrect, MarkupOfTagged("Good <red>idea</red>! I can cut the onions."), 0);
    next(Correct, "Good idea! I can cut the onions.", 0);
    next(Correct, "Good idea! I can cut the onions.", 0.5f);
    next(Correct, "Good idea! I can cut the onions.", 1);
}

} // namespace Tavro::UI::Playground
