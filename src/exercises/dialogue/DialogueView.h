#pragma once

#include "exercises/dialogue/ConversationBubble.h"
#include "lesson/LineReplay.h"
#include "media/audio/SessionItemAudioController.h"
#include "media/pictures/ImageUrlResolver.h"
#include "model/content/Shared.h"
#include "ui/controls/IconButtonBase.h"
#include "ui/screens/ScreenRun.h"
#include "ui/widgets/ImageContainerFetched.h"
#include "ui/widgets/SoftScroll.h"

namespace Tavro::UI {

/// A dialogue as it grows: lines in a column that scrolls, below the picture of whom the learner talks to.
///
///     dialogue->Begin(question->profileImage);
///     dialogue->AddLine({.correctText = "Good evening!", .audio = audio});
///     co_await dialogue->Say(run, 0);
class DialogueView : public View {
public:
    // Seconds of silence around a line.
    static constexpr float beforeLine = 0.2f;
    static constexpr float afterLine = 0.4f;

    /// For a new item: no lines are left. The picture may be missing.
    void Begin(const Model::Ref<Model::Image>& partner);
    /// Something below needs more room: the lines end this much higher.
    void LeaveRoom(float height);

    // ---- Lines
    /// After all there is. It isn't to be seen before it swings in or is revealed. A touch plays it.
    ConversationBubble& AddLine(ConversationBubble::Data line);
    ConversationBubble& Line(size_t index) const { return *lines.at(index); }
    size_t Size() const { return lines.size(); }
    /// For other things among the lines. They stay for later items; `MoveToFront` brings them to the end.
    Build Lines() const { return scroll->Column(); }

    /// Scrolls to a line, or to whatever else is in the column, and lets it swing in from below. Ends when it
    /// lies there. Another one that is still on its way lies there at once.
    Routine SwingIn(Handle<Node> line, bool isUser);
    /// A line appears in its place and settles.
    void Reveal(size_t line);
    void ScrollTo(Node& line, float seconds);

    // ---- Sound. `run` is the item's: nothing is said after it.
    /// A line is heard and swings in meanwhile. Ends a moment after both.
    Routine Say(ScreenRun& run, size_t line);
    /// A line that is there is heard to its end, as soon as all is quiet.
    Routine Hear(ScreenRun& run, size_t line) { return run.Keep(HearLine(line)); }
    /// Plays one line and nothing after it: a replay ends.
    void PlayLine(size_t line);
    /// From now on this button plays all lines, one after the other. `onPressed` comes before.
    void ReplayBy(IconButtonBase& button, ScreenRun& run, std::function<void()> onPressed);

    /// The learner touched a line. It is played after this.
    std::function<void(size_t line)> onLineTapped;

private:
    static constexpr float scrollSeconds = 0.2f;

    void Look(Build b) override;
    void OnCreated() override;
    void OnResized() override { KeepNewestInView(); }
    /// The lines' window, with or without a partner above.
    void Arrange();
    void KeepNewestInView(float seconds = scrollSeconds);
    Tween Swing(Node& line, bool isUser);
    Routine SayLine(size_t line, Routine hearing);
    Routine HearLine(size_t line);
    void Replay(ScreenRun& run);

    Inject<AnimationParams> animationParams;
    Inject<ImageUrlResolver> imageUrlResolver;
    Inject<SessionItemAudioController> sessionItemAudioController;

    Handle<SoftScroll> scroll;
    Handle<Node> partner;
    Handle<ImageContainerFetched> picture;
    std::vector<Handle<ConversationBubble>> lines;
    Handle<Node> newest;
    bool hasPartner = false;
    float roomBelow = 0;
    TweenSlot swing;
    LineReplay replay;
    Handle<IconButtonBase> replayButton; ///< may be missing
};

} // namespace Tavro::UI
