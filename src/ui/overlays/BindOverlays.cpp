/*
 * Registers the overlays with the container, so that other code can ask for a factory instead of
 * building them itself. One class may be bound several times under different names, each with its
 * own constructor arguments for button styles or arrow. Whoever asks must use the same name, so a
 * changed string here has to change there too.
 */
#include "ui/overlays/BindOverlays.h"

#include "ui/overlays/FailurePopup.h"
#include "ui/overlays/LoginFailure.h"
#include "ui/overlays/PopoverErrorMessage.h"
#include "ui/overlays/PopoverFirstTime.h"
#include "ui/overlays/PopoverGrammarTip.h"
#include "ui/overlays/PopoverSelectLanguage.h"
#include "ui/overlays/PopupButtonList.h"
#include "ui/overlays/PopupDeleteUser.h"
#include "ui/overlays/PopupError.h"
#include "ui/overlays/PopupLogin.h"
#include "ui/overlays/PopupTime.h"
#include "ui/overlays/Spinner.h"
#include "ui/overlays/Tooltips.h"

namespace Tavro::UI {

void BindOverlays(Container& container) {
    BindTemplate<PopupGeneric>(container);
    // The two button types are what sets this variant apart from the unnamed one above.
    BindTemplate<PopupGeneric>(container, "twoButtonLink", ButtonType::Outline, ButtonType::LinkDark);
    BindTemplate<PopupGeneric>(container, "twoButtonPrimaryLink", ButtonType::Primary, ButtonType::LinkBlue);
    BindTemplate<PopupError>(container);
    BindTemplate<PopupDeleteUser>(container);
    BindTemplate<PopupButtonList>(container);
    BindTemplate<PopupLogin>(container);
    BindTemplate<PopupTime>(container);
    // These two hold no state of a single failure; they create a fresh popup for each call, so one
    // of each is enough.
    container.Bind<FailurePopup>().One();
    container.Bind<LoginFailure>().One();
    BindTemplate<Spinner>(container, "spinner");

    // Asked for as a Popover, built as a PopoverFirstTime.
    BindTemplate<Popover, PopoverFirstTime>(container, "easyExercise");
    BindTemplate<PopoverErrorMessage>(container);
    BindTemplate<PopoverGrammarTip>(container);
    BindTemplate<PopoverSelectLanguage>(container);

    BindTemplate<TooltipLeft>(container);
    BindTemplate<TooltipRight>(container);
    // The name is the side on which the tooltip stands, the arrow is on the opposite edge: one on
    // top points down.
    BindTemplate<TooltipTopOrBottom>(container, "Top", TooltipArrow::bottom);
    BindTemplate<TooltipTopOrBottom>(container, "Bottom", TooltipArrow::top);
    BindTemplate<TooltipTopBubble>(container);
    // `{}` takes the place of the name, so that the arrow can follow as an argument.
    BindTemplate<TooltipWithCornerArrow>(container, {}, TooltipArrow::bottomRight);
    BindTemplate<TooltipWithCornerArrow>(container, "ArrowUp", TooltipArrow::topRight);
    BindTemplate<TooltipWithCornerArrow>(container, "ArrowTopLeftCorner", TooltipArrow::topLeft);
    BindTemplate<TooltipWithCornerArrow>(container, "ArrowLeftBottom", TooltipArrow::bottomLeft);
}

} // namespace Tavro::UI
