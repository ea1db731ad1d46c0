/*
 * Declares the introduction to a reading exercise, which shows the item's picture, title and
 * description along with its reading time and word count.
 */
#pragma once

#include "core/localisation/LocalizationContext.h"
#include "exercises/comprehension/ComprehensionIntroView.h"
#include "model/content/ComprehensionItems.h"
#include "ui/controls/ButtonText.h"

namespace Tavro::UI {

/// Also says how long the text is.
class ReadingComprehensionIntroView : public ComprehensionIntroView {
public:
    ReadingComprehensionIntroView() : ComprehensionIntroView(260) {}

    struct Data {
        // Must not be null: SetData reads its fields at once, and the view doesn't keep it.
        Model::Ref<Model::SessionItemReadingComprehension> item;
        std::function<void()> onContinueFromIntroScreen;
    };
    void SetData(Data next);

private:
    void Look(Build b) override;

    Inject<LocalizationContext> localizationContext;
    Handle<Label> timeEstimate;
    Handle<Label> wordCount;
    Handle<ButtonText> introReadTextButton;
};

} // namespace Tavro::UI
