#pragma once

#include "exercises/roleplay/HighlightedClickableWord.h"

namespace Tavro::UI {

/// Words in rows. They share a tooltip, and one of them is selected at most.
class HighlightedClickableTextGroup : public View {
public:
    struct Data {
        Model::List<HighlightedClickablePhrases::Phrase> words;
        Handle<NlpWritingCorrectionTooltip> tooltip;
        std::function<void()> onPressed; ///< a word becomes the selected one
    };
    void SetData(const Data& data);

private:
    void Look(Build b) override;
    void CreateWordButton(const HighlightedClickablePhrases::Phrase& word, const Data& data);

    Handle<HighlightedClickableWord> currentSelection; ///< the last one, though it may have been deselected
};

} // namespace Tavro::UI
