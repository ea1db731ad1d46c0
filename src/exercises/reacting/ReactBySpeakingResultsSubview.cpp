#include "exercises/reacting/ReactBySpeakingResultsSubview.h"

#include "core/localisation/LocalizationContext.h"
#include "ui/controls/ButtonText.h"

namespace Tavro::UI {

void ReactBySpeakingResultsSubview::Look(Build b) {
    continueButton = b.At(32, 700, 311, 52, Hold::Bottom).Add<ButtonText>();
}

void ReactBySpeakingResultsSubview::SetData(Data next) {
    data = std::move(next);
    continueButton->SetData(
        {.text = localizationContext->GetString("Continue"), .onPointerClicked = data.onContinueSelected});
}

} // namespace Tavro::UI
