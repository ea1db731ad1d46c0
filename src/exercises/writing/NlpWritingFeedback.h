#pragma once

#include "core/localisation/LocalizationContext.h"
#include "model/service/WritingAnalysis.h"
#include "ui/View.h"

namespace Tavro::UI {

/// Advice below a graded text: how to see the corrections, or each of them, and what else could be better.
class NlpWritingFeedback : public View {
public:
    void SetData(bool nextUseEnglishAndShowDetails) {
        useEnglishAndShowDetails = nextUseEnglishAndShowDetails;
    }
    void CreateFeedbackList(const Model::GrammarAndSpellingResponse& grade);

private:
    void Look(Build b) override;
    void AddAdvice(const char* icon, Colour colour, const std::string& text);
    void AddCorrections(const Model::GrammarAndSpellingResponse& grade);

    Inject<LocalizationContext> localizationContext;
    bool useEnglishAndShowDetails = false;
};

} // namespace Tavro::UI
