#pragma once

#include "core/localisation/LocalizationContext.h"
#include "lesson/ScreenSubViewBase.h"
#include "lesson/StudyItemEvents.h"
#include "model/content/RoleplayBotItem.h"
#include "session/state/ExerciseState.h"

namespace Tavro::UI {

class ButtonText;
class IconButtonBase;
class ItemRun;

/// What the role-play is about, and words and sentences that help in it.
class RoleplayBotIntroSubview : public ScreenSubViewBase {
public:
    struct Data {
        ItemRun* run = nullptr;
        Model::Ref<Model::SessionItemRoleplayBot> item;
        Model::Ref<Model::SessionItemResult> results;
        const StudyItemEvents* studyItemEvents = nullptr;
        std::function<void()> onShowChat;
        std::function<void()> onReturnToDashboard;
    };
    /// Closed, at its top, and without anything of the item before.
    void SetData(Data next);

private:
    void Look(Build b) override;
    void OnShowHiddenContent();

    Inject<LocalizationContext> localizationContext;
    Inject<ExerciseState> exerciseState;
    Handle<Label> title;
    Handle<Label> instruction;
    Handle<ButtonText> completedButton;
    Handle<ButtonText> showChatButton;
    Handle<IconButtonBase> exitButton;
    Data data;
};

} // namespace Tavro::UI
