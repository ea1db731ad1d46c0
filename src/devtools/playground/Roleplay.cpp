/*
 * Shows a roleplay chat in two ways: ChatLines stacks bubbles in their different states, and
 * PartnerSpeaks plays the move of one bubble and one portrait to an overlay and back.
 * SpeakingPartner builds its parts in Look and keeps handles to them, and Speak uses those
 * handles, so it can run only after Look.
 */
#include "devtools/playground/Pages.h"
#include "engine/draw/Picture.h"
#include "exercises/roleplay/ChatBubble.h"
#include "exercises/roleplay/RoleplayBotInterlocutorOverlay.h"
#include "media/audio/SessionItemAudioController.h"
#include "ui/controls/ButtonText.h"
#include "ui/widgets/ImageContainerFetched.h"

namespace Tavro::UI::Playground {
namespace {

/// The partner's line and picture go to the middle of the page, or back to their places.
struct SpeakingPartner : View {
    void Look(Build b) override {
        auto& emma = b.Pin({0.5f, 1}, {60, 60}, {0, -106}).Art("person-emma");
        picture = emma.node;
        bubble = b.At(20, 182, ChatBubble::lineWidth, 0).Add<ChatBubble>();
        bubble->SetData({});
        bubble->SetText("Two onions and some garlic. Can you buy the bread?");
        bubble->DisplayText();
        bubble->DisplayButtons(true);
        overlay = b.Add<RoleplayBotInterlocutorOverlay>();
        overlay->node.rect.Fill();
        // The overlay's own large picture is looked up among its children, so the overlay must
        // already hold at least one ImageContainerFetched by now.
        auto& large = overlay->node.GetInChildren<ImageContainerFetched>(true).front()->GetImageRef();
        // The large picture takes over what the small portrait shows, so both are the same person
        // without a second load.
        large.Show(emma.Shown());
        large.SetAlpha(1);
        b.At(32, 600, 311, 52).Add<ButtonText>().SetData({.text = "Escuchar", .onPointerClicked = [this] {
                                                              Speak();
                                                          }});
    }
    void OnFirstFrame() override { Speak(); }
    void Speak() {
        constexpr float seconds = 0.5f;
        Sequence way = overlay->Show(bubble->Text(), bubble->node, *picture, seconds);
        // Hide is called only when the way there has ended, and then waits 3 more. With half a
        // second each way, one round takes about four seconds. The way back has its own slot, so
        // this callback does not overwrite the tween that is just calling it.
        way.OnComplete([this] { returning = Play(overlay->Hide(bubble->node, *picture, seconds).Delay(3)); });
        leaving = Play(way);
    }

    Handle<Node> picture;
    Handle<ChatBubble> bubble;
    Handle<RoleplayBotInterlocutorOverlay> overlay;
    TweenSlot leaving, returning;
};

// Makes Component::Play callable from outside, so ChatLines can start a bubble's animation from a
// plain function.
struct Player : Component {
    using Component::Play;
};

} // namespace

void ChatLines(Build page) {
    Build lines = page.At(20, 60, ChatBubble::lineWidth, 0).Column({.gap = 12});
    Inject<SessionItemAudioController> controller;
    auto add = [&](bool isUser) -> ChatBubble& {
        auto& line = lines.Add<ChatBubble>();
        line.SetData({.isUser = isUser, .getTranslation = [](ChatBubble&) {
                          return Stream<std::string>::Of("¡Hola! ¿Te gusta la sopa?");
                      }});
        // The clip is 44100 zero samples, pure silence, so each bubble has audio to hold without a
        // sound file.
        line.SetAudio(controller->HandleFromClip(MakeClip(std::vector<float>(44100))));
        return line;
    };
    auto say = [&](bool isUser, const char* text, bool withButtons) -> ChatBubble& {
        auto& line = add(isUser);
        line.SetText(text);
        line.DisplayText();
        line.DisplayButtons(withButtons);
        return line;
    };
    say(false, "Hi! Do you like soup?", true);
    say(true, "Yes! What do we need?", true);
    say(false, "Two onions and some garlic. Can you buy the bread?", false);
    auto& failed = say(true, "No se entendió", false);
    // AnimateToErrorType only returns the animation. The Player added to the bubble's own node is
    // what runs it.
    failed.node.Add<Player>().Play(failed.AnimateToErrorType(0.3f));
    // These two skip say, so they never get text or a call to DisplayText: one bubble for each
    // side as it is before its words arrive.
    add(false);
    add(true);
}

void PartnerSpeaks(Build page) {
    page.Add<SpeakingPartner>().node.rect.Fill();
}

} // namespace Tavro::UI::Playground
