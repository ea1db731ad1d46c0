#pragma once

#include "ui/controls/ButtonText.h"
#include "ui/controls/VerdictDisc.h"

namespace Tavro::UI {

/// An answer to choose. Shows a verdict, and can be blanked so that its place stays.
class OptionButton : public ButtonBaseText {
public:
    enum class Template {
        Fixed,   ///< as wide as two in a row
        Stretch, ///< a chip, as wide as its text
        Wide     ///< a whole row, with a click
    };
    static constexpr float height = 54; ///< of all but chips, or more for a long text
    explicit OptionButton(Template kind = Template::Fixed) : kind(kind) {}

    using enum VerdictDisc::Verdict;

    void SetData(Data next);
    /// Only an option that works shows its verdict.
    void SetCorrectness(int verdict) { correctness.Set(verdict); }
    bool HasBeenSelected() const { return correctness.Get() != None; }
    void SetHidden(bool value) { hidden.Set(value); }
    void ToDefaultState();
    void SetParentAndScaleToNormal(Node& parent);
    /// Until the next `SetData`: what is switched off keeps its colours.
    void DisableColorChangeWhenNonInteractable() { changeColorWhenNonInteractable = false; }

protected:
    void Look(Build b) override;
    void OnCreated() override;
    void DoOnButtonDown() override;
    void DoOnButtonUp() override;
    void DoOnInteractableChanged(bool interactable) override;
    void OnInteractableChanged(bool interactable) override;

private:
    void OnHiddenChanged(bool hidden);
    void OnCorrectnessChanged(int verdict);

    Template kind;
    Handle<Shape> plate;
    Handle<VerdictDisc> verdictDisc;
    Property<bool> hidden{false};
    Property<int> correctness{None};
    bool changeColorWhenNonInteractable = true;
};

} // namespace Tavro::UI
