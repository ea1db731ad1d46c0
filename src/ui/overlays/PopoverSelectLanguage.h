#pragma once

#include "ui/overlays/Popover.h"

namespace Tavro::UI {

/// In which language the app speaks.
class PopoverSelectLanguage : public Popover {
public:
    struct Data {
        std::function<void(std::string languageCode)> onChangeLanguage; ///< hears the present one at once
        std::function<void()> onOk;
        std::function<void()> onClose;
        std::function<void()> onFadedIn;
        std::function<void()> onFadedOut;
        bool showDimmer = false;
    };
    void SetData(Data next);

private:
    void LookOfSheet(Build sheet) override;

    Handle<ButtonText> spanishButton;
    Handle<ButtonText> englishButton;
};

} // namespace Tavro::UI
