/*
 * Checks two properties of playing lessons: that they leave no objects alive, and that the next
 * exercise slides in without waiting for the backend. Both use the coffee item, whose answers are
 * queued in the sandbox instead of coming from the course.
 */
#include "LearnerOnPhone.h"

using namespace Tavro;

TEST(Lessons, LeaveNothingBehind) {
    Sandbox sandbox;
    LearnerOnPhone learner(sandbox);
    learner.OpenCourse("lucia", "En la cafetería");
    // Two lessons first, so that whatever is created once and kept is already in the count. The
    // three that follow must add nothing.
    for (int i = 0; i < 2; ++i)
        learner.PlayCoffeeLesson();
    learner.device.Forget();
    auto before = Engine::WhatIsAlive();
    for (int i = 0; i < 3; ++i)
        learner.PlayCoffeeLesson();
    learner.device.Forget();
    EXPECT_EQ(Engine::WhatIsAlive(), before);
}

/// The learner never waits for the backend when the item has brought the next one along.
TEST(Lessons, TheNextExerciseComesWithinTwoFrames) {
    Sandbox sandbox;
    sandbox.Next("/exercise", {.status = 200,
                               .body = R"({"sessionItem":)" +
                                       CoffeeItem(R"(,"followingItems":[{"result":"Correct","sessionItem":)" +
                                                  CoffeeItem() + "}]") +
                                       "}"});
    LearnerOnPhone learner(sandbox);
    learner.OpenCourse("lucia", "En la cafetería");
    for (auto* what : {"Empezar la lección 4", "¡Vamos!", "a cup of coffee"})
        learner.Tap(what);
    ASSERT_TRUE(learner.WaitFor("Continuar"));
    learner.Advance(3);
    // The backend's answer takes 5 s, so a button that moves within two frames can only be due to
    // the item brought along.
    learner.device.http.Next("/exercise", {.status = 200, .body = "{}"}, 5);
    auto placeOfButton = [&] {
        for (auto& thing : learner.Things())
            if (thing.text == "Continuar") return thing.box.Centre().x;
        // A button that is already gone counts as moved to the left.
        return -1000.f;
    };
    float before = placeOfButton();
    learner.Tap("Continuar");
    learner.Advance(); // the tap ended with a frame, too
    EXPECT_LT(placeOfButton(), before);
}
