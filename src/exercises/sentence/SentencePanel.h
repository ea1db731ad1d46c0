#pragma once

#include "exercises/AnswerRevealerSentence.h"
#include "model/content/Shared.h"
#include "ui/Tint.h"
#include "ui/controls/VerdictDisc.h"

namespace Tavro::UI {

/// A sentence to complete, over its translation, on the plate of something said. Stands in the middle of its
/// node; long texts get smaller.
class SentencePanel : public View {
public:
    /// For a new item. The translation may be empty.
    void SetData(std::string_view placeholder, const std::string& translation);
    AnswerRevealerSentence& Sentence() const { return *sentence; }
    void ShowVerdict(int verdict);

private:
    void Look(Build b) override;

    Handle<AnswerRevealerSentence> sentence;
    Handle<Label> translation;
    Handle<VerdictDisc> disc;
    Tint plate;
};

/// Why such an item can't be shown, or null.
const char* FaultInSentence(const Model::Text& placeholder,
                            const Model::Ref<Model::TranslatedString>& answer);

} // namespace Tavro::UI
