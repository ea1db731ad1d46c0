#pragma once

#include "dashboard/personalised/Change.h"
#include "dashboard/personalised/PersonalizedLessons.h"
#include "dashboard/personalised/ScrollViewPdV3.h"

namespace Tavro::UI {

/// Fills the page of a personalised dashboard. It is made anew for each answer of the backend, in the state
/// before the lesson that the learner comes from; then it tells what that lesson has changed.
class DashboardLayout : public View {
public:
    struct Data {
        Handle<ScrollViewPdV3> page;
        StartPersonalizedLesson onStartExercise;
        std::function<void()> onNextDay; ///< shows the present state in place of the one before
        std::function<void(int flowId)> onStartInfoFlow;
    };
    DashboardLayout(Data data, UI::Change change) : data(std::move(data)), change(change) {}

    /// The learner sees the page now. Nothing is told before.
    void OnReady();

protected:
    void Look(Build b) override;
    virtual void LookOfPage(Build page) = 0;
    /// One routine for the whole story, which ends with the layout.
    virtual Routine Tell() = 0;

    /// Takes no touches for as long as it lives.
    class Untouchable {
    public:
        explicit Untouchable(ScrollViewPdV3& page);
        ~Untouchable();

    private:
        Handle<Engine::Group> touches;
    };

    Data data;
    const UI::Change change;

private:
    Routine TellSoon();
    RoutineSlot story;
};

} // namespace Tavro::UI
