/*
 * Adds a picture, a way back to the text and a continue button to the question view. SetData
 * prepares them for a question with continue hidden, and ShowContinueButton then swaps the two
 * ways: back to the text is switched off and continue appears.
 */
#include "exercises/comprehension/ReadingComprehensionQuestionView.h"

namespace Tavro::UI {

void ReadingComprehensionQuestionView::Look(Build b) {
    ComprehensionQuestionView::Look(b);
    Build inPanel(*panel);
    picture = inPanel.At(127.5f, 20, 80, 80)
                  .Add<ImageContainerFetchedWithPlaceholder>(Fit::Cover, Corners::Round());
    openTextViewButton = inPanel.At(77.5f, 120, 180, 52).Add<ButtonText>(ButtonType::Basic);
    continueButton = b.At(32, 700, 311, 52, Hold::Bottom).Add<ButtonText>();
}

void ReadingComprehensionQuestionView::SetData(Data next) {
    // Questions may share a picture; one that is already there isn't loaded again.
    if (picture->Url() != next.pictureUrl) picture->LoadFromUrl(next.pictureUrl);
    openTextViewButton->SetData({.text = localizationContext->GetString("Back to the text"),
                                 .onPointerClicked = std::move(next.onTextViewSelected)});
    // Undoes what ShowContinueButton did for the question before.
    openTextViewButton->SetInteractable(true);
    continueButton->SetData(
        {.text = localizationContext->GetString("Continue"), .onPointerClicked = std::move(next.onContinue)});
    continueButton->node.SetActive(false);
}

void ReadingComprehensionQuestionView::ShowContinueButton() {
    openTextViewButton->SetInteractable(false);
    continueButton->node.SetActive(true);
}

} // namespace Tavro::UI
