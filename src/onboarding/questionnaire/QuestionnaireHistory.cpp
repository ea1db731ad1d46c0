#include "onboarding/questionnaire/QuestionnaireHistory.h"

#include "core/log/Logger.h"
#include "model/record/JsonSerde.h"
#include "model/service/User.h"

namespace Tavro {

using namespace Model;

static constexpr Logger log = LogFactory::Create<QuestionnaireHistory>();

bool KeepsLocalHistory(std::optional<int> lastHere, std::optional<int> lastThere) {
    return lastHere && *lastHere >= lastThere.value_or(-1);
}

static std::optional<int> LastPage(const QuestionnaireState& state) {
    auto& visited = state.visitedQuestionIds;
    return visited.empty() ? std::nullopt : std::optional(visited[visited.size() - 1]);
}

/// The user is stored as a text within the text. Both forms are read.
std::optional<QuestionnaireState> QuestionnaireHistory::Load() const {
    std::string stored = userPreferences->questionnaireHistory.Get();
    if (stored.empty()) return {};
    try {
        return *JsonSerde::FromJson<QuestionnaireState>(stored);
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

bool QuestionnaireHistory::Merge(const Ref<QuestionnaireState>& fetched) {
    auto here = Load();
    auto lastThere = fetched ? LastPage(*fetched) : std::nullopt;
    if (KeepsLocalHistory(here ? LastPage(*here) : std::nullopt, lastThere)) {
        log.Warning("Use local history");
        return false;
    }
    log.Warning("Use fetched history");
    userPreferences->questionnaireHistory.Set(fetched ? JsonSerde::ToJson(fetched) : "");
    return true;
}

} // namespace Tavro
