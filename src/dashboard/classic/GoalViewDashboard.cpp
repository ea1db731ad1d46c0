/*
 * Lays out the page of one goal: picture, name, description and progress, then a card for each
 * course. SetData fills the page and creates the cards, whose callbacks add the goal's and
 * course's ids before they call the owner. The list of views keeps the cards in the order of the
 * courses, and the lookups at the end search it in that order.
 */
#include "dashboard/classic/GoalViewDashboard.h"

#include "dashboard/shared/SheetUnderPicture.h"
#include "engine/layout/LinearGroup.h"
#include "engine/text/Label.h"
#include "media/pictures/ImageUrlResolver.h"
#include "model/content/ExerciseExtensions.h"
#include "ui/widgets/ImageContainerFetched.h"
#include "ui/widgets/Progress.h"

namespace Tavro::UI {

static constexpr float progressHeight = 6;

void GoalViewDashboard::Look(Build b) {
    node.Add<VerticalGroup>();
    auto [picture, sheet] = SheetUnderPicture(b);
    goalImage = picture;
    goalName = sheet.Text(Type::h1);
    goalDescription = sheet.Column({.padding = {0, 3, 0, 12}}).Text(Type::small.In(Colours::slate));
    progressBase = sheet.Sized(Space::cardWidth, progressHeight).Add<ProgressPrimaryHorizontal>();
    Build courses = sheet.Named("Courses").Column({.padding = Edges::Sides(0, 20), .gap = Space::cards});
    // Cards have the height that they grow to.
    courses.Target().Get<VerticalGroup>()->SetControl(false, false);
    coursesContainer = courses;
}

void GoalViewDashboard::SetData(Data next) {
    data = std::move(next);
    auto& goal = *data.goal;
    goalName->SetPlainText(goal.name.OrEmpty());
    goalDescription->SetPlainText(goal.description.OrEmpty());
    progressBase->SetProgress(Model::AsFloat(goal.progress));
    // An empty address starts no load and leaves the picture as it is.
    if (auto url = imageUrlResolver->UrlForImage(goal.background); !url.empty()) goalImage->LoadFromUrl(url);
    // Adds to the cards that are there and removes none, hence the single call that is allowed.
    for (auto& course : goal.courses)
        AddCourse(course);
}

void GoalViewDashboard::AddCourse(const Model::Ref<Model::Course>& course) {
    auto& view = dashboardCourseViewFactory->Create(*coursesContainer);
    views.emplace_back(course->id, view);
    // The ids are copied because the callbacks outlive the reference to the course.
    int goalId = data.goal->id, courseId = course->id;
    view.SetData({.course = course,
                  .onStartCourse = [=, this] { data.onStartCourse(goalId, courseId); },
                  .onExpandCollapse = data.onExpandCollapse,
                  .onLongPress = [=, this](int lesson) { data.onLongPress(goalId, courseId, lesson); }});
}

// ---- Cards

void GoalViewDashboard::ExpandCourse(int courseId) {
    // The named card is toggled, so a second call with the same id closes it again. The others are
    // closed whatever their state; an id without a card closes them all.
    for (auto& [id, view] : views) {
        if (id == courseId)
            view->ExpandCollapse();
        else
            view->Expand(false);
    }
}

// Gives the first card in course order that the test accepts, or null.
template<class Accept>
CourseViewDashboard* GoalViewDashboard::FirstView(Accept accept) const {
    for (auto& [id, view] : views)
        if (accept(id, *view)) return view.Get();
    return nullptr;
}

CourseViewDashboard* GoalViewDashboard::GetCourseView(int courseId) const {
    return FirstView([=](int id, auto&) { return id == courseId; });
}
// Null when each course is completed, or when there are none.
CourseViewDashboard* GoalViewDashboard::RecommendedCourseView() const {
    return FirstView([](int, auto& view) { return !view.CourseCompleted(); });
}
CourseViewDashboard* GoalViewDashboard::ExpandedCourse() const {
    return FirstView([](int, auto& view) { return view.CourseExpanded(); });
}

} // namespace Tavro::UI
