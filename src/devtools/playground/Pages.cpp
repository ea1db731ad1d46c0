#include "devtools/playground/Pages.h"

namespace Tavro::UI::Playground {

std::span<const Page> Pages() {
    static constexpr Page pages[] = {
        {"buttons", Buttons},
        {"parts", Parts},
    };
    return pages;
}

} // namespace Tavro::UI::Playground
