#pragma once

#include "ui/overlays/Popover.h"

namespace Tavro::UI {

/// Why the app can't go on, with a picture and perhaps one way out.
class PopoverErrorMessage : public Popover {
public:
    struct Data {
        std::string title;
        std::string content;
        std::string buttonText;
        std::function<void()> buttonAction; ///< without it there is no button
        std::function<void()> onOk;
        std::function<void()> onClose;
        std::function<void()> onFadedIn;
        std::function<void()> onFadedOut;
        bool showDimmer = false;
    };
    void SetData(Data next);
    /// One of the drawings; "no-connection" until another is named.
    void SetPicture(std::string_view drawing);

private:
    void LookOfSheet(Build sheet) override;

    Handle<Picture> picture;
    Handle<Label> title;
    Handle<Label> description;
    Handle<ButtonText> button;
};

} // namespace Tavro::UI
