#pragma once

#include "exercises/typing/GapGroup.h"
#include "exercises/typing/GapWords.h"
#include "media/audio/AudioStateIcon.h"
#include "model/content/TypingItems.h"
#include "ui/controls/VerdictDisc.h"

namespace Tavro::UI {

class ButtonNoLinkedGraphic;

/// One sentence of a text. Words that are missing are typed into its gaps, with their meaning in brackets
/// behind them.
class MediumTypingItem : public View {
public:
    struct Data {
        Model::Ref<Model::SessionItemMediumTypingStep> step;
        bool isTyped = false; ///< otherwise it is only read
        int mostChecks = 3;
        std::function<void()> onAllTyped;
        std::function<void()> onValueChanged;
        std::function<void()> onTapped; ///< when it stands there as a whole
    };
    /// Can't be seen until it appears.
    void SetData(ScreenRun& run, Data next);
    void Appear();

    // ---- While it is typed
    GapGroup& Gaps() const { return *gaps; }
    /// See `GapGroup::Check`.
    std::vector<GradedGap> Check(bool listened);
    void TryAgain();
    /// In place of accepted alternatives, and of what is still wrong.
    void ShowExpected();
    std::string AnswerOf(size_t gap) const;

    /// With its translation, in place of the gaps and their meanings.
    void ShowWhole();
    void ShowSpeaking(bool speaking);

private:
    void Look(Build b) override;
    void AddWord(const GapWord& word);
    std::string WholeText() const;

    Handle<GapGroup> gaps; ///< among the words of the sentence
    Handle<Label> whole;
    Handle<Label> translation;
    Handle<ButtonNoLinkedGraphic> button;
    Handle<Node> mark;
    Handle<Node> sound; ///< of what is only read
    Handle<VerdictDisc> verdict;
    Handle<AudioStateIcon> speaker; ///< in place of the mark
    Handle<Engine::Group> group;
    TweenSlot fade;
    Data data;
    std::vector<GradedGap> graded;
};

} // namespace Tavro::UI
