#pragma once

#include "core/log/Logger.h"
#include "exercises/dialogue/SpokenLine.h"
#include "exercises/reacting/ReactBySpeakingCorrectionMarkedText.h"

namespace Tavro::UI {

/// A line of a dialogue that is over. A tap plays it, and it can correct itself.
class ReactBySpeakingConversationBubble : public SpokenLine {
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
    void SetInteractable(bool interactable) { button->SetInteractable(interactable); }
    /// For tooltips.
    Node& TopEdge() const { return *topEdge; }

private:
    static constexpr Logger log = LogFactory::Create<ReactBySpeakingConversationBubble>();

    void LookOfPlate(Build plate) override;
    void OnClicked();

    Handle<ReactBySpeakingCorrectionMarkedText> correctionMarkedText;
    Handle<Node> topEdge;
    Data data;
};

} // namespace Tavro::UI
