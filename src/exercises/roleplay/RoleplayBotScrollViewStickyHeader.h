#pragma once

#include "engine/layout/ScrollArea.h"
#include "ui/View.h"

namespace Tavro::UI {

class ImageContainerFetchedWithPlaceholder;

/// Keeps the interlocutor's picture in sight: once the one at the top of the chat has scrolled up here,
/// another is pinned in its place. It gives way to the newest bubble.
class RoleplayBotScrollViewStickyHeader : public View {
public:
    void Follow(ScrollArea& chat, ImageContainerFetchedWithPlaceholder& pictureInChat);
    /// For both pictures.
    void LoadFromUrl(const std::string& url);
    void SetLowestChatBubble(Node& bubble) { lowestBubble = bubble; }

    bool IsShown() const;
    /// The one that is seen: the pinned one or that in the chat.
    const Node& Picture() const;
    /// Of both pictures.
    float ImageAlpha() const { return imageAlpha; }
    void SetImageAlpha(float alpha);
    float Height() const { return node.rect.Height(); }

private:
    void Look(Build b) override;
    void OnScrollViewMove();

    Handle<ScrollArea> scroll;
    Handle<ImageContainerFetchedWithPlaceholder> imageInScrollView;
    Handle<ImageContainerFetchedWithPlaceholder> topAnchoredImage;
    Handle<Shape> overlayBackground;
    Handle<Node> lowestBubble;
    float imageAlpha = 1;
};

} // namespace Tavro::UI
