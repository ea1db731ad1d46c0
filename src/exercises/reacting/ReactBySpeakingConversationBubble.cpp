#include "exercises/reacting/ReactBySpeakingConversationBubble.h"

#include "engine/text/Label.h"
#include "ui/controls/ButtonNoLinkedGraphic.h"

namespace Tavro::UI {

void ReactBySpeakingConversationBubble::Look(Build b) {
    Build bubble = b.Column({.plate = Plate::Speech(Colours::pale, false), .padding = Edges::Sides(16, 12)});
    text = bubble.Text(Type::bubble);
    button = node.Add<ButtonNoLinkedGraphic>(false);
}

void ReactBySpeakingConversationBubble::SetData(Data next) {
    data = std::move(next);
    text->SetPlainText(data.text);
    button->SetData({.onPointerClicked = [this] {
        if (data.audio) data.audio->Play();
        if (auto callback = data.onClicked) callback();
    }});
}

Tween ReactBySpeakingConversationBubble::PlayTextCorrections() {
    return Sequence().Interval(0.1f);
}

void ReactBySpeakingConversationBubble::SetInteractable(bool interactable) {
    button->SetInteractable(interactable);
}

} // namespace Tavro::UI
