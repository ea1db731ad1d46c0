#include "exercises/writing/NlpWritingResultsView.h"

#include "engine/text/Label.h"
#include "ui/controls/ButtonText.h"

namespace Tavro::UI {

void NlpWritingResultsView::Look(Build b) {
    titleFeedback = b.At(20, 112, 335, 35, Hold::Top).Text(Type::title);
    continueButton = b.At(32, 700, 311, 52, Hold::Bottom).Add<ButtonText>();
}

void NlpWritingResultsView::SetData(Data next) {
    data = std::move(next);
    titleFeedback->SetText("");
    continueButton->SetData(
        {.text = localizationContext->GetString("Continue"), .onPointerClicked = data.onContinue});
    continueButton->SetInteractable(false);
}

void NlpWritingResultsView::SetResults(const Model::Ref<Model::NlpWritingResponse>& response) {
    titleFeedback->SetPlainText(response->grammarAndSpelling->text.OrEmpty());
    continueButton->SetInteractable(true);
}

void NlpWritingResultsView::AllowPlayScoreAnimation() {}

} // namespace Tavro::UI
