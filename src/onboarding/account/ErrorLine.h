#pragma once

#include "core/localisation/LocalizationContext.h"
#include "ui/View.h"
#include "ui/controls/InputFieldBase.h"

namespace Tavro::UI {

/// What is wrong with a field, below it. It comes when the learner leaves the field with something that can't
/// be used, and goes as soon as that is mended.
class ErrorLine : public View {
public:
    /// `text` is English.
    void Watch(InputFieldBase& watched, const char* text);

private:
    void Look(Build b) override;
    void Check(bool ended);

    Inject<LocalizationContext> localizationContext;
    Handle<InputFieldBase> field;
    Handle<Label> label;
};

} // namespace Tavro::UI
