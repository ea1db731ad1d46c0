#pragma once

#include "media/audio/AudioHandle.h"
#include "ui/View.h"

#include <array>

namespace Tavro::UI {

class AudioTransformScaler;
class ChatBubble;
class ImageContainerFetchedWithPlaceholder;

/// The bot speaks: over the chat, its picture and its line come to the middle, and go back to their places
/// when all is said. Nobody touches anything meanwhile.
class RoleplayBotInterlocutorOverlay : public View {
public:
    static constexpr float InterlocutorImageSize = 150;

    void SetData(const std::string& imageUrl);

    /// The way to the middle, from where the line's bubble and the picture stand in the chat. The caller
    /// plays both ways, together with its own part.
    Sequence Show(const std::string& text, const Node& bubble, const Node& picture, float seconds);
    /// The way back. The overlay is inactive at its end.
    Sequence Hide(const Node& bubble, const Node& picture, float seconds);
    /// Moves with this voice, until the next one.
    void Follow(const AudioHandle& voice);

private:
    void Look(Build b) override;
    void OnResized() override { SetWay(way); }
    Sequence Travel(float end, float seconds);
    void SetWay(float next);
    float Way() const { return way; }

    Handle<Shape> page;
    Handle<Node> room; ///< below the lesson's top bar
    Handle<Node> partner;
    std::array<Handle<AudioTransformScaler>, 2> voicePlates;
    Handle<Shape> border;
    Handle<ImageContainerFetchedWithPlaceholder> image;
    Handle<ChatBubble> centeredChatBubble;

    // Where the two stand in the chat. It may move meanwhile.
    Handle<const Node> bubbleInChat;
    Handle<const Node> pictureInChat;
    float way = 0; ///< from there to the middle
};

} // namespace Tavro::UI
