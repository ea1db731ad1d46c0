/*
 * Checks the widgets that play a sound or show that one is heard, all of them against the one
 * SessionItemAudioController of the stage. The player tests tap and drag as a learner would, let
 * time pass, and read the status, the knob, the texts and the list of callbacks. The others start
 * sounds at the controller itself and watch what bars, icon and face make of them. Since the
 * widgets share one audio source, several tests let a foreign sound take it away.
 */
#include "engine/draw/Compositor.h"
#include "engine/draw/Picture.h"
#include "engine/draw/Shape.h"
#include "engine/text/Label.h"
#include "media/audio/AudioPlayer.h"
#include "media/audio/AudioPlayerHandle.h"
#include "media/audio/AudioStateIcon.h"
#include "media/audio/AudioTransformScaler.h"
#include "media/audio/AudioVisualizer.h"
#include "media/audio/SessionItemAudioController.h"
#include "media/testing/MediaStage.h"

#include <gmock/gmock.h>

namespace Tavro::UI {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;
using Status = AudioPlayer::Status;

class AudioWidgets : public testing::Test {
protected:
    // Puts the component on a node of its own below the root, so a test can place several widgets
    // without one moving another.
    template<class C, class... Args>
    C& Add(const std::string& name, Vec2 place, Args&&... args) {
        Node& node = stage.Root().AddChild(name);
        node.rect.SetPosition(place);
        return node.Add<C>(std::forward<Args>(args)...);
    }
    static ClipRef Tone(float seconds) { return DecodeClip(ToneFile(seconds)); }

    // Has to stand before the controller, which is fetched from it while the fixture is built.
    MediaStage stage;
    SessionItemAudioController& audio = stage.Get<SessionItemAudioController>();
};

// ---- The player

class Player : public AudioWidgets {
protected:
    // The callbacks append to one list, so a test sees which of them came and also in what order.
    void SetClips(std::vector<ClipRef> clips) {
        player.SetData({.clips = std::move(clips),
                        .doOnComplete = [this] { told.push_back("complete"); },
                        .onRewindEvent = [this] { told.push_back("rewind"); },
                        .onFastForwardEvent = [this] { told.push_back("forward"); }});
        stage.Advance();
    }
    AudioPlayerHandle& Knob() { return *player.node.GetInChildren<AudioPlayerHandle>().at(0); }
    // The place within the clip that is now in the source, not within the whole recording.
    float Seconds() { return audio.ActiveAudioSource().Seconds(); }

    AudioPlayer& player = Add<AudioPlayer>("player", {});
    std::vector<std::string> told;
};

TEST_F(Player, PlaysAllClipsAsOneRecording) {
    SetClips({Tone(1), nullptr, Tone(1.5f)});
    // 1 + 1.5 seconds make 2.5, shown without the fraction. The missing clip in the middle adds
    // nothing and doesn't stop the row.
    EXPECT_TRUE(stage.Sees("00:02"));
    stage.Tap("play");
    stage.Advance(0.1f);
    EXPECT_TRUE(stage.device.keepAwake.awake);
    bool flashed = false;
    // 80 frames of 1/60 second plus the 0.1 before make about 1.4 seconds, so the change from the
    // first clip to the last falls into this loop.
    for (int i = 0; i < 80; ++i) {
        stage.Advance();
        flashed |= stage.Sees("play");
    }
    EXPECT_FALSE(flashed) << "between two clips the pause button stays";
    EXPECT_TRUE(stage.Sees("00:01"));
    // The track runs from -130 to 130. At 1.4 of 2.5 seconds the knob stands near 15.6.
    EXPECT_NEAR(Knob().X(), -130 + 260 * 1.4f / 2.5f, 8);

    stage.Advance(1.2f);
    EXPECT_EQ(player.PlayerStatus().Get(), Status::Complete);
    EXPECT_EQ(Knob().X(), -130);
    EXPECT_TRUE(stage.Sees("00:00"));
    EXPECT_TRUE(stage.Sees("play"));
    EXPECT_FALSE(stage.device.keepAwake.awake);
    EXPECT_THAT(told, ElementsAre("complete"));
}

TEST_F(Player, GoesOnWhereItWasPausedThoughAnotherSoundCame) {
    SetClips({Tone(1), Tone(5)});
    stage.Tap("play");
    stage.Advance(3);
    stage.Tap("pause");
    stage.Advance(0.1f);
    EXPECT_EQ(player.PlayerStatus().Get(), Status::Paused);
    // The foreign sound takes over the shared source, so the player has to keep its own place.
    // After 3 seconds that is 2 seconds into the second clip, and 0.1 later it reads 2.1.
    audio.PlayClip(Tone(0.2f));
    stage.Advance(1);

    stage.Tap("play");
    stage.Advance(0.1f);
    EXPECT_EQ(player.PlayerStatus().Get(), Status::Playing);
    EXPECT_NEAR(Seconds(), 2.1f, 0.1f);
}

TEST_F(Player, AnInterruptionIsNoEnd) {
    SetClips({Tone(1), Tone(5)});
    stage.Tap("play");
    stage.Advance(1.5f);
    audio.PlayClip(Tone(3));
    stage.Advance(0.3f);
    // Losing the source to another sound leads to Idle, not Complete, and the end of that other
    // sound mustn't be taken for the player's own end either.
    EXPECT_EQ(player.PlayerStatus().Get(), Status::Idle);
    EXPECT_TRUE(stage.Sees("play"));
    stage.Advance(4);
    EXPECT_THAT(told, IsEmpty());

    stage.Tap("play");
    stage.Advance(0.1f);
    // Unlike a pause, an interruption keeps no place: the clip of 1 second is back, though the
    // second clip was playing when it came.
    EXPECT_FLOAT_EQ(audio.ActiveAudioSource().GetClip()->Seconds(), 1) << "it begins with the first clip";
}

TEST_F(Player, TheKnobLeadsToAMoment) {
    SetClips({Tone(20), Tone(40)});
    // From -130 the knob moves to 0, the middle of the track. That is 30 of 60 seconds, and after
    // the first clip's 20 there remain 10 in the second.
    stage.Drag("AudioPlayerHandle", {130, 0});
    stage.Advance();
    EXPECT_EQ(player.PlayerStatus().Get(), Status::Playing);
    EXPECT_NEAR(Seconds(), 10, 1.5f) << "the middle of 60 s lies in the second clip";
    // The drag goes far beyond the left end and also downwards. The knob stops at -130, and the
    // height has no effect.
    stage.Drag("AudioPlayerHandle", {-300, 50});
    EXPECT_NEAR(Knob().X(), -130, 1);
    stage.Advance();
    EXPECT_NEAR(Seconds(), 0, 0.1f);
    EXPECT_THAT(told, ElementsAre("forward", "rewind"));
}

TEST_F(Player, WithoutClipsItStaysAtItsStart) {
    SetClips({nullptr});
    stage.Tap("play");
    // The drag is still told as a move forward, but with nothing to play the knob returns to its
    // start.
    stage.Drag("AudioPlayerHandle", {100, 0});
    stage.Advance(0.3f);
    EXPECT_EQ(player.PlayerStatus().Get(), Status::Idle);
    EXPECT_EQ(Knob().X(), -130);
    player.Stop();
    EXPECT_THAT(told, ElementsAre("forward"));
}

TEST_F(Player, StoppedForGoodItHasNothingToComplete) {
    SetClips({Tone(2)});
    stage.Tap("play");
    stage.Advance(1);
    stage.Tap("pause");
    // Stop comes while the player is paused. Neither it nor the tap that follows may tell of a
    // completion.
    player.Stop();
    stage.Tap("play");
    stage.Advance(0.3f);
    EXPECT_THAT(told, IsEmpty());
}

TEST(AudioPlayerPlace, IsFoundFromTheKnob) {
    struct Case {
        std::vector<float> lengths;
        float share;
        AudioPlayer::Place place;
    };
    // The share is taken of the summed lengths. The very end is held 0.2 seconds before the last
    // clip's end, so 60 gives 59.8, but never below 0, as the clip of 0.1 shows. A third of 60 is
    // 20, where the empty clip begins and ends, so the place is the start of the one after it.
    for (auto& c : {
             Case{{60}, 0.5f, {0, 30}},
             Case{{60}, 1, {0, 59.8f}},
             Case{{20, 40}, 0, {0, 0}},
             Case{{20, 40}, 0.5f, {1, 10}},
             Case{{20, 0, 40}, 1 / 3.f, {2, 0}},
             Case{{0.1f}, 1, {0, 0}},
         }) {
        auto place = AudioPlayer::PlaceAt(c.lengths, c.share);
        EXPECT_EQ(place.clip, c.place.clip);
        EXPECT_NEAR(place.seconds, c.place.seconds, 0.001f);
    }
}

// ---- Those that show a sound

TEST_F(AudioWidgets, BarsMoveWithTheSoundAndRestAfterIt) {
    auto& bars = Add<AudioVisualizer>("bars", {}, AudioVisualizer::Bars{.width = 3, .gap = 4});
    bars.SetData(audio);
    stage.Advance();
    // Bars at rest mustn't ask for frames, or the app would draw on without need.
    EXPECT_FALSE(stage.stage.NeedsFrame());
    audio.PlayClip(Tone(1));
    int changed = 0;
    for (int i = 0; i < 30; ++i) {
        stage.Advance();
        // Refresh gives the areas that changed, so this counts the frames in which the bars really
        // moved.
        changed += !stage.stage.Picture().Refresh().empty();
    }
    EXPECT_GT(changed, 8);
    stage.Advance(1);
    EXPECT_FALSE(stage.stage.NeedsFrame());

    // Silence gives the least height and a full level the greatest. 80 / 2200 gives 21, midway
    // between 2 and 40.
    EXPECT_EQ(AudioVisualizer::HeightOf(0, 2, 40), 2);
    EXPECT_EQ(AudioVisualizer::HeightOf(80 / 2200.f, 2, 40), 21);
    EXPECT_EQ(AudioVisualizer::HeightOf(1, 2, 40), 40);
}

TEST_F(AudioWidgets, TheIconFollowsOneLine) {
    auto& icon = Add<AudioStateIcon>("icon", {});
    // The picture is taken from the icon's children, since its alpha and its image tell what the
    // learner sees.
    auto& image = *icon.node.GetInChildren<Picture>().at(0);
    auto handle = audio.HandleFromClip(Tone(1));
    icon.Bind(handle);
    stage.Advance(0.2f);
    EXPECT_EQ(image.Alpha(), 0);

    handle->Play();
    // A set keeps each image once, so its size is the number of different images the icon went
    // through.
    std::set<ImageRef> shown;
    for (int i = 0; i < 50; ++i) {
        stage.Advance();
        shown.insert(image.Shown());
    }
    EXPECT_EQ(shown.size(), 4u);
    EXPECT_EQ(image.Alpha(), 1);
    stage.Advance(0.5f);
    EXPECT_EQ(image.Alpha(), 0);
    EXPECT_FALSE(stage.stage.NeedsFrame());
    // This sound comes from the same controller but not from the bound handle, so the icon has to
    // stay hidden.
    audio.PlayClip(Tone(1));
    stage.Advance(0.3f);
    EXPECT_EQ(image.Alpha(), 0) << "something else is heard";
    handle->Play();
    stage.Advance(0.3f);
    EXPECT_EQ(image.Alpha(), 1);
    // The handle's sound is still running here. Letting go of the handle is enough to hide the
    // icon.
    icon.Bind(nullptr);
    stage.Advance(0.3f);
    EXPECT_EQ(image.Alpha(), 0);
}

TEST_F(AudioWidgets, AFaceGrowsWithTheVoice) {
    auto& face = Add<Shape>("face", {}, Colours::sky);
    auto& glow = Add<Shape>("glow", {}, Colours::blue);
    auto& scaler = Add<AudioTransformScaler>("scaler", {});
    scaler.SetData({.scalingTransform = face.node, .image = glow, .sampleSelect = 20});
    // The scaler learns from this callback when the sound begins and ends. It is also named as the
    // callback's owner.
    audio.PlayClip(Tone(1), {scaler, [&](auto state) { scaler.SetVisualizedAudioState(state); }});
    stage.Advance(0.5f);
    EXPECT_FLOAT_EQ(face.node.rect.Scale().x, 1.1f);
    EXPECT_FLOAT_EQ(glow.Alpha(), 0.5f);
    // The sound ended after 1 second, and size and glow have to be exactly back at rest.
    stage.Advance(1);
    EXPECT_EQ(face.node.rect.Scale().x, 1);
    EXPECT_EQ(glow.Alpha(), 0);
}

} // namespace
} // namespace Tavro::UI
