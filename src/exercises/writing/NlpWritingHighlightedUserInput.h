#pragma once

#include "core/localisation/LocalizationContext.h"
#include "exercises/clickable/HighlightedClickableText.h"
#include "model/service/WritingAnalysis.h"

namespace Tavro::UI {

/// What is marked in a graded text: a mistake or, without one, a sentence that is too long.
struct GradedPlace {
    Engine::TextRange characters; ///< none for a long sentence, which has a sign before them
    std::optional<size_t> match;  ///< its place in the grade

    bool operator==(const GradedPlace&) const = default;
};

/// In the text's order. A sign that would fall into a mistake stands before it; what can't be shown is left
/// out.
std::vector<GradedPlace> PlacesIn(const Model::GrammarAndSpellingResponse& grade);

/// The learner's text as it was graded. A tap on a mistake tells what to write instead.
class NlpWritingHighlightedUserInput : public HighlightedClickableText {
public:
    struct Data {
        Handle<NlpWritingCorrectionTooltip> tooltip;
        std::function<void()> onHighlightedWordPressed;
        std::function<void()> onAttemptedWallOfTextInteraction; ///< a tap on the sign of a long sentence
        bool shouldUseEnglish = false;
    };
    NlpWritingHighlightedUserInput();
    void SetData(Data next);
    void SetTextWithCorrections(const Model::GrammarAndSpellingResponse& grade);

private:
    void Look(Build b) override;
    bool HandleSpecialClickIds(const std::string& id) override;
    std::string MessageFor(const Model::GrammarAndSpellingMatch& match) const;

    Inject<LocalizationContext> localizationContext;
    Data data;
};

} // namespace Tavro::UI
