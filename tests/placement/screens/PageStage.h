/*
 * Gives the page tests a stage with services, a ready dashboard response and pictures from the
 * assets, and keeps a record of what a page calls. The constructor binds first and only then
 * fetches the state to fill it. Show replaces the page with a new one built from DataFor and plays
 * its entry. DataFor reads the switches of the stage at that moment, so a test sets them before it
 * shows a page.
 */
#pragma once

#include "core/services/NotificationRegistration.h"
#include "core/services/TavroEventAnalytics.h"
#include "engine/device/Display.h"
#include "lesson/BindLesson.h"
#include "media/testing/MediaStage.h"
#include "placement/BindPlacement.h"
#include "placement/screens/MakePage.h"
#include "placement/state/StartingLevelTestStateV2.h"
#include "ui/widgets/TopBarProgress.h"

namespace Tavro::UI {

/// Notes what it is asked for. The learner answers when the test says so.
struct AskedNotifications : NotificationRegistration {
    int asked = 0;
    std::vector<std::string> events;

    void Answer(bool granted) { HandlePermission(granted); }
    void RegisterForNotifications() override { ++asked; }
    void UnregisterForNotifications() override {}
    int GetNotificationType() override { return 0; }
    void PushPromptResponse(bool) override {}
    void LogBrazeEvent(const std::string& name,
                       const std::vector<std::pair<std::string, ServiceValue>>& values) override {
        // Keeps the name and the first value only, as in "lx_slt_reminder_ordered 3". An event
        // without values makes at(0) throw, which fails the test.
        events.push_back(name + " " + std::get<std::string>(values.at(0).second));
    }
};

/// Shows one page of a flow. Where it leads is noted as "item by option", an answer as its number.
class PageStage : public MediaStage {
public:
    explicit PageStage(float height = 812) {
        // The screen is given in pixels, two to a unit, so a height of 667 becomes 1334. At 812
        // the stage keeps the screen it came with.
        if (height != 812) device.display.screen.Set(ScreenShape::Plain({750, 2 * height}));
        container.Bind<TavroEventAnalytics>().One();
        container.Bind<NotificationRegistration, AskedNotifications>().One<AskedNotifications>();
        container.Bind<AudioEffectController, RecordedSounds>().One<RecordedSounds>();
        BindLesson(container);
        BindPlacement(container);
        auto level = [](Model::UserLevel found) {
            return Make(Model::StartingLevelResultLevel{.level = found});
        };
        // Two goals and two levels, so that the lists on a page have something to show and their
        // order can be seen. This has to follow the bindings, since State asks the container.
        State().SetResponse(Make(Model::SLTDashboardResponse{
            .startingLevelState = Make(Model::StartingLevelState{
                .resultGoals = {Make(Model::StartingLevelResultGoal{.name = "Inglés para viajar"}),
                                Make(Model::StartingLevelResultGoal{.name = "Negocios"})},
                .resultLevels = {level(Model::UserLevel::Basic), level(Model::UserLevel::Intermediate)}}),
            .startingLevelDashboard = Make(Model::StartingLevelDashboard{})}));
        State().progressbarShowing = true;
        // The picture is looked up by the bare file name: "/images/flow-words.png" is answered
        // with "flow-words". The skip tip's picture borrows another one.
        device.http.otherwise = [this](const HttpRequest& request) {
            auto name = std::filesystem::path(request.address).stem().string();
            if (name == "SkipTipImg") name = "lesson-book";
            return HttpResponse{.status = 200, .body = PictureFile(device.assets, name)};
        };
    }
    StartingLevelTestStateV2& State() { return Get<StartingLevelTestStateV2>(); }

    // The callbacks hold on to this stage, so the data must not outlive it. Back button and
    // progress both follow the one switch in the state, and a test that wants them apart changes
    // the returned data.
    ScreenStartingLevelBase::Data DataFor(FlowItem item) {
        return {.question = std::move(item),
                .nextQuestion =
                    [this](int next, int option) {
                        told.push_back(std::to_string(next) + " by " + std::to_string(option));
                    },
                .handleAnswer = [this](int answer) { told.push_back(std::to_string(answer)); },
                .replaceTags = replaceTags,
                .sltV4 = isSkillTest,
                .showsBack = State().progressbarShowing,
                .showsProgress = State().progressbarShowing,
                .sltState = &State()};
    }
    void Show(FlowItem item) {
        // The old page goes first, so that searches and taps find only the new one.
        if (page) page->node.Destroy();
        page = static_cast<ScreenStartingLevelBase&>(MakePage(Root(), DataFor(std::move(item))));
        page->OnAnimatingIn();
        Advance(0.3f);
        page->OnAnimatedIn();
    }

    Handle<ScreenStartingLevelBase> page;
    // Stays empty unless a test sets it. A page keeps the copy it was built with.
    std::function<std::string(const std::string&)> replaceTags;
    bool isSkillTest = true;
    // In the order of the calls, and only emptied by the tests themselves.
    std::vector<std::string> told;
};

/// An item as the backend sends it.
inline FlowItem Item(const std::string& json) {
    return FlowItem(*Model::FromJson<Model::StartingLevelItem>(json));
}

} // namespace Tavro::UI
