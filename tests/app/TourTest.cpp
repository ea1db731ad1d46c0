#include "app/tour/Tour.h"
#include "sandbox/Sandbox.h"

#include <gmock/gmock.h>

namespace Tavro {
namespace {

using testing::ElementsAre;
using testing::HasSubstr;
using testing::Not;
using testing::SizeIs;

/// Of the pictures, without their numbers.
std::vector<std::string> Screens(const Tour& tour) {
    std::vector<std::string> names;
    for (auto& picture : tour.Pictures())
        names.push_back(picture.stem().string().substr(3));
    return names;
}

TEST(Tour, LeadsFromTheFirstScreenThroughALessonToTheDashboardThatCountsIt) {
    Sandbox sandbox;
    Tour tour(sandbox.Address(), "shots/tour");
    tour.AskForStars();
    auto learner = sandbox.LearnerNamed("lucia");
    ASSERT_NO_THROW(tour.Take(learner.email, learner.password));
    EXPECT_THAT(Screens(tour),
                ElementsAre("get-started", "login", "dashboard", "splash", "exercise-easy", "intro",
                            "exercise-main-v2", "lesson", "exercise-easy", "intro", "exercise-listening",
                            "exercise-main-v2", "exercise-listening", "lesson-end", "rating", "dashboard"));
}

TEST(Tour, SaysInPlainWordsWhatEndedIt) {
    Sandbox sandbox;
    sandbox.Next("/exercise", {.status = 500, .times = 9});
    Tour tour(sandbox.Address(), "shots/ended");
    auto learner = sandbox.LearnerNamed("lucia");
    std::string reason;
    try {
        tour.Take(learner.email, learner.password);
    } catch (const std::exception& error) {
        reason = error.what();
    }
    EXPECT_THAT(reason, HasSubstr("The log has an error"));
    EXPECT_THAT(reason, Not(HasSubstr("<")));
}

TEST(Tour, ALearnersFirstLessonEndsWithAQuestionThatIsAnsweredOnce) {
    Sandbox sandbox;
    Tour tour(sandbox.Address(), "shots/first-lesson");
    auto learner = sandbox.LearnerNamed("sofia");
    ASSERT_NO_THROW(tour.Take(learner.email, learner.password));
    auto answers = sandbox.Requests("/difficulty-lesson");
    ASSERT_THAT(answers, SizeIs(1));
    EXPECT_THAT(answers[0].body, HasSubstr("\"difficulty\":3"));
}

/// A learner whose next lesson has modes that the others' haven't.
struct Lesson {
    const char* name;
    const char* learner;
    std::vector<std::string> screens;
};
struct TourOfLesson : testing::TestWithParam<Lesson> {};

TEST_P(TourOfLesson, LeadsThroughItToTheDashboard) {
    Sandbox sandbox;
    Tour tour(sandbox.Address(), std::string("shots/") + GetParam().name);
    auto learner = sandbox.LearnerNamed(GetParam().learner);
    ASSERT_NO_THROW(tour.Take(learner.email, learner.password));
    EXPECT_EQ(Screens(tour), GetParam().screens);
}

INSTANTIATE_TEST_SUITE_P(
    , TourOfLesson,
    testing::Values(Lesson{"RecordingsAndTexts",
                           "valeria",
                           {"get-started", "login", "dashboard", "splash", "intro",
                            "exercise-reading-comprehension", "intro", "exercise-listening-comprehension",
                            "intro", "exercise-main-v2", "exercise-nlp-writing", "exercise-easy", "intro",
                            "exercise-listening", "exercise-reading-comprehension",
                            "exercise-listening-comprehension", "course-completion", "dashboard"}},
                    Lesson{"SpeakingAndTalks",
                           "camila",
                           {"get-started", "login", "dashboard", "splash", "intro", "exercise-speaking",
                            "intro", "lesson", "exercise-reaction", "intro", "exercise-pronunciation-v2",
                            "intro", "exercise-conversation", "exercise-interactive-tip", "lesson-mastery",
                            "lesson-end", "dashboard"}},
                    Lesson{"Roleplay",
                           "rosa",
                           {"get-started", "login", "dashboard", "splash", "exercise-easy", "intro",
                            "exercise-recited-conversation", "intro", "exercise-react-by-speaking",
                            "exercise-roleplay-bot", "exercise-roleplay-bot", // skipped, so it comes again
                            "lesson-end", "dashboard"}},
                    Lesson{"PracticeDay",
                           "lucia-day-17",
                           {"get-started", "login", "dashboard", "splash", "exercise-easy", "intro",
                            "exercise-main-v2", "lesson-pd", "exercise-easy", "intro", "exercise-listening",
                            "exercise-main-v2", "exercise-listening", "lesson-end-pd", "dashboard"}},
                    Lesson{"FinishedDay",
                           "v3-day",
                           {"get-started", "login", "dashboard", "splash", "exercise-easy", "intro",
                            "exercise-listening", "intro", "exercise-sentence-medium", "intro",
                            "exercise-speaking", "lesson-end-pd", "dashboard"}}),
    [](auto& info) { return std::string(info.param.name); });

} // namespace
} // namespace Tavro
