#include "devtools/playground/Pages.h"
#include "engine/text/Label.h"

namespace Tavro::UI::Playground {

void Parts(Build page) {
    page.At(20, 48, 335, 35).Text(Type::title, "Piezas");
}

} // namespace Tavro::UI::Playground
