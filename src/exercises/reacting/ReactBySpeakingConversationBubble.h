#pragma once

#include "exercises/reacting/ReactBySpeakingHistory.h"
#include "ui/View.h"

namespace Tavro::UI {

class ButtonNoLinkedGraphic;

enum class ReactBySpeakingColorState {
    Neutral,
    Perfect, ///< exactly the model answer
    Example  ///< a learner's line of the example
};

/// A line of a dialogue that is over. A tap plays it, and it can correct itself.
class ReactBySpeakingConversationBubble : public View {
public:
    struct Data {
        std::string text;
        std::vector<ReactBySpeakingHistory::Correction> corrections;
        ReactBySpeakingColorState colorState = ReactBySpeakingColorState::Neutral;
        bool alignRight = false;
        std::shared_ptr<AudioHandle> audio; ///< the bubble shows whenever it sounds
        std::function<void()> onClicked;
        std::function<void()> requestStrikethroughAudio;
        std::function<void()> requestAdditionAudio;
    };
    void SetData(Data next);
    const Data& GetData() const { return data; }

    /// Nothing moves until somebody plays it.
    Tween PlayTextCorrections();
    void SetInteractable(bool interactable);

private:
    void Look(Build b) override;

    Handle<ButtonNoLinkedGraphic> button;
    Handle<Label> text;
    Data data;
};

} // namespace Tavro::UI
