/*
 * Declares the view where a learner reads a writing task and then types the text. The owner hands
 * over an item and its callbacks with SetData, and the view reports back through them. Its handles
 * fall into the two pages it shows in turn, the task first and then the page with text box, word
 * counter and submit button.
 */
#pragma once

#include "core/device/KeyboardHeightHandler.h"
#include "core/localisation/LocalizationContext.h"
#include "lesson/ScreenSubViewBase.h"
#include "media/pictures/ImageUrlResolver.h"
#include "model/content/WritingItem.h"
#include "ui/screens/ScreenRun.h"
#include "ui/screens/TavroEventSystem.h"

namespace Tavro::UI {

class ButtonText;
class ImageContainerFetched;
class NlpTextBox;
class SoftScroll;
class WrittenWordsCounter;

/// What there is to write about, then a page to write it on.
class NlpWritingTypingView : public ScreenSubViewBase {
public:
    struct Data {
        ScreenRun* run = nullptr; ///< nobody hears of the text once it is over
        Model::Ref<Model::SessionItemNlpWriting> nlpWritingExerciseData;
        std::function<void()> onFirstTimeTextInputSelected;
        std::function<void()> onFirstTimeTypedText;
        // ScreenExerciseNlpWriting ignores this call while an earlier submission is still running.
        std::function<void(const std::string&)> onSubmitText;
        // Comes from the same decision as the detail of the results page, so both pages speak one
        // language.
        bool shouldUseEnglish = false;
    };
    void SetData(Data next);

    // Read again when a failed request is retried, so the text has to outlast the slide to the
    // results page.
    std::string UserText() const;
    void SetScrollToTop();
    // Dereferences the handle, so it may be called only once the picture has been built.
    ImageContainerFetched& Picture() const { return *picture; }

private:
    void Look(Build b) override;
    void LookOfTask(Build b);
    void LookOfPage(Build b);
    void OnCreated() override;
    void OnMovedInView() override;
    void OnDeactivated() override;

    void ShowTask();
    void StartWriting();
    void OnTextChanged(const TextLayout& text);
    void Submit();
    /// Whether it can be written on; not while it slides away.
    void OpenPage(bool open);
    void KeepAboveKeyboard();
    float LiftNeeded() const;

    Inject<LocalizationContext> localizationContext;
    Inject<ImageUrlResolver> imageUrlResolver;
    Inject<KeyboardHeightHandler> keyboardHeightHandler;
    Inject<TavroEventSystem> tavroEventSystem;

    // ---- Before typing
    Handle<Engine::Group> task;
    Handle<SoftScroll> taskScroll;
    Handle<Label> titleText;
    Handle<Label> descriptionText;
    Handle<Label> wordLimitText;
    Handle<ImageContainerFetched> picture;
    Handle<ButtonText> startTypingButton;

    // ---- Afterwards
    Handle<Engine::Group> page;
    Handle<Node> liftedPart;
    Handle<NlpTextBox> nlpTextBox;
    Handle<WrittenWordsCounter> writtenWordsCounter;
    Handle<ButtonText> submitButton;

    TweenSlot taskFade;
    TweenSlot pageFade;
    TweenSlot lift;
    Data data;
    bool hasTypedText = false;
    bool isOpen = true;
};

} // namespace Tavro::UI
