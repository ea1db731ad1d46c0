/*
 * Follows a learner through a speaking exercise when the recording cannot be judged or the
 * microphone is refused or absent. Speaker opens the course up to lesson 5, and Begin leads to the
 * first sentence. The tests arrange a failure around that, speak, and check which page the app
 * offers next and what it sent.
 */
#include "LearnerOnPhone.h"

using namespace Tavro;
using testing::IsEmpty;
using testing::SizeIs;

namespace {

/// A learner before the first sentence that they have to say.
struct Speaker : LearnerOnPhone {
    explicit Speaker(Sandbox& sandbox) : LearnerOnPhone(sandbox) {
        OpenCourse("camila", "En la cafetería");
        DontAskForStars();
    }
    void Begin() {
        Tap("Empezar la lección 5");
        Tap("¡Vamos!");
        Tap("Continuar"); // the intro of speaking
    }
    /// They were never asked for the microphone, and will answer this.
    void WillAnswer(Engine::PermissionAnswer answer) {
        // All three belong together: without the permission, but with a remembered request, the
        // app would not be in the state of one that has yet to ask.
        device.permissions.SetGranted(Engine::Permission::Microphone, false);
        device.permissions.answers[Engine::Permission::Microphone] = answer;
        device.store.Remove("micPermission");
    }
    /// The next exercise is one to listen to.
    bool GetsToTheNextExercise() {
        // The comma makes each look that fails also go on with the lesson and then count as false,
        // so the search continues until the button appears or 30 seconds are over.
        return AdvanceUntil([&] { return CanTap("Ahora no puedo escuchar") || (GoOn(), false); }, 30);
    }
};

/// A recording that can't be judged.
struct LostRecording : testing::Test {
    Sandbox sandbox;
    Speaker learner{sandbox};

    /// The recording is sent again as it was.
    void TryAgain() {
        ASSERT_TRUE(learner.WaitFor("Algo falló", 60)) << learner.Describe();
        learner.Tap("Reintentar");
        ASSERT_TRUE(learner.WaitFor("¿Puedes repetirlo?")) << learner.Describe();
        // A set keeps equal samples once, so a size of one means that every request carried the
        // same recording.
        std::set<std::string> sounds;
        for (auto& request : sandbox.Requests("/vokon"))
            sounds.insert(request.parts.at("audioSample"));
        EXPECT_THAT(sounds, SizeIs(1));
    }
};

} // namespace

TEST_F(LostRecording, IsSentAgainAfterThreeRefusals) {
    learner.Begin();
    sandbox.Next("/vokon", {.status = 503, .times = 3});
    learner.Speak();
    TryAgain();
    // Three refused with 503 and the one sent after "Reintentar".
    EXPECT_THAT(learner.Recordings(), SizeIs(4));
}

TEST_F(LostRecording, IsSentAgainWhenTheBackendIsBack) {
    learner.Begin();
    auto death = learner.LoseBackendAt("/vokon", 0, false); // the next one is judged otherwise
    learner.Speak();
    ASSERT_TRUE(learner.WaitFor("Algo falló", 60)) << learner.Describe();
    // Waits until the backend is really gone, so that Start does not run while it is still going
    // down.
    death.get();
    sandbox.Start();
    TryAgain();
}

TEST(Microphone, IsAllowedOnTheWay) {
    Sandbox sandbox;
    Speaker learner(sandbox);
    learner.WillAnswer(Engine::PermissionAnswer::Granted);
    learner.Begin();
    // This first attempt leads to the question about the microphone. Only the second one, after
    // the permission, is recorded and judged.
    learner.Speak();
    learner.Tap("Continuar");
    ASSERT_TRUE(learner.WaitFor("Mantén presionado para grabar")) << learner.Describe();
    learner.Speak();
    EXPECT_TRUE(learner.WaitFor("¿Puedes repetirlo?")) << learner.Describe();
}

TEST(Microphone, WhoRefusesItIsLedToTheSettingsAndCanGoOnWithoutIt) {
    Sandbox sandbox;
    Speaker learner(sandbox);
    learner.WillAnswer(Engine::PermissionAnswer::Denied);
    learner.Begin();
    learner.Speak();
    learner.Tap("Continuar"); // the system asks, and the learner refuses
    // The system has already been refused, so this attempt leads to the settings and not to
    // another question.
    learner.Speak();
    ASSERT_TRUE(learner.WaitFor("Permite usar el micrófono")) << learner.Describe();
    learner.Tap("Ir a la configuración");
    EXPECT_EQ(learner.device.browser.settingsOpened, 1);
    learner.Tap("Ahora no");
    learner.Tap("Ahora no puedo hablar");
    EXPECT_TRUE(learner.GetsToTheNextExercise()) << learner.Describe();
    EXPECT_THAT(learner.Recordings(), IsEmpty());
}

TEST(Microphone, WithoutOneTheLessonGoesOnOrEnds) {
    Sandbox sandbox;
    Speaker learner(sandbox);
    learner.Begin();
    // Taken away after the exercise has begun, and not given back, so the second visit to the
    // lesson below also has none.
    learner.device.microphone.devices.clear();
    ASSERT_TRUE(learner.WaitFor("No hay micrófono")) << learner.Describe();
    learner.Tap("Volver al inicio");
    // Lesson 5 was left and must not count as completed.
    ASSERT_TRUE(learner.WaitFor("4 de 7 completadas")) << learner.Describe();

    learner.Advance(3);
    learner.Tap("Continuar");
    learner.Tap("¡Vamos!");
    learner.Tap("Saltar");
    EXPECT_TRUE(learner.GetsToTheNextExercise()) << learner.Describe();
}
