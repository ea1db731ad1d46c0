#pragma once

#include "Answers.h"
#include "LearnerOnPhone.h"
#include "lesson/FlowExerciseController.h"
#include "session/ApplicationStateSignals.h"

namespace Tavro {

/// Plays whole lessons, whatever exercises they have. What to answer is looked up in the sandbox's course.
struct LessonPlayer : LearnerOnPhone {
    explicit LessonPlayer(Sandbox& sandbox) : LearnerOnPhone(sandbox), course(sandbox) {}

    void Open() {
        LearnerOnPhone::Open();
        FollowLessons();
    }
    /// From the dashboard until the learner is back there. Gives what the backend heard of each exercise:
    /// "Easy: Correct Start Result Listened Stop".
    std::vector<std::string> PlayLesson(int number, Manner manner) {
        Begin(number);
        return PlayOn(manner);
    }
    /// From the dashboard to the first exercise of this mode, which the caller answers; those before it are
    /// skipped. `PlayOn` leads on.
    void PlayTo(Model::ExerciseModeType mode, int number) {
        Begin(number);
        Play({}, [&] {
            auto shown = ResultsOf(ExerciseShown());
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
    /// From the dashboard to the lesson's splash.
    void Begin(int number) {
        FollowLessons();
        modes.clear();
        sandbox.ForgetRequests();
        DontAskForStars();
        Tap("Empezar la lección " + std::to_string(number));
    }
    UI::ScreenExerciseBase* ExerciseShown() {
        auto screen = lesson ? lesson->CurrentScreen() : Engine::Handle<UI::Screen>();
        return screen ? dynamic_cast<UI::ScreenExerciseBase*>(screen.Get()) : nullptr;
    }

    /// Knows from here on which exercise is shown.
    void FollowLessons() {
        begun = false;
        container.Get<ApplicationStateSignals>()->initialExerciseSceneLoadedSignal.Subscribe(
            life.emplace(), [this](auto& controller) {
                lesson = controller;
                begun = true;
            });
    }
    void Play(std::optional<Manner> manner, const std::function<bool()>& isThere) {
        while (!isThere()) {
            if (!Await([&] { return isThere() || TakeStep(manner); }, 30))
                throw std::runtime_error("The way ends here:\n" + Describe());
        }
    }
    /// One step of the learner, if there is anything to do yet.
    bool TakeStep(std::optional<Manner> manner) {
        auto shown = ResultsOf(ExerciseShown());
        if (!shown || *shown->sessionItemId == answered) return Hands::GoOn();
        answered = *shown->sessionItemId;
        auto exercise = course.Exercise(shown->exerciseItemId);
        modes.push_back(exercise.ModeType());
        if (manner)
            // What comes again is answered right.
            Answer(*this, exercise, answered.ends_with("-again") ? Manner::Right : *manner);
        else
            SkipExercise();
        return true;
    }
    std::vector<Model::ExerciseModeType> modes;

private:
    /// Some exercises are skipped part by part.
    void SkipExercise() {
        auto isShown = [this] {
            auto shown = ResultsOf(ExerciseShown());
            return shown && *shown->sessionItemId == answered;
        };
        for (Advance(1); isShown(); Advance(1))
            ExerciseShown()->SkipCorrect();
    }
    std::vector<std::string> Report() const {
        auto report = Results();
        if (report.size() != modes.size()) throw std::runtime_error("Not one result for each exercise");
        for (size_t i = 0; i < modes.size(); ++i)
            report[i].insert(0, Name(modes[i]) + ": ");
        return report;
    }
    static Model::Ref<Model::SessionItemResult> ResultsOf(const UI::ScreenExerciseBase* exercise) {
        return exercise ? exercise->Results() : nullptr;
    }

    const KnownCourse course;
    std::optional<Engine::Lifetime> life;
    bool begun = false;
    Engine::Handle<UI::FlowExerciseController> lesson;
    std::string answered; ///< last
};

} // namespace Tavro
