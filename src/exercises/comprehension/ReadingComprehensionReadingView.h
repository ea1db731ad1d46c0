#pragma once

#include "core/localisation/LocalizationContext.h"
#include "exercises/comprehension/ReadingText.h"
#include "lesson/ScreenSubViewBase.h"
#include "ui/controls/ButtonText.h"

namespace Tavro::UI {

/// The text, and below it the way on. The first time that is open once the end was seen.
class ReadingComprehensionReadingView : public ScreenSubViewBase {
public:
    enum class ReadType { InitialRead, ReRead };

    struct Data {
        Model::Ref<Model::SessionItemReadingComprehensionText> text;
        std::function<void()> onContinueFromReadingView;
        std::function<void()> onReadingViewClosed; ///< after a further look at it
    };
    void SetData(Data next);
    /// What the view slides in for next.
    void SetReadType(ReadType type);

private:
    void Look(Build b) override;
    void OnActivated() override;

    Inject<LocalizationContext> localizationContext;
    Handle<ReadingText> text;
    Handle<ButtonText> button;
    Data data;
    ReadType readType = ReadType::InitialRead;
    bool fromBeginning = true;
};

} // namespace Tavro::UI
