#pragma once

#include "ui/controls/InputFieldBase.h"
#include "ui/widgets/ListLabels.h"

namespace Tavro::UI {

/// What is wrong with a field, below it. It comes when the learner leaves the field with something that can't
/// be used, and goes as soon as that is mended.
class ErrorLine : public LabelBulletpoint {
public:
    ErrorLine() : LabelBulletpoint(Type::small.In(Colours::brick)) {}

    /// Both texts are English. Without the second, a field may stay empty.
    void Watch(InputFieldBase& watched, const char* text, const char* textWhenEmpty = nullptr);
    /// The learner wants to go on with what is in the field: says what is wrong, if anything is.
    bool Accepts();

private:
    void Look(Build b) override;
    void LookOfBullet(Build place) override;
    float TextIndent() const override { return 22; }
    void Check(bool ended);
    bool IsWrong() const;

    Inject<LocalizationContext> localizationContext;
    Handle<InputFieldBase> field;
    const char* text = "";
    const char* textWhenEmpty = nullptr;
};

} // namespace Tavro::UI
