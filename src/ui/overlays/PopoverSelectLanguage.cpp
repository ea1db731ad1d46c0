#include "ui/overlays/PopoverSelectLanguage.h"

#include "core/localisation/LocalizeBehaviour.h"

namespace Tavro::UI {

void PopoverSelectLanguage::LookOfSheet(Build sheet) {
    Build parts =
        sheet.Column({.padding = {Space::textMargin, 32, Space::textMargin, 0}, .gap = Space::options});
    parts.Translated(Type::h2.Centred(), Tr("App language"));
    auto language = [&](const char* name) {
        auto& button = parts.Add<ButtonText>(ButtonType::Basic);
        button.TextLabel().node.Add<LocalizeBehaviour>(name);
        return Handle<ButtonText>(button);
    };
    spanishButton = language(Tr("Spanish"));
    englishButton = language(Tr("English"));
}

void PopoverSelectLanguage::SetData(Data next) {
    Popover::SetData({std::move(next.onOk), std::move(next.onClose), std::move(next.onFadedIn),
                      std::move(next.onFadedOut), next.showDimmer});
    auto change = std::move(next.onChangeLanguage);
    auto offer = [&](ButtonText& button, std::string code) {
        button.SetData({.onPointerClicked = [change, code] {
            if (change) change(code);
        }});
    };
    offer(*spanishButton, "es");
    offer(*englishButton, "en");
    if (change) change(localizationContext->uiLanguage.Get());
}

} // namespace Tavro::UI
