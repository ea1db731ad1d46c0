#pragma once

#include "model/service/QuestionnaireLeaves.h"
#include "onboarding/widgets/PageDelegates.h"
#include "ui/View.h"

namespace Tavro::UI {

class StudyScheduleRadioButton;

/// Plans to choose one from.
class StudyScheduleRadioButtonGroup : public View {
public:
    struct Data {
        Model::List<Model::Ref<Model::QuestionnaireStudySchedule>> studySchedules;
        Model::Ref<Model::QuestionnaireStudySchedule> currentlySelectedSchedule; ///< may be missing
        ReplaceTags replaceTagsCallback;
    };
    void SetData(Data next);

    /// Told of each choice of the learner, who stays on the page.
    std::function<void()> onSelected;
    /// Null as long as there is none.
    Model::Ref<Model::QuestionnaireStudySchedule> Selected() const;

private:
    void Look(Build b) override;
    void Select(size_t index);

    Handle<Node> column;
    std::vector<Handle<StudyScheduleRadioButton>> radioButtons;
    std::optional<size_t> selected;
    Data data;
};

} // namespace Tavro::UI
