/*
 * Unfolds a completion text and an optional button within a card by animating the preferred height
 * of its layout element. SetData fills the panel and folds it to zero; after that either Open
 * plays the growth and then the fade, or ShowAtOnce jumps to the end. Both measure the present
 * text and button, so SetData has to come first.
 */
#include "dashboard/personalised/CompletionPanel.h"

#include "engine/draw/Group.h"
#include "engine/layout/LayoutElement.h"
#include "engine/text/Label.h"
#include "ui/UIExtensions.h"
#include "ui/controls/ButtonText.h"

namespace Tavro::UI {
namespace {

constexpr float panelWidth = 295;
constexpr float textToButton = 22;
constexpr float roomAbove = 12;
constexpr float roomBelow = 1; ///< a button stands a little farther from the card's edge than days do
constexpr float secondsToOpen = 0.3f;
constexpr float secondsBeforeText = 0.1f;
constexpr float secondsToShowText = 0.2f;

} // namespace

void CompletionPanel::Look(Build b) {
    node.Add<LayoutElement>().SetPreferred({panelWidth, 0}).SetMinHeight(0);
    Build column = b.Column({.width = panelWidth, .padding = {0, roomAbove, 0, 0}, .gap = textToButton});
    // Held at the top centre, the column keeps its place while the height below it grows.
    column.Target().rect.SetAnchors({0.5f, 1});
    column.Target().rect.SetPivot({0.5f, 1});
    content = column;
    completed = column.Target().Add<Engine::Group>(0.f);
    completedText = column.Text(Type::h2.Centred());
    completedButton = column.Add<ButtonText>(ButtonType::Primary);
    content->SetActive(false);
}

void CompletionPanel::SetData(Data next) {
    completedText->SetText(next.text);
    completedButton->node.SetActive(!next.buttonText.empty());
    completedButton->SetData({.text = next.buttonText, .onPointerClicked = std::move(next.onClicked)});
    completed->SetAlpha(0);
    content->SetActive(false);
    SetHeight(0);
}

Routine CompletionPanel::Open() {
    growth =
        Play(To(*this, &CompletionPanel::Height, &CompletionPanel::SetHeight, FullHeight(), secondsToOpen)
                 .Ease(Easing::OutExpo));
    // The content stays inactive for 0.3 + 0.1 seconds, until its room is there.
    co_await Seconds(secondsToOpen + secondsBeforeText);
    content->SetActive(true);
    growth = Play(DOFade(*completed, 1, secondsToShowText));
    co_await Seconds(secondsToShowText);
}

void CompletionPanel::ShowAtOnce() {
    // Empties the slot first, so that a growth under way can't go on setting the height.
    growth = Tween();
    content->SetActive(true);
    completed->SetAlpha(1);
    SetHeight(FullHeight());
}

void CompletionPanel::SetHeight(float next) {
    height = next;
    node.Get<LayoutElement>()->SetPreferredHeight(height);
}

// With a text 40 high and a button 50 high this gives 12 + 40 + 22 + 50 + 1 = 125, without a
// button 12 + 40 + 1 = 53.
float CompletionPanel::FullHeight() const {
    float text = completedText->PreferredSize(panelWidth).y;
    bool leadsOn = completedButton->node.ActiveSelf();
    float button = leadsOn ? textToButton + completedButton->node.rect.Height() : 0;
    return roomAbove + text + button + roomBelow;
}

} // namespace Tavro::UI
