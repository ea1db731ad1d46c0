#include "exercises/roleplay/RoleplayBotInterlocutorOverlay.h"

#include "engine/draw/Group.h"
#include "exercises/roleplay/ChatBubble.h"
#include "ui/UIExtensions.h"
#include "ui/widgets/ImageContainerFetched.h"
#include "ui/widgets/Listeners.h"

namespace Tavro::UI {

void RoleplayBotInterlocutorOverlay::Look(Build b) {
    group = node.Add<Engine::Group>(0.f);
    node.Add<EmptyUiRaycastBlocker>();
    image = b.At(112.5f, 268.5f, 150, 150, Hold::Centre)
                .Add<ImageContainerFetchedWithPlaceholder>(Fit::Cover, Corners::Round());
    centeredChatBubble = b.At(20, 461.5f, 335, 0, Hold::Centre).Add<ChatBubble>();
    node.SetActive(false);
}

void RoleplayBotInterlocutorOverlay::SetData(const std::string& imageUrl) {
    image->LoadFromUrl(imageUrl);
    node.SetActive(false);
}

Sequence RoleplayBotInterlocutorOverlay::Show(const std::string& text, const Node&, const Node&,
                                              float seconds) {
    node.SetActive(true);
    centeredChatBubble->SetData({});
    centeredChatBubble->SetText(text);
    Sequence way;
    way.Append(centeredChatBubble->AnimateFromDotsToText(seconds));
    way.Join(DOFade(*group, 1, seconds));
    return way;
}

Sequence RoleplayBotInterlocutorOverlay::Hide(const Node&, const Node&, float seconds) {
    Sequence way;
    way.Append(DOFade(*group, 0, seconds));
    way.Call([this] { node.SetActive(false); });
    return way;
}

void RoleplayBotInterlocutorOverlay::Follow(AudioHandle&) {}

} // namespace Tavro::UI
