#pragma once

#include "client/BindClient.h"
#include "core/device/ExternalUrls.h"
#include "core/device/RequestStoreReview.h"
#include "core/log/Logging.h"
#include "core/log/PlatformSink.h"
#include "core/preferences/TutorialTracker.h"
#include "core/settings/BuildSettings.h"
#include "engine/scene/Scenes.h"
#include "engine/text/Label.h"
#include "lesson/BindLesson.h"
#include "lesson/ExerciseModes.h"
#include "lesson/LevelTestFlow.h"
#include "lesson/ScreenExerciseBase.h"
#include "media/testing/MediaStage.h"
#include "model/content/ChoiceItems.h"
#include "model/content/ExerciseExchange.h"
#include "model/record/Record.h"
#include "model/service/Dashboard.h"
#include "session/BindSession.h"
#include "session/SceneChanger.h"
#include "session/state/ExerciseState.h"
#include "ui/controls/ButtonText.h"

#include <gmock/gmock.h>

#include <deque>
#include <iostream>

namespace Tavro::UI {

/// Shows the answer and waits for "right" or "wrong".
class PlainExercise : public ScreenExercise<Model::SessionItemEasy> {
public:
    // Shared by all screens, so a test can read the order of events across the two that take
    // turns. The constructor of LessonWorld empties it, or entries of an earlier test would
    // remain.
    static inline std::vector<std::string> hooks;
    static inline std::function<void()> leave; ///< as modes that record do
    using ScreenExerciseBase::Progress;

    void OnAnimatingIn() override {
        ScreenExerciseBase::OnAnimatingIn();
        hooks.push_back("animating in " + question->id.OrEmpty());
    }
    void OnAnimatedIn() override {
        ScreenExerciseBase::OnAnimatedIn();
        hooks.push_back("animated in " + question->id.OrEmpty());
    }

private:
    void Look(Build b) override {
        text = b.At(32, 300, 311, 30).Text(Type::h1);
        right = b.At(32, 400, 311, 52).Add<ButtonText>();
        wrong = b.At(32, 500, 311, 52).Add<ButtonText>();
    }
    // The same screen gets one question after another, so text, callbacks and the way out are set
    // here and not in Look.
    void OnQuestion() override {
        leave = data.returnToDashboard;
        text->SetText(question->answer->target.OrEmpty());
        // Makes a click handler for one result code. The code is captured by value because the
        // handler runs long after this call.
        auto answer = [this](Model::SessionItemResultCode code) {
            return [this, code] {
                Judge(code);
                // The delay leaves a gap between judging and handing in, in which a test can skip
                // the item or leave.
                run.After(0.1f, [this] { Finish(); });
            };
        };
        right->SetData({.text = "right", .onPointerClicked = answer(Model::SessionItemResultCode::Correct)});
        wrong->SetData(
            {.text = "wrong", .onPointerClicked = answer(Model::SessionItemResultCode::Incorrect)});
    }
    Handle<Label> text;
    Handle<ButtonText> right;
    Handle<ButtonText> wrong;
};

// A null pointer means the item can be shown; a text says why not. OnQuestion dereferences the
// answer, so an item without one has to be stopped here. The cast fits only items of the "easy"
// mode.
inline const char* FaultInPlainItem(const Model::IModeSessionItem& item) {
    return item.As<Model::SessionItemEasy>()->answer ? nullptr : "no answer";
}

/// Stands for the pages of the starting-level test.
struct RecordedFlow : LevelTestFlow {
    // In the order of the calls, so that tests can compare the whole sequence.
    std::vector<std::string> calls;
    void FadeOutScreen() override { calls.push_back("fade out"); }
    void ShowAfterLesson() override { calls.push_back("show"); }
    void HideAndClear() override { calls.push_back("clear"); }
};

/// A lesson without a dashboard: the backend's answers are scripted, one for each request of an item.
class LessonWorld : public MediaStage {
public:
    explicit LessonWorld(ExerciseMode mode = {.type = Model::ExerciseModeType::Easy,
                                              .makeScreen = MakeScreen<PlainExercise>,
                                              .faultIn = FaultInPlainItem}) {
        PlainExercise::hooks.clear();
        // Setting TAVRO_LOG in the environment copies the log to the error output, which helps
        // when a test fails.
        if (std::getenv("TAVRO_LOG")) {
            logging.emplace(LogLevel::Information,
                            Logging::Sinks{std::make_shared<PlatformSink>(*container.Get<Console>())});
            container.Get<Console>()->Listen(life, [](auto& line) { std::cerr << line.text << "\n"; });
        }
        container.Bind<TutorialTracker>().One();
        BindClient(container);
        BindSession(container);
        container.Bind<TavroAnalytics>().To(analytics);
        container.Bind<HeldConfiguration, TokenRenewal, SignedInLearner>().To(session);
        container.Bind<RequestStoreReview>().One<RequestStoreReviewEditor>();
        // The only mode with a screen; an item of another mode counts as one that cannot be shown.
        container.Bind<ExerciseModes>().To(std::make_shared<ExerciseModes>(std::vector{mode}));
        BindLesson(container);
        container.Bind<LevelTestFlow, RecordedFlow>().One<RecordedFlow>();
        Get<BuildSettings>().restBaseUrl = "http://backend";
        auto& scenes = Get<Scenes>();
        RegisterExerciseScene(scenes);
        scenes.Register("DashboardScene", [](Node& scene) { Build(scene).Text(Type::h1, "the dashboard"); });
        scenes.Register("SignupScene", [](Node& scene) { Build(scene).Text(Type::h1, "the signup"); });
        // Takes the requests for which a test has scripted no reply of its own with Next.
        device.http.otherwise = [this](const HttpRequest& request) { return Answer(request); };

        auto& state = Get<ExerciseState>();
        state.studyType = Model::StudyType::Regular;
        course = Make(Model::Course{.id = 11, .name = "Travel"});
        // Gives the ids 1101 to 1103 and the numbers 1 to 3.
        for (int i = 0; i < 3; ++i)
            course->lessons.Add(Make(Model::Lesson{.lessonId = 1101 + i, .lessonNumber = i + 1}));
        state.activeGoal.Set(Make(Model::Goal{.id = 1, .courses = {{course}}}));
        state.activeCourse.Set(course);
        state.activeLesson.Set(course->lessons[0]);
        state.startExerciseResponse.Set(Make(Model::StartExerciseResponse{.sessionId = "s"}));
        // The lesson begins as if the learner had come from the dashboard.
        Get<ActiveScene>().scene.Set(Scene::DashboardScene);
    }

    /// An item as the backend sends it; `word` is what its screen shows.
    static std::string Item(const std::string& id, const std::string& more = {}) {
        // What is passed as `more` lands inside the "easy" object, after the answer, so it has to
        // begin with a comma.
        return R"({"easy":{"id":")" + id + R"(","exerciseItemId":7,"answer":{"target":"word )" + id + "\"}" +
               more + "}}";
    }
    // Begins with a comma to fit `more` of Item. Both values are tenths: (6, 4) stands at 6/10
    // with a review that ended at 4/10.
    static std::string Progress(int current, int reviewEnd) {
        return R"(,"sessionProgress":{"current":{"numerator":)" + std::to_string(current) +
               R"(,"denominator":10},"reviewEnd":{"numerator":)" + std::to_string(reviewEnd) +
               R"(,"denominator":10}})";
    }

    /// As a dashboard does after a tap on "¡Vamos!".
    void Start() {
        auto& changer = Get<SceneChanger>();
        changer.LoadScene(Scene::ExerciseScene);
        // Gives the scene time to load and the first item time to arrive before the switch.
        Advance(0.3f);
        changer.SwitchScene(Scene::ExerciseScene, true);
        // Lets the first screen finish animating in, so that it is ready for taps.
        Advance(1);
    }

    std::deque<std::string> items; ///< the next answers; then the lesson is over
    std::deque<int> failures;      ///< statuses that come first
    int dashboardStatus = 200;
    // Holds only what Answer() accepted; results that met a queued failure or a reply scripted
    // with Next are missing.
    std::vector<std::string> sent; ///< results as "id code"
    Model::Ref<Model::Course> course;

private:
    std::optional<Logging> logging;
    Lifetime life;
    HttpResponse Answer(const HttpRequest& request) {
        // One body serves both dashboards, with a goal for the classic one and a practice day for
        // the personalized one.
        if (request.address.ends_with("dashboard")) // of either kind
            return {.status = dashboardStatus,
                    .body = dashboardStatus == 200
                                ? R"({"goals":[{"courses":[{}]}],"practiceDay":{"lessons":[{}]}})"
                                : "{}"};
        // Other requests, such as feedback, succeed with an empty object; tests read them from the
        // device.
        if (!request.address.ends_with("/exercise")) return {.status = 200, .body = "{}"};
        auto body = Model::FromJson<Model::ExerciseRequest>(*request.body);
        // Comes before the result is recorded and the item taken. A repeated request therefore
        // finds the same item, and its result is counted once.
        if (!failures.empty()) {
            int status = failures.front();
            failures.pop_front();
            return {.status = status, .body = "{}"};
        }
        // The request for the first item has no result to report.
        if (body->results)
            sent.push_back(body->results->sessionItemId.OrEmpty() + " " + Name(*body->results->resultCode));
        std::string item = "null";
        if (!items.empty()) {
            item = items.front();
            items.pop_front();
        }
        return {.status = 200, .body = R"({"sessionItem":)" + item + "}"};
    }
};

} // namespace Tavro::UI
