#pragma once

#include "engine/inject/Inject.h"
#include "model/service/PersonalizedDashboardV3.h"
#include "ui/View.h"

namespace Tavro {
class LocalizationContext;
class TavroAnalytics;
struct SignedInLearner;
} // namespace Tavro

namespace Tavro::UI {

class Art;
class LabelClickableLinks;
class ProgramViewItemV3;

/// The learner's programme: each level as a path of weeks to its badge.
class ProgramViewV3 : public View {
public:
    struct Data {
        Model::Ref<Model::UserProgramV3> userProgram;
        std::function<void()> onOpenPopover;
    };
    void SetData(Data next);

    /// The current week, seen with some of the path before it. Null without one.
    Handle<Node> GetScrollFocusPoint() const;
    /// The current week turns into a tick. Nothing to play without one.
    Tween PlayWeekCompletion();
    /// The badge of the current level fills.
    Tween PlayLevelCompletion();

private:
    void Look(Build b) override;
    void LookOfStartingLevel(Build b);
    void ShowStartingLevel();
    void OpenDetails(const std::string& source);

    Inject<Art> art;
    Inject<LocalizationContext> localizationContext;
    Inject<SignedInLearner> signedIn;
    Inject<TavroAnalytics> tavroAnalytics;

    Handle<Label> title;
    Handle<Label> description;
    Handle<Engine::Picture> startingBadge;
    Handle<Label> startingLevelText;
    Handle<Label> startingLevel;
    Handle<Node> contentTransform;
    Handle<LabelClickableLinks> bottomDescription;
    Handle<ProgramViewItemV3> inProgressSection;
    Data data;
};

} // namespace Tavro::UI
