/*
 * Exercises stored preferences and the tutorial tracker against the test device's store and clock.
 * The objects are built through the fixture's container, and values are checked both through their
 * own accessors and as raw entries in the store. Several tests depend on the order of calls, since
 * asking for the rating screen or marking a tutorial changes the next answer.
 */
#include "core/CoreFixture.h"
#include "core/preferences/TutorialTracker.h"
#include "core/preferences/UserPreferences.h"

using namespace Tavro;
using testing::ElementsAre;

struct Preferences : CoreTest {
    std::shared_ptr<UserPreferences> preferences = container.New<UserPreferences>();
};

TEST_F(Preferences, ANewInstallationHasItsOwnValues) {
    EXPECT_TRUE(preferences->audioEffects.Get());
    EXPECT_FALSE(preferences->pushEnabled.Get());
    EXPECT_EQ(preferences->autoPlayDashboardSkipTime.Get(), 5.f);
    EXPECT_EQ(preferences->jwtToken.Get(), "");
    EXPECT_EQ(preferences->sessionId.Get(), std::nullopt);

    auto id = preferences->DeviceId();
    EXPECT_THAT(id, testing::MatchesRegex("[0-9a-f]{8}(-[0-9a-f]{4}){3}-[0-9a-f]{12}"));
    // A second object returns the same id, so the id outlives the object that made it.
    EXPECT_EQ(container.New<UserPreferences>()->DeviceId(), id);
    EXPECT_NE(preferences->CreateSessionId(), id);
}

TEST_F(Preferences, KeepWhatOtherVersionsOfTheAppCanRead) {
    preferences->audioEffects.Set(false);
    preferences->showAdditionSkipButton.Set(true);
    preferences->lastKnownEmail.Set("ana@example.org");
    // Booleans are stored as the integers 0 and 1. The keys are a contract with data already on
    // devices, and the second one is not spelled like its field.
    EXPECT_EQ(device.store.Int("KeyAudioEffects"), 0);
    EXPECT_EQ(device.store.Int("ShowAdditionalSkipButton"), 1);
    EXPECT_EQ(device.store.Text("LastKnownEmail"), "ana@example.org");

    // A stored 2 reads as false, so not every nonzero number counts as true.
    device.store.Set("KeyAudioEffects", 2);
    EXPECT_FALSE(preferences->audioEffects.Get());
    // Setting no value removes the entry instead of storing a blank one.
    preferences->lastKnownEmail.Set(std::nullopt);
    EXPECT_FALSE(device.store.Has("LastKnownEmail"));
}

TEST_F(Preferences, TheRatingIsDueWithinFiveLessonsAndThenEveryFive) {
    // Counts the refusals before the first showing. The starting point may vary, so the test
    // accepts 0 to 4 and then checks the fixed rhythm of four refusals and a showing.
    int first = 0;
    while (!preferences->ShowRatingScreen())
        first++;
    EXPECT_LT(first, 5);
    std::vector<bool> next;
    for (int i = 0; i < 5; i++)
        next.push_back(preferences->ShowRatingScreen());
    EXPECT_THAT(next, ElementsAre(false, false, false, false, true));
}

TEST_F(Preferences, ExercisesArePutOffForAWhile) {
    auto now = [&] { return device.clock.Utc(); };
    EXPECT_FALSE(preferences->ShouldSkipSpeaking(now()));
    // Half a minute is 30 seconds, so advancing by 30 lands exactly on the limit, where the
    // exercise is due again. The combined speaking and listening skip is tracked apart and stays
    // off.
    preferences->SkipSpeakingForMinutes(0.5f);
    EXPECT_TRUE(preferences->ShouldSkipSpeaking(now()));
    EXPECT_FALSE(preferences->ShouldSkipSpeakingAndListening(now()));
    Advance(30);
    EXPECT_FALSE(preferences->ShouldSkipSpeaking(now()));
    preferences->SkipSpeakingForMinutes(15);
    // A negative length replaces the running 15 minutes with a time already past, which ends the
    // skip at once.
    preferences->SkipSpeakingForMinutes(-1);
    EXPECT_FALSE(preferences->ShouldSkipSpeaking(now()));
}

TEST_F(Preferences, ATutorialIsShownOnce) {
    auto tracker = container.New<TutorialTracker>();
    auto type = TutorialType::RoleplayBotWordHintsSwipeTutorial;
    EXPECT_TRUE(tracker->ShouldShowTutorial(type));
    // Answers and records in one step, so the second call is refused; the plain question above
    // changes nothing.
    EXPECT_TRUE(tracker->ShouldShowTutorialMarkAsShown(type));
    EXPECT_FALSE(tracker->ShouldShowTutorialMarkAsShown(type));
    EXPECT_EQ(device.store.Int("TutorialShown_RoleplayBotWordHintsSwipeTutorial"), 1);
    tracker->ClearTutorial(type);
    EXPECT_TRUE(tracker->ShouldShowTutorial(type));
}
