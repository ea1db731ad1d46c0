#include "lesson/LateSpinner.h"

namespace Tavro::UI {

static constexpr float patience = 1;

void LateSpinner::Begin(Node& parent, std::function<void()> onShown) {
    waiting = ShowLater(parent, std::move(onShown));
}

void LateSpinner::End() {
    waiting = Routine();
    spinner.Hide();
}

Routine LateSpinner::ShowLater(Handle<Node> parent, std::function<void()> onShown) {
    co_await Seconds(patience);
    if (!parent) co_return;
    spinner.Show(*parent);
    onShown();
}

} // namespace Tavro::UI
