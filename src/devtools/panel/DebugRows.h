#pragma once

#include "ui/controls/ButtonText.h"
#include "ui/controls/InputFieldBase.h"

namespace Tavro::UI {

class SwitchBasic;

// What the pages of the developers' panel are made of. Texts are the developers' own English.

/// A small button. One that stands for what is chosen is lit and takes no taps.
class DebugChip : public ButtonBaseText {
public:
    DebugChip();

private:
    void Look(Build b) override;
    void DoOnButtonDown() override { audioEffectController->PlayClick(true); }
    void DoOnButtonUp() override {}
    void DoOnInteractableChanged(bool interactable) override;
};

class DebugField : public InputFieldBase {
public:
    using InputFieldBase::SetLabel;
};

/// A title and, below it, a value. Neither holds markup.
class TavroDebugTextObject : public View {
public:
    void SetText(std::string_view newTitle, std::string_view newText);

private:
    void Look(Build b) override;

    Handle<Label> title;
    Handle<Label> text;
};

/// A field with the button that uses what is written there.
class TavroDebugInfoWithInput : public View {
public:
    void SetText(std::string_view title, std::string_view buttonText);
    DebugChip& Button() const { return *button; }
    DebugField& InputField() const { return *inputField; }

private:
    void Look(Build b) override;

    Handle<DebugField> inputField;
    Handle<DebugChip> button;
};

/// A switch that also says "True" or "False".
class DebugSwitch : public View {
public:
    struct Data {
        std::string title;
        std::function<void(bool)> onToggled;
    };
    void SetData(Data next);
    /// Tells nobody.
    void Show(bool on);

private:
    void Look(Build b) override;
    void OnToggled(bool on);

    Handle<Label> title;
    Handle<Label> state;
    Handle<SwitchBasic> button;
    std::function<void(bool)> onToggled;
    bool shown = true;
};

/// Shows what is chosen. A tap opens the other choices below it.
class DebugChoice : public View {
public:
    struct Data {
        std::string title;
        std::vector<std::string> options;
        std::function<void(size_t)> onChosen;
    };
    void SetData(Data next);
    void Show(size_t option);

private:
    void Look(Build b) override;
    void Open();
    void Choose(size_t option);

    Handle<Label> title;
    Handle<DebugChip> opener;
    Handle<Node> list;
    Data data;
    size_t chosen = 0;
};

} // namespace Tavro::UI
