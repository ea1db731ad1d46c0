#include "RecordingStage.h"
#include "engine/audio/Microphone.h"
#include "engine/draw/Compositor.h"
#include "engine/draw/Shape.h"
#include "engine/text/Label.h"
#include "media/audio/AudioVisualizer.h"
#include "media/audio/SessionItemAudioController.h"
#include "media/recording/AnimatedTrashcan.h"
#include "media/recording/IconButtonDragable.h"
#include "media/recording/IconButtonDragableRedMicrophone.h"
#include "media/recording/RecordingButton.h"
#include "media/recording/RecordingWidget.h"
#include "media/recording/UserRecorder.h"

#include <cmath>

namespace Tavro::UI {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;

TEST(RedMicrophoneLook, FollowsTheSlide) {
    struct {
        float slide, circle, scale, pulse, icon;
    } cases[] = {
        {0, 80, 1, 1, 1},                    //
        {0.0125f, 77.5f, 0.96875f, 0.5f, 1}, //
        {0.05f, 70, 0.875f, 0, 1},           //
        {0.4f, 60, 0.75f, 0, 1},             //
        {0.725f, 60, 0.75f, 0, 0.5f},        //
        {0.875f, 37, 0.875f, 0, 0},          //
        {1, 14, 1, 0, 0},                    //
    };
    for (auto& test : cases) {
        auto look = RedMicrophoneLook::At(test.slide);
        EXPECT_NEAR(look.circleSize, test.circle, 0.01) << test.slide;
        EXPECT_NEAR(look.effectsScale, test.scale, 0.001) << test.slide;
        EXPECT_NEAR(look.pulseAlpha, test.pulse, 0.001) << test.slide;
        EXPECT_NEAR(look.cancelCircleAlpha, 1 - test.pulse, 0.001) << test.slide;
        EXPECT_NEAR(look.iconAlpha, test.icon, 0.001) << test.slide;
    }
}

class RedMicrophoneTest : public RecordingStage {
protected:
    RedMicrophoneTest() {
        button.SetData({.onButtonDown = Hear("down"),
                        .onButtonUp = Hear("up"),
                        .onCancel = Hear("cancel"),
                        .onAnimatedToCancelledState = Hear("arrived")});
        button.SetInteractable(true, true);
        stage.Advance(0.5f);
    }
    float X() const { return button.node.rect.Position().x; }

    IconButtonDragableRedMicrophone& button = Build(stage.Root()).Add<IconButtonDragableRedMicrophone>();
};

TEST_F(RedMicrophoneTest, ReturnsWhenItIsLetGoEarly) {
    Down();
    Move(-60);
    EXPECT_NEAR(button.NormalizedTotalMovement(), 0.4f, 1e-5);
    Up(1, -60);
    EXPECT_THAT(Heard(), ElementsAre("down", "up"));
    stage.Advance(0.3f);
    EXPECT_EQ(X(), 0);
    Down();
    Up();
    EXPECT_THAT(Heard(), IsEmpty()) << "not before it is back";
    stage.Advance(0.2f);
    Down();
    EXPECT_THAT(Heard(), ElementsAre("down"));
}

TEST_F(RedMicrophoneTest, CancelsWhenItIsLetGoLate) {
    Down();
    Move(-100);
    Up(1, -100);
    EXPECT_THAT(Heard(), ElementsAre("down", "cancel"));
    EXPECT_EQ(stage.device.haptics.failures, 1);
    stage.Advance(0.15f);
    EXPECT_LT(X(), -130);
    stage.Advance(0.1f);
    EXPECT_THAT(Heard(), ElementsAre("arrived"));
    EXPECT_EQ(X(), 0);
}

TEST_F(RedMicrophoneTest, StaysWithTheFingerThatPressedIt) {
    Down(1);
    Down(2);
    Move(-90, 2);
    Up(2, -90);
    EXPECT_EQ(X(), 0);
    EXPECT_THAT(Heard(), ElementsAre("down"));
    Move(40, 1);
    EXPECT_EQ(X(), 0) << "it only goes to the left";
    Up(1, 40);
    EXPECT_THAT(Heard(), ElementsAre("up"));
}

TEST_F(RedMicrophoneTest, CanBeLetGoAfterItWasSwitchedOff) {
    Down();
    button.SetInteractable(false, true);
    Up();
    EXPECT_THAT(Heard(), ElementsAre("down", "up"));
    stage.Advance(1);
    Down();
    Up();
    EXPECT_THAT(Heard(), IsEmpty());
    button.SetInteractable(true, true);
    Down();
    EXPECT_THAT(Heard(), ElementsAre("down"));
}

TEST_F(RedMicrophoneTest, SwitchedOffOnItsWayBackItLooksSoAtTheEnd) {
    auto colour = [&] { return button.node.Child(1).Get<Shape>()->Fill(); };
    Down();
    Up();
    button.SetInteractable(false, true);
    stage.Advance(0.35f);
    EXPECT_NE(colour(), Colours::pale);
    stage.Advance(0.5f);
    EXPECT_EQ(colour(), Colours::pale);
}

TEST_F(RedMicrophoneTest, GoesAwayWithoutAWord) {
    Down();
    Move(-90);
    Heard();
    button.node.SetActive(false);
    Up(1, -90);
    button.node.SetActive(true);
    stage.Advance();
    EXPECT_THAT(Heard(), IsEmpty());
    EXPECT_EQ(X(), 0);
    Down();
    EXPECT_THAT(Heard(), ElementsAre("down"));
}

TEST_F(RecordingStage, TheLargeMicrophoneCancelsUnderTheFinger) {
    auto& button = Build(stage.Root()).Add<IconButtonDragableLargeSpeak>();
    float alpha = -1;
    button.SetData({.onButtonDown = Hear("down"),
                    .onButtonUp = Hear("up"),
                    .onCancel = Hear("cancel"),
                    .onAlphaChange = [&](float value) { alpha = value; }});
    Node& knob = *button.node.FindChild("Knob");

    Down();
    Move(50);
    EXPECT_EQ(knob.rect.Position().x, 0);
    Move(-65);
    EXPECT_EQ(knob.rect.Position().x, -65);
    EXPECT_EQ(alpha, 0.5f);
    Down(2);
    Up(2);
    EXPECT_THAT(Heard(), ElementsAre("down"));
    Move(-131);
    EXPECT_THAT(Heard(), ElementsAre("cancel"));
    EXPECT_EQ(knob.rect.Position().x, 0);
    Up(1, -131);
    EXPECT_THAT(Heard(), IsEmpty());
    EXPECT_EQ(stage.device.haptics.failures, 1);

    Down();
    Move(-100);
    Up(1, -100);
    EXPECT_THAT(Heard(), ElementsAre("down", "up"));
}

// ---- Recording with them

class RecordingButtonTest : public RecordingStage {
protected:
    RecordingButtonTest() {
        button.SetData({.onDown = Hear("down"),
                        .onUp = Hear("up"),
                        .onCancel = Hear("cancel"),
                        .onTooShort = Hear("too short"),
                        .text = time});
    }
    Label& time = Build(stage.Root()).At(0, 100, 375, 30).Text(Type::h1);
    RecordingButton& button = Build(stage.Root()).Add<RecordingButton>();
};

TEST_F(RecordingButtonTest, TellsHowAPressEnded) {
    struct {
        float held;
        float slide;
        std::vector<std::string> heard;
    } cases[] = {
        {0.2f, 0, {"cancel", "too short"}}, //
        {0.2f, -140, {"too short", "cancel"}}, {0.8f, 0, {"down", "too short"}}, {1.2f, 0, {"down", "up"}},
        {1.2f, -140, {"down", "cancel"}},
    };
    for (auto& test : cases) {
        button.Clear();
        Down();
        stage.Advance(test.held);
        EXPECT_EQ(Listening(), test.held > 0.3f);
        if (test.slide != 0) Move(test.slide);
        Up(1, test.slide);
        stage.Advance(0.3f);
        EXPECT_EQ(Heard(), test.heard) << test.held << " " << test.slide;
        EXPECT_EQ(button.AudioClip() != nullptr, test.heard.back() == "up");
        EXPECT_FALSE(Listening());
    }
}

TEST_F(RecordingButtonTest, ShowsTheTimeUpToTheLimit) {
    Down();
    stage.Advance(7.5f);
    EXPECT_EQ(time.Text(), "00:07");
    EXPECT_TRUE(stage.Sees("Desliza\npara cancelar"));
    stage.Advance(25);
    EXPECT_EQ(time.Text(), "00:30");
    EXPECT_FALSE(Listening());
    Up();
    stage.Advance(0.3f);
    EXPECT_THAT(Heard(), ElementsAre("down", "up"));
    EXPECT_FLOAT_EQ(button.AudioClip()->Seconds(), 30);
}

TEST_F(RecordingButtonTest, WithoutPermissionItOnlySaysThatItIsHeld) {
    stage.device.permissions.SetGranted(Permission::Microphone, false);
    Down();
    stage.Advance(1);
    EXPECT_FALSE(Listening());
    Up();
    EXPECT_THAT(Heard(), ElementsAre("down", "cancel"));
}

TEST_F(RecordingButtonTest, EndsWithItsScreenWithoutAWord) {
    Down();
    stage.Advance(1);
    Heard();
    button.node.SetActive(false);
    stage.Advance(1);
    EXPECT_FALSE(Listening());
    EXPECT_THAT(Heard(), IsEmpty());
}

class RecordingWidgetTest : public RecordingStage {
protected:
    RecordingWidgetTest() {
        recorder->SetData({.owner = view,
                           .onCancel = Hear("cancel"),
                           .onTooShort = Hear("too short"),
                           .onRecordingDone = Hear("done")});
        widget.SetData({recorder});
        stage.Advance(0.2f);
    }
    View& view = Build(stage.Root()).Inset({}).Add<View>();
    RecordingWidget& widget = Build(view.node).Add<RecordingWidget>();
    std::shared_ptr<UserRecorder> recorder = stage.container.Get<UserRecorder>();
};

TEST_F(RecordingWidgetTest, ThrowsAwayWhatIsSlidIntoTheCan) {
    Down();
    stage.Advance(1);
    EXPECT_TRUE(Listening());
    EXPECT_TRUE(stage.Sees("Desliza"));
    auto& can = *widget.node.GetInChildren<AnimatedTrashcan>().at(0);
    auto lid = [&] { return can.node.FindChild("Box")->rect.Rotation(); };
    Move(-45);
    EXPECT_NEAR(lid() / 40, 0.05f / 0.75f, 1e-4);
    Move(-150);
    EXPECT_EQ(lid(), 40);
    Up(1, -150);
    EXPECT_THAT(Heard(), ElementsAre("cancel"));
    EXPECT_FALSE(Listening());
    stage.Advance(1);
    EXPECT_EQ(lid(), 0);
    EXPECT_FALSE(stage.Sees("Desliza"));
}

TEST_F(RecordingWidgetTest, WhatWasSaidCanBeHeardAgain) {
    for (int i = 0; i < 3 * Microphone::rate; ++i)
        stage.device.microphone.sound.push_back(0.5f * std::sin(float(i) * 0.06f));
    auto& audio = stage.Get<SessionItemAudioController>();
    Build(stage.Root()).At(100, 100, 175, 60).Add<AudioVisualizer>().SetData(audio);

    Down();
    stage.Advance(2);
    Up();
    stage.Advance(1);
    ASSERT_THAT(Heard(), ElementsAre("done"));
    EXPECT_FALSE(stage.stage.NeedsFrame()) << "at rest the app rests";

    audio.PlayClip(recorder->AudioClip());
    int moved = 0;
    for (int i = 0; i < 60; ++i) {
        stage.Advance();
        moved += !stage.stage.Picture().Refresh().empty();
    }
    EXPECT_GT(moved, 8);
}

TEST_F(RecordingWidgetTest, LetsGoByItselfAtTheLimit) {
    Down();
    stage.Advance(0.3f + 27.35f);
    EXPECT_TRUE(stage.Sees("3"));
    stage.Advance(2);
    EXPECT_TRUE(stage.Sees("1"));
    stage.Advance(1);
    EXPECT_THAT(Heard(), ElementsAre("done"));
    EXPECT_TRUE(stage.Sees("Llegaste al límite de tiempo"));
    EXPECT_EQ(stage.device.haptics.failures, 1);
    EXPECT_TRUE(recorder->WasLastRecordingTooLong());

    Up();
    stage.Advance(1);
    Down();
    Up();
    EXPECT_THAT(Heard(), IsEmpty()) << "the notice covers the button";
    stage.Advance(4);
    EXPECT_FALSE(stage.Sees("Llegaste al límite de tiempo"));
    Down();
    Up();
    EXPECT_THAT(Heard(), ElementsAre("too short"));
}

TEST_F(RecordingWidgetTest, LetsGoWhenItMayNotRecord) {
    stage.device.permissions.SetGranted(Permission::Microphone, false);
    Down();
    stage.Advance(0.5f);
    EXPECT_FALSE(Listening());
    EXPECT_THAT(Heard(), ElementsAre("too short"));
    EXPECT_TRUE(stage.Sees("Permite usar el micrófono"));
}

TEST_F(RecordingWidgetTest, SpringsBackWithoutAMicrophone) {
    Down();
    stage.Advance(1);
    stage.device.microphone.devices.clear();
    stage.Advance(1);
    EXPECT_FALSE(stage.Sees("Desliza"));
    Up();
    stage.Advance(1);
    EXPECT_THAT(Heard(), ElementsAre("cancel"));
}

TEST_F(RecordingWidgetTest, HiddenWhileItIsHeldItStopsListening) {
    Down();
    stage.Advance(1);
    widget.node.SetActive(false);
    stage.Advance(0.5f);
    EXPECT_FALSE(Listening());
    EXPECT_THAT(Heard(), IsEmpty());
}

} // namespace
} // namespace Tavro::UI
