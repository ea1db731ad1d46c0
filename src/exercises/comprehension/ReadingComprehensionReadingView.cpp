#include "exercises/comprehension/ReadingComprehensionReadingView.h"

namespace Tavro::UI {

void ReadingComprehensionReadingView::Look(Build b) {
    text = b.At(0, 96, 375, 576, Hold::TopBottom).Add<ReadingText>();
    button = b.At(32, 700, 311, 52, Hold::Bottom).Add<ButtonText>();
    text->ShowsEnd().Subscribe(life, [this](bool seen) {
        if (seen) button->SetInteractable(true);
    });
}

void ReadingComprehensionReadingView::SetData(Data next) {
    data = std::move(next);
    text->SetText(data.text);
    fromBeginning = true;
}

void ReadingComprehensionReadingView::SetReadType(ReadType type) {
    readType = type;
    if (type == ReadType::InitialRead)
        button->SetData({.text = localizationContext->GetString("Continue"),
                         .onPointerClicked = data.onContinueFromReadingView});
    else
        button->SetData({.text = localizationContext->GetString("Back to the question"),
                         .onPointerClicked = data.onReadingViewClosed});
}

void ReadingComprehensionReadingView::OnActivated() {
    node.RebuildLayout(); // only now it is known how long the text is
    // The first look back begins at the top, too, and later ones where the learner was.
    if (fromBeginning) text->ShowBeginning();
    fromBeginning = readType == ReadType::InitialRead;
    button->SetInteractable(readType == ReadType::ReRead || text->ShowsEnd().Get());
}

} // namespace Tavro::UI
