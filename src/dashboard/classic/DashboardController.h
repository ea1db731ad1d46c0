#pragma once

#include "dashboard/shared/DashboardControllerBase.h"
#include "dashboard/shared/LessonStart.h"

namespace Tavro {
struct ApplicationStateSignals;
class DashboardState;
class ErrorHandler;
} // namespace Tavro

namespace Tavro::UI {

class ScreenLesson;
class ScrollViewGoals;

/// The classic dashboard: goals, their courses, and the way into the next lesson.
class DashboardController : public DashboardControllerBase {
    void LookOfPage(Build content) override;
    void OnFirstFrame() override;
    void OnReady() override;
    std::string GetViewNameForAnalytics() const override { return "dashboard"; }

    void ShowGoals();
    void OnStartExercise(const Model::Ref<Model::Goal>& goal, const Model::Ref<Model::Course>& course,
                         const Model::Ref<Model::Lesson>& lesson);

    Handle<ScrollViewGoals> scrollViewGoals;

    Inject<DashboardState> dashboardState;
    Inject<Factory<ScreenLesson>> screenLessonFactory;
    Inject<ApplicationStateSignals> signals;
    Inject<ErrorHandler> errorHandler;
    LessonStart lessonStart{*this};
};

} // namespace Tavro::UI
