#pragma once

#include "core/log/Logger.h"
#include "dashboard/classic/CourseCardState.h"
#include "engine/inject/Inject.h"
#include "engine/scene/Factory.h"
#include "ui/View.h"
#include "ui/theme/AnimationParams.h"

namespace Engine {
class Mask;
}
namespace Tavro {
class LocalizationContext;
struct BuildSettings;
} // namespace Tavro

namespace Tavro::UI {

class AudioEffectController;
class ButtonBase;
class ButtonText;
class EventLongPress;
class ImageContainerFetched;
class ImageUrlResolver;
class PopupButtonList;
class ProgressionWorm;
class TavroEventSystem;

/// The card of a course. Closed, it says how far the learner is; open, it shows the lessons and starts the
/// next one. In debug builds, holding it offers all lessons.
class CourseViewDashboard : public View {
public:
    struct Data {
        Model::Ref<Model::Course> course;
        std::function<void()> onStartCourse;
        std::function<void(int courseId)> onExpandCollapse;
        std::function<void(int lessonIndex)> onLongPress;
    };
    /// Once. The lessons' marks come when the card opens: a page of closed cards would have a thousand.
    void SetData(Data next);

    /// As a tap on the card does it.
    void OnClickCourse();
    void ExpandCollapse() { Expand(!expanded); }
    void Expand(bool open);

    bool CourseCompleted() const { return state.completed; }
    bool CourseStarted() const { return state.started; }
    bool CourseExpanded() const { return expanded; }
    /// Where hints point.
    Node& CourseMainInfoRect() const { return *mainInfoRect; }
    ButtonText& StartButton() const { return *startYourLesson; }

private:
    static constexpr Logger log = LogFactory::Create<CourseViewDashboard>();

    void Look(Build b) override;
    void LookOfPicture(Build b);
    void LookOfBadge(Build b);
    void LookOfDetails(Build b);
    void OnCreated() override;

    void StartLesson();
    void Unfold(Sequence& all, float duration);
    void Fold(Sequence& all, float duration);
    Sequence Fade(bool open, float duration);
    /// Of the open card, with the texts that it has now.
    float OpenHeight();
    void FitTexts();
    void OnClickCourseHack();

    Handle<Shape> plate;
    Handle<Node> maskRect;
    Handle<Mask> mask;
    Handle<ImageContainerFetched> imageContainerFetched;
    Handle<Engine::Group> gradient;

    Handle<Engine::Group> badgeGroup; ///< the closed card's part
    Handle<Label> courseName;
    Handle<Label> lessonProgress;
    Handle<Node> courseCompletedTickmark;
    Handle<Node> mainInfoRect;

    Handle<Engine::Group> detailGroup; ///< the open card's part
    Handle<Label> secondaryCourseName;
    Handle<Label> courseDescription;
    Handle<Label> secondaryLessonName;
    Handle<Label> secondaryLessonProgress;
    Handle<ProgressionWorm> progressionWorm;
    Handle<ButtonText> startYourLesson;

    Handle<ButtonBase> courseViewButton;
    Handle<EventLongPress> longPress;
    Handle<PopupButtonList> popupButtonList;

    Inject<AnimationParams> animationParams;
    Inject<AudioEffectController> audioEffectController;
    Inject<ImageUrlResolver> imageUrlResolver;
    Inject<LocalizationContext> localizationContext;
    Inject<TavroEventSystem> tavroEventSystem;
    Inject<const BuildSettings> buildSettings;
    Inject<Factory<PopupButtonList>> factory;

    Data data;
    CourseCardState state{Model::Course()};
    bool expanded = false;
    TweenSlot movement;
};

} // namespace Tavro::UI
