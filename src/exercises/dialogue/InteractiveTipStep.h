#pragma once

#include "exercises/AnswerRevealerSentence.h"
#include "media/audio/AudioHandle.h"
#include "media/audio/AudioStateIcon.h"
#include "model/content/ReactionItems.h"
#include "ui/controls/ButtonNoLinkedGraphic.h"
#include "ui/controls/VerdictDisc.h"

namespace Tavro::UI {

/// One line of a grammar text over its translation. A tap plays it, and a loudspeaker shows that it is heard.
///
/// The gaps of all lines are counted together: each line takes its own words out of those of the whole text.
class InteractiveTipStep : public View {
public:
    struct Data {
        Model::Ref<Model::SessionItemInteractiveTipStep> step;
        size_t firstGap = 0; ///< the number of gaps in the lines before
        bool isFirst = false;
        bool isLast = false;
        bool showsTranslation = true;
        std::shared_ptr<AudioHandle> audio;
        std::function<void()> onTapped;
    };
    void SetData(Data next);

    const std::shared_ptr<AudioHandle>& Audio() const { return data.audio; }
    size_t EndOfGaps() const { return data.firstGap + answerRevealer->Target(); }
    bool HasGap(size_t gap) const { return gap >= data.firstGap && gap < EndOfGaps(); }

    // ---- Each of these shows the words in another way
    /// The gap that takes the next word blinks.
    void ShowWords(const SentenceWords& ofText, std::optional<size_t> activeGap);
    void ShowVerdict(const SentenceWords& ofText);
    /// When all is done; `current` while the line is heard.
    void ShowReplay(const SentenceWords& ofText, bool current);

private:
    void Look(Build b) override;
    SentenceWords OwnWords(const SentenceWords& ofText) const;

    Handle<AnswerRevealerSentence> answerRevealer;
    Handle<Label> translation;
    Handle<Node> mark;
    Handle<VerdictDisc> verdict;
    Handle<AudioStateIcon> audioStateIcon; ///< in place of the mark
    Handle<Node> underline;
    Handle<ButtonNoLinkedGraphic> button;
    Data data;
    Subscription following; ///< of the sound
};

} // namespace Tavro::UI
