#include "exercises/writing/NlpWritingTypingView.h"

#include "ui/controls/ButtonText.h"
#include "ui/controls/TextArea.h"
#include "ui/widgets/ImageContainerFetched.h"

namespace Tavro::UI {

void NlpWritingTypingView::Look(Build b) {
    picture = b.At(20, 320, 335, 190, Hold::Top).Add<ImageContainerFetched>();
    textBox = b.At(20, 112, 335, 160, Hold::Top).Add<TextAreaPrimary>();
    submitButton = b.At(174, 540, 181, 52, Hold::Bottom).Add<ButtonText>();
}

void NlpWritingTypingView::SetData(Data next) {
    data = std::move(next);
    textBox->ClearInput();
    submitButton->SetData({.text = localizationContext->GetString("Correct my text"),
                           .onPointerClicked = [this] { data.onSubmitText(UserText()); }});
}

std::string NlpWritingTypingView::UserText() const {
    return textBox->Text();
}

void NlpWritingTypingView::SetScrollToTop() {}

} // namespace Tavro::UI
