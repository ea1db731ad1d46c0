#include "exercises/roleplay/RoleplayBotHints.h"

#include "engine/draw/Group.h"
#include "engine/text/Label.h"
#include "engine/text/Markup.h"
#include "ui/UIExtensions.h"
#include "ui/controls/IconButtonBase.h"

namespace Tavro::UI {

void RoleplayBotHints::Look(Build b) {
    Build place = b.At(20, 614, 335, 44, Hold::Bottom).Plate(Plate::Round(Colours::air));
    bar = place;
    words = place.Text(Type::smallBold.In(Colours::blue).Centred());
    hintButton = b.At(60, 692, 48, 48, Hold::Bottom)
                     .Named("Hint")
                     .Add<IconButtonBase>(IconButtonStyle{.size = 48, .icon = Icons::hint});
    buttonCanvasGroup = hintButton->node.Add<Engine::Group>(0.f);
}

void RoleplayBotHints::SetData(Data next) {
    data = std::move(next);
    request.End();
    bar->SetActive(false);
    hasBeenUsed = false;
    buttonCanvasGroup->SetAlpha(0);
    hintButton->SetData({.onPointerClicked = [this] { OnHintButtonPressed(); }});
    hintButton->SetInteractable(false);
}

void RoleplayBotHints::ShowButtonAndResetShownState(float) {
    hasBeenUsed = false;
    hintButton->SetInteractable(true);
    buttonCanvasGroup->SetAlpha(1);
}

void RoleplayBotHints::ShowButtonIfNotUsed(float delay) {
    if (!hasBeenUsed) ShowButtonAndResetShownState(delay);
}

void RoleplayBotHints::FadeOutButton() {
    hintButton->SetInteractable(false);
    buttonCanvasGroup->SetAlpha(0);
}

void RoleplayBotHints::OnHintButtonPressed() {
    data.hideAndResetTooltips();
    hintButton->SetInteractable(false);
    request = data.getHints().Subscribe(
        life, [this](const auto& hints) { ShowWords(hints); }, [this](auto) { ShowError(); });
}

void RoleplayBotHints::ShowWords(const Model::List<Model::Text>& hints) {
    hasBeenUsed = true;
    FadeOutButton();
    std::string row;
    for (auto& hint : hints)
        row += (row.empty() ? "" : " • ") + Engine::EscapeMarkup(hint.OrEmpty());
    words->SetText(row);
    bar->SetActive(true);
    data.onBarShowing();
}

void RoleplayBotHints::ShowError() {
    ShowButtonIfNotUsed(0);
}

void RoleplayBotHints::FadeOutWords() {
    request.End();
    if (!bar->ActiveSelf()) return;
    bar->SetActive(false);
    data.onBarHiding();
}

void RoleplayBotHints::StartDelayedTooltipIfNeeded() {}
void RoleplayBotHints::StopTooltipRoutine() {}

} // namespace Tavro::UI
