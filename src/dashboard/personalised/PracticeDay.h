#pragma once

#include "dashboard/personalised/PersonalizedLessons.h"
#include "engine/inject/Inject.h"
#include "engine/layout/ScrollArea.h"
#include "ui/View.h"

namespace Tavro {
class LocalizationContext;
struct SignedInLearner;
} // namespace Tavro

namespace Tavro::UI {

class ImageUrlResolver;

/// Today's lessons under a greeting. In the first version the card itself says that the day is completed.
class PracticeDay : public View {
public:
    struct Data {
        Model::Ref<Model::Image> headerImage; ///< without one, the greeting stands on quiet ground
        Model::Ref<Model::Greeting> greeting;
        Model::Text practiceDayTitle; ///< with a hole for the number
        int practiceDayNumber = 0;
        Model::List<PersonalizedLesson> lessons;
        bool dayCompleted = false;
        Handle<ScrollArea> scrollRect;
        StartPersonalizedLesson onStartExercise;
        std::function<void()> onClickedDayComplete; ///< without it, something else tells that the day is done
    };
    /// Once.
    virtual void SetData(Data next);

protected:
    /// What stands above the lessons, in a column as wide as the page.
    virtual void LookOfGreeting(Build b);
    /// In a column with the page's margins.
    virtual void AddLesson(Build column, const PersonalizedLesson& lesson, bool active);

    std::string GreetingTitle() const { return Personal(data.greeting->title); }
    std::string GreetingDescription() const { return Personal(data.greeting->description); }
    std::string DayTitle() const;

    Data data;

private:
    void Look(Build b) override;
    std::string Personal(const Model::Text& text) const;
    void LookOfCompletion(Build b);
    Routine ShowCompletion();

    Handle<Node> completion;

    Inject<LocalizationContext> localizationContext;
    Inject<ImageUrlResolver> imageUrlResolver;
    Inject<SignedInLearner> signedIn;
};

} // namespace Tavro::UI
