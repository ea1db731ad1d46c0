#pragma once

#include "core/localisation/LocalizationContext.h"
#include "engine/reactive/Stream.h"
#include "media/audio/AudioHandle.h"
#include "ui/Tint.h"
#include "ui/View.h"

namespace Engine {
class LayoutElement;
class VerticalGroup;
} // namespace Engine

namespace Tavro::UI {

class AnimatedTextDots;
class IconButtonBase;
class IconButtonWithSpinner;

/// A line of a role-play. It begins as dots that hop while somebody speaks or thinks, and grows into its
/// text. Below the text stand its buttons, and below the plate its translation once it was asked for.
class ChatBubble : public View {
public:
    static constexpr float lineWidth = 335;
    static constexpr float mostWidth = 300;

    enum class BubbleType { Interlocutor, ValidUser, Error };

    struct Data {
        int index = 0; ///< of the line in its conversation
        bool isUser = false;
        std::function<void(float change)> onResize; ///< the height, at each step of an animation
        /// Only the bot's lines have a translation.
        std::function<Stream<std::string>(ChatBubble&)> getTranslation;
        // Told before the line sounds.
        std::function<void()> onListenButtonClicked;
        std::function<void()> onPlayButtonClicked; ///< the learner's own recording
    };
    /// Shows dots.
    void SetData(Data next);

    int Index() const { return data.index; }
    BubbleType Type() const { return type; }
    const std::string& Text() const { return plainText; }
    /// Plain text. The dots stay until it is displayed.
    void SetText(const std::string& next);
    /// Of the plate around the text, without buttons.
    Vec2 SizeWithText() const;
    /// What its buttons play. They are off while it sounds, whoever plays it.
    void SetAudio(std::shared_ptr<AudioHandle> audio);
    const std::shared_ptr<AudioHandle>& Audio() const { return playbackAudio; }
    void AllowListening(bool allowed);
    void SetAlpha(float alpha);

    // ---- At once
    void DisplayDots();
    void DisplayText();
    void DisplayButtons(bool show);

    // ---- To be played by the caller
    Tween FadeIn(float seconds);
    Sequence AnimateFromDotsToText(float seconds);
    Sequence AnimateToShowButtons(float seconds);
    /// Nobody could understand or write down the line.
    Sequence AnimateToErrorType(float seconds);

private:
    void Look(Build b) override;
    void OnResized() override;
    void SetColors(BubbleType next);
    void SetTextRoom(Vec2 size);
    Vec2 TextRoom() const;
    void SetButtonScale(float scale);
    float ButtonScale() const;
    void ShowWhatCanBeHeard();
    void PlayAudio(const std::function<void()>& tell);
    void Translate(std::function<void()> completed, std::function<void()> failed);
    void ShowTranslation(const std::string& next, Colour colour);

    Inject<LocalizationContext> localizationContext;

    Handle<Engine::Group> canvasGroup;
    Handle<Engine::VerticalGroup> line;
    Handle<Shape> plate;
    Tint background;

    // What grows stands in a room of its own, which alone takes part in the layout.
    Handle<Engine::LayoutElement> textRoom;
    Handle<Label> text;
    Tint textColour;
    Handle<Engine::Group> textGroup;
    Handle<AnimatedTextDots> animatedDots;
    Handle<Engine::Group> dotsGroup;
    Handle<Engine::LayoutElement> buttonRoom;
    Handle<Node> buttons;
    Handle<IconButtonBase> listenButton;
    Handle<IconButtonWithSpinner> translateButton;
    Handle<IconButtonBase> playOwnRecordingButton;
    Handle<Icon> errorIcon;
    Handle<Engine::LayoutElement> translationRoom;
    Handle<Label> translationText;

    Data data;
    BubbleType type = BubbleType::Interlocutor;
    std::string plainText;
    Vec2 textSize;
    float height = 0; ///< as last told
    std::shared_ptr<AudioHandle> playbackAudio;
    Subscription following; ///< of the sound
    bool listeningAllowed = true;
    TweenSlot unfolding;
};

} // namespace Tavro::UI
