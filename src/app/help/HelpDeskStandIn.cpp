#include "app/help/HelpDeskStandIn.h"

namespace Tavro {

void HelpDeskStandIn::Open(View view) {
    visits.push_back({identity, view});
    auto& texts = *localizationContext;
    auto& popup = popups->Create(popupCanvas->Parent());
    auto hide = [&popup] { popup.Hide(); };
    popup.SetData({.titleText = texts.GetString("Help"),
                   .contentText = texts.GetString("Help isn't available in this build."),
                   .buttonText = texts.GetString("OK"),
                   .onOk = hide,
                   .onClose = hide,
                   .onFadedOut = [&popup] { popup.node.Destroy(); }});
    popup.Show();
}

} // namespace Tavro
