/*
 * Sends the tour, which walks through the app and takes pictures, to a sandbox and checks which
 * pictures it brings back or why it stopped. LearnersTour ties a sandbox, one of its learners and
 * a tour together, and Kinds reduces the pictures to comparable names. The tour reports trouble by
 * throwing, so its steps are wrapped in ASSERT_NO_THROW except where the failure itself is
 * examined.
 */
#include "app/tour/Tour.h"
#include "sandbox/Sandbox.h"

#include <gmock/gmock.h>

namespace Tavro {
namespace {

using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsSupersetOf;
using testing::Not;
using testing::SizeIs;

/// The tour of a learner who has an account.
struct LearnersTour {
    // Relies on the order of the members: the sandbox must exist before it is asked for a learner
    // and an address. Each test passes its own folder, which keeps the pictures apart.
    LearnersTour(const std::string& learnerKey, const std::string& folder)
        : learner(sandbox.LearnerNamed(learnerKey)), tour(sandbox.Address(), "shots/" + folder) {}

    void PlayLesson() {
        tour.LogIn(learner.email, learner.password);
        tour.PlayLesson();
    }

    Sandbox sandbox;
    Sandbox::Learner learner;
    Tour tour;
};

/// Of the pictures, without their numbers.
std::vector<std::string> Kinds(const Tour& tour) {
    std::vector<std::string> kinds;
    // Cuts the first three characters off the file name without its extension, so that a name like
    // "07-login" gives "login". A name shorter than that would make substr throw.
    for (auto& picture : tour.Pictures())
        kinds.push_back(picture.stem().string().substr(3));
    return kinds;
}

TEST(Tour, LeadsANewcomerThroughTheFirstWeekAndSomebodyElseToTheirCourses) {
    Sandbox sandbox;
    Tour tour(sandbox.Address(), "shots/newcomer");
    // The steps build on each other on the same phone, so the first one that throws ends the test.
    ASSERT_NO_THROW(tour.SignUp());
    ASSERT_NO_THROW(tour.TakeTest());
    ASSERT_NO_THROW(tour.PlayFirstWeek());
    ASSERT_NO_THROW(tour.LookIntoMenu());
    auto lucia = sandbox.LearnerNamed("lucia");
    ASSERT_NO_THROW(tour.LogIn(lucia.email, lucia.password));
    // Asks only that these kinds occur; their order and further pictures don't matter.
    EXPECT_THAT(Kinds(tour),
                IsSupersetOf({"get-started", "question", "level-test", "nlp-writing", "lesson-skill-based",
                              "lesson-skill-based-end", "first-week", "finished-first-week", "programme",
                              "reminder-settings", "login", "courses"}));
}

TEST(Tour, SaysInPlainWordsWhatEndedIt) {
    LearnersTour lucia("lucia", "ended");
    lucia.sandbox.Next("/exercise", {.status = 500, .times = 9});
    // Stays empty if nothing is thrown, and then the first check fails.
    std::string reason;
    try {
        lucia.PlayLesson();
    } catch (const std::exception& error) {
        reason = error.what();
    }
    EXPECT_THAT(reason, HasSubstr("The log has an error"));
    // No markup from the log may get into the message.
    EXPECT_THAT(reason, Not(HasSubstr("<")));
}

TEST(Tour, ALearnersFirstLessonEndsWithAQuestionThatIsAnsweredOnce) {
    LearnersTour sofia("sofia", "first-lesson");
    ASSERT_NO_THROW(sofia.PlayLesson());
    auto answers = sofia.sandbox.Requests("/difficulty-lesson");
    ASSERT_THAT(answers, SizeIs(1));
    EXPECT_THAT(answers[0].body, HasSubstr("\"difficulty\":3"));
}

/// A learner whose next lesson has modes that the others' haven't.
struct Lesson {
    // Serves as folder and as name of the test case, so it has to be unique and made of letters
    // and digits only.
    const char* name;
    const char* learner;
    std::vector<std::string> kinds; ///< from the dashboard on
};
struct TourOfLesson : testing::TestWithParam<Lesson> {};

TEST_P(TourOfLesson, LeadsThroughItToTheDashboardThatCountsIt) {
    LearnersTour learner(GetParam().learner, GetParam().name);
    // Each list of kinds in the cases counts on this with its "rating", so it has to be stored
    // before the lesson is played.
    learner.tour.phone.device.store.Set("KeyShowRatingScreen", 4); // asks how they like the app
    ASSERT_NO_THROW(learner.PlayLesson());
    // These two come first for everyone, so the cases leave them out. The comparison is exact: one
    // picture more, one less or a changed order fails.
    std::vector<std::string> kinds{"get-started", "login"};
    std::ranges::copy(GetParam().kinds, std::back_inserter(kinds));
    EXPECT_EQ(Kinds(learner.tour), kinds);
}

// The learners of the last two cases start from "programme" instead of "courses" and play a
// "lesson-pd".
INSTANTIATE_TEST_SUITE_P(
    , TourOfLesson,
    testing::Values(Lesson{"Courses",
                           "lucia",
                           {"courses", "lesson", "popover-first-time", "intro", "main", "easy", "listening",
                            "lesson-end", "rating"}},
                    Lesson{"RecordingsAndTexts",
                           "valeria",
                           {"courses", "lesson", "intro", "reading-comprehension", "listening-comprehension",
                            "main", "nlp-writing", "popover-first-time", "listening", "course-completion",
                            "rating"}},
                    Lesson{"SpeakingAndTalks",
                           "camila",
                           {"courses", "lesson", "intro", "speaking", "reaction", "pronunciation",
                            "conversation", "popover-grammar-tip", "lesson-mastery", "lesson-end", "rating"}},
                    Lesson{"Roleplay",
                           "rosa",
                           {"courses", "lesson", "popover-first-time", "intro", "recited-conversation",
                            "react-by-speaking", "roleplay-bot", "lesson-end", "rating"}},
                    Lesson{"PracticeDay",
                           "lucia-day-17",
                           {"programme", "lesson-pd", "popover-first-time", "intro", "main", "easy",
                            "listening", "lesson-end-pd", "rating"}},
                    Lesson{"FinishedDay",
                           "v3-day",
                           {"programme", "lesson-pd", "popover-first-time", "intro", "listening",
                            "sentence-medium", "speaking", "lesson-end-pd", "rating", "finished-day"}}),
    [](auto& info) { return std::string(info.param.name); });

} // namespace
} // namespace Tavro
