#pragma once

#include "engine/scene/Factory.h"
#include "ui/overlays/PopupGeneric.h"
#include "ui/screens/PopupCanvas.h"
#include "ui/screens/ScreenRun.h"

#include <vector>

namespace Tavro::UI {

/// Tells that an answer was right, though the exercise had another in mind. It stands above all scenes and is
/// gone when its item is over.
class SynonymPopup {
public:
    struct Answer {
        std::string meant;
        std::string typed;
    };
    struct Data {
        std::string title;
        std::string introduction;
        std::vector<Answer> answers;
        std::string afterwards; ///< how it goes on; may be empty
        std::function<void()> onOk;
    };
    void Show(ScreenRun& run, Data data);
    /// Until it has faded.
    bool IsShown() const { return bool(popup); }

private:
    Inject<Factory<PopupGeneric>> popupFactory;
    Inject<PopupCanvas> popupCanvas;
    Inject<LocalizationContext> localizationContext;
    Handle<PopupGeneric> popup;
};

} // namespace Tavro::UI
