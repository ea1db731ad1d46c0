#include "dashboard/classic/CourseViewDashboard.h"

#include "core/localisation/LocalizationContext.h"
#include "core/settings/BuildSettings.h"
#include "dashboard/classic/ProgressionWorm.h"
#include "dashboard/shared/CardLook.h"
#include "engine/draw/Group.h"
#include "engine/draw/Shape.h"
#include "engine/text/Label.h"
#include "media/pictures/ImageUrlResolver.h"
#include "ui/UIExtensions.h"
#include "ui/controls/ButtonNoLinkedGraphic.h"
#include "ui/controls/ButtonText.h"
#include "ui/controls/EventLongPress.h"
#include "ui/overlays/PopupButtonList.h"
#include "ui/screens/TavroEventSystem.h"
#include "ui/widgets/ImageContainerFetched.h"

namespace Tavro::UI {

void CourseViewDashboard::OnCreated() {
    View::OnCreated();
    courseViewButton = node.Add<ButtonNoLinkedGraphic>(false);
    courseViewButton->SetData({.onPointerClicked = [this] { OnClickCourse(); }});
    longPress = node.Add<EventLongPress>();
    longPress->SetData({.onLongPress = [this] { OnClickCourseHack(); }});
}

// ---- What it shows

void CourseViewDashboard::SetData(Data next) {
    data = std::move(next);
    auto& course = *data.course;
    state = CourseCardState(course, buildSettings->isDebugMode);

    for (auto& label : {courseName, secondaryCourseName})
        label->SetPlainText(course.name.OrEmpty());
    courseDescription->SetPlainText(course.description.OrEmpty());
    if (auto url = imageUrlResolver->UrlForImage(course.background); !url.empty())
        imageContainerFetched->LoadFromUrl(url);

    state.progress.ShowIn(*lessonProgress);
    state.lessonsDone.ShowIn(*secondaryLessonProgress);
    state.lessonName.ShowIn(*secondaryLessonName);
    secondaryLessonProgress->node.SetActive(!state.completed);
    courseCompletedTickmark->SetActive(state.completed);

    startYourLesson->node.Parent()->SetActive(state.showsStart);
    startYourLesson->SetData({.onPointerClicked = [this] { StartLesson(); }});
    state.button.ShowIn(startYourLesson->TextLabel());
}

// ---- Taps

void CourseViewDashboard::OnClickCourse() {
    audioEffectController->PlayClick(true);
    if (auto callback = data.onExpandCollapse) callback(data.course->id);
    startYourLesson->SetInteractable(true);
}

void CourseViewDashboard::StartLesson() {
    tavroEventSystem->BlockWhileLeaving();
    if (auto callback = data.onStartCourse) callback();
}

void CourseViewDashboard::OnClickCourseHack() {
    if (popupButtonList) return;
    auto& popup = factory->Create(node);
    popupButtonList = popup;
    auto remove = [shown = popupButtonList] {
        if (shown) shown->node.Destroy();
    };
    std::vector<PopupButtonList::ButtonElement> options;
    for (auto& lesson : data.course->lessons) {
        int index = int(options.size());
        options.push_back({std::to_string(index + 1) + "(" + std::to_string(lesson->lessonId) + ")",
                           [start = data.onLongPress, remove, index] {
                               if (start) start(index);
                               remove();
                           }});
    }
    popup.SetData({.text = localizationContext->GetString("Select lesson"),
                   .onOptions = std::move(options),
                   .showDimmer = true,
                   .onClose = [shown = popupButtonList] { shown->Hide(); },
                   .onFadedOut = remove});
    popup.Show();
}

// ---- Opening and closing

void CourseViewDashboard::Expand(bool open) {
    if (!expanded && !open) return;
    log.Debug("Expand {0} {1}", open, data.course->id);
    courseViewButton->SetInteractable(false);
    float duration = animationParams->dashboardExpandCollapseDuration;
    Sequence all = Fade(open, duration);
    if (open)
        Unfold(all, duration);
    else
        Fold(all, duration);
    expanded = open; // last: an open card takes the height of its texts at once
    all.OnComplete([this] {
        detailGroup->node.SetActive(expanded);
        detailGroup->blocksTouches = expanded;
        courseViewButton->SetInteractable(true);
    });
    Change(movement, all);
}

Sequence CourseViewDashboard::Fade(bool open, float duration) {
    Sequence all;
    all.Insert(0, DOFade(*badgeGroup, open ? 0 : 1, duration));
    all.Insert(0, DOFade(*gradient, open ? 0 : 1, duration));
    all.Insert(0, DOMoveY(imageContainerFetched->node, open ? 0 : CardLook::pictureUp, duration));
    all.Insert(0, DOHeight(*maskRect, open ? CardLook::pictureHeight : CardLook::size.y, duration));
    return all;
}

void CourseViewDashboard::Unfold(Sequence& all, float duration) {
    detailGroup->node.SetActive(true);
    progressionWorm->SetData(
        {.lessonCount = state.lessons, .completedLessonCount = state.done, .onLongPress = data.onLongPress});
    mask->SetRounding(Corners::Top(Radius::card));
    plate->SetStyle(Plate::activeCard);
    all.Insert(0, DOHeight(node, OpenHeight(), duration));
    all.Insert(0, DOFade(*detailGroup, 1, duration));
}

void CourseViewDashboard::Fold(Sequence& all, float duration) {
    all.Insert(0, DOHeight(node, CardLook::size.y, duration));
    all.Insert(0, DOFade(*detailGroup, 0, duration).Ease(Easing::OutExpo));
    all.CallAt(duration / 2, [this] {
        mask->SetRounding(Corners::All(Radius::card));
        plate->SetStyle(Plate::card);
    });
}

float CourseViewDashboard::OpenHeight() {
    detailGroup->node.RebuildLayout();
    return -detailGroup->node.rect.OffsetMin().y + Space::cardMargin;
}

/// Another language needs another height.
void CourseViewDashboard::FitTexts() {
    if (expanded && !movement->Running()) node.rect.SetHeight(OpenHeight());
}

} // namespace Tavro::UI
