#include "exercises/roleplay/RoleplayBotScrollViewStickyHeader.h"

#include "engine/draw/Shape.h"
#include "ui/widgets/ImageContainerFetched.h"

namespace Tavro::UI {

void RoleplayBotScrollViewStickyHeader::Look(Build b) {
    overlayBackground = b.Fill(Plate::page);
    topAnchoredImage = b.At(157.5f, 106, 60, 60, Hold::Top)
                           .Add<ImageContainerFetchedWithPlaceholder>(Fit::Cover, Corners::Round());
}

void RoleplayBotScrollViewStickyHeader::Follow(ScrollArea& chat,
                                               ImageContainerFetchedWithPlaceholder& pictureInChat) {
    scroll = chat;
    imageInScrollView = pictureInChat;
    chat.moved.Subscribe(life, [this](Vec2) { OnScrollViewMove(); });
}

void RoleplayBotScrollViewStickyHeader::LoadFromUrl(const std::string& url) {
    imageInScrollView->LoadFromUrl(url);
    topAnchoredImage->LoadFromUrl(url);
    lowestBubble = {};
    OnScrollViewMove();
}

bool RoleplayBotScrollViewStickyHeader::IsShown() const {
    return topAnchoredImage->node.ActiveSelf();
}

const Node& RoleplayBotScrollViewStickyHeader::Picture() const {
    return IsShown() ? topAnchoredImage->node : imageInScrollView->node;
}

void RoleplayBotScrollViewStickyHeader::SetImageAlpha(float alpha) {
    imageAlpha = alpha;
    imageInScrollView->SetAlpha(alpha);
    topAnchoredImage->SetAlpha(alpha);
}

void RoleplayBotScrollViewStickyHeader::OnScrollViewMove() {
    bool pinned =
        imageInScrollView->node.rect.CanvasCentre().y >= topAnchoredImage->node.rect.CanvasCentre().y;
    topAnchoredImage->node.SetActive(pinned);
    overlayBackground->node.SetActive(pinned);
}

} // namespace Tavro::UI
