#pragma once

#include "Answers.h"
#include "LearnerOnPhone.h"
#include "lesson/FlowExerciseController.h"
#include "session/ApplicationStateSignals.h"

namespace Tavro {

/// Plays whole lessons, whatever exercises they have. What to answer is looked up in the sandbox's course.
struct LessonPlayer : LearnerOnPhone {
    explicit LessonPlayer(Sandbox& sandbox) : LearnerOnPhone(sandbox), course(sandbox) {}

    /// From the dashboard until the learner is back there. Gives what the backend heard of each exercise:
    /// "Easy: Correct Start Result Listened Stop".
    std::vector<std::string> PlayLesson(int number, Manner manner) {
        Engine::Lifetime life;
        bool begun = false;
        container.Get<ApplicationStateSignals>()->initialExerciseSceneLoadedSignal.Subscribe(
            life, [&](auto& controller) {
                lesson = controller;
                begun = true;
            });
        modes.clear();
        sandbox.ForgetRequests();
        DontAskForStars();
        Tap("Empezar la lección " + std::to_string(number));
        auto isBack = [&] { return begun && ActiveScene() == Scene::DashboardScene; };
        while (!isBack()) {
            if (!AdvanceUntil([&] { return isBack() || TakeStep(manner); }, 30))
                throw std::runtime_error("The way ends here:\n" + Describe());
        }
        return Report();
    }

private:
    /// One step of the learner, if there is anything to do yet.
    bool TakeStep(Manner manner) {
        auto shown = ExerciseShown();
        if (!shown || *shown->sessionItemId == answered) return Hands::GoOn();
        answered = *shown->sessionItemId;
        auto exercise = course.Exercise(shown->exerciseItemId);
        modes.push_back(exercise.ModeType());
        // What comes again is answered right.
        Answer(*this, exercise, answered.ends_with("-again") ? Manner::Right : manner);
        return true;
    }
    std::vector<std::string> Report() const {
        auto report = Results();
        if (report.size() != modes.size()) throw std::runtime_error("Not one result for each exercise");
        for (size_t i = 0; i < modes.size(); ++i)
            report[i].insert(0, Name(modes[i]) + ": ");
        return report;
    }
    Model::Ref<Model::SessionItemResult> ExerciseShown() {
        auto screen = lesson ? lesson->CurrentScreen() : Engine::Handle<UI::Screen>();
        auto* exercise = screen ? dynamic_cast<UI::ScreenExerciseBase*>(screen.Get()) : nullptr;
        return exercise ? exercise->Results() : nullptr;
    }

    const KnownCourse course;
    Engine::Handle<UI::FlowExerciseController> lesson;
    std::string answered; ///< last
    std::vector<Model::ExerciseModeType> modes;
};

} // namespace Tavro
