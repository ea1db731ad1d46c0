/*
 * Draws one chat line whose text, buttons and translation each stand in a layout room. Animations
 * change the minimum size of these rooms, the layout makes the bubble follow, and OnResized tells
 * the owner by how much its height changed. SetData starts a line with dots and without buttons.
 * SetText then measures the text, which must happen before DisplayText or AnimateFromDotsToText,
 * as both take the measured size as their goal.
 */
#include "exercises/roleplay/ChatBubble.h"

#include "engine/draw/Group.h"
#include "engine/draw/Picture.h"
#include "engine/draw/Shape.h"
#include "engine/layout/LayoutElement.h"
#include "engine/layout/LinearGroup.h"
#include "engine/text/Label.h"
#include "ui/UIExtensions.h"
#include "ui/controls/IconButtonWithSpinner.h"
#include "ui/controls/IconButtons.h"
#include "ui/widgets/AnimatedTextDots.h"

#include <cmath>

namespace Tavro::UI {
namespace {

constexpr Vec2 margins{20, 17};
// 300 - 2 * 20 = 260, which is also the width of the button row and of the translation.
constexpr float mostTextWidth = ChatBubble::mostWidth - 2 * margins.x;
constexpr Vec2 dotsSize{60, 26};
// The height of a bubble that shows only its dots: 26 + 2 * 17 = 60.
constexpr float firstHeight = dotsSize.y + 2 * margins.y;
constexpr float lowDots = 0.3f; ///< their share of the text's colour

constexpr float besideButtons = 12;
constexpr float aboveButtons = 10;
constexpr float aboveTranslation = 8;
constexpr float errorIconSize = 16;
constexpr float translationSeconds = 0.5f;

struct LineColours {
    Colour text;
    Colour plate;
};

LineColours ColoursOf(ChatBubble::BubbleType type) {
    switch (type) {
    case ChatBubble::BubbleType::ValidUser: return {Colours::blue, Colours::sky};
    case ChatBubble::BubbleType::Error: return {Colours::failedLine, Colours::cream};
    default: return {Colours::ink, Colours::pale};
    }
}

} // namespace

void ChatBubble::Look(Build b) {
    canvasGroup = node.Add<Engine::Group>();
    node.Add<LayoutElement>().SetFlexible({1, -1});
    line = node.Add<VerticalGroup>();

    Build bubble = b.Column(
        {.plate = Plate::Speech(Colours::pale, false), .padding = Edges::Sides(margins.x, margins.y)});
    bubble.Target().Get<LayoutElement>()->SetFlexible({0, -1});
    plate = bubble.Target().Get<Shape>();
    background = *plate;

    Build words = bubble.Box();
    textRoom = words.Target().Add<LayoutElement>();
    text = words.Pin({1, 1}, {}).Text(Type::chat);
    textColour = *text;
    textGroup = text->node.Add<Engine::Group>();
    Label& dots = words.Text(Type::title.At(28, dotsSize.y).Centred(), "•••");
    animatedDots = dots.node.Add<AnimatedTextDots>();
    dotsGroup = dots.node.Add<Engine::Group>();

    Build below = bubble.Box();
    buttonRoom = below.Target().Add<LayoutElement>();
    Build row = below.Pin({0, 1}, {mostTextWidth, aboveButtons + Space::touch})
                    .Row({.padding = {.top = aboveButtons}, .gap = besideButtons});
    buttons = row;
    listenButton = row.Named("Listen").Add<IconButtonOnBubble<>>(Icons::listen);
    translateButton = row.Named("Translate").Add<IconButtonOnBubble<IconButtonWithSpinner>>(Icons::translate);
    playOwnRecordingButton = row.Named("PlayOwn").Add<IconButtonOnBubble<>>(Icons::play);

    errorIcon = bubble.Pin({0, 0.5f}, {errorIconSize, errorIconSize}, {-errorIconSize - 8, 0})
                    .Icon(Icons::error, Colours::failedLine, errorIconSize);
    // Without this the icon would take a place of its own in the bubble's column, although it is
    // pinned beside the plate.
    errorIcon->node.Get<LayoutElement>()->SetIgnored(true);

    Build translation = b.Box();
    translationRoom = translation.Target().Add<LayoutElement>();
    translationText = translation.Pin({0, 1}, {}, {margins.x, -aboveTranslation}).Text(Type::small);
}

void ChatBubble::SetData(Data next) {
    // Stored first, because the steps below read it: DisplayButtons, for one, takes the width of
    // the button row from isUser.
    data = std::move(next);
    line->SetChildAlign(data.isUser ? Align::UpperRight : Align::UpperLeft);
    plate->SetRounding(Plate::Speech(Colours::pale, data.isUser, Radius::largeCard).corners);
    SetColors(data.isUser ? BubbleType::ValidUser : BubbleType::Interlocutor);

    listenButton->node.SetActive(!data.isUser);
    listenButton->SetData({.onPointerClicked = [this] { PlayAudio(data.onListenButtonClicked); }});
    translateButton->node.SetActive(!data.isUser);
    translateButton->SetData({.onPointerClickedWithCompletedCallback = [this](auto completed, auto failed) {
        Translate(completed, failed);
    }});
    playOwnRecordingButton->node.SetActive(data.isUser);
    playOwnRecordingButton->SetData({.onPointerClicked = [this] { PlayAudio(data.onPlayButtonClicked); }});

    // Set by hand to the height with dots, so that the first layout reports no change if it comes
    // out at 60. Later growth is counted from there.
    height = firstHeight;
    unfolding = Tween();
    translationRoom->SetMin({});
    translationText->node.SetActive(false);
    SetAudio(nullptr);
    DisplayDots();
    DisplayButtons(false);
}

void ChatBubble::OnResized() {
    float change = node.rect.Height() - height;
    // Updated before the callback, so that a resize caused by it counts from the new height.
    // Growing from 60 to 85 reports 25, and an unchanged height reports nothing.
    height += change;
    if (change != 0 && data.onResize) data.onResize(change);
}

// ---- Colours

void ChatBubble::SetColors(BubbleType next) {
    type = next;
    auto colours = ColoursOf(type);
    background.Set(colours.plate);
    textColour.Set(colours.text);
    animatedDots->SetColors(colours.text.WithAlpha(lowDots), colours.text);
    errorIcon->SetAlpha(type == BubbleType::Error ? 1 : 0);
}

Sequence ChatBubble::AnimateToErrorType(float seconds) {
    // Changes at once, so Type() already answers Error while the colours are still on their way.
    type = BubbleType::Error;
    auto colours = ColoursOf(type);
    Sequence change;
    change.Append(background.To(colours.plate, seconds));
    change.Join(textColour.To(colours.text, seconds));
    change.Join(DOFade(*errorIcon, 1, seconds));
    return change;
}

void ChatBubble::SetAlpha(float alpha) {
    canvasGroup->SetAlpha(alpha);
}

Tween ChatBubble::FadeIn(float seconds) {
    return DOFade(*canvasGroup, 1, seconds);
}

// ---- From dots to text

void ChatBubble::SetText(const std::string& next) {
    plainText = next;
    text->SetPlainText(next);
    // Rounded up so that a fraction of a unit doesn't force a line break: 120.3 becomes 121.
    // Longer lines stop at 260 and wrap, and the height is measured at that width. The room isn't
    // touched here, which is why the dots stay.
    float width = std::min(std::ceil(text->PreferredWidth()), mostTextWidth);
    textSize = {width, text->PreferredSize(width).y};
    text->node.rect.SetSize(textSize);
}

Vec2 ChatBubble::SizeWithText() const {
    return textSize + margins * 2;
}

void ChatBubble::DisplayDots() {
    SetTextRoom(dotsSize);
    textGroup->SetAlpha(0);
    dotsGroup->SetAlpha(1);
    animatedDots->node.SetActive(true);
}

void ChatBubble::DisplayText() {
    SetTextRoom(textSize);
    textGroup->SetAlpha(1);
    animatedDots->node.SetActive(false);
}

Sequence ChatBubble::AnimateFromDotsToText(float seconds) {
    DisplayDots();
    // The goal is read now, so a text set after this call doesn't change where the animation ends.
    auto grow = To(*this, &ChatBubble::TextRoom, &ChatBubble::SetTextRoom, textSize, seconds);
    Sequence change;
    // OutBack shoots past its goal before it settles. DisplayText then sets the exact size and
    // switches the dots off, which have been invisible since the first quarter of the time.
    change.Append(grow.Ease(Easing::OutBack).OnComplete([this] { DisplayText(); }));
    change.Join(DOFade(*textGroup, 1, seconds));
    change.Join(DOFade(*dotsGroup, 0, seconds / 4));
    return change;
}

Vec2 ChatBubble::TextRoom() const {
    return textRoom->Min();
}

/// The text fills its room, whatever its size is just now.
void ChatBubble::SetTextRoom(Vec2 size) {
    textRoom->SetMin(size);
    // Without a measured width there is nothing to divide by. A text of 200 by 52 in the dots'
    // room of 60 by 26 is scaled to 0.3 by 0.5 and reaches 1 by 1 as the room grows.
    if (textSize.x > 0) text->node.rect.SetScale({size.x / textSize.x, size.y / textSize.y});
}

// ---- Buttons

void ChatBubble::DisplayButtons(bool show) {
    SetButtonScale(show ? 1 : 0);
}

Sequence ChatBubble::AnimateToShowButtons(float seconds) {
    // The tween starts from what ButtonScale returns, so the scale has to be 0 before it is built.
    DisplayButtons(false);
    Sequence change;
    change.Append(
        To(*this, &ChatBubble::ButtonScale, &ChatBubble::SetButtonScale, 1, seconds).Ease(Easing::OutBack));
    return change;
}

float ChatBubble::ButtonScale() const {
    return buttons->rect.Scale().x;
}

void ChatBubble::SetButtonScale(float scale) {
    // The learner's line has one button, the other's has two with a gap of 12 between them. These
    // widths must match the buttons that SetData activates.
    float width = data.isUser ? Space::touch : 2 * Space::touch + besideButtons;
    buttons->SetActive(scale > 0);
    buttons->rect.SetScale(scale);
    // The room shrinks and grows with the row, so hidden buttons take no space and the plate grows
    // while they appear.
    buttonRoom->SetMin(Vec2{width, aboveButtons + Space::touch} * scale);
}

void ChatBubble::SetAudio(std::shared_ptr<AudioHandle> audio) {
    playbackAudio = std::move(audio);
    // Ended even if the new audio is null; otherwise the former sound would go on switching the
    // buttons.
    following.End();
    if (playbackAudio)
        following = playbackAudio->IsAudioPlaying().Subscribe(life, [this](bool) { ShowWhatCanBeHeard(); });
}

void ChatBubble::AllowListening(bool allowed) {
    listeningAllowed = allowed;
    ShowWhatCanBeHeard();
}

void ChatBubble::ShowWhatCanBeHeard() {
    // Both buttons get the same state, though SetData shows just one of them for a given speaker.
    // Listening must be allowed, and the audio must exist, have sound and not be playing already.
    bool canPlay = listeningAllowed && playbackAudio && playbackAudio->HasSound() &&
                   !playbackAudio->IsAudioPlaying().Get();
    listenButton->SetInteractable(canPlay);
    playOwnRecordingButton->SetInteractable(canPlay);
}

void ChatBubble::PlayAudio(const std::function<void()>& tell) {
    // Audio and callback are both copied before the call, as the callback may give this bubble new
    // data or another sound. What was clicked is still what plays.
    auto audio = playbackAudio;
    if (auto callback = tell) callback();
    if (audio) audio->Play();
}

// ---- Translation

void ChatBubble::Translate(std::function<void()> completed, std::function<void()> failed) {
    data.getTranslation(*this).Subscribe(life, [=, this](const Engine::Outcome<std::string>& answer) {
        // An empty translation counts as a failure. Each answer calls exactly one of the two
        // callbacks, so the button learns how its request ended.
        if (answer.value && !answer.value->empty()) {
            ShowTranslation(*answer.value, Colours::slate);
            completed();
        } else {
            ShowTranslation(
                localizationContext->GetString("Oops, an error occurred when getting the translations."),
                Colours::brick);
            failed();
        }
    });
}

void ChatBubble::ShowTranslation(const std::string& next, Colour colour) {
    translationText->SetPlainText(next);
    // Starts transparent in its new colour, because the fade below only brings it up to 1.
    translationText->SetTint(colour.WithAlpha(0));
    translationText->node.SetActive(true);
    Vec2 size{mostTextWidth, translationText->PreferredSize(mostTextWidth).y};
    translationText->node.rect.SetSize(size);

    // Adds the left margin and the gap above the text: 260 by 34 needs a room of 280 by 42.
    Vec2 room = size + Vec2{margins.x, aboveTranslation};
    Sequence change;
    change.Append(To(*translationRoom, &LayoutElement::Min, &LayoutElement::SetMin, room, translationSeconds)
                      .Ease(Easing::OutBack));
    change.Join(DOFade(*translationText, 1, translationSeconds).Ease(Easing::OutCubic));
    Change(unfolding, change);
}

} // namespace Tavro::UI
