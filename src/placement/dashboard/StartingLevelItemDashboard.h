#pragma once

#include "dashboard/shared/SimpleItemDashboard.h"
#include "placement/dashboard/StartingLevelPage.h"

namespace Tavro::UI {

/// A part of the test as a card, in the test's first version. Once it is done, it is a low one.
class StartingLevelItemDashboard : public SimpleItemDashboard {
public:
    struct Data {
        StartingLevelPage::Part part;
        std::function<void(const Model::StartingLevelDashboardItem&)> onClick;
    };
    virtual void SetData(Data next);
    bool IsCompleted() const { return data.part.completed; }
    void OnClickCourse() override;

protected:
    void Look(Build b) override;
    virtual void HandleLock(bool completed);
    virtual Model::Ref<Model::Image> PictureOf(const StartingLevelPage::Part& part) const;

private:
    Handle<Node> veil; ///< over a locked card
    Handle<Label> courseDescription;
    Data data;
};

/// Keeps its height.
class StartingLevelItemDashboardV2 : public StartingLevelItemDashboard {
protected:
    void HandleLock(bool) override {}
};

/// Has the icon of its skill in place of a picture.
class StartingLevelItemDashboardV4 : public StartingLevelItemDashboardV2 {
public:
    void SetData(Data next) override;

private:
    void Look(Build b) override;
    Model::Ref<Model::Image> PictureOf(const StartingLevelPage::Part&) const override { return nullptr; }

    Handle<Node> disc;
    Handle<Icon> icon;
};

} // namespace Tavro::UI
