/*
 * Registers what a lesson takes from the container and the scene it runs in. BindLesson makes the
 * bindings, and RegisterExerciseScene stores a builder that puts FlowExerciseController into the
 * exercise scene.
 */
#include "lesson/BindLesson.h"

#include "core/util/Scene.h"
#include "engine/scene/Scenes.h"
#include "lesson/ExerciseModeFetcher.h"
#include "lesson/ExerciseScene.h"
#include "lesson/FlowExerciseController.h"
#include "lesson/LessonFeedback.h"
#include "lesson/ScreenIntro.h"
#include "lesson/ScreenMicrophoneAccess.h"
#include "lesson/SpeechUpload.h"
#include "lesson/screens/BindLessonScreens.h"

namespace Tavro::UI {

void BindLesson(Container& container) {
    container.Bind<FlowTutorialController>().One();
    container.Bind<LessonContext>().One();
    container.Bind<ExerciseModeFetcher>().One();
    container.Bind<IntroScreenFetcher>().One();
    // Users ask for MicrophoneAccessScreen and get a MicrophoneAccessPage, so they needn't know
    // the page itself.
    container.Bind<MicrophoneAccessScreen>().One<MicrophoneAccessPage>();
    container.Bind<LessonFeedback>().One();
    container.Bind<SpeechUpload>().One();
    BindTemplate<ScreenIntro>(container);
    BindLessonScreens(container);
}

void RegisterExerciseScene(Scenes& scenes) {
    scenes.Register(Name(Scene::ExerciseScene), [](Node& scene) {
        // The same identifier serves as the registered name and goes to the controller, so the two
        // have to stay equal.
        BuildExerciseScene<FlowExerciseController>(scene, Scene::ExerciseScene);
    });
}

} // namespace Tavro::UI
