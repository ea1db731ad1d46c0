#pragma once

#include "ui/View.h"
#include "ui/controls/OptionButton.h"

#include <vector>

namespace Tavro::UI {

/// The answers to choose from. Buttons are made once and used again; those beyond the present options are
/// gone. Blanked buttons keep their places.
class OptionButtons : public View {
public:
    enum class Rows {
        Halves, ///< two rows; the lower one has the odd option
        Threes, ///< three in the upper row, the rest below
        Single  ///< one below the other; long texts stand to the left
    };
    explicit OptionButtons(Rows rows) : rows(rows) {}

    struct Data {
        std::vector<std::string> texts;
        std::function<void(int)> onChosen;
    };
    void SetData(Data next);

    /// Centred while all texts are short.
    static TextAlign AlignmentFor(const std::vector<std::string>& texts);

    size_t Count() const { return count; }
    OptionButton& At(size_t index) const { return *buttons.at(index); }
    void SetInteractable(bool interactable);
    /// Marks the right options, and the chosen one when it is wrong.
    void ShowVerdict(size_t chosen, const std::vector<bool>& correct);
    void BlankAllBut(const std::vector<bool>& kept);
    /// They fade: the answer is given.
    void Leave();

private:
    void Look(Build b) override;
    size_t UpperCount(size_t options) const;

    Rows rows;
    Handle<Node> upper;
    Handle<Node> lower;
    std::vector<Handle<OptionButton>> buttons;
    size_t count = 0;
    Handle<Engine::Group> all;
    TweenSlot fade;
};

} // namespace Tavro::UI
