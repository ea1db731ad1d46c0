#pragma once

#include "engine/inject/Inject.h"
#include "placement/dashboard/StartingLevelPage.h"
#include "ui/View.h"

#include <functional>
#include <map>

namespace Tavro {
class LocalizationContext;
struct SignedInLearner;
} // namespace Tavro

namespace Tavro::UI {

class ButtonText;
class FlowTutorialController;
class ImageContainerFetched;
class ImageUrlResolver;
class SkillBasedLessonButton;
class StartingLevelItemDashboard;

/// The page of the test: its title, its parts day by day, and the button that leads on. In the first version
/// the title stands on a picture.
class StartingLevelViewDashboard : public View {
public:
    struct Data {
        StartingLevelPage page;
        int version = 1;
        Model::Ref<Model::Image> picture;
        std::function<void(const Model::StartingLevelDashboardItem&)> onStartCourse;
        std::function<void()> onStartPostFlow;
    };
    void SetData(Data next);
    const StartingLevelPage& Page() const { return data->page; }

    /// The card or row of a part; that of no part is the button.
    Node& GetCourseRect(int id) const;
    /// Null before version 8.
    SkillBasedLessonButton* LessonButton(int id) const;
    /// Points at what the learner does next.
    void ShowHint();
    ButtonText& ContinueButton() const { return *button; }
    virtual Handle<Node> GoalImage() const;

protected:
    void Look(Build b) override;
    virtual void LookOfHeader(Build b);
    virtual void LoadPicture(const Model::Ref<Model::Image>& picture);
    /// Of words that stand out in the header.
    virtual Colour Emphasis() const { return Colours::white; }

    Handle<Label> preTitle;
    Handle<Label> preDescription;

private:
    void LookOfFooter(Build b);
    std::string ReplaceTags(const Model::Text& text, Colour emphasis) const;
    void FillFooter();
    void AddDay(const StartingLevelPage::Day& day);
    StartingLevelItemDashboard& AddCard(Build b) const;

    Handle<Label> postTitle;
    Handle<Label> postDescription;
    Handle<Node> coursesContainer;
    Handle<ImageContainerFetched> goalImage;
    Handle<ButtonText> button;

    Inject<FlowTutorialController> tutorialController;
    Inject<ImageUrlResolver> imageUrlResolver;
    Inject<LocalizationContext> localizationContext;
    Inject<SignedInLearner> signedIn;

    std::optional<Data> data;
    std::map<int, Handle<Node>> views; ///< by part
};

/// On the quiet ground of later dashboards.
class StartingLevelViewDashboardV2 : public StartingLevelViewDashboard {
public:
    Handle<Node> GoalImage() const override { return nullptr; }

private:
    void LookOfHeader(Build b) override;
    void LoadPicture(const Model::Ref<Model::Image>&) override {}
    Colour Emphasis() const override { return Colours::ink; }
};

} // namespace Tavro::UI
