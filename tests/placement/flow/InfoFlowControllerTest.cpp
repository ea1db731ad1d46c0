#include "dashboard/shared/InfoFlow.h"
#include "model/service/WeekOneDashboard.h"
#include "placement/flow/FlowWorld.h"
#include "session/state/PersonalizedDashboardState.h"

namespace Tavro::UI {
namespace {

using PageOfWeek = Model::InfoFlowItemType;

/// The learner is about to see this page, which a card of the week opens.
void GiveWeek(FlowWorld& world, const Model::Ref<Model::InfoFlowItem>& page, int postFlowId = 0) {
    auto pages = Make(Model::WeekOneDashboardItem{.step = 1,
                                                  .itemType = Model::WeekOneDashboardItemItemType::InfoFlow,
                                                  .infoFlow = Make(Model::InfoFlowDashboardItem{})});
    auto day = Make(Model::WeekOneDashboardItemGroup{.items = {pages}});
    auto dashboard = Make(Model::WeekOneDashboard{.itemGroups = {day}});
    dashboard->postFlowId = postFlowId;
    world.Get<PersonalizedDashboardState>().SetResponse(Make(Model::WeekOnePersonalizedDashboardResponse{
        .weekOneDashboard =
            Make(Model::WeekOneDashboardResponse{.state = Make(Model::WeekOneState{.step = 1}),
                                                 .dashboard = dashboard,
                                                 .infoFlowItems = {{page}}})}));
}

TEST(InfoFlowController, EndsWithTheOptionThatSaysSo) {
    struct Case {
        PageOfWeek type;
        const char* action;
        int followUp;
        int step;
        bool isShown = true;
    };
    for (auto [type, action, followUp, step, isShown] : {
             Case{PageOfWeek::InfoPrimary, "endInfoFlow", 20, 2},
             Case{PageOfWeek::InfoOption, "then:endInfoFlow", 999, 2},
             Case{PageOfWeek::ImagePrimary, "EndInfoFlow", 999, 1},
             Case{PageOfWeek::IconPrimary, nullptr, 999, 1},
             Case{PageOfWeek::LevelQuestion, "endInfoFlow", 999, 1, false}, // these need the test
             Case{PageOfWeek::Reminder, "endInfoFlow", 999, 1, false},
         }) {
        auto option =
            Make(Model::InfoFlowItemOption{.id = 7, .description = "On", .followUpQuestion = followUp});
        if (action) option->specialAction = action;
        auto page = Make(Model::InfoFlowItem{.id = 20, .title = "Page", .options = {{option}}, .type = type});
        FlowWorld world(8, {});
        GiveWeek(world, page);
        auto& week = world.Get<PersonalizedDashboardState>();

        auto& flow = world.Get<InfoFlow>();
        flow.Start(20, {.onMoveBackToDashboard = world.Tell("back")});
        flow.AnimateIn();
        world.Advance(1);
        if (isShown) world.Tap("On");
        EXPECT_EQ(world.told, std::vector<std::string>{"back"}) << Name(type);
        EXPECT_EQ(week.WeekOneState()->step, step) << Name(type);
    }
}

TEST(InfoFlowController, CelebratesTheEndOfTheWeek) {
    for (bool endsWeek : {true, false}) {
        FlowWorld world(8, {});
        world.container.Bind<AudioEffectController, RecordedSounds>().One<RecordedSounds>();
        GiveWeek(world, Make(Model::InfoFlowItem{.id = 20, .title = "Done", .type = PageOfWeek::InfoPrimary}),
                 endsWeek ? 20 : 21);
        world.Get<InfoFlow>().Start(20, {});
        world.Advance(2);
        EXPECT_EQ(world.Sounds().Take().size(), endsWeek);
    }
}

} // namespace
} // namespace Tavro::UI
