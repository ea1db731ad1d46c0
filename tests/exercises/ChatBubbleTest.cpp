/*
 * Checks a chat bubble from its waiting dots to its full text, buttons, sound and translation. The
 * fixture keeps one bubble and fills it anew: Begin leaves it at its dots, and Say goes straight
 * to the finished text. The bubble reports changes of its height and asks for translations through
 * callbacks, which the fixture records and answers from its lists. Animations are tweens that a
 * test plays and then moves on by advancing the stage.
 */
#include "exercises/roleplay/ChatBubble.h"
#include "engine/draw/Group.h"
#include "engine/draw/Shape.h"
#include "engine/text/Label.h"
#include "media/audio/SessionItemAudioController.h"
#include "media/testing/MediaStage.h"
#include "ui/controls/IconButtonBase.h"

#include <gmock/gmock.h>

#include <numeric>

namespace Tavro::UI {
namespace {

const char* const shortLine = "Hi!";
const char* const longLine = "Two <b>onions</b> and some garlic. Can you buy the bread, and perhaps butter?";

struct ChatLine : testing::Test {
    MediaStage stage;
    Build lines = Build(stage.Root()).At(20, 60, ChatBubble::lineWidth, 0).Column({.gap = 12});
    ChatBubble& bubble = lines.Add<ChatBubble>();
    std::vector<float> changes;
    std::vector<Stream<std::string>> translations; ///< in the order in which they are asked for

    void Begin(bool isUser = false) {
        changes.clear();
        bubble.SetData({.isUser = isUser,
                        .onResize = [this](float change) { changes.push_back(change); },
                        .getTranslation =
                            [this](ChatBubble&) {
                                // Takes the next prepared answer out of the list, so a test has to
                                // supply one for each translation it asks for.
                                auto next = translations.front();
                                translations.erase(translations.begin());
                                return next;
                            }});
        stage.Advance();
    }
    void Say(const char* line, bool isUser = false) {
        Begin(isUser);
        bubble.SetText(line);
        bubble.DisplayText();
        bubble.DisplayButtons(true);
        stage.Advance();
    }
    Tween Play(Tween tween) {
        // The using-declaration lets the fixture call Play, and GetOrAdd keeps to one player on
        // the bubble however many tweens are played.
        struct Player : Component {
            using Component::Play;
        };
        return bubble.node.GetOrAdd<Player>().Play(std::move(tween));
    }
    Node& Plate() { return bubble.node.Child(0); }
    Rect PlateBox() { return Plate().rect.BoundsIn(stage.Root().rect); }
    /// The text's box within its plate.
    Edges Around(const char* line) {
        for (Label* label : bubble.node.GetInChildren<Label>()) {
            if (label->ShownText() != line) continue;
            Rect text = label->node.rect.BoundsIn(stage.Root().rect), plate = PlateBox();
            return {text.x - plate.x, plate.Top() - text.Top(), plate.Right() - text.Right(),
                    text.y - plate.y};
        }
        // Throws, so that a missing text fails the test instead of passing for margins of 0.
        throw std::runtime_error("It isn't there");
    }
    bool Works(const char* button) {
        return bubble.node.FindChild(button)->Get<IconButtonBase>()->Interactable();
    }
};

TEST_F(ChatLine, GrowsFromItsDotsToItsText) {
    for (bool isUser : {false, true})
        for (const char* line : {shortLine, longLine}) {
            SCOPED_TRACE(line);
            Begin(isUser);
            EXPECT_EQ(PlateBox().Size(), (Vec2{100, 60}));
            bubble.SetText(line);
            // Setting the text must change nothing yet: a second later the plate still has the
            // size of the dots.
            stage.Advance(1);
            EXPECT_EQ(PlateBox().Size(), (Vec2{100, 60}));
            EXPECT_THAT(changes, testing::IsEmpty()) << "it begins 60 high";

            Tween growth = Play(bubble.AnimateFromDotsToText(0.5f));
            float widest = 0;
            while (growth.Running()) {
                stage.Advance();
                Edges around = Around(line);
                EXPECT_NEAR(around.left, 20, 0.1f);
                EXPECT_NEAR(around.right, 20, 0.1f);
                EXPECT_NEAR(around.top, 17, 0.1f);
                EXPECT_NEAR(around.bottom, 17, 0.1f);
                // The changes add up from the first height of 60 to the present one at each frame,
                // so a listener can follow the height by adding.
                EXPECT_NEAR(std::accumulate(changes.begin(), changes.end(), 60.f), PlateBox().height, 0.1f);
                widest = std::max(widest, PlateBox().width);
            }
            Rect box = PlateBox();
            EXPECT_EQ(box.Size(), bubble.SizeWithText());
            EXPECT_LE(box.width, ChatBubble::mostWidth);
            EXPECT_LE(widest, ChatBubble::lineWidth);
            if (line == longLine) {
                EXPECT_GT(widest, box.width + 5) << "beyond its end, and back";
                EXPECT_GT(box.height, 100);
            }
            // The root's edges lie 187.5 on either side of 0. With 20 kept free, the user's plate
            // ends at 167.5 and the partner's begins at -167.5.
            EXPECT_NEAR(isUser ? 187.5f - 20 - box.Right() : box.x + 187.5f - 20, 0, 0.01f);
        }
}

TEST_F(ChatLine, IsRightAtOnceAfterItsGrowthWasCutOff) {
    Begin();
    bubble.SetText(longLine);
    Tween growth = Play(bubble.AnimateFromDotsToText(0.5f));
    stage.Advance(0.2f);
    // Cut off at 0.2 of 0.5 seconds, the plate stands between two sizes. DisplayText has to finish
    // what the tween left undone, including the dots that must go.
    growth.Kill();
    bubble.DisplayText();
    stage.Advance();
    EXPECT_EQ(PlateBox().Size(), bubble.SizeWithText());
    EXPECT_TRUE(stage.Sees(longLine));
    EXPECT_FALSE(stage.Sees("•••"));
}

TEST_F(ChatLine, ShowsItsOwnButtons) {
    Say(shortLine);
    EXPECT_TRUE(stage.Sees("Listen") && stage.Sees("Translate") && !stage.Sees("PlayOwn"));
    Say(shortLine, true);
    EXPECT_TRUE(!stage.Sees("Listen") && !stage.Sees("Translate") && stage.Sees("PlayOwn"));

    bubble.DisplayButtons(false);
    stage.Advance();
    EXPECT_FALSE(stage.Sees("PlayOwn"));
    float height = PlateBox().height;
    Play(bubble.AnimateToShowButtons(0.5f));
    // Waits 0.1 seconds longer than the tween takes. The buttons add 54 to the plate's height.
    stage.Advance(0.6f);
    EXPECT_NEAR(PlateBox().height, height + 54, 0.01f);
    stage.Tap("PlayOwn");
}

TEST_F(ChatLine, ItsSoundButtonRestsWhoeverPlaysTheLine) {
    auto& controller = stage.Get<SessionItemAudioController>();
    for (bool isUser : {false, true}) {
        const char* button = isUser ? "PlayOwn" : "Listen";
        // The clip has 44100 samples, which the wait of 1.2 seconds below outlasts.
        auto sound = controller.HandleFromClip(MakeClip(std::vector<float>(44100)));
        Say(shortLine, isUser);
        bubble.SetAudio(sound);
        stage.Tap(button);
        EXPECT_TRUE(sound->IsAudioPlaying().Get());
        EXPECT_FALSE(Works(button));
        stage.Advance(1.2f);
        EXPECT_TRUE(Works(button));

        // Nobody taps here: the button has to follow the state of the sound, not its own taps.
        sound->Play(); // as a replay of the whole talk does
        EXPECT_FALSE(Works(button));
        controller.StopAudio();
        stage.Advance();
        EXPECT_TRUE(Works(button));
    }
    // The loop ended with the user's line, so PlayOwn is the button to look at.
    bubble.SetAudio(controller.Preload(nullptr));
    EXPECT_FALSE(Works("PlayOwn")) << "there is nothing to hear";
}

TEST_F(ChatLine, UnfoldsItsTranslation) {
    const char* const failure = "No pudimos traducir esta línea. Inténtalo de nuevo.";
    // The answers come a second late, so half a second after the tap the button can be seen
    // resting.
    auto wait = [&](Stream<std::string> answer) { return answer.Delay(stage.scheduler, 1); };
    translations = {wait(Stream<std::string>::Fail(std::runtime_error("no network"))),
                    wait(Stream<std::string>::Of("")), wait(Stream<std::string>::Of("¡<i>Hola</i>!"))};
    Say(shortLine);
    float height = bubble.node.rect.Height();
    // Both attempts must end at the same height, a gap of 8 and 40 for the message: the second
    // message takes the place of the first instead of standing below it.
    for (int attempt = 0; attempt < 2; ++attempt) {
        stage.Tap("Translate");
        stage.Advance(0.5f);
        EXPECT_FALSE(Works("Translate"));
        stage.Advance(2);
        ASSERT_TRUE(stage.Sees(failure));
        EXPECT_EQ(bubble.node.rect.Height(), height + 8 + 40);
    }
    stage.Tap("Translate");
    stage.Advance(3);
    EXPECT_FALSE(stage.Sees(failure));
    EXPECT_TRUE(stage.Sees("¡<i>Hola</i>!"));
    // The gap of 8 stays, and the translation takes 20 in place of the message's 40.
    EXPECT_EQ(bubble.node.rect.Height(), height + 8 + 20);
    EXPECT_LT(PlateBox().width, 150) << "the plate keeps to its text";

    bubble.DisplayButtons(true);
    stage.Advance(1);
    EXPECT_FALSE(Works("Translate")) << "it stays away";
}

TEST_F(ChatLine, TurnsAmberWhileItGrows) {
    Begin(true);
    bubble.SetText("No se entendió");
    // The two tweens run side by side and the error's ends first, so neither may undo what the
    // other sets. The type has to change at once, before time moves on.
    Play(bubble.AnimateFromDotsToText(0.5f));
    Play(bubble.AnimateToErrorType(0.3f));
    EXPECT_EQ(bubble.Type(), ChatBubble::BubbleType::Error);
    stage.Advance(1);
    EXPECT_EQ(Plate().Get<Shape>()->Fill(), Colours::cream);
    for (auto& thing : stage.Things())
        if (thing.text == "No se entendió") {
            EXPECT_EQ(thing.node->Get<Label>()->Tint(), Colours::failedLine);
            EXPECT_EQ(thing.node->Get<Engine::Group>()->Alpha(), 1);
        }
    // Filling the bubble again has to clear the error's type and colour, or the next line would
    // inherit them.
    Begin(true);
    EXPECT_EQ(bubble.Type(), ChatBubble::BubbleType::ValidUser);
    EXPECT_EQ(Plate().Get<Shape>()->Fill(), Colours::sky);
}

} // namespace
} // namespace Tavro::UI
