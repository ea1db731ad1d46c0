#pragma once

#include "core/log/Logger.h"
#include "core/preferences/UserPreferences.h"
#include "engine/inject/Inject.h"
#include "model/service/Questionnaire.h"

#include <optional>

namespace Tavro {

class LoginState;
class TavroAnalytics;

/// The answers so far, kept on the device from page to page.
class QuestionnaireHistory {
public:
    /// Nothing when there are none, or they can't be read.
    std::optional<Model::QuestionnaireState> Load() const;
    void Store(const Model::QuestionnaireState& state);
    /// Takes the backend's answers where they go further. Pages are numbered along the way.
    void Merge(const Model::Ref<Model::QuestionnaireState>& fetched);

private:
    static constexpr Logger log = LogFactory::Create<QuestionnaireHistory>();

    Engine::Inject<UserPreferences> userPreferences;
    Engine::Inject<LoginState> loginState;
    Engine::Inject<TavroAnalytics> tavroAnalytics;
};

} // namespace Tavro
