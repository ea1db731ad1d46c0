#pragma once

#include "lesson/screens/ScreenLessonStartBase.h"
#include "model/content/Envelope.h"
#include "ui/widgets/BulletPointList.h"

namespace Engine {
class Label;
class Shape;
} // namespace Engine

namespace Tavro::UI {

/// The splash of a lesson: its number, what it reviews and what it teaches. It comes again within the lesson,
/// when the review is done.
class ScreenLesson : public ScreenLessonStartBase {
public:
    struct Data {
        int lessonNumber = 0;
        Model::Ref<Model::SessionSplash> sessionSplash;
        std::function<void()> onClickedNext;
        std::function<void()> onClickedBack;
        bool reviewComplete = false;
        bool reviewCompleteAnimation = false; ///< shows how the learner moves on to the new part
    };
    void SetData(Data next);

    void HideContent() override { content->SetActive(false); }
    bool IsLessonSplash() const override { return true; }

protected:
    void LookOfContent(Build b) override;

    Handle<Node> texts;      ///< headings and lists
    Handle<Node> titleGroup; ///< the title and what stands beside it
    Handle<Label> title;

private:
    void SetLists(const Data& data);
    BulletPointList& AddList(const Model::List<Model::Text>& points, BulletPointList::Data data);
    void Mark(BulletPointList& active, Colour colour);
    Routine SlideMark();

    Handle<Node> content;
    Handle<BulletPointList> reviewList;
    Handle<BulletPointList> newList;
    Handle<Shape> lessonStateBlock; ///< stands beside the list that comes now
    TweenSlot blockMove;
    RoutineSlot blockSlide;
};

/// The same for a practice day of the personalised dashboard.
class ScreenLessonPD : public ScreenLesson {
public:
    struct Data {
        int practiceDay = 0;
        int lessonNumber = 0;
        int lessonNumberMax = 0; ///< lessons of that day
        Model::Ref<Model::SessionSplash> sessionSplash;
        std::function<void()> onClickedNext;
        std::function<void()> onClickedBack;
        bool reviewComplete = false;
        bool reviewCompleteAnimation = false;
    };
    void SetData(Data next);

private:
    void LookOfContent(Build b) override;

    Handle<Label> practiceday;
    Handle<Label> additionalTitle;
};

} // namespace Tavro::UI
