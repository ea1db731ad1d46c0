/*
 * Provides a stage on which tests create lesson screens with the real lesson bindings but with
 * recorded sound effects. Make only creates a screen, while Show also takes it through its entry.
 */
#pragma once

#include "core/preferences/TutorialTracker.h"
#include "engine/scene/Factory.h"
#include "lesson/BindLesson.h"
#include "media/testing/MediaStage.h"
#include "model/content/Envelope.h"
#include "model/record/Record.h"
#include "session/state/ExerciseState.h"

namespace Tavro::UI {

/// Shows the pages around the items as a lesson or a dashboard does.
class ScreensStage : public MediaStage {
public:
    ScreensStage() {
        container.Bind<ExerciseState>().One();
        container.Bind<TutorialTracker>().One();
        BindLesson(container);
        // Puts the recorder in the place of the sound effects, so tests can ask which sounds were
        // played.
        container.Bind<AudioEffectController, RecordedSounds>().One<RecordedSounds>();
    }

    template<class S>
    S& Make() {
        return container.Get<Factory<S>>()->Create(Root());
    }
    template<class S, class Data>
    S& Show(Data data) {
        S& screen = Make<S>();
        screen.SetData(std::move(data));
        // The data must be set before the entry starts. Show lets 0.3 s pass, which tests of
        // timing have to count in.
        screen.OnAnimatingIn();
        Advance(0.3f);
        screen.OnAnimatedIn();
        return screen;
    }
};

inline Model::Ref<Model::SessionSplash> CookingSplash() {
    Model::SessionSplash splash;
    splash.review = {"Pedir algo: [i]Could I have...?[/i]"};
    // The second point opens with one mark and closes with another; tests expect neither in the
    // shown text.
    splash.news = {"Ingredientes: [i]flour, garlic[/i]", "Cantidades: [emphasis]a little, a few[/i]"};
    return Model::Make(splash);
}

} // namespace Tavro::UI
