#include "exercises/roleplay/RoleplayBotIntroSubview.h"

#include "engine/text/Label.h"
#include "engine/text/Markup.h"
#include "exercises/roleplay/RoleplayConversation.h"
#include "lesson/ItemRun.h"
#include "ui/controls/ButtonText.h"
#include "ui/controls/IconButtonBase.h"

namespace Tavro::UI {

void RoleplayBotIntroSubview::Look(Build b) {
    title = b.At(32, 252, 311, 30, Hold::Top).Text(Type::h1);
    instruction = b.At(32, 286, 311, 72, Hold::Top).Text(Type::body.In(Colours::slate));
    completedButton = b.At(32, 700, 311, 52, Hold::Bottom).Add<ButtonText>();
    showChatButton = b.At(32, 700, 311, 52, Hold::Bottom).Add<ButtonText>();
    exitButton = b.At(12, 50, 44, 44, Hold::Top)
                     .Named("Exit")
                     .Add<IconButtonBase>(IconButtonStyle{.icon = Icons::close});
}

void RoleplayBotIntroSubview::SetData(Data next) {
    data = std::move(next);
    title->SetText(Engine::EscapeMarkup(ScenarioText(data.item->title, exerciseState->userLevel)));
    instruction->SetText(
        Engine::EscapeMarkup(ScenarioText(data.item->userInstruction, exerciseState->userLevel)));
    completedButton->node.SetActive(true);
    showChatButton->node.SetActive(false);
    completedButton->SetData({.text = localizationContext->GetString("See useful words"),
                              .onPointerClicked = [this] { OnShowHiddenContent(); }});
    showChatButton->SetData({.text = localizationContext->GetString("Start the conversation"),
                             .onPointerClicked = data.onShowChat});
    exitButton->SetData({.onPointerClicked = data.onReturnToDashboard});
}

void RoleplayBotIntroSubview::OnShowHiddenContent() {
    data.results->events.Add(data.studyItemEvents->EventViewDismissed("InitialIntroView"));
    completedButton->node.SetActive(false);
    showChatButton->node.SetActive(true);
}

} // namespace Tavro::UI
