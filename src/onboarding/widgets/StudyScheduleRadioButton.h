#pragma once

#include "model/service/QuestionnaireLeaves.h"
#include "onboarding/widgets/PageDelegates.h"
#include "ui/controls/ButtonBase.h"

namespace Tavro::UI {

/// A plan: how many months, on how many days, for how long.
class StudyScheduleRadioButton : public ButtonBase {
public:
    struct Data {
        Model::Ref<Model::QuestionnaireStudySchedule> plan;
        ReplaceTags replaceTagsCallback;
        std::function<void()> onPointerClicked;
    };
    void SetData(Data next);
    /// The chosen one takes no touch.
    void SetSelected(bool selected);

private:
    void Look(Build b) override;
    void DoOnButtonDown() override;
    void DoOnButtonUp() override;
    void DoOnInteractableChanged(bool) override {}
    void ShowTexts();
    void ShowNumber(Label& label, int number, const Model::Text& unit);

    Handle<Shape> card;
    Handle<Node> radioRing;
    Handle<Node> radioMark;
    Handle<Shape> line;
    Handle<Label> monthsText;
    Handle<Label> monthsTextSmall;
    Handle<Label> practiceDaysPerWeekText;
    Handle<Label> minutesPerSessionText;
    Data data;
    bool isSelected = false;
};

} // namespace Tavro::UI
