/*
 * Checks how the questionnaire's history is kept in the preferences and merged with the one from
 * the account. Merge() compares the stored JSON with the state it is given and leaves the side
 * that is further in the preferences, where Load() finds it again. The second test covers the user
 * inside the history, which may be written as an object or as a text that holds JSON.
 */
#include "onboarding/questionnaire/QuestionnaireHistory.h"
#include "model/record/JsonSerde.h"
#include "session/SessionWorld.h"

namespace Tavro {
namespace {

using namespace Model;

struct QuestionnaireHistoryTest : testing::Test {
    /// The last page, −1 without a history.
    int LastStored() const {
        // A history that can't be loaded and one without pages both give −1, so the cases below
        // don't tell them apart.
        auto state = history->Load();
        return state && !state->visitedQuestionIds.empty() ? state->visitedQuestionIds->back() : -1;
    }

    SessionWorld world;
    std::shared_ptr<QuestionnaireHistory> history = world.container.New<QuestionnaireHistory>();
};

TEST_F(QuestionnaireHistoryTest, TheSideThatIsFurtherCounts) {
    struct Case {
        const char* here;
        const char* there;
        int last;
        bool mismatch = false; ///< the account says that all was answered
    };
    const char* upTo12 = R"({"visitedQuestionIds":[1,2,12]})";
    // The last id decides, not the number of pages: [1,15] wins over [1,2,12] because 15 is beyond
    // 12. A mismatch is expected where pages are stored here and the account knows none or just
    // page 1. With [1,9] it is merely behind, and with nothing stored here there is nothing to
    // contradict. Text that isn't JSON, such as "<html>", counts as no history.
    for (auto& [here, there, last, mismatch] : {
             Case{upTo12, R"({"visitedQuestionIds":[1,9]})", 12},
             Case{upTo12, R"({"visitedQuestionIds":[12]})", 12},
             Case{upTo12, R"({"visitedQuestionIds":[1,15]})", 15},
             Case{upTo12, R"({"visitedQuestionIds":[1]})", 12, true},
             Case{upTo12, R"({"visitedQuestionIds":[]})", 12, true},
             Case{upTo12, "{}", 12, true},
             Case{upTo12, "", 12, true},
             Case{R"({"visitedQuestionIds":[]})", R"({"visitedQuestionIds":[1]})", 1},
             Case{"", R"({"visitedQuestionIds":[1,9]})", 9},
             Case{"<html>", R"({"visitedQuestionIds":[1,9]})", 9},
             Case{"<html>", "", -1},
             Case{"", R"({"visitedQuestionIds":[]})", -1},
         }) {
        for (bool isDone : {false, true}) {
            // Events pile up in the shared world, so each run starts from none.
            world.analytics.events.clear();
            if (isDone)
                world.SignIn();
            else
                world.Get<LoginState>().ClearLoginState();
            // Set after signing in or out, so that the merge starts from this case's text.
            world.Preferences().questionnaireHistory.Set(here);
            history->Merge(JsonSerde::FromJson<QuestionnaireState>(there));
            EXPECT_EQ(LastStored(), last) << here << there;
            // The count is compared with a bool: one event for a mismatch while signed in,
            // otherwise none.
            EXPECT_EQ(world.analytics.Count("tavro_questionnaire_state_mismatch"), isDone && mismatch)
                << here << there;
        }
    }
}

TEST_F(QuestionnaireHistoryTest, TheUserIsReadInEveryForm) {
    // The user is put into the JSON as it stands, so the caller decides whether it is an object, a
    // quoted text or a number. A number gives no user, yet the history around it still loads.
    auto email = [&](const std::string& user) {
        world.Preferences().questionnaireHistory.Set(R"({"visitedQuestionIds":[7],"user":)" + user + "}");
        auto known = history->Load().value().user.As<User>();
        return known ? known->email.OrEmpty() : "nobody";
    };
    EXPECT_EQ(email(R"({"email":"a@b.c"})"), "a@b.c");
    EXPECT_EQ(email(R"("{\"email\":\"a@b.c\"}")"), "a@b.c");
    EXPECT_EQ(email("7"), "nobody");

    // Storing writes the user in the quoted form, with its inner quotes escaped, and loading turns
    // that back into a user.
    history->Store({.visitedQuestionIds = {7}, .user = Make(User{.email = "d@e.f"})});
    EXPECT_THAT(world.Preferences().questionnaireHistory.Get(), testing::HasSubstr(R"("{\"email\":)"));
    EXPECT_EQ(history->Load()->user.As<User>()->email, "d@e.f");
}

} // namespace
} // namespace Tavro
