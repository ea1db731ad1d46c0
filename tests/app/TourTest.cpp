#include "app/tour/Tour.h"
#include "sandbox/Sandbox.h"

#include <gmock/gmock.h>

namespace Tavro {
namespace {

TEST(Tour, LeadsFromTheFirstScreenThroughALessonToTheDashboardThatCountsIt) {
    Sandbox sandbox;
    Tour tour(sandbox.Address(), "shots/tour");
    auto learner = sandbox.LearnerNamed("lucia");
    ASSERT_NO_THROW(tour.Take(learner.email, learner.password));

    std::vector<std::string> names;
    for (auto& picture : tour.Pictures())
        names.push_back(picture.stem().string().substr(3));
    EXPECT_THAT(names, testing::IsSupersetOf({"get-started", "login", "splash", "lesson-end"}));
    EXPECT_EQ(names.back(), "dashboard");
}

} // namespace
} // namespace Tavro
