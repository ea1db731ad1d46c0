#pragma once

#include "core/localisation/LocalizationContext.h"
#include "lesson/ItemRun.h"
#include "lesson/ScreenSubViewBase.h"
#include "model/content/WritingItem.h"

namespace Tavro::UI {

class ButtonText;
class ImageContainerFetched;
class TextAreaPrimary;

/// What there is to write about, then a field to write it in.
class NlpWritingTypingView : public ScreenSubViewBase {
public:
    struct Data {
        ItemRun* run = nullptr; ///< all that is started here ends with it
        Model::Ref<Model::SessionItemNlpWriting> nlpWritingExerciseData;
        std::function<void()> onFirstTimeTextInputSelected;
        std::function<void()> onFirstTimeTypedText;
        std::function<void(const std::string&)> onSubmitText;
        bool shouldUseEnglish = false;
    };
    void SetData(Data next);

    std::string UserText() const;
    void SetScrollToTop();
    ImageContainerFetched& Picture() const { return *picture; }

private:
    void Look(Build b) override;

    Inject<LocalizationContext> localizationContext;
    Handle<ImageContainerFetched> picture;
    Handle<TextAreaPrimary> textBox;
    Handle<ButtonText> submitButton;
    Data data;
};

} // namespace Tavro::UI
