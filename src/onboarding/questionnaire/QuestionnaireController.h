#pragma once

#include "core/log/Logger.h"
#include "engine/device/Clock.h"
#include "engine/device/Platform.h"
#include "engine/inject/Inject.h"
#include "model/service/Levels.h"
#include "model/service/Questionnaire.h"

#include <vector>

namespace Tavro {

class ConfigState;
class LocalizationContext;
class LoginState;

/// Walks the questionnaire, a graph of pages that the backend sends. It knows the page that is shown, the
/// answers and the way back, and has no screen of its own.
///
/// An answer that leads nowhere throws and changes nothing.
class QuestionnaireController {
public:
    using Question = Model::Ref<Model::QuestionnaireQuestion>;
    using Option = Model::Ref<Model::QuestionnaireOption>;

    /// Without any answer. Then comes one of the two below.
    void Load(Model::Ref<Model::Questionnaire> next);
    bool IsLoaded() const { return questionnaire != nullptr; }
    void SetInitialQuestion();
    /// Goes on where these answers end, as far as this questionnaire and this learner know the pages.
    void SetHistory(const Model::QuestionnaireState& history);

    const Model::Questionnaire& GetQuestionnaire() const { return *questionnaire; }
    const Model::Ref<Model::QuestionnaireState>& QuestionnaireState() const { return state; }
    /// Null without such a page.
    Question GetQuestion(int id) const;
    Question GetCurrentQuestion() const { return GetQuestion(currentQuestion); }
    Option GetOption(int questionId, int optionId) const;

    void AnswerQuestion(int questionId, int optionId);
    /// A plan was chosen, which says itself where it leads.
    void AnswerQuestion(int questionId, int optionId, int followUpId);
    void Back();
    void QuestionShowed(int id);
    void SetDaySelection(const std::vector<int>& days) { state->days = days; }

    bool ShouldCloseQuestionnaire() const { return currentQuestion == closed; }
    bool IsFirstInQuestionnaire() const;
    /// From 0 to 1. Pages are numbered along the way.
    float Progress() const;
    /// Whether a content, paragraph or option is for this learner.
    bool CheckRequirements(const Model::Ref<Model::QuestionnaireRequirement>& requirement) const;

    // ---- What was answered. Beginner without an answer.
    Model::UserLevel GetInitialUserLevel() const { return LevelOf(GetInitialLevel()); }
    Model::UserLevel GetTargetUserLevel() const { return LevelOf(GetTargetLevel()); }
    std::string GetInitialLevel() const { return LevelText(&Model::QuestionnaireOptionMeta::initialLevel); }
    std::string GetTargetLevel() const { return LevelText(&Model::QuestionnaireOptionMeta::targetLevel); }

private:
    static constexpr int closed = -1;
    static constexpr Logger log = LogFactory::Create<QuestionnaireController>();

    void Clear();
    /// Throws where there is none.
    Question Require(int id) const;
    Model::Ref<Model::QuestionnaireContents> PlansOn(const Model::QuestionnaireQuestion& question) const;
    void Record(int questionId, const Option& option);
    void LeaveFor(const std::vector<int>& way);

    // ---- Where an answer leads
    int NextAfter(const Model::QuestionnaireQuestion& question,
                  const Model::QuestionnaireOption& option) const;
    int AfterFollowUps(const Model::QuestionnaireQuestion& question, int next) const;
    int AfterLevelQuestion(const Model::QuestionnaireQuestion& question,
                           const Model::QuestionnaireOption& option, int next) const;
    bool Applies(const Model::QuestionnaireFollowUpRule& rule) const;
    int LastLevelQuestionVisited() const;
    int CountLevelAnswers(Model::QuestionnaireOptionType type) const;
    /// From this page to the first that the learner has to see: who is signed in passes over the pages that
    /// make an account.
    std::vector<int> SkipSignupFieldsIfNeeded(int id) const;
    bool IsPassedOver(const Model::QuestionnaireQuestion& question) const;

    int PreviousQuestion() const;
    void RemoveLastStep();
    bool Holds(const Model::QuestionnaireRequirementRule& rule) const;
    bool WasVisited(int id) const;
    bool WasChosen(int questionId, int optionId) const;

    std::string LevelText(Model::Text Model::QuestionnaireOptionMeta::*text) const;
    Model::UserLevel LevelOf(const std::string& text) const;

    Engine::Inject<LocalizationContext> localizationContext;
    Engine::Inject<ConfigState> configState;
    Engine::Inject<LoginState> loginState;
    Engine::Inject<Engine::Platform> platform;
    Engine::Inject<Engine::Clock> clock;

    Model::Ref<Model::Questionnaire> questionnaire;
    Model::Ref<Model::QuestionnaireState> state;
    int currentQuestion = 0;
    std::vector<int> backStack; ///< each page once
};

} // namespace Tavro
