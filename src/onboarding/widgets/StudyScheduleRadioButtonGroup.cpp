#include "onboarding/widgets/StudyScheduleRadioButtonGroup.h"

#include "engine/layout/LinearGroup.h"
#include "onboarding/widgets/StudyScheduleRadioButton.h"

namespace Tavro::UI {

void StudyScheduleRadioButtonGroup::Look(Build b) {
    node.Add<VerticalGroup>(); // as high as its parts
    column = b.Column({.width = Space::cardWidth, .gap = Space::cards});
}

void StudyScheduleRadioButtonGroup::SetData(Data next) {
    data = std::move(next);
    if (data.studySchedules) std::erase(*data.studySchedules, nullptr);
    column->DestroyChildren();
    radioButtons.clear();
    selected.reset();
    for (size_t i = 0; i < data.studySchedules.size(); ++i) {
        auto& button = Build(*column).Add<StudyScheduleRadioButton>();
        button.SetData({.plan = data.studySchedules[i],
                        .replaceTagsCallback = data.replaceTagsCallback,
                        .onPointerClicked = [this, i] {
                            Select(i);
                            if (onSelected) onSelected();
                        }});
        radioButtons.push_back(button);
        if (data.studySchedules[i] == data.currentlySelectedSchedule) Select(i);
    }
}

void StudyScheduleRadioButtonGroup::Select(size_t index) {
    if (selected) radioButtons[*selected]->SetSelected(false);
    selected = index;
    radioButtons[index]->SetSelected(true);
}

Model::Ref<Model::QuestionnaireStudySchedule> StudyScheduleRadioButtonGroup::Selected() const {
    return selected ? data.studySchedules[*selected] : nullptr;
}

} // namespace Tavro::UI
