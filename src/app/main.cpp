#include "app/compose/OpenApp.h"
#include "engine/device/DesktopDevice.h"
#include "engine/input/Window.h"
#include "engine/scene/Stage.h"
#include "engine/testing/TestStage.h"
#include "ui/overlays/PopupTime.h"

#include <filesystem>
#include <iostream>

namespace {

/// What the app was started with.
struct Options {
    std::string backend; ///< takes the place of the build's own
    std::string link;    ///< the link that opened the app, as from a password mail
};

Options Read(int count, char** words) {
    Options options;
    for (int i = 1; i < count; i += 2) {
        std::string_view name = words[i];
        auto* option = name == "--backend" ? &options.backend : name == "--link" ? &options.link : nullptr;
        if (!option || i + 1 == count)
            throw std::runtime_error("options are --backend ADDRESS and --link ADDRESS");
        *option = words[i + 1];
    }
    return options;
}

void RunInWindow(const Options& options) {
    Engine::Scheduler scheduler;
    Engine::DesktopDevice device(scheduler, "Tavro", Engine::FolderAssets::Shipped());
    device.ports.links.launch = options.link;
    Engine::Container container;
    Engine::Stage stage(scheduler, device.ports, container);
    Engine::Window window(stage, "Tavro");
    Tavro::OpenApp(stage, options.backend);
    device.timeDialog.popup = [&container](Engine::TimeOfDay initial, auto chosen) {
        Tavro::UI::AskForTime(container, initial, std::move(chosen));
    };
    window.Run();
}

std::filesystem::path SavePicture() {
    Engine::TestStage stage;
    Tavro::OpenApp(stage.stage);
    stage.Advance(2);
    return stage.Shot("opening.png");
}

void Run(const Options& options) {
    try {
        RunInWindow(options);
    } catch (const Engine::NoDisplay& reason) {
        std::cout << "There is no display to open a window on (" << reason.what()
                  << ").\nThe opening screen is in " << SavePicture().string() << "\n";
    }
}

} // namespace

int main(int count, char** words) {
    try {
        Run(Read(count, words));
    } catch (const std::exception& error) {
        std::cerr << "Tavro can't run: " << error.what() << "\n";
        return 1;
    }
}
