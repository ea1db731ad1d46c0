/*
 * Carries a picture and a chat bubble from their places in the chat to the middle of the screen
 * and back. One number drives it all: way is 0 in the chat and 1 in the middle, and SetWay derives
 * positions, scale and width from it. Show and Hide only build a Sequence around Travel, for the
 * caller to play. Follow passes a voice on to the two discs around the picture.
 */
#include "exercises/roleplay/RoleplayBotInterlocutorOverlay.h"

#include "engine/draw/Group.h"
#include "engine/draw/Shape.h"
#include "engine/layout/ContentFitter.h"
#include "exercises/roleplay/ChatBubble.h"
#include "media/audio/AudioTransformScaler.h"
#include "ui/UIExtensions.h"
#include "ui/widgets/ImageContainerFetched.h"

namespace Tavro::UI {
namespace {

constexpr float size = RoleplayBotInterlocutorOverlay::InterlocutorImageSize;
constexpr float borderThickness = 3;
constexpr float pictureToBubble = 43;
constexpr float smallVoicePlate = 188;
constexpr float largeVoicePlate = 216;
constexpr float voiceStrength = 100; ///< for a plate that could grow to twice its size

Vec2 Between(Vec2 from, Vec2 to, float way) {
    return from + (to - from) * way;
}

} // namespace

void RoleplayBotInterlocutorOverlay::Look(Build b) {
    page = b.Fill(Plate::page);
    room = b.At(0, 100, 375, 678, Hold::TopBottom).Box();

    Build middle = b.Pin({0.5f, 0.5f}, {size, size}).Box();
    partner = middle;
    auto growing = [&](Colour colour, float most) -> AudioTransformScaler& {
        auto& scaler = b.Add<AudioTransformScaler>();
        // The disc starts at the picture's size, so for the large plate growth is 216 / 150 - 1 =
        // 0.44, which gives a strength of 44 and a largest scale of 1.44.
        float growth = most / size - 1;
        scaler.SetData({.scalingTransform = middle.Disc(colour).node,
                        .scalingStrength = voiceStrength * growth,
                        .maxScale = 1 + growth});
        return scaler;
    };
    // Braces evaluate from left to right: the larger disc is added before the smaller one, and
    // both before the border and the picture.
    voicePlates = {growing(Colours::air, largeVoicePlate), growing(Colours::sky, smallVoicePlate)};
    border = middle.Inset(Edges::All(-borderThickness)).Disc(Colours::skyDeep);
    image = middle.Inset({}).Add<ImageContainerFetchedWithPlaceholder>(Fit::Cover, Corners::Round());

    Build line = b.Box();
    line.Target().Add<Engine::Group>().blocksTouches = false; // its buttons are only a picture
    centeredChatBubble = line.Add<ChatBubble>();
    // The pivot is the middle of the upper edge, so the bubble grows downwards with its text.
    // SetWay counts on this when it places the bubble by its top.
    centeredChatBubble->node.rect.SetPivot({0.5f, 1});
    centeredChatBubble->node.Add<ContentFitter>(FitTo::Nothing, FitTo::Preferred);
    node.SetActive(false);
}

void RoleplayBotInterlocutorOverlay::SetData(const std::string& imageUrl) {
    image->LoadFromUrl(imageUrl);
    node.SetActive(false);
}

// ---- To the middle and back

Sequence RoleplayBotInterlocutorOverlay::Show(const std::string& text, const Node& bubble,
                                              const Node& picture, float seconds) {
    node.SetActive(true);
    for (auto& plate : voicePlates)
        plate->Reset();
    centeredChatBubble->SetData({});
    centeredChatBubble->SetText(text);
    bubbleInChat = bubble;
    pictureInChat = picture;
    page->SetAlpha(0);
    border->SetAlpha(0);
    // Comes after the text and both places are set, because it measures them. It puts picture and
    // bubble over their originals before the way begins.
    SetWay(0);
    return Travel(1, seconds).Join(centeredChatBubble->AnimateFromDotsToText(seconds));
}

Sequence RoleplayBotInterlocutorOverlay::Hide(const Node& bubble, const Node& picture, float seconds) {
    bubbleInChat = bubble;
    pictureInChat = picture;
    return Travel(0, seconds).Join(centeredChatBubble->AnimateToShowButtons(seconds));
}

Sequence RoleplayBotInterlocutorOverlay::Travel(float end, float seconds) {
    using Overlay = RoleplayBotInterlocutorOverlay;
    // OutBack overshoots, so way briefly leaves the range from 0 to 1; SetWay must not clamp it or
    // the swing is lost.
    auto move = To(*this, &Overlay::Way, &Overlay::SetWay, end, seconds).Ease(Easing::OutBack);
    if (end == 0) move.OnComplete([this] { node.SetActive(false); });
    Sequence travel;
    travel.Append(move);
    travel.Join(DOFade(*page, end, seconds).Ease(Easing::OutExpo));
    travel.Join(DOFade(*border, end, seconds).Ease(Easing::OutExpo));
    return travel;
}

/// In the middle, picture and bubble stand as one, but never behind the top bar. An endless line rather
/// covers the picture than runs out of the page.
void RoleplayBotInterlocutorOverlay::SetWay(float next) {
    way = next;
    // A resize can call this before the first Show, when there are no places yet.
    if (!bubbleInChat || !pictureInChat) return;
    Rectangle& bubble = centeredChatBubble->node.rect;
    Vec2 bubbleSize = centeredChatBubble->SizeWithText();
    Rect free = room->rect.BoundsIn(node.rect);
    // The group is centred around 0: with a bubble 100 high, top is (150 + 43 + 100) / 2 = 146.5
    // and the bubble ends at -146.5. The next line lowers top where needed, leaving 33 for the
    // large plate at full size.
    float top = (size + pictureToBubble + bubbleSize.y) / 2;
    top = std::min(top, free.Top() - (largeVoicePlate - size) / 2);
    // Keeps the bubble's lower edge inside the room. With a room from -300 to 300 and a bubble 500
    // high, top becomes 267 and the bubble would start at 74; it starts at 200 instead, over the
    // picture, which reaches from 117 to 267.
    float bubbleTop = std::max(top - size - pictureToBubble, free.y + bubbleSize.y);

    const Rectangle& smallPicture = pictureInChat->rect;
    // The place in the chat is read anew at each step, as the chat may scroll on the way.
    partner->rect.SetPosition(
        Between(partner->rect.PositionAt(smallPicture.CanvasCentre()), {0, top - size / 2}, way));
    partner->rect.SetScale(std::lerp(smallPicture.Width() / size, 1.f, way));

    const Rectangle& line = bubbleInChat->rect;
    Vec2 lineTop = line.ToCanvas({line.Box().Centre().x, line.Box().Top()});
    bubble.SetPosition(Between(bubble.PositionAt(lineTop), {0, bubbleTop}, way));
    bubble.SetWidth(std::lerp(line.Width(), bubbleSize.x, way));
}

// ---- The voice

void RoleplayBotInterlocutorOverlay::Follow(const AudioHandle& voice) {
    for (auto& plate : voicePlates)
        plate->Follow(voice);
}

} // namespace Tavro::UI
