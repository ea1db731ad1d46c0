#pragma once

#include "core/services/TavroEventAnalytics.h"
#include "core/settings/BuildSettings.h"
#include "engine/scene/Scenes.h"
#include "lesson/BindLesson.h"
#include "media/testing/MediaStage.h"
#include "model/record/Record.h"
#include "placement/BindPlacement.h"
#include "placement/TestLearner.h"
#include "placement/flow/FlowStartingLevelController.h"
#include "placement/state/StartingLevelTestStateV2.h"
#include "session/AuthenticateUser.h"
#include "session/SceneChanger.h"
#include "session/state/ExerciseState.h"
#include "ui/controls/ButtonText.h"

#include <gmock/gmock.h>

namespace Tavro::UI {

using PageType = Model::StartingLevelScreenType;

/// A page whose button has its number as text.
inline Model::Ref<Model::StartingLevelItem> Page(int id, PageType type, int followUp,
                                                 const char* action = nullptr) {
    auto option = Make(Model::StartingLevelOption{
        .id = 1, .description = "to " + std::to_string(followUp), .followUpQuestion = followUp});
    if (action) option->specialAction = action;
    return Make(Model::StartingLevelItem{
        .id = id, .title = "Page " + std::to_string(id), .options = {{option}}, .type = type});
}

/// A learner before the starting-level test. Its flow is scripted, its dashboard a button that counts taps.
class FlowWorld : public MediaStage {
public:
    using Pages = std::vector<Model::Ref<Model::StartingLevelItem>>;

    FlowWorld(int version, const Pages& pages) {
        container.Bind<TavroEventAnalytics>().One();
        BindLesson(container);
        BindPlacement(container);
        Get<BuildSettings>().restBaseUrl = "http://backend";
        for (auto& scene : TableOf(Scene{}))
            Get<Scenes>().Register(std::string(scene.name), [this](Node& node) {
                Build(node).Inset({}).Add<ButtonText>().SetData(
                    {.text = "below", .onPointerClicked = [this] { ++tapsBelow; }});
            });

        answer = Make(Model::SLTDashboardResponse{
            .startingLevelState = Make(Model::StartingLevelState{
                .version = std::to_string(version), .step = 1, .initialLevel = Model::UserLevel::Basic}),
            .startingLevelDashboard = Make(Model::StartingLevelDashboard{.introFlowId = 5})});
        for (int i = 0; i < 6; ++i)
            answer->startingLevelDashboard->dashboardItems.Add(
                Make(Model::StartingLevelDashboardItem{.id = i}));
        for (auto& page : pages)
            answer->startingLevelItems.Add(page);
        device.http.otherwise = [this](const HttpRequest& request) {
            if (request.address.ends_with("/slt-dashboard"))
                return HttpResponse{.status = 200, .body = ToJson(*answer)};
            if (request.address.ends_with(".png"))
                return HttpResponse{.status = 200, .body = PictureFile(375, 332)};
            return HttpResponse{.status = 200, .body = "{}"};
        };
        auto& lesson = Get<ExerciseState>();
        lesson.activeGoal.Set(Make(Model::Goal()));
        lesson.activeCourse.Set(Make(Model::Course()));
        lesson.activeLesson.Set(Make(Model::Lesson()));
        SignInForTest(container, version, "Ana [b]<3");
    }

    /// To the test's dashboard.
    void Enter() {
        Get<AuthenticateUser>().TryAuthenticate({}, {}, {});
        if (!AdvanceUntil([this] { return State().State() && Sees("below"); }))
            throw std::runtime_error("No dashboard:\n" + Describe());
        Advance(1);
    }
    /// As dashboards do.
    void Begin(int page) {
        Flow().SetData({.onMoveBackToDashboard = Tell("back"),
                        .onBackButton = Tell("back button"),
                        .onNextExercise = Tell("next lesson"),
                        .onNextExerciseAndAnimate = Tell("show next lesson")});
        Flow().Init(page);
        Flow().AnimateIn();
    }
    BoundAction<> Tell(std::string what) {
        return {Get<AuthenticateUser>(), [this, what] { told.push_back(what); }};
    }

    FlowStartingLevelController& Flow() { return Get<FlowStartingLevelController>(); }
    TopBarProgress& Bar() { return *Flow().Layer().topBar; }
    bool IsOpen() { return Flow().Layer().node.ActiveSelf(); }
    StartingLevelTestState& State() {
        if (Get<AuthenticateUser>().IsSLTv4Plus()) return Get<StartingLevelTestStateV2>();
        return Get<StartingLevelTestState>();
    }

    Model::Ref<Model::SLTDashboardResponse> answer;
    std::vector<std::string> told; ///< what the flow asked its owner for
    int tapsBelow = 0;
};

} // namespace Tavro::UI
