/*
 * Offers two languages and reports the chosen code to the caller. The buttons don't change the
 * language themselves: the tick follows uiLanguage, and so moves only when that value changes.
 */
#include "ui/overlays/PopoverSelectLanguage.h"

#include "core/localisation/LocalizeBehaviour.h"
#include "engine/draw/Picture.h"
#include "engine/text/Label.h"

namespace Tavro::UI {

void PopoverSelectLanguage::LookOfSheet(Build sheet) {
    Build parts =
        sheet.Column({.padding = {Space::textMargin, 32, Space::textMargin, 0}, .gap = Space::options});
    parts.Translated(Type::h2.Centred(), Tr("App language"));
    auto language = [&](const char* name, std::string_view code) {
        auto& button = parts.Add<ButtonText>(ButtonType::Basic);
        Node& text = button.TextLabel().node;
        text.Add<LocalizeBehaviour>(name);
        Build body(*text.Parent());
        // Pinned to the middle of the right edge of the button's body, 20 inwards.
        Node& tick = body.Pin({1, 0.5f}, {24, 24}, {-20, 0}).Icon(Icons::right, Colours::blue, 24).node;
        // The code is kept as a view, so it has to outlive the subscription; the literals passed
        // below do.
        localizationContext->uiLanguage.Subscribe(
            life, [&tick, code](const std::string& used) { tick.SetActive(used == code); });
        return Handle<ButtonText>(button);
    };
    spanishButton = language(Tr("Spanish"), "es");
    englishButton = language(Tr("English"), "en");
}

void PopoverSelectLanguage::SetData(Data next) {
    Popover::SetData({std::move(next.onOk), std::move(next.onClose), std::move(next.onFadedIn),
                      std::move(next.onFadedOut), next.showDimmer});
    auto change = std::move(next.onChangeLanguage);
    auto offer = [&](ButtonText& button, std::string code) {
        // Each button keeps its own copy of the callback. Without one, a tap does nothing.
        button.SetData({.onPointerClicked = [change, code] {
            if (change) change(code);
        }});
    };
    offer(*spanishButton, "es");
    offer(*englishButton, "en");
    // Runs within SetData, so the listener must be ready to be called before SetData returns.
    if (change) change(localizationContext->uiLanguage.Get());
}

} // namespace Tavro::UI
