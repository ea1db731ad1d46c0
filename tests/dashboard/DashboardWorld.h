/*
 * Builds a whole dashboard with a backend in memory for tests. The constructor binds the services,
 * fills `answer` with goals and puts its own HTTP handler in front of the one for lessons. Open
 * then gives `answer` to the state and shows the page. Requests for the dashboard send the same
 * `answer`, and starting a lesson writes the chosen goal and course into it, so a page shown after
 * a lesson can reflect what was done.
 */
#pragma once

#include "core/services/NotificationRegistration.h"
#include "dashboard/BindDashboard.h"
#include "dashboard/classic/CourseViewDashboard.h"
#include "dashboard/classic/DashboardController.h"
#include "dashboard/classic/ScrollViewGoals.h"
#include "lesson/LessonWorld.h"
#include "model/service/SignIn.h"
#include "session/help/HelpDesk.h"
#include "session/state/DashboardState.h"
#include "session/state/LoginState.h"

namespace Tavro::UI {

/// The classic dashboard before a backend that counts lessons as the real one does. Each lesson has one item.
class DashboardWorld : public LessonWorld, public HelpDesk {
public:
    explicit DashboardWorld(int goalCount = 3, int courses = 3, int lessons = 4) {
        // The world is its own help desk, whose calls do nothing.
        container.Bind<HelpDesk>().To<HelpDesk>(*this);
        container.Bind<ExternalUrls>().One();
        container.Bind<NotificationRegistration>().One<NotificationRegistrationNop>();
        BindDashboard(container);
        RegisterDashboardScenes(Get<Scenes>());
        auto& exercise = Get<ExerciseState>();
        exercise.Clear();
        Get<ActiveScene>().scene.Set(Scene::SignupScene);
        MakeGoals(goalCount, courses, lessons);
        // The old handler is copied into the capture before it is replaced, so requests that
        // aren't for the dashboard still reach it. The new one keeps `this` and must not be called
        // once the world is gone.
        device.http.otherwise = [this, lesson = device.http.otherwise](const HttpRequest& request) {
            return Answer(request, lesson);
        };
    }

    /// As after sign-in, with everything at rest.
    void Open() {
        // The state gets its answer before the scene that shows it is switched to.
        Get<DashboardState>().SetResponse(answer);
        Get<SceneChanger>().SwitchScene(Scene::DashboardScene);
        Advance(3);
    }
    DashboardController& Controller() {
        auto* scene = Get<Scenes>().Find("DashboardScene");
        // Fails with a description of what is there instead of going on with a null scene.
        if (!scene) throw std::runtime_error("No dashboard:\n" + Describe());
        return *scene->GetInChildren<DashboardController>().front();
    }
    CourseViewDashboard& Card(size_t index) {
        // An index past the last card throws.
        return *Controller().node.GetInChildren<CourseViewDashboard>().at(index);
    }
    float PageX() { return Controller().node.FindChild("ScrollViewGoals")->rect.CanvasCentre().x; }
    /// Through the exercise and what follows it. The lesson's scene is still there afterwards.
    void PlayLesson() {
        Tap("right");
        auto isBack = [&] { return Get<SceneChanger>().activeScene.Get() == Scene::DashboardScene; };
        AdvanceUntil([&] {
            // The pages after the exercise have different buttons, so each known one is tried.
            // isBack is asked again before each tap, because a tap may already have led to the
            // dashboard, where "Continuar" can be seen too and must be left alone.
            for (auto* next : {"Continuar", "A mi nivel", "Exit"})
                if (stage.input.Enabled() && !isBack() && Sees(next)) Tap(next);
            return isBack();
        });
        Advance(0.35f);
    }

    Model::Ref<Model::DashboardResponse> answer;
    // Any value but 200 makes the start of a lesson fail with that status.
    int startStatus = 200;
    std::vector<int> started; ///< lesson ids

private:
    static Model::Ref<Model::Image> Picture(std::string name) {
        return Make(Model::Image{.url = "https://content/" + name + ".png"});
    }
    void MakeGoals(int goalCount, int courses, int lessons) {
        using Model::GoalLevel;
        static constexpr const char* names[]{"Inglés para viajar", "Inglés para estudiar", "Negocios",
                                             "Conversación", "Cultura"};
        static constexpr const char* places[]{"En la cafetería", "En la estación", "De compras", "En casa",
                                              "En la biblioteca"};
        static constexpr const char* drawings[]{"course-coffee", "course-train", "course-market",
                                                "course-house", "course-book"};
        static constexpr GoalLevel levels[]{GoalLevel::Basic, GoalLevel::Basic, GoalLevel::Intermediate,
                                            GoalLevel::Advanced, GoalLevel::Advanced};
        answer = Make(Model::DashboardResponse{.selectedGoalId = 1});
        // Names, levels and drawings repeat after five, so the sixth goal is called like the first
        // and only the id tells them apart.
        for (int g = 0; g < goalCount; ++g) {
            auto goal =
                Make(Model::Goal{.id = g + 1,
                                 .name = names[g % 5],
                                 .description = "Pide, pregunta y resuelve en cualquier ciudad.",
                                 .background = Picture(g ? "course-book" : "goal-city"),
                                 .level = levels[g % 5],
                                 .progress = Make(Model::Fraction{.numerator = 0, .denominator = 1})});
            for (int c = 0; c < courses; ++c) {
                // Ids tell the place: the third course of goal 1 is 1 · 10 + 3 = 13 and its first
                // lesson 13 · 100 + 1 = 1301. They stay distinct with up to 10 courses in a goal
                // and 100 lessons in a course.
                int id = goal->id * 10 + c + 1;
                auto made = Make(Model::Course{
                    .id = id,
                    .name = places[c % 5],
                    .description = "Pide lo que se te antoja, pregunta precios y responde sin pensarlo.",
                    .background = Picture(drawings[c % 5])});
                for (int l = 0; l < lessons; ++l)
                    made->lessons.Add(Make(Model::Lesson{.lessonId = id * 100 + l + 1,
                                                         .lessonNumber = l + 1,
                                                         .status = Model::LessonStatus::NotStarted}));
                goal->courses.Add(made);
            }
            answer->goals.Add(goal);
        }
    }

    HttpResponse Answer(const HttpRequest& request,
                        const std::function<HttpResponse(const HttpRequest&)>& lesson) {
        auto& address = request.address;
        if (address.starts_with("https://content/")) {
            // The stem is the name that Picture put into the address, and the asset is looked up
            // by it.
            auto name = std::filesystem::path(address).stem().string();
            return {.status = 200, .body = PictureFile(device.assets, name)};
        }
        if (address.ends_with("/dashboard"))
            return {.status = dashboardStatus, .body = Model::ToJson(*answer)};
        if (address.ends_with("/start-exercise"))
            return StartLesson(*Model::FromJson<Model::StartExerciseRequest>(*request.body));
        if (address.ends_with("/exercise")) {
            // The lesson's own handler answers first. A null anywhere in its body is taken to mean
            // that the lesson is over, and `playing` becomes completed. A lesson must have been
            // started by then, or `playing` is not set.
            auto response = lesson(request);
            if (response.body.find("null") != std::string::npos)
                playing->status = Model::LessonStatus::Completed;
            return response;
        }
        return lesson(request);
    }
    HttpResponse StartLesson(const Model::StartExerciseRequest& request) {
        // A refused start leaves no trace: `started`, the selection and the lessons stay as they
        // were. A 204 has an empty body.
        if (startStatus != 200) return {.status = startStatus, .body = startStatus == 204 ? "" : "{}"};
        started.push_back(request.lessonId);
        answer->selectedGoalId = request.goalId;
        answer->selectedCourseId = request.courseId;
        // Lesson ids are unique across goals, so the search needs neither the goal nor the course
        // of the request.
        for (auto& goal : answer->goals)
            for (auto& course : goal->courses)
                for (auto& each : course->lessons)
                    if (each->lessonId == request.lessonId) playing = each;
        playing->status = Model::LessonStatus::InProgress;
        // With a single item, one right answer is enough to finish the lesson, which PlayLesson
        // counts on.
        items = {Item("only")};
        return {.status = 200,
                .body = R"({"sessionId":"s","sessionSplash":{"review":["ser y estar"],"new":["pedir"]}})"};
    }

    // Help is ready from the start, so nothing has to wait for it. The Open further down takes a
    // view and is private; tests call the public one without arguments.
    const Property<bool>& Initialized() const override { return helpReady; }
    void SetAnonymousIdentity(const std::string&, const std::string&) override {}
    void SetTokenIdentity(const Model::Secret&) override {}
    void Open(View) override {}

    Model::Ref<Model::Lesson> playing;
    Property<bool> helpReady{true};
};

} // namespace Tavro::UI
