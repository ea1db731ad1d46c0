/*
 * Plays a single lesson in a desktop window as one of the sandbox's learners, without going
 * through the dashboard. The learner's key and the lesson's number come from the command line.
 */
#include "app/compose/Compose.h"
#include "core/preferences/UserPreferences.h"
#include "devtools/LessonStarter.h"
#include "engine/device/DesktopDevice.h"
#include "engine/input/Window.h"
#include "engine/scene/Stage.h"
#include "sandbox/Sandbox.h"

#include <iostream>

/// Begins a lesson of the sandbox at once, until the dashboard does.
static void PlayLesson(const std::string& learnerKey, int lessonId) {
    // Made first and so destroyed last: the sandbox outlives the window and the container that use
    // its address.
    Tavro::Sandbox sandbox;
    auto learner = sandbox.LearnerNamed(learnerKey);

    Engine::Scheduler scheduler;
    Engine::DesktopDevice device(scheduler, "Tavro lesson", Engine::FolderAssets::Shipped());
    Engine::Container container;
    Engine::Stage stage(scheduler, device.ports, container);
    Engine::Window window(stage, "Tavro");
    Tavro::Compose(container);
    // The preferences exist only after Compose, and the address has to be in them before the
    // container starts.
    container.Get<Tavro::UserPreferences>()->restBaseUrlOverride.Set(sandbox.Address());
    container.Start();
    auto starter = container.New<Tavro::UI::LessonStarter>();
    starter->Begin({learner.email, learner.password, lessonId});
    window.Run();
}

int main(int count, char** arguments) {
    try {
        // A lesson that isn't a number makes stoi throw, which ends in the usage text and exit
        // code 1.
        PlayLesson(count > 1 ? arguments[1] : "lucia", count > 2 ? std::stoi(arguments[2]) : 1104);
    } catch (const std::exception& error) {
        std::cerr << error.what() << "\nusage: lesson [LEARNER] [LESSON], as in: lesson diego 1104\n";
        return 1;
    }
}
