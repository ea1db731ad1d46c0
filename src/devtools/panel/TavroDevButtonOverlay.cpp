/*
 * Lays an unmarked button and a hidden text button over the whole area; the seventh tap on the
 * first uncovers the second, and pressing that runs the callback given through SetData.
 */
#include "devtools/panel/TavroDevButtonOverlay.h"

#include "ui/controls/ButtonNoLinkedGraphic.h"
#include "ui/controls/ButtonText.h"

namespace Tavro::UI {

static constexpr int tapsToShow = 7;

void TavroDevButtonOverlay::Look(Build b) {
    node.rect.Fill();
    Node& buttonOne = b.Named("ButtonOne").At(20, 60, 80, 80).Box(); // on the first page's left cloud
    buttonOne.Add<ButtonNoLinkedGraphic>(false).SetData({[this] { IncrementCounter(); }});
    buttonTwo = b.Named("ButtonTwo").At(195, 118, 160, 52, Hold::Top).Add<ButtonText>(ButtonType::Basic);
    buttonTwo->SetData({.text = "Debug panel", .onPointerClicked = [this] { ShowDebug(); }});
    buttonTwo->node.SetActive(false);
}

void TavroDevButtonOverlay::IncrementCounter() {
    ++counterOne;
    // Taps one to six leave it hidden; from the seventh on it stays shown, as the count is not set
    // back.
    buttonTwo->node.SetActive(counterOne >= tapsToShow);
}

void TavroDevButtonOverlay::ShowDebug() {
    if (auto callback = data.showDebugPanel) callback();
}

} // namespace Tavro::UI
