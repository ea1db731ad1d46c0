/*
 * Keeps a role-play's lines in a scrolling column and decides when the view moves along with them.
 * New lines from the bot, growing bubbles, panels and a rising lower edge all go through Follow,
 * which scrolls only for a reader who was near the end; the learner's own lines scroll there in
 * any case. Leave and Return are a pair around the time when a line is shown elsewhere. EndLines
 * has to come before AddPanel, which builds into the column made there.
 */
#include "exercises/roleplay/ChatView.h"

#include "engine/draw/Group.h"
#include "engine/text/Label.h"
#include "ui/UIExtensions.h"
#include "ui/widgets/ImageContainerFetched.h"

namespace Tavro::UI {
namespace {

constexpr float windowTop = 100;
constexpr float windowEnd = 630;
constexpr float headerHeight = 78;
constexpr float pictureSize = RoleplayBotScrollViewStickyHeader::pictureSize;
constexpr float movementDuringFade = 50;
constexpr float followSeconds = 0.25f;
// Passed as a duration to jump without an animation.
constexpr float atOnce = -1;
constexpr float nearlySeen = 24; ///< so little may be hidden of what counts as seen
constexpr float replaySeconds = 0.1f;

} // namespace

void ChatView::Look(Build b) {
    Build view = b.At(0, windowTop, 375, windowEnd - windowTop, Hold::TopBottom).Box().Box();
    window = view;
    canvasGroup = view.Target().Add<Engine::Group>();
    Build list = view.Scroll({.padding = Edges::Sides(Space::cardMargin, 8), .gap = 12});
    content = list;
    scroll = content->GetInParents<ScrollArea>();
    title = list.Text(Type::h1);
    instruction = list.Text(Type::body.In(Colours::slate));
    Build row = list.Sized(Space::cardWidth, pictureSize).Box();
    auto& picture = row.Pin({0.5f, 0.5f}, {pictureSize, pictureSize})
                        .Add<ImageContainerFetchedWithPlaceholder>(Fit::Cover, Corners::Round());
    topHeader = b.At(0, windowTop, 375, headerHeight, Hold::Top).Add<RoleplayBotScrollViewStickyHeader>();
    topHeader->Follow(*scroll, picture);
}

// ---- A new conversation

void ChatView::SetData(const Data& data) {
    Clear();
    title->SetPlainText(data.title);
    instruction->SetPlainText(data.instruction);
    topHeader->LoadFromUrl(data.interlocutorImage);
    topHeader->SetImageAlpha(1);
    // Leave takes the alpha to 0 and stops scrolling; without these lines a chat that was left
    // would start the next conversation invisible and fixed.
    canvasGroup->SetAlpha(1);
    SetScrollable(true);
    scroll->Stop();
    // Vertical positions run from 1 at the top to 0 at the end, the value ScrollToEnd uses.
    scroll->SetVertical(1);
    LeaveRoom(0, 0);
}

void ChatView::Clear() {
    for (auto& bubble : bubbles)
        bubble->node.Destroy();
    bubbles.clear();
    if (panels) panels->Destroy();
}

// ---- Lines

ChatBubble& ChatView::AddBubble(ChatBubble::Data data, bool shouldFadeIn) {
    // Read before data is moved into the bubble below.
    bool isOwn = data.isUser;
    auto& bubble = Build(*content).Add<ChatBubble>();
    data.onResize = [this, &bubble](float change) {
        // The bubble reports each step of its own animation, so the view jumps along with it. A
        // scroll still running would pull against that.
        scroll->Stop();
        Follow(bubble.node, change, atOnce);
    };
    bubble.SetData(std::move(data));
    bubbles.push_back(bubble);
    // The new bubble needs its height and place now, as the scrolling below works with both.
    node.RebuildLayout();
    if (isOwn)
        ScrollToEnd(followSeconds); // from wherever the learner spoke
    else
        Follow(bubble.node, bubble.node.rect.Height(), followSeconds);
    topHeader->SetLowestChatBubble(bubble.node);
    if (shouldFadeIn) {
        bubble.SetAlpha(0);
        Play(bubble.FadeIn(followSeconds));
    }
    return bubble;
}

/// Something has come, or has grown by so much. Whoever saw the end of the chat, or of what has grown, sees
/// it again. Who reads elsewhere isn't torn away.
void ChatView::Follow(const Node& news, float growth, float seconds) {
    // The learner's finger goes before any news.
    if (scroll->Dragging()) return;
    const Rectangle& window = scroll->Viewport().rect;
    auto sawEndOf = [&](const Node& part) {
        // How far the part's lower end lies below the window's. The growth is already laid out, so
        // it is allowed for: a new bubble of 60 with its gap of 12 hides 72, within 60 + 24 = 84,
        // and whoever was at the end still counts as there.
        float hidden = window.Box().y - part.rect.BoundsIn(window).y;
        return hidden <= growth + nearlySeen;
    };
    if (sawEndOf(*content))
        ScrollToEnd(seconds);
    else if (sawEndOf(news))
        ScrollToBottomIfOutsideBounds(*scroll, news, seconds);
}

void ChatView::ScrollToEnd(float seconds) {
    ScrollToValueVertical(*scroll, 0, seconds, Easing::OutBack);
}

void ChatView::ShowFirstBubble() {
    if (!bubbles.empty()) ScrollToTop(*scroll, bubbles.front()->node, followSeconds, topHeader->Height());
}

void ChatView::ShowBubble(const ChatBubble& bubble) {
    ScrollToBottomIfOutsideBounds(*scroll, bubble.node, replaySeconds);
}

void ChatView::AllowListening(bool allowed) {
    for (auto& bubble : bubbles)
        bubble->AllowListening(allowed);
}

// ---- While the bot's line is shown large

Sequence ChatView::Leave(ChatBubble& bubble, float seconds) {
    SetScrollable(false);
    bubble.SetAlpha(0);
    topHeader->SetImageAlpha(0);
    Sequence way;
    way.Append(DOMoveY(scroll->node, movementDuringFade, seconds).Ease(Easing::OutExpo));
    way.Join(DOFade(*canvasGroup, 0, seconds).Ease(Easing::OutExpo));
    return way;
}

Sequence ChatView::Return(ChatBubble& bubble, float seconds) {
    // The chat is laid out and scrolled at its final place first, and only then moved off by 50 to
    // slide back. Scrolling stays off, as Leave set it, until SetScrollable is called.
    scroll->node.rect.SetY(0);
    node.RebuildLayout();
    ScrollToEnd(atOnce);
    scroll->node.rect.SetY(movementDuringFade);
    Sequence way;
    way.Append(DOMoveY(scroll->node, 0, seconds).Ease(Easing::OutExpo));
    way.Join(DOFade(*canvasGroup, 1, seconds).Ease(Easing::OutExpo));
    // Clear may destroy the bubble before the animation ends, so it is held by a handle and
    // checked.
    way.OnComplete([this, returned = Handle(bubble)] {
        if (returned) returned->SetAlpha(1);
        topHeader->SetImageAlpha(1);
    });
    return way;
}

// ---- Its window

void ChatView::SetScrollable(bool scrollable) {
    scroll->vertical = scrollable;
}

void ChatView::LeaveRoom(float height, float seconds) {
    if (seconds > 0) {
        // Nothing has grown, but the window is about to lose this height, which hides just as
        // much. Follow is asked before the edge moves.
        Follow(*content, height, seconds);
        return Change(lowerEdge, DOBottom(*window, height, seconds));
    }
    // Replaces an animation of the edge that may still be running, which would otherwise move it
    // away from the height set next.
    lowerEdge = Tween();
    SetBottom(*window, height);
}

// ---- After the last line

void ChatView::EndLines() {
    panels = Build(*content).Column({.padding = Edges::Sides(0, 12), .gap = 14});
}

void ChatView::ShowPanel(View& panel, float seconds) {
    auto& group = panel.node.Add<Engine::Group>(0.f);
    // Laid out before the fade, so that FollowPanels can already use the full height.
    node.RebuildLayout();
    Play(DOFade(group, 1, seconds));
}

} // namespace Tavro::UI
