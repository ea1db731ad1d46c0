#pragma once

#include "dashboard/classic/CourseViewDashboard.h"

namespace Tavro::UI {

class ProgressBase;

/// A goal: its picture and progress, and a card for each course.
class GoalViewDashboard : public View {
public:
    struct Data {
        Model::Ref<Model::Goal> goal;
        std::function<void(int goalId, int courseId)> onStartCourse;
        std::function<void(int courseId)> onExpandCollapse;
        std::function<void(int goalId, int courseId, int lessonIndex)> onLongPress;
    };
    /// Once.
    void SetData(Data next);

    /// Opens or closes this card, and closes all others.
    void ExpandCourse(int courseId);
    /// Null without such a course.
    CourseViewDashboard* GetCourseView(int courseId) const;
    /// The first that isn't completed.
    CourseViewDashboard* RecommendedCourseView() const;
    CourseViewDashboard* ExpandedCourse() const;
    ImageContainerFetched& GoalImageFetcher() const { return *goalImage; }

private:
    void Look(Build b) override;
    void AddCourse(const Model::Ref<Model::Course>& course);
    template<class Accept>
    CourseViewDashboard* FirstView(Accept accept) const;

    Handle<Label> goalName;
    Handle<Label> goalDescription;
    Handle<Node> coursesContainer;
    Handle<ProgressBase> progressBase;
    Handle<ImageContainerFetched> goalImage;

    Inject<ImageUrlResolver> imageUrlResolver;
    Inject<Factory<CourseViewDashboard>> dashboardCourseViewFactory;

    Data data;
    std::vector<std::pair<int, Handle<CourseViewDashboard>>> views; ///< by course, in their order
};

} // namespace Tavro::UI
