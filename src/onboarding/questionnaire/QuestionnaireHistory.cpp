/*
 * Keeps the answers as JSON in the user preferences and decides which history counts when the
 * backend sends its own. Store writes the user as a text within the JSON and Load turns it back.
 * Merge compares the last page visited on either side; the local history stays if it is past page
 * 0 and at least as far.
 */
#include "onboarding/questionnaire/QuestionnaireHistory.h"

#include "core/analytics/TavroAnalytics.h"
#include "model/record/JsonSerde.h"
#include "model/service/User.h"
#include "session/state/LoginState.h"

namespace Tavro {

using namespace Model;

// ---- On the device

/// The backend stores the user as a text within the text, and so does this device. Both forms are read.
static Any ReadUser(const Any& stored) {
    // A broken user costs only the user: the empty value goes back to Load, which still returns
    // the other answers.
    try {
        return stored.As<User>();
    } catch (const std::exception& error) {
        LogFactory::Create<QuestionnaireHistory>().Warning("The stored user can't be read: {problem}",
                                                           error.what());
        return {};
    }
}

std::optional<QuestionnaireState> QuestionnaireHistory::Load() const {
    std::string stored = userPreferences->questionnaireHistory.Get();
    if (stored.empty()) return {};
    try {
        QuestionnaireState state = *JsonSerde::FromJson<QuestionnaireState>(stored);
        state.user = ReadUser(state.user);
        return state;
    } catch (const std::exception& error) {
        log.Warning("The stored answers can't be read: {problem}", error.what());
        return {};
    }
}

void QuestionnaireHistory::Store(const QuestionnaireState& state) {
    QuestionnaireState stored = state;
    if (stored.user) stored.user = Any::FromText(JsonSerde::ToJson(stored.user.As<User>()));
    userPreferences->questionnaireHistory.Set(JsonSerde::ToJson(Make(stored)));
}

// ---- On both sides

/// 0 for a history without a page, −1 for none.
static int LastPage(const QuestionnaireState* state) {
    if (!state || !state->visitedQuestionIds) return -1;
    return state->visitedQuestionIds.empty() ? 0 : state->visitedQuestionIds->back();
}

void QuestionnaireHistory::Merge(const Ref<QuestionnaireState>& fetched) {
    auto stored = Load();
    int here = LastPage(stored ? &*stored : nullptr);
    int there = LastPage(fetched.Get());
    bool hasAnswers = here > 0;
    // The learner counts as having completed, yet the backend knows page 1 at most. This is only
    // reported; the choice below stays the same.
    if (hasAnswers && there <= 1 && loginState->QuestionnaireCompleted())
        tavroAnalytics->TrackQuestionnaireStateMismatch();
    // A tie goes to the device: 5 here and 5 there keeps the local answers, 5 and 7 takes the
    // fetched ones.
    if (hasAnswers && here >= there) return log.Warning("Use local history");
    log.Warning("Use fetched history");
    // Without a fetched history the entry is emptied, which Load reads as no answers.
    userPreferences->questionnaireHistory.Set(fetched ? JsonSerde::ToJson(fetched) : "");
}

} // namespace Tavro
