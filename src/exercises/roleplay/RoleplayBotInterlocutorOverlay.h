#pragma once

#include "media/audio/AudioHandle.h"
#include "ui/View.h"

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
    void Follow(AudioHandle& voice);

private:
    void Look(Build b) override;

    Handle<ImageContainerFetchedWithPlaceholder> image;
    Handle<ChatBubble> centeredChatBubble;
    Handle<Engine::Group> group;
};

} // namespace Tavro::UI
