#include "exercises/dialogue/DialogueView.h"

#include "engine/device/Display.h"
#include "engine/draw/Group.h"
#include "engine/layout/ScrollArea.h"
#include "engine/scene/Stage.h"
#include "ui/UIExtensions.h"

namespace Tavro::UI {
namespace {

constexpr float belowPartner = 52; // where the lines' window begins
constexpr float leastScreenWithPartner = 740;
constexpr float lineGap = 10;
constexpr float edge = 8;
constexpr float revealSeconds = 0.1f;

} // namespace

void DialogueView::Look(Build b) {
    scroll = b.Add<SoftScroll>(SoftScroll::Style{.column = {
                                                     .padding = Edges::Sides(Space::cardMargin, edge),
                                                     .gap = lineGap,
                                                 }});

    Build ring = b.Pin({0.5f, 1}, {56, 56}, {0, 5}).Plate(Plate::Round(Colours::skyDeep));
    partner = ring;
    ring.Inset(Edges::All(2)).Disc(Colours::white);
    picture = ring.Inset(Edges::All(5)).Add<ImageContainerFetched>(Fit::Cover, Corners::Round());
}

void DialogueView::OnCreated() {
    View::OnCreated();
    node.stage.device.display.screen.Subscribe(life, [this](const ScreenShape&) { Arrange(); });
}

void DialogueView::Begin(const Model::Ref<Model::Image>& image) {
    replay.Stop();
    swing->Complete();
    for (auto& line : lines)
        line->node.Destroy();
    lines.clear();
    newest = nullptr;
    hasPartner = image != nullptr;
    if (hasPartner) picture->LoadFromUrl(imageUrlResolver->UrlForImage(image));
    Arrange();
    scroll->ShowBeginning();
}

void DialogueView::LeaveRoom(float height) {
    roomBelow = height;
    Arrange();
}

void DialogueView::Arrange() {
    Vec2 screen = node.stage.device.display.screen.Get().size;
    bool shown = hasPartner && screen.y * Stage::canvasWidth >= leastScreenWithPartner * screen.x;
    partner->SetActive(shown);
    scroll->node.rect.Fill({.top = shown ? belowPartner : 0, .bottom = roomBelow});
    KeepNewestInView();
}

void DialogueView::KeepNewestInView(float seconds) {
    if (!newest) return;
    float angle = newest->rect.Rotation();
    newest->rect.SetRotation(0); // where it will lie
    ScrollToBottom(scroll->Area(), *newest, seconds, edge);
    newest->rect.SetRotation(angle);
}

// ---- Lines

ConversationBubble& DialogueView::AddLine(ConversationBubble::Data line) {
    size_t index = lines.size();
    line.onClick = [this, index] {
        if (onLineTapped) onLineTapped(index);
        PlayLine(index);
    };
    auto& bubble = Lines().Add<ConversationBubble>();
    bubble.SetData(std::move(line));
    bubble.node.SetActive(false);
    lines.emplace_back(bubble);
    return bubble;
}

void DialogueView::ScrollTo(Node& line, float seconds) {
    newest = line;
    node.RebuildLayout(); // it may just have come, or have another text
    KeepNewestInView(seconds);
}

Routine DialogueView::SwingIn(Handle<Node> line, bool isUser) {
    line->SetActive(true);
    ScrollTo(*line, scrollSeconds);
    swing->Complete();
    Tween movement = Play(Swing(*line, isUser));
    swing = movement;
    co_await movement;
}

/// It hangs on a point far below, as a clock's hand does, and turns up from the side.
Tween DialogueView::Swing(Node& line, bool isUser) {
    constexpr float below = 285;
    constexpr float angle = 45;
    auto& group = line.GetOrAdd<Engine::Group>();
    group.SetAlpha(0);
    group.blocksTouches = false;
    UI::SetPivot(line, {0.5f, 0.5f - below / line.rect.Height()});
    line.rect.SetRotation(isUser ? angle : -angle);

    auto& params = *animationParams;
    Sequence swinging;
    swinging.Append(DORotate(line, 0, params.conversationBubbleRotationDuration)
                        .Ease(params.conversationBubbleRotationEasing));
    swinging.Join(DOFade(group, 1, params.conversationBubbleTranslationDuration));
    swinging.Delay(params.conversationBubbleDelay).OnComplete([group = Handle(group)] {
        if (!group) return;
        group->blocksTouches = true;
        UI::SetPivot(group->node, {0.5f, 0.5f});
    });
    return swinging;
}

void DialogueView::Reveal(size_t index) {
    ConversationBubble& line = Line(index);
    auto& group = line.node.GetOrAdd<Engine::Group>();
    line.node.SetActive(true);
    group.SetAlpha(0);
    Play(DOFade(group, 1, revealSeconds));
    line.Settle(revealSeconds);
}

// ---- Sound

Routine DialogueView::HearLine(size_t line) {
    co_await Until([this] { return !sessionItemAudioController->IsPlaying(); });
    co_await PlayAndWait(*this, Line(line).GetData().audio);
}

Routine DialogueView::Say(ScreenRun& run, size_t line) {
    return run.Keep(SayLine(line, Hear(run, line)));
}

Routine DialogueView::SayLine(size_t line, Routine hearing) {
    std::function<bool()> begun = [hearing, audio = Line(line).GetData().audio] {
        return audio->IsAudioPlaying().Get() || !hearing.Running();
    };
    co_await Until(begun);
    co_await Seconds(beforeLine);
    co_await SwingIn(Line(line).node, Line(line).GetData().isUser);
    co_await hearing;
    co_await Seconds(afterLine);
}

void DialogueView::PlayLine(size_t line) {
    replay.Stop();
    if (replayButton) replayButton->SetInteractable(true);
    sessionItemAudioController->StopAudio();
    auto& audio = Line(line).GetData().audio;
    if (audio->HasSound()) audio->Play();
}

void DialogueView::ReplayBy(IconButtonBase& button, ScreenRun& run, std::function<void()> onPressed) {
    replayButton = button;
    button.SetInteractable(true);
    button.SetData({.onPointerClicked = [this, &run, onPressed = std::move(onPressed)] {
        onPressed();
        Replay(run);
    }});
}

void DialogueView::Replay(ScreenRun& run) {
    replayButton->SetInteractable(false);
    sessionItemAudioController->StopAudio();
    std::vector<LineReplay::Line> sounds;
    for (size_t i = 0; i < Size(); ++i) {
        auto begin = [this, i] { ScrollTo(Line(i).node, scrollSeconds); };
        sounds.push_back({Line(i).GetData().audio, begin});
    }
    replay.Play(run, std::move(sounds), afterLine, [this] { replayButton->SetInteractable(true); });
}

} // namespace Tavro::UI
