#include "dashboard/DashboardWorld.h"

namespace Tavro::UI {
namespace {

TEST(ClassicDashboard, Looks) {
    DashboardWorld world(5, 4, 7);
    for (auto& lesson : world.answer->goals[0]->courses[0]->lessons)
        if (lesson->lessonNumber < 4) lesson->status = Model::LessonStatus::Completed;
    world.Open();
    world.Shot("closed.png");
    world.Card(0).OnClickCourse();
    world.Advance(1.5f);
    world.Shot("open.png");
    world.Controller().node.FindChild("ScrollViewGoals")->Get<ScrollViewGoals>()->SetScrollPos(0);
    world.Advance(0.5f);
    std::cout << world.Shot("low.png");
}

} // namespace
} // namespace Tavro::UI
