#pragma once

#include "core/localisation/LocalizationContext.h"
#include "ui/View.h"
#include "ui/controls/InputFieldBase.h"

namespace Tavro::UI {

/// What is wrong with a field, below it. It comes when the learner leaves the field with something that can't
/// be used, and goes as soon as that is mended.
class ErrorLine : public View {
public:
    /// Both texts are English. Without the second, a field may stay empty.
    void Watch(InputFieldBase& watched, const char* text, const char* textWhenEmpty = nullptr);
    /// The learner wants to go on with what is in the field: says what is wrong, if anything is.
    bool Accepts();

private:
    void Look(Build b) override;
    void Check(bool ended);
    bool IsWrong() const;

    Inject<LocalizationContext> localizationContext;
    Handle<InputFieldBase> field;
    Handle<Label> label;
    const char* text = "";
    const char* textWhenEmpty = nullptr;
};

} // namespace Tavro::UI
