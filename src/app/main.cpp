#include "app/compose/OpenApp.h"
#include "engine/device/DesktopDevice.h"
#include "engine/input/Window.h"
#include "engine/scene/Stage.h"
#include "ui/overlays/PopupTime.h"

#include <iostream>
#include <map>

namespace {

constexpr int noDisplay = 3;

/// What the app was started with.
struct Options {
    std::string backend; ///< takes the place of the build's own
    std::string link;    ///< the link that opened the app, as from a password mail
    std::string data;    ///< the folder for all that the app keeps
    std::string assets;  ///< a folder that is looked into before the app's own
};

Options Read(int count, char** words) {
    Options options;
    std::map<std::string_view, std::string*> known{{"--backend", &options.backend},
                                                   {"--link", &options.link},
                                                   {"--data", &options.data},
                                                   {"--assets", &options.assets}};
    for (int i = 1; i < count; i += 2) {
        auto option = known.find(words[i]);
        if (option == known.end() || i + 1 == count)
            throw std::runtime_error(
                "options are --backend ADDRESS, --link ADDRESS, --data FOLDER and --assets FOLDER");
        *option->second = words[i + 1];
    }
    return options;
}

void Run(const Options& options) {
    auto assets = Engine::FolderAssets::Shipped();
    if (!options.assets.empty()) assets.insert(assets.begin(), options.assets);
    Engine::Scheduler scheduler;
    Engine::DesktopDevice device(scheduler, "Tavro", assets, options.data);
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

} // namespace

int main(int count, char** words) {
    try {
        Run(Read(count, words));
    } catch (const Engine::NoDisplay& reason) {
        std::cerr << "There is no display to open a window on (" << reason.what() << ").\n";
        return noDisplay;
    } catch (const std::exception& error) {
        std::cerr << "Tavro can't run: " << error.what() << "\n";
        return 1;
    }
}
