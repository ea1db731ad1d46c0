#pragma once

#include "core/services/TavroEventAnalytics.h"
#include "lesson/ExerciseScene.h"
#include "lesson/LessonWorld.h"
#include "model/service/BackendEvents.h"
#include "placement/BindPlacement.h"
#include "placement/TestLearner.h"
#include "placement/flow/FlowStartingLevelController.h"
#include "placement/lessons/FlowExerciseControllerSltV4.h"
#include "placement/lessons/NextTestLesson.h"
#include "placement/state/StartingLevelTestStateV2.h"
#include "session/AuthenticateUser.h"

namespace Tavro::UI {

/// Somebody who takes the sections of the starting-level test. Its dashboard is a text; its lessons have the
/// numbers of their course and their place in it, so 102 is the second of the first course.
class SectionWorld : public LessonWorld {
public:
    using LessonWorld::LessonWorld;

    /// To the test's dashboard. The section is the skill's number.
    void Enter(int section, int version = 8, Model::UserLevel level = Model::UserLevel::Basic) {
        container.Bind<TavroEventAnalytics>().One();
        BindPlacement(container);
        auto& scenes = Get<Scenes>();
        scenes.Register("StartingLevelSceneV2", [](Node& scene) { Build(scene).Text(Type::h1, "the test"); });
        scenes.Register("ExerciseSceneSltV4", [](Node& scene) {
            BuildExerciseScene<FlowExerciseControllerSltV4>(scene, Scene::ExerciseSceneSltV4);
        });
        device.http.otherwise = [=, usual = device.http.otherwise](auto& request) {
            if (!request.address.ends_with("/slt-dashboard")) return usual(request);
            return HttpResponse{.status = 200, .body = ToJson(Dashboard(section, version, level))};
        };
        SignInForTest(container, version);
        Get<AuthenticateUser>().TryAuthenticate({}, {}, {});
        if (!AdvanceUntil([this] { return Sees("the test"); })) throw std::runtime_error(Describe());
        Advance(1);
        Container::Scope making(container);
        session.emplace();
    }
    /// As the test's dashboard does.
    void StartLesson() {
        NextLesson next = NextTestLesson(Test());
        next.resetLesson = Test().ResetLesson();
        session->Start(next).Subscribe(
            life, [](auto&) {}, nullptr);
        Advance(0.3f);
        Get<SceneChanger>().LoadScene(Scene::ExerciseSceneSltV4);
        Advance(0.3f);
        Get<SceneChanger>().SwitchScene(Scene::ExerciseSceneSltV4, true);
        Advance(1.5f);
    }
    void TapAll(std::initializer_list<const char*> texts, float pause = 1) {
        for (auto* text : texts) {
            Tap(text);
            Advance(pause);
        }
    }

    StartingLevelTestStateV2& Test() { return Get<StartingLevelTestStateV2>(); }
    ExerciseScene& Lessons() {
        return *Get<Scenes>().Find("ExerciseSceneSltV4")->GetInChildren<ExerciseScene>(true).at(0);
    }
    float Bar() { return Lessons().topBar->GetProgress(); }

    template<class Body>
    std::vector<Model::Ref<Body>> Sent(std::string_view path) {
        std::vector<Model::Ref<Body>> bodies;
        for (auto& request : device.http.Requests())
            if (request.address.ends_with(path)) bodies.push_back(Model::FromJson<Body>(*request.body));
        return bodies;
    }
    std::vector<int> StartedLessons() {
        std::vector<int> lessons;
        for (auto& start : Sent<Model::StartExerciseRequest>("/start-exercise"))
            lessons.push_back(start->lessonId);
        return lessons;
    }
    /// "SubsectionStart 101"
    std::vector<std::string> Events() {
        std::vector<std::string> events;
        for (auto& event : Sent<Model::SendEventRequest>("/send-event")) {
            int lesson = event->sltSubsectionStart      ? event->sltSubsectionStart->lessonId
                         : event->sltSubsectionFeedback ? event->sltSubsectionFeedback->lessonId
                         : event->sltSectionDone        ? event->sltSectionDone->lessonId
                                                        : 0;
            events.push_back(Name(event->eventType).substr(3) + " " + std::to_string(lesson));
        }
        return events;
    }

private:
    using PageType = Model::StartingLevelScreenType;
    struct Way {
        const char* text;
        int followUp;
        const char* action = nullptr;
    };
    static Model::Ref<Model::StartingLevelItem> Page(int id, PageType type, std::initializer_list<Way> ways) {
        auto page =
            Make(Model::StartingLevelItem{.id = id, .title = "page " + std::to_string(id), .type = type});
        for (auto& way : ways) {
            auto option = Make(Model::StartingLevelOption{.id = int(page->options.size()) + 1,
                                                          .description = way.text,
                                                          .followUpQuestion = way.followUp});
            if (way.action) option->specialAction = way.action;
            page->options.Add(option);
        }
        return page;
    }

    static Model::SLTDashboardResponse Dashboard(int section, int version, Model::UserLevel level) {
        auto dashboard = Make(Model::StartingLevelDashboard{.speakingLessonViewIds = {{61, 61, 61, 64}}});
        for (int i = 0; i < 7; ++i) {
            int afterLong = i == 4 && version > 4 ? 51 : 45; // writing has asked already
            dashboard->dashboardItems.Add(
                Make(Model::StartingLevelDashboardItem{.id = i,
                                                       .testCorrectId = 41,
                                                       .testIncorrectId = 42,
                                                       .testUpperBoundaryId = 43,
                                                       .testLowerBoundaryId = 43,
                                                       .testLongCorrectId = afterLong,
                                                       .testLongIncorrectId = afterLong}));
        }
        auto goal = Make(Model::Goal{.id = 90});
        for (int c = 1; c <= 12; ++c) {
            auto course = Make(Model::Course{.id = c});
            for (int l = 1; l <= 4; ++l)
                course->lessons.Add(Make(Model::Lesson{.lessonId = 100 * c + l, .lessonNumber = l}));
            goal->courses.Add(course);
        }
        auto thresholds = Make(Model::StartingLevelResultHandling{});
        for (auto* skill : {"Vocabulary", "Grammar", "Reading", "Writing", "Listening", "Speaking"})
            for (int index : {0, 1, 2})
                thresholds->StartingLevelResultTresholds.Add(Make(Model::StartingLevelResultThreshold{
                    .skill = skill, .treshold = Model::Decimal::From(0.7).value_or(0), .testIndex = index}));
        return {
            .startingLevelState = Make(Model::StartingLevelState{
                .version = std::to_string(version), .step = section, .viewId = -1, .initialLevel = level}),
            .startingLevelDashboard = dashboard,
            .startingLevelItems = {{
                Page(41, PageType::LevelQuestion, {{"I knew that", 999}, {"I was lucky", 999}}),
                Page(42, PageType::LevelQuestion, {{"It was hard", 999}, {"It was easy", 999}}),
                Page(43, PageType::InfoPrimary, {{"One more", 999}}),
                Page(45, PageType::LevelQuestion, {{"It suits me", 51}, {"Too much", 51}}),
                Page(51, PageType::InfoPrimary, {{"Go on", 0, "increaseStep"}}),
                Page(61, PageType::InfoPrimary, {{"Speak on", 999, "toShortTest"}}),
                Page(64, PageType::LevelQuestion, {{"It went well", 65}, {"I was nervous", 65}}),
                Page(65, PageType::InfoPrimary, {{"The last one", 999, "toLongTest"}}),
                Page(84, PageType::InfoOption,
                     {{"It was fine", 999, "nlpWasOkDifficult"},
                      {"It was too much", 999, "nlpWasTooDifficult"}}),
            }},
            .startingLevelGoal = goal,
            .startingLevelResultHandling = thresholds};
    }

    Lifetime life;
    std::optional<LessonSession> session;
};

} // namespace Tavro::UI
