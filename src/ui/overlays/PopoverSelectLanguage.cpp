#include "ui/overlays/PopoverSelectLanguage.h"

#include "engine/text/Label.h"

namespace Tavro::UI {

void PopoverSelectLanguage::LookOfSheet(Build sheet) {
    Build parts =
        sheet.Column({.padding = {Space::textMargin, 32, Space::textMargin, 0}, .gap = Space::options});
    parts.Translated(Type::h2.Centred(), Tr("App language"));
    spanishButton = parts.Add<ButtonText>(ButtonType::Basic);
    englishButton = parts.Add<ButtonText>(ButtonType::Basic);
}

void PopoverSelectLanguage::SetData(Data next) {
    Popover::SetData({std::move(next.onOk), std::move(next.onClose), std::move(next.onFadedIn),
                      std::move(next.onFadedOut), next.showDimmer});
    auto change = std::move(next.onChangeLanguage);
    auto offer = [&](ButtonText& button, std::string name, std::string code) {
        button.SetData({.text = std::move(name), .onPointerClicked = [change, code] {
                            if (change) change(code);
                        }});
    };
    offer(*spanishButton, localizationContext->GetString("Spanish"), "es");
    offer(*englishButton, localizationContext->GetString("English"), "en");
    if (change) change(localizationContext->uiLanguage.Get());
}

} // namespace Tavro::UI
