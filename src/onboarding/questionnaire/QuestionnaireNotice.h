#pragma once

#include "onboarding/questionnaire/FlowQuestionnaireController.h"

namespace Tavro::UI {

/// Says that there is no questionnaire yet.
class ScreenQuestionnaireNotice : public Screen {
public:
    ScreenQuestionnaireNotice() { screenGroup = ScreenGroup::Questionnaire; }

private:
    void Look(Build b) override;
};

/// Stands in for the questionnaire until that is built.
class QuestionnaireNotice : public Component, public FlowQuestionnaireController {
public:
    void SetData(Data next) override { data = std::move(next); }
    void StartQuestionnaire(bool loadHistory) override;
    void ClearSignupInfo() override {}
    void UpdateFeatures(const Data& next) override { data = next; }
    void MoveBackInQuestionnaire() override {}
    bool IsFirstInQuestionnaire() const override { return true; }

private:
    Data data;
    Handle<ScreenQuestionnaireNotice> page;
};

} // namespace Tavro::UI
