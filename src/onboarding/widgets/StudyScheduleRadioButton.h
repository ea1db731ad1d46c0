#pragma once

#include "model/service/QuestionnaireLeaves.h"
#include "onboarding/widgets/PageDelegates.h"
#include "ui/controls/ButtonBase.h"

namespace Engine {
class Group;
}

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
    void DoOnInteractableChanged(bool interactable) override;

    float Highlight() const { return highlight; }
    void SetHighlight(float share);

    Handle<Shape> card;
    Handle<Engine::Group> radioMark;
    Handle<Shape> line;
    Handle<Label> monthsText;
    Handle<Label> monthsTextSmall;
    Handle<Label> practiceDaysPerWeekText;
    Handle<Label> minutesPerSessionText;
    Data data;
    TweenSlot glide;
    float highlight = 0; ///< 1 in the colours of the chosen plan
};

} // namespace Tavro::UI
