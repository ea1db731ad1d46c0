#pragma once

#include "core/localisation/LocalizationContext.h"
#include "exercises/comprehension/ComprehensionQuestionView.h"
#include "ui/controls/ButtonText.h"
#include "ui/widgets/ImageContainerFetched.h"

namespace Tavro::UI {

/// A question with the way back to the text.
class ReadingComprehensionQuestionView : public ComprehensionQuestionView {
public:
    ReadingComprehensionQuestionView() : ComprehensionQuestionView(roomAboveContinueButton) {}

    struct Data {
        std::string pictureUrl;
        std::function<void()> onTextViewSelected;
        std::function<void()> onContinue;
    };
    /// For a new question.
    void SetData(Data next);
    /// It was answered, and nothing else leads on.
    void ShowContinueButton();
    Node& OpenTextViewButton() const { return openTextViewButton->node; }

private:
    void Look(Build b) override;

    static constexpr float roomAboveContinueButton = 240; // on low screens

    Inject<LocalizationContext> localizationContext;
    Handle<ImageContainerFetched> picture;
    Handle<ButtonText> openTextViewButton;
    Handle<ButtonText> continueButton;
};

} // namespace Tavro::UI
