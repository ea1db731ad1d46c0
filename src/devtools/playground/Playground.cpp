/*
 * Runs the sample pages in two ways. SaveShots opens them one at a time on a MediaStage and writes
 * a PNG named after each; RunInWindow puts a Gallery on a desktop stage and hands control to the
 * window's loop.
 */
#include "devtools/playground/Playground.h"

#include "devtools/playground/Gallery.h"
#include "engine/device/DesktopDevice.h"
#include "engine/input/Window.h"
#include "media/testing/MediaStage.h"
#include "ui/overlays/PopupTime.h"

namespace Tavro::UI::Playground {

void SaveShots(const std::filesystem::path& folder) {
    MediaStage stage;
    stage.device.permissions.SetGranted(Permission::Microphone);
    Input& input = stage.stage.input;
    Build pages = Build(stage.Root()).Named("Pages").Box(); // below the canvas for popups, which comes later
    for (size_t i = 0; i < PageCount(); ++i) {
        Screen& page = OpenPage(pages, i);
        stage.Advance();
        // HoldOnPage gets the input too, so it can put fingers down; the time it returns passes
        // before the shot.
        stage.Advance(HoldOnPage(i, input));
        stage.Shot(std::filesystem::absolute(folder / (PageName(i) + ".png")));
        // The page goes first and the fingers are lifted after it, so the next page starts with
        // none held.
        page.node.Destroy();
        for (auto& finger : input.Pointers())
            input.Up(finger.id, finger.position);
    }
}

void RunInWindow() {
    Scheduler scheduler;
    DesktopDevice device(scheduler, "TavroPlayground", FolderAssets::Shipped());
    Container container;
    Stage stage(scheduler, device.ports, container);
    Window window(stage, "Tavro: playground");
    // Both bindings come before the Gallery is added, so its pages find the services in the
    // container.
    BindForSamples(container, device.ports);
    BindMediaForSamples(container);
    device.timeDialog.popup = [&](TimeOfDay initial, auto chosen) { AskForTime(container, initial, chosen); };
    Build(stage.Root()).Add<Gallery>();
    window.Run();
}

} // namespace Tavro::UI::Playground
