#pragma once

#include "model/content/ChoiceItems.h"
#include "ui/View.h"
#include "ui/controls/OptionButton.h"

#include <optional>
#include <vector>

namespace Tavro::UI {

/// The answers to choose from. Buttons are made once and used again; those beyond the present options are
/// gone. Blanked buttons keep their places. Options that need more room than the node has get smaller; side
/// by side there are three at most, or two if their texts are long.
class OptionButtons : public View {
public:
    enum class Rows {
        Halves, ///< two rows; the lower one has the odd option
        Threes, ///< three in the upper row, the rest below
        Single, ///< one below the other; long texts stand to the left
        Chips   ///< words in as many rows as they need, at their full size
    };
    explicit OptionButtons(Rows rows) : rows(rows) {}

    struct Data {
        Model::List<Model::Ref<Model::SessionItemOption>> options;
        std::function<void(size_t index)> onChosen;
    };
    void SetData(Data next);

    /// Centred while all texts are short.
    static TextAlign AlignmentFor(const std::vector<std::string>& texts);

    size_t Count() const { return options.size(); }
    /// How far single rows reach down, once they are laid out.
    float Reach() const { return upper->rect.Height() * upper->rect.Scale().y; }
    OptionButton& At(size_t index) const { return *buttons.at(index); }
    bool IsRight(size_t index) const { return options[index]->correct; }
    std::optional<size_t> FirstRight() const;
    /// Whether nothing stands at its left side.
    bool BeginsRow(size_t index) const;
    /// For the time before the answer. Afterwards `DisableExerciseInput` takes the touches and leaves the
    /// verdict.
    void SetInteractable(bool interactable);
    /// Marks the right options, and the chosen one when it is wrong.
    void ShowVerdict(size_t chosen);
    /// Leaves the right options and the chosen one.
    void BlankOthers(size_t chosen);
    /// The answer is given. They fade, but for chips: the main button may come in their place.
    void Leave();
    /// As they were, for another try.
    void Return();

private:
    void Look(Build b) override;
    void OnResized() override { ShareRoom(); }
    void ShareRoom();
    void FitBelowEachOther();
    bool FitSideBySide(size_t most);
    void FadeTo(float alpha, float seconds);

    Rows rows;
    Handle<Node> upper;
    Handle<Node> lower;
    std::vector<Handle<OptionButton>> buttons;
    Model::List<Model::Ref<Model::SessionItemOption>> options;
    Handle<Engine::Group> all;
    TweenSlot fade;
};

} // namespace Tavro::UI
