/*
 * Runs the app over a SharedLine to see that pictures on a slow line do not crowd out what the
 * learner is waiting for. SlowDown sets the line's speed and puts it in front of the phone's
 * network; until then requests bypass it. One test signs up while the questionnaire loads its
 * pictures, the other starts a lesson behind a queue of photos.
 */
#include "LearnerOnPhone.h"
#include "SharedLine.h"
#include "app/testing/QuestionnaireHands.h"
#include "engine/draw/Picture.h"
#include "ui/widgets/ImageContainerFetched.h"

namespace Tavro {
namespace {

struct PhoneOnSlowLine : LearnerOnPhone {
    using LearnerOnPhone::LearnerOnPhone;

    void SlowDown(double bitsPerSecond, double roundTrip) {
        line.bytesPerSecond = bitsPerSecond / 8;
        line.roundTrip = roundTrip;
        device.http.network = &line;
    }
    SharedLine line{scheduler, device.clock, network};
};

TEST(SlowLine, PicturesOfTheQuestionnaireDontKeepTheSignUpAway) {
    Sandbox sandbox;
    PhoneOnSlowLine phone(sandbox);
    // This is 6,250 bytes per second, so one picture of 460,000 bytes takes over 73 seconds even
    // with the line to itself.
    phone.SlowDown(50e3, 0.7);
    phone.Open();
    QuestionnaireHands hands(phone);
    hands.Choose("Empezar", "Empezar");
    hands.Take(beginnersRoad);
    hands.SignUp("Tomás", "tomas@example.com");
    hands.Arrive("Tu calendario");
    EXPECT_EQ(sandbox.Requests("/signup").size(), 1u);
}

TEST(SlowLine, PhotosOfTheDashboardDontKeepALessonAway) {
    Sandbox sandbox;
    PhoneOnSlowLine phone(sandbox);
    phone.OpenCourse("lucia", "En la cafetería");
    phone.SlowDown(128e3, 0.3);
    Engine::Node& below = phone.Root().AddChild("below");
    below.rect.SetY(-5000);
    for (int i = 0; i < 25; ++i)
        below.AddChild("photo").Add<UI::ImageContainerFetched>().LoadFromUrl(
            sandbox.Address() + "/content/images/course-coffee.png?" + std::to_string(i));
    phone.Advance(600);
    auto isMissing = [](auto* photo) { return photo->GetImageRef().Alpha() == 0; };
    auto photos = below.GetInChildren<UI::ImageContainerFetched>();
    // The photos need 25 * 460,800 bytes at 16,000 per second, which is 720 seconds. After 600
    // some must be missing, or the lesson below would have no competition.
    EXPECT_GT(std::ranges::count_if(photos, isMissing), 0);

    static_cast<Engine::TestStage&>(phone).Tap("Empezar la lección 4");
    EXPECT_TRUE(phone.AdvanceUntil([&] { return phone.CanTap("¡Vamos!"); }, 4)) << phone.Describe();
    EXPECT_TRUE(phone.AdvanceUntil([&] { return std::ranges::none_of(photos, isMissing); }, 300));
}

} // namespace
} // namespace Tavro
