#include "exercises/roleplay/RoleplayBotScrollViewStickyHeader.h"

#include "engine/draw/Group.h"
#include "engine/draw/Shape.h"
#include "engine/layout/SizeListener.h"
#include "ui/widgets/ImageContainerFetched.h"

#include <algorithm>

namespace Tavro::UI {
namespace {

constexpr float belowPicture = 12;

} // namespace

void RoleplayBotScrollViewStickyHeader::Look(Build b) {
    node.Add<Mask>();
    Build header = b.Named("Pinned").Plate(Plate::page);
    pinned = header;
    topAnchoredImage = header.Pin({0.5f, 0}, {pictureSize, pictureSize}, {0, belowPicture})
                           .Add<ImageContainerFetchedWithPlaceholder>(Fit::Cover, Corners::Round());
    pinned->SetActive(false);
}

void RoleplayBotScrollViewStickyHeader::Follow(ScrollArea& chat,
                                               ImageContainerFetchedWithPlaceholder& pictureInChat) {
    scroll = chat;
    imageInScrollView = pictureInChat;
    chat.moved.Subscribe(life, [this](Vec2) { OnScrollViewMove(); });
    // At its end a chat that grows stays at its end, so its position is as before.
    chat.Content()->GetOrAdd<SizeListener>().resized.Subscribe(life, [this] { OnScrollViewMove(); });
}

void RoleplayBotScrollViewStickyHeader::LoadFromUrl(const std::string& url) {
    imageInScrollView->LoadFromUrl(url);
    topAnchoredImage->LoadFromUrl(url);
    lowestBubble = {};
    OnScrollViewMove();
}

void RoleplayBotScrollViewStickyHeader::SetLowestChatBubble(Node& bubble) {
    lowestBubble = bubble;
    OnScrollViewMove();
}

const Node& RoleplayBotScrollViewStickyHeader::Picture() const {
    return IsShown() ? topAnchoredImage->node : imageInScrollView->node;
}

void RoleplayBotScrollViewStickyHeader::SetImageAlpha(float alpha) {
    imageAlpha = alpha;
    imageInScrollView->SetAlpha(alpha);
    topAnchoredImage->SetAlpha(alpha);
}

// ---- Its place

/// What moves the chat may go on after telling it, so there is a second look before the frame is drawn.
void RoleplayBotScrollViewStickyHeader::OnScrollViewMove() {
    FindPlace();
    WantFrames(true);
}

void RoleplayBotScrollViewStickyHeader::LateUpdate(float) {
    WantFrames(false);
    FindPlace();
}

/// All is measured within the chat's window, which moves aside at times.
void RoleplayBotScrollViewStickyHeader::FindPlace() {
    if (!scroll) return;
    const Rectangle& window = scroll->Viewport().rect;
    float edge = window.Box().Top() - Height();
    pinned->SetActive(imageInScrollView->node.rect.BoundsIn(window).y >= edge + belowPicture);
    float covered = lowestBubble ? lowestBubble->rect.BoundsIn(window).Top() - edge : 0;
    pinned->rect.SetY(std::max(0.f, covered));
}

} // namespace Tavro::UI
