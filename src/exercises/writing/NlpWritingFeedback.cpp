/*
 * Fills a column with advice on a graded text, built anew on each call. Mistakes give either one
 * correction per wording or a hint to tap them, depending on the flag from SetData; long sentences
 * add a warning, and a text with neither is told so. The flag is read while the rows are built, so
 * SetData has to come before CreateFeedbackList.
 */
#include "exercises/writing/NlpWritingFeedback.h"

#include "engine/layout/LinearGroup.h"
#include "engine/text/Markup.h"
#include "ui/UIExtensions.h"

#include <set>

namespace Tavro::UI {

static constexpr float rowGap = 14;
static constexpr float iconSize = 24;

void NlpWritingFeedback::Look(Build) {
    node.Add<VerticalGroup>(LinearStyle{.spacing = rowGap});
}

void NlpWritingFeedback::CreateFeedbackList(const Model::GrammarAndSpellingResponse& grade) {
    node.DestroyChildren();
    bool hasMistakes = !grade.matches.empty();
    bool hasLongSentences = !grade.wallOfTextCharIds.empty();
    if (hasMistakes && useEnglishAndShowDetails)
        AddCorrections(grade);
    else if (hasMistakes)
        AddAdvice(
            Icons::tap, Colours::blue,
            localizationContext->GetString("Tap the underlined words to see the correction suggestions."));
    if (hasLongSentences)
        AddAdvice(Icons::warning, Colours::sun,
                  localizationContext->GetString("Divide long sentence into shorter ones.",
                                                 useEnglishAndShowDetails));
    if (!hasMistakes && !hasLongSentences)
        AddAdvice(Icons::rightDisc, Colours::green,
                  localizationContext->GetString("No mistakes found!", useEnglishAndShowDetails));
}

void NlpWritingFeedback::AddAdvice(const char* icon, Colour colour, const std::string& text) {
    Build row = Build(node).Row({.gap = 12});
    row.Sized(iconSize, iconSize).Icon(icon, colour, iconSize);
    row.Text(Type::small, text);
}

/// One for all mistakes in the same words.
void NlpWritingFeedback::AddCorrections(const Model::GrammarAndSpellingResponse& grade) {
    // Keyed by the wording alone: two matches on "teh" give one row with the first one's message,
    // even if the second says something else.
    std::set<std::string> told;
    for (auto& match : grade.matches) {
        const std::string& words = match->erroneousSegment.OrEmpty();
        if (!told.insert(words).second) continue;
        // Both parts are escaped, as the learner's words may hold characters that read as markup;
        // the colour is put around them afterwards.
        Build(node).Text(Type::small, Coloured(Engine::EscapeMarkup(words + ": "), Colours::red) +
                                          Engine::EscapeMarkup(match->message.OrEmpty()));
    }
}

} // namespace Tavro::UI
