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
        Begin(number);
        return PlayOn(manner);
    }
    /// From the dashboard to the first exercise of this mode, which the caller answers. `PlayOn` leads on.
    void PlayTo(Model::ExerciseModeType mode, int number) {
        Begin(number);
        Play(Manner::Right, [&] {
            auto shown = ExerciseShown();
            if (!shown || course.Exercise(shown->exerciseItemId).ModeType() != mode) return false;
            answered = *shown->sessionItemId;
            modes.push_back(mode);
            return true;
        });
    }
    /// To the lesson's end, as `PlayLesson`.
    std::vector<std::string> PlayOn(Manner manner) {
        Play(manner, [this] { return begun && ActiveScene() == Scene::DashboardScene; });
        return Report();
    }

private:
    void Begin(int number) {
        begun = false;
        container.Get<ApplicationStateSignals>()->initialExerciseSceneLoadedSignal.Subscribe(
            life.emplace(), [this](auto& controller) {
                lesson = controller;
                begun = true;
            });
        modes.clear();
        sandbox.ForgetRequests();
        DontAskForStars();
        Tap("Empezar la lección " + std::to_string(number));
    }
    void Play(Manner manner, const std::function<bool()>& isThere) {
        while (!isThere()) {
            if (!AdvanceUntil([&] { return isThere() || TakeStep(manner); }, 30))
                throw std::runtime_error("The way ends here:\n" + Describe());
        }
    }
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
    std::optional<Engine::Lifetime> life;
    bool begun = false;
    Engine::Handle<UI::FlowExerciseController> lesson;
    std::string answered; ///< last
    std::vector<Model::ExerciseModeType> modes;
};

} // namespace Tavro
