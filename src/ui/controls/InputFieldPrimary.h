#pragma once

#include "engine/input/InputField.h"
#include "ui/controls/InputFieldBase.h"

#include <optional>

namespace Tavro::UI {

/// For names, e-mail addresses and the like. A tick says whether the text can be used.
class InputFieldPrimaryGeneric : public InputFieldBase {
public:
    struct Data {
        std::optional<std::string> label; ///< without one, only the callbacks are taken
        std::optional<InputField::Autofill> autofillType;
        std::optional<InputField::Content> contentType;
        std::optional<bool> autoCorrect;
        std::optional<bool> autoUppercase;
        std::function<void()> onSelected;
        std::function<void()> onDeselected;
        std::function<void(std::string)> onSubmit;
    };
    void SetData(Data next);

private:
    void Look(Build b) override;
    void DoOnSelect() override { ShowValidity(); }
    void DoOnDeselect() override { ShowValidity(); }
    void DoOnValueChanged() override { ShowValidity(); }
    void ShowValidity();

    Handle<Icon> icon;
};

/// With an eye that shows what was typed.
class InputFieldPrimaryPassword : public InputFieldBase {
public:
    struct Data {
        std::optional<std::string> label; ///< without one, only the callbacks are taken
        std::function<void()> onSelected;
        std::function<void()> onDeselected;
        std::function<void(std::string)> onSubmit;
        std::optional<bool> isNewPassword;
    };
    void SetData(Data next);
    void OnEyeToggle();

private:
    void Look(Build b) override;
    void Hide(bool hidden);

    Handle<Icon> eye;
};

} // namespace Tavro::UI
