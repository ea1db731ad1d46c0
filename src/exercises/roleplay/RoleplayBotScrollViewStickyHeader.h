#pragma once

#include "engine/layout/ScrollArea.h"
#include "ui/View.h"

namespace Tavro::UI {

class ImageContainerFetchedWithPlaceholder;

/// Keeps the interlocutor's picture in sight: once the one at the top of the chat has scrolled up to here,
/// another is pinned in its place. It gives way to the newest bubble, behind the lesson's top bar.
///
/// Stands over the upper end of the chat's window.
class RoleplayBotScrollViewStickyHeader : public View {
public:
    static constexpr float pictureSize = 60; ///< of both

    void Follow(ScrollArea& chat, ImageContainerFetchedWithPlaceholder& pictureInChat);
    /// For both pictures, with no bubble yet.
    void LoadFromUrl(const std::string& url);
    void SetLowestChatBubble(Node& bubble);

    bool IsShown() const { return pinned->ActiveSelf(); }
    /// The one that is seen: the pinned one or that in the chat.
    const Node& Picture() const;
    /// Of both pictures.
    float ImageAlpha() const { return imageAlpha; }
    void SetImageAlpha(float alpha);
    /// What it takes of the chat's window.
    float Height() const { return node.rect.Height(); }

private:
    void Look(Build b) override;
    void OnEnabled() override { OnScrollViewMove(); }
    void OnScrollViewMove();
    void LateUpdate(float seconds) override;
    void FindPlace();

    Handle<ScrollArea> scroll;
    Handle<ImageContainerFetchedWithPlaceholder> imageInScrollView;
    Handle<Node> pinned; ///< the background with its picture
    Handle<ImageContainerFetchedWithPlaceholder> topAnchoredImage;
    Handle<Node> lowestBubble;
    float imageAlpha = 1;
};

} // namespace Tavro::UI
