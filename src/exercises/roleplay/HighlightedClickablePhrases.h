#pragma once

#include "exercises/clickable/HighlightedClickableText.h"
#include "model/content/Shared.h"

namespace Tavro::UI {

class SessionItemAudioController;

/// Sentences below each other. A tap on one of them says it and tells what it means.
class HighlightedClickablePhrases : public HighlightedClickableText {
public:
    using Phrase = Model::Ref<Model::TranslatableTextWithAudio>;

    struct Data {
        Model::List<Phrase> phrases;
        Handle<NlpWritingCorrectionTooltip> tooltip;
        std::function<void()> onHighlightedWordPressed; ///< a sentence becomes the selected one
    };
    HighlightedClickablePhrases();
    void SetData(Data next);

private:
    void OnWordClicked(size_t place) override;

    Inject<SessionItemAudioController> sessionItemAudioController;
    std::vector<Phrase> phrases;
};

} // namespace Tavro::UI
