#pragma once

#include "core/preferences/UserPreferences.h"
#include "engine/inject/Inject.h"
#include "model/service/Questionnaire.h"

#include <optional>

namespace Tavro {

/// Which answers count, given the last page of each side: those on this device, unless the backend knows
/// more. Without a page, a side has no answers.
bool KeepsLocalHistory(std::optional<int> lastHere, std::optional<int> lastThere);

/// The answers so far, kept on the device from page to page.
class QuestionnaireHistory {
public:
    /// Nothing when there are none, or they can't be read.
    std::optional<Model::QuestionnaireState> Load() const;
    void Store(const Model::QuestionnaireState& state);
    /// Takes the backend's answers where they go further. True when it did.
    bool Merge(const Model::Ref<Model::QuestionnaireState>& fetched);

private:
    Engine::Inject<UserPreferences> userPreferences;
};

} // namespace Tavro
