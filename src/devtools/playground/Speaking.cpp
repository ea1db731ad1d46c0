#include "devtools/playground/Pages.h"
#include "exercises/speaking/AnswerRevealerSpeaking.h"
#include "exercises/speaking/TaggedTarget.h"

namespace Tavro::UI::Playground {

void SentencesToSay(Build page) {
    using enum Model::SessionItemResultCode;
    auto next = [&, y = 40.f](auto code, const std::string& sentence) mutable {
        page.At(32, y, 311, 148)
            .Add<AnswerRevealerSpeaking>()
            .SetAnswer(code, sentence, "¿Me das la receta?");
        y += 168;
    };
    next(NearCorrect, "Could I have the recipe?");
    next(Correct, "Could I have the recipe?");
    next(Incorrect, MarkupOfTagged("<green>Could I</green> have the <red>recipe</red>?"));
}

} // namespace Tavro::UI::Playground
