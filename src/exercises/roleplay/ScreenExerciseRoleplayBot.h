/*
 * Declares the screen for a talk with a bot and the entry that offers it as an exercise mode. The
 * base class drives it through the overridden hooks, and the private methods pass control between
 * the three subviews.
 */
#pragma once

#include "exercises/roleplay/RoleplayBotChatSubview.h"
#include "exercises/roleplay/RoleplayBotFeedbackSubview.h"
#include "exercises/roleplay/RoleplayBotIntroSubview.h"
#include "lesson/ExerciseModes.h"
#include "lesson/ScreenExerciseBase.h"

namespace Tavro::UI {

/// The learner plays a role and talks with a bot that plays another.
class ScreenExerciseRoleplayBot : public ScreenExercise<Model::SessionItemRoleplayBot> {
public:
    void OnAnimatingIn() override;
    void OnAnimatedIn() override;
    void OnAnimatedOut() override;

private:
    void Look(Build b) override;
    void OnQuestion() override;
    // Reached in two ways: through the base class, and from the chat by a lambda.
    void Skip() override;

    Routine PreloadExistingAudiosFromModel();
    void Switch(ScreenSubViewBase& from, ScreenSubViewBase& to, bool forward);
    void OnShowChat();
    void OnClickInaccurateFeedback();
    void BackToChat();
    void ContinueToNextExercise();
    void ShowTopBar(bool shown) const;

    Inject<TavroAnalytics> tavroAnalytics;
    // The three handles are filled in Look, which has to run before OnQuestion uses them.
    Handle<RoleplayBotIntroSubview> introSubview;
    Handle<RoleplayBotChatSubview> chatSubview;
    Handle<RoleplayBotFeedbackSubview> feedbackSubview;
};

ExerciseMode RoleplayBotMode();

} // namespace Tavro::UI
