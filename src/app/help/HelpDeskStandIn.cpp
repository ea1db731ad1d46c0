/*
 * Opening help notes the current identity and the view, then shows a popup instead of a help page.
 */
#include "app/help/HelpDeskStandIn.h"

namespace Tavro {

void HelpDeskStandIn::Open(View view) {
    visits.push_back({identity, view});
    auto& texts = *localizationContext;
    popups->Create(popupCanvas->Parent())
        .ShowMessage(texts.GetString("Help"), texts.GetString("Help isn't available in this build."));
}

} // namespace Tavro
