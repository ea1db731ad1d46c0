#include "app/compose/OpenApp.h"
#include "engine/device/DesktopDevice.h"
#include "engine/input/Window.h"
#include "engine/scene/Stage.h"
#include "engine/testing/TestStage.h"
#include "ui/overlays/PopupTime.h"

#include <filesystem>
#include <iostream>

namespace {

void RunInWindow(const std::string& backend) {
    Engine::Scheduler scheduler;
    Engine::DesktopDevice device(scheduler, "Tavro", Engine::FolderAssets::Shipped());
    Engine::Container container;
    Engine::Stage stage(scheduler, device.ports, container);
    Engine::Window window(stage, "Tavro");
    Tavro::OpenApp(stage, backend);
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

void Run(const std::string& backend) {
    try {
        RunInWindow(backend);
    } catch (const Engine::NoDisplay& reason) {
        std::cout << "There is no display to open a window on (" << reason.what()
                  << ").\nThe opening screen is in " << SavePicture().string() << "\n";
    }
}

} // namespace

// --backend ADDRESS takes the place of the build's own.
int main(int count, char** words) {
    try {
        bool named = count == 3 && std::string_view(words[1]) == "--backend";
        Run(named ? words[2] : "");
    } catch (const std::exception& error) {
        std::cerr << "Tavro can't run: " << error.what() << "\n";
        return 1;
    }
}
