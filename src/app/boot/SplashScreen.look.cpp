/*
 * Draws the start-up screen and its notices. Look builds a blue page with the logo, a spinner
 * attached to it and an empty box for notices; OnResized moves the logo when the height changes.
 * Show turns a StartUpNotice into texts and a picture, replaces the notice before it and stops the
 * spinner, which WaitAgain starts again.
 */
#include "app/boot/SplashScreen.h"
#include "engine/device/Display.h"
#include "engine/device/Platform.h"
#include "engine/draw/Picture.h"
#include "engine/draw/Shape.h"
#include "engine/scene/Stage.h"
#include "ui/controls/SpinningRing.h"
#include "ui/overlays/PopoverErrorMessage.h"
#include "ui/overlays/PopupGeneric.h"

namespace Tavro::UI {
namespace {

constexpr float logoTop = 200;
constexpr float logoSize = 96;
constexpr float noticeHeight = 476;
constexpr float logoToNotice = 40;
constexpr float spinnerSize = 36;
constexpr float logoToSpinner = 76;

struct NoticeTexts {
    const char* title;
    const char* content;
    const char* picture;
};

// The strings are keys, which Show looks up in the catalogue. The ending "-android" is part of its
// key, so both platforms can have their own wording.
NoticeTexts TextsOf(StartUpNotice notice, bool iPhone) {
    switch (notice) {
    case StartUpNotice::ServiceOut:
        return {Tr("Service out of use"), Tr("Sorry for the inconvenience. Please try again later."),
                "service-out"};
    case StartUpNotice::UpdateApp:
        if (iPhone)
            return {Tr("New version available"),
                    Tr("Please update our app to the latest version through the App Store to continue using "
                       "our service. Thanks in advance!"),
                    "course-complete"};
        return {Tr("New version available -android"),
                Tr("Please update our app to the latest version through the App Store to continue using our "
                   "service. Thanks in advance! -android"),
                "course-complete"};
    case StartUpNotice::GenericError:
        return {Tr("Error"),
                Tr("Something went wrong. If the problem persists, please contact our support team."),
                "service-out"};
    // Leaves the switch for the return below, which also keeps the function from ending without a
    // value.
    case StartUpNotice::Retry: break;
    }
    return {Tr("No connection to the service"), Tr("Sorry for the inconvenience. Please try again."),
            "no-connection"};
}

} // namespace

void SplashScreen::Look(Build b) {
    node.rect.Fill();
    b.Fill({.fill = Colours::blue});
    Build page = b.Box();
    logo = page.At(139.5f, logoTop, logoSize, logoSize).Art("logo-white").node;
    // A child of the logo, so it moves along when OnResized shifts the logo.
    loadingSpinner = Build(*logo)
                         .Pin({0.5f, 0}, {spinnerSize, spinnerSize}, {0, -logoToSpinner})
                         .Add<SpinningRing>(Colours::white, Colours::white.WithAlpha(0.3f))
                         .node;
    popoverContent = b.Named("PopoverContent").Box();
}

/// On low screens the logo makes room for a notice.
void SplashScreen::OnResized() {
    float safeTop = SafeEdges(node.stage.device.display.screen.Get()).top;
    // The lowest top edge at which logo, gap and notice still fit: the height less 476 + 40 + 96 =
    // 612. At a height of 812 that is 200, the usual place; at 667 it is 55, and the logo ends at
    // 151, 40 above the notice.
    float highest = node.rect.Height() - noticeHeight - logoToNotice - logoSize;
    float top =
        std::min(OnScreen({logoTop, logoSize}, Hold::Top, node.rect.Height(), safeTop, 0).top, highest);
    logo->rect.SetInset(Axis::Vertical, top, logoSize);
}

void SplashScreen::Show(StartUpNotice notice, bool showDimmer) {
    if (popoverErrorMessage) popoverErrorMessage->node.Destroy();
    bool aboveScenes = notice == StartUpNotice::UpdateApp; // a login may find that out, too
    // A notice in popoverContent is part of this screen and would be hidden under another scene.
    // The one about an update goes on the popup canvas instead.
    auto& sheet = notices->Create(aboveScenes ? popupCanvas->Parent() : *popoverContent);
    popoverErrorMessage = sheet;

    auto texts = TextsOf(notice, node.stage.device.platform.IsIPhone());
    PopoverErrorMessage::Data data{.title = localizationContext->GetString(texts.title),
                                   .content = localizationContext->GetString(texts.content),
                                   .showDimmer = showDimmer};
    // The other notices get no button text or action here, because a new attempt wouldn't change
    // their cause.
    if (notice == StartUpNotice::Retry) {
        data.buttonText = localizationContext->GetString("Retry");
        data.buttonAction = [this] { Retry(); };
    }
    sheet.SetData(std::move(data));
    sheet.SetPicture(texts.picture);
    // The wait is over once a notice stands, also when the start itself goes no further.
    loadingSpinner->SetActive(false);
    sheet.ForceShow();
}

void SplashScreen::ShowErrorPopup() {
    // A separate popup and not a notice: it leaves popoverErrorMessage and the spinner as they
    // are, so it can appear at any time without disturbing the start.
    popups->Create(popupCanvas->Parent())
        .ShowMessage(localizationContext->GetString("Error"),
                     localizationContext->GetString("Something went wrong. If the problem persists, please "
                                                    "contact our support team."));
}

} // namespace Tavro::UI
