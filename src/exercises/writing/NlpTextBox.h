#pragma once

#include "core/localisation/LocalizationContext.h"
#include "ui/controls/WritingPad.h"

namespace Engine {
class ScrollArea;
class TextLayout;
} // namespace Engine

namespace Tavro::UI {

/// Grows with what is written on it, in a page that scrolls: also by a finger on the text. Keeps the caret in
/// view.
class NlpTextBox : public WritingPad {
public:
    struct Data {
        Handle<ScrollArea> containingScrollRect;
        std::function<void()> onNlpTextboxSelected;
        std::function<void()> onNlpTextboxDeSelected;
        std::function<void(const TextLayout&)> onNlpTextboxTextChanged; ///< by the learner
        bool useEnglish = false;
    };
    NlpTextBox();
    /// Empties it.
    void SetData(Data next);

private:
    void OnCreated() override;
    void DoOnSelect() override;
    void DoOnDeselect() override;
    void ShowCaret();

    Inject<LocalizationContext> localizationContext;
    Subscription windowSize;
    Data data;
};

} // namespace Tavro::UI
