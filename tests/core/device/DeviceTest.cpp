/*
 * Checks the services that stand close to the device: keyboard height, notch, Google Play services
 * and store review. The tests change the simulated screen, keyboard or platform, or prepare the
 * recorder's answers, and then look at what the service reports or calls. Notch is worked out from
 * a screen shape alone, so its test needs no fixture.
 */
#include "core/CoreFixture.h"
#include "core/device/GooglePlayServicesCheck.h"
#include "core/device/KeyboardHeightHandler.h"
#include "core/device/Notch.h"
#include "core/device/RequestStoreReview.h"

using namespace Tavro;
using testing::ElementsAre;
using testing::IsEmpty;

using Device = CoreTest;

TEST_F(Device, KeyboardHeightIsToldInPixelsWhenItChanges) {
    device.display.screen.Set(Engine::ScreenShape::Plain({750, 1000}));
    auto handler = container.New<KeyboardHeightHandler>();
    std::vector<int> heights;
    std::vector<float> ratios;
    handler->pixelHeightChanged.Subscribe(life, [&](int height) { heights.push_back(height); });
    handler->ratioChanged.Subscribe(life, [&](float ratio) { ratios.push_back(ratio); });
    // Shares are parts of the 1000 pixel high screen: 0.3 gives 300, and 0.30001 brings no second
    // report. At 1.5 the pixels go on to 1500 while the ratio stops at 1. The two calls after the
    // loop add the last two zeros.
    for (float share : {0.3f, 0.30001f, 0.f, 1.5f})
        device.keyboard.height.Set(share);
    handler->SetKeyboardHeightToOnInputFieldDeSelect();
    handler->ReInvokeLastReportedHeight();
    EXPECT_THAT(heights, ElementsAre(300, 0, 1500, 0, 0));
    EXPECT_THAT(ratios, ElementsAre(0.3f, 0, 1, 0, 0));
    EXPECT_EQ(handler->HighestReportedKeyboardHeight(), 1500);
}

TEST_F(Device, AnUnseenKeyboardsHeightIsEstimated) {
    auto handler = container.New<KeyboardHeightHandler>();
    // The screen changes after the handler was made, so the estimate has to follow the current
    // screen.
    device.display.screen.Set(Engine::ScreenShape::Plain({1080, 1920}));
    EXPECT_EQ(handler->MinimumIOSHeight(), 621);
    device.display.screen.Set(Engine::ScreenShape::Plain({1080, 2340}));
    EXPECT_EQ(handler->MinimumIOSHeight(), 831);
}

TEST(Notch, IsTheBandAboveTheSafeAreaOrTheDeepestCutoutAtTheTop) {
    // The safe area begins 102 above the bottom and ends at 102 + 2289 = 2391, which leaves 2532 -
    // 2391 = 141 above it.
    Engine::ScreenShape screen{{1170, 2532}, {0, 102, 1170, 2289}, {}};
    EXPECT_EQ(Notch::GetNotchHeightInScreenSpace(screen), 141);
    // The first cutout reaches the top edge (2332 + 200 = 2532) and is deeper than 141, so it
    // wins. The second is larger but lies at the bottom and doesn't count. For a reference height
    // of 1266, half the screen's, 200 becomes 100.
    screen.cutouts = {{500, 2332, 100, 200}, {0, 0, 1170, 1266}};
    EXPECT_EQ(Notch::GetNotchHeightInScreenSpace(screen), 200);
    EXPECT_FLOAT_EQ(Notch::GetNotchHeightForReferenceHeight(screen, 1266), 100);
    // This safe area ends far above the screen; the height must come out as 0, not negative.
    screen.safeArea.height = 9000;
    screen.cutouts.clear();
    EXPECT_EQ(Notch::GetNotchHeightInScreenSpace(screen), 0);
}

TEST_F(Device, PlayServicesMatterOnAndroidOnly) {
    using enum GooglePlayServicesCheck::ConnectionResult;
    auto check = container.New<GooglePlayServicesCheck>();
    EXPECT_EQ(check->CheckGooglePlayServices(), SUCCESS);
    device.platform.kind = Engine::PlatformKind::Android;
    // No answer has been prepared yet, and that counts as a missing service.
    EXPECT_EQ(check->CheckGooglePlayServices(), SERVICE_MISSING);
    for (auto result : {SUCCESS, CANCELED, RESOLUTION_ACTIVITY_NOT_FOUND, DRIVE_EXTERNAL_STORAGE_REQUIRED}) {
        Recorder().Answer("VerifyGooglePlayServicesAvailability", int(result));
        EXPECT_EQ(check->CheckGooglePlayServices(), result);
    }
    EXPECT_EQ(device.console.Lines().back().text, "Play services result: DRIVE_EXTERNAL_STORAGE_REQUIRED");
    // A number without a name is shown as the number itself.
    EXPECT_EQ(Name(GooglePlayServicesCheck::ConnectionResult(12)), "12");
}

TEST_F(Device, AStoreReviewIsAskedForAgainOnlyAfterItHasEnded) {
    auto review = container.New<RequestStoreReviewPlatform>();
    review->Request(); // without a store
    EXPECT_THAT(NewCalls(), ElementsAre("RequestReviewFlow"));
    EXPECT_EQ(log.Events().back().level, LogLevel::Error);

    Recorder().Answer("RequestReviewFlow", "NoError");
    // The launch ends only after 20 seconds, so the second request below falls into the first one
    // and must make no calls.
    Recorder().Answer("LaunchReviewFlow", "NoError", 20);
    review->Request();
    review->Request();
    EXPECT_THAT(NewCalls(), ElementsAre("RequestReviewFlow", "LaunchReviewFlow"));
    Advance(20);
    review->Request();
    EXPECT_THAT(NewCalls(), ElementsAre("RequestReviewFlow", "LaunchReviewFlow"));
}
