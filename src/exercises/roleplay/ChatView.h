#pragma once

#include "exercises/roleplay/ChatBubble.h"
#include "exercises/roleplay/RoleplayBotScrollViewStickyHeader.h"

namespace Tavro::UI {

/// The chat of a role-play as it grows: lines below the picture of whom the learner talks to, and what
/// follows when all is said. Covers its screen.
class ChatView : public View {
public:
    struct Data {
        // Plain texts
        std::string title;
        std::string instruction;
        std::string interlocutorImage; ///< its address
    };
    /// Empty, at its top, and as high as it is while the two talk.
    void SetData(const Data& data);
    /// Takes all lines away, with their recordings.
    void Clear();

    // ---- Lines
    /// After all there is.
    ChatBubble& AddBubble(ChatBubble::Data data, bool shouldFadeIn);
    const std::vector<Handle<ChatBubble>>& Bubbles() const { return bubbles; }
    void ShowFirstBubble();
    void ShowBubble(const ChatBubble& bubble);
    /// Not while the learner speaks: nothing may sound into a recording.
    void AllowListening(bool allowed);

    // ---- While the bot's line is shown large. The caller plays both.
    /// The picture that is seen now.
    const Node& InterlocutorPicture() const { return topHeader->Picture(); }
    /// The chat fades; the line itself and the picture are gone at once.
    Sequence Leave(ChatBubble& bubble, float seconds);
    /// It comes back at its end, and the line and the picture when all is there.
    Sequence Return(ChatBubble& bubble, float seconds);

    // ---- Its window
    void SetScrollable(bool scrollable);
    /// Something below takes this much of it; at once without a duration.
    void LeaveRoom(float height, float seconds);
    ScrollArea& Scroll() const { return *scroll; }

    // ---- After the last line
    /// All lines keep their place from now on, and below them is room for panels.
    void EndLines();
    template<class Panel>
    Panel& AddPanel() {
        return Build(*panels).Add<Panel>();
    }
    /// It fades in.
    void ShowPanel(View& panel, float seconds);
    void FollowPanels(float seconds) { Follow(*panels, panels->rect.Height(), seconds); }

private:
    void Look(Build b) override;
    void Follow(const Node& news, float growth, float seconds);
    void ScrollToEnd(float seconds);

    Handle<Node> window; ///< through which the chat is seen
    Handle<Engine::Group> canvasGroup;
    Handle<ScrollArea> scroll;
    Handle<Node> content;
    Handle<Label> title;
    Handle<Label> instruction;
    Handle<RoleplayBotScrollViewStickyHeader> topHeader;

    std::vector<Handle<ChatBubble>> bubbles;
    Handle<Node> panels;
    TweenSlot lowerEdge;
};

} // namespace Tavro::UI
