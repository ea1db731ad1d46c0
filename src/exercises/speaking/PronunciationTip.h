#pragma once

#include "exercises/speaking/TipParagraph.h"
#include "model/content/SpeakingItems.h"
#include "model/content/SpeechResponse.h"

namespace Tavro::UI {

/// How the first sound was heard, and how it is made. Its word can be listened to in both places: as the
/// learner said it, and as it should be.
class PronunciationTip : public View {
public:
    struct Data {
        Model::Ref<Model::SessionItemPronunciation> item;
        Model::Ref<Model::TalpenResponse> response;
        std::function<void()> onClickedUserMistake;
        std::function<void()> onClickedExample;
    };
    /// Gets it ready; nothing is shown yet.
    void SetData(const Data& next);
    /// Whether the words can be listened to.
    bool ShowButtons() const { return showButtons; }
    /// Some items have no tip.
    bool IsEmpty() const { return isEmpty; }

    void Expand(float seconds);
    /// Only how it was heard.
    void ShowFirstPart(float seconds);
    void ShowSecondPart() { howMade->node.SetActive(true); }
    void Shrink() { node.SetActive(false); }

    WordToHear& UserMistake() const { return howHeard->Word(); }
    WordToHear& Example() const { return howMade->Word(); }

private:
    void Look(Build b) override;

    Handle<TipParagraph> howHeard;
    Handle<TipParagraph> howMade;
    TweenSlot fade;
    bool isEmpty = true;
    bool showButtons = false;
};

/// What the item says about the mistake in its first sound; empty without one, and for items with several
/// sounds.
std::string FeedbackFor(const Model::SessionItemPronunciation& item, const Model::TalpenResponse& response);

} // namespace Tavro::UI
