/*
 * Starts the playground in a window when there are no arguments, or saves pictures of its pages to
 * the directory given after --shots.
 */
#include "devtools/playground/Playground.h"

#include <iostream>
#include <string_view>

int main(int count, char** arguments) {
    using namespace Tavro::UI;
    try {
        if (count == 1) {
            Playground::RunInWindow();
        } else if (count == 3 && std::string_view(arguments[1]) == "--shots") {
            Playground::SaveShots(arguments[2]);
        } else {
            std::cerr << "playground                opens a window with every part of the interface\n"
                         "playground --shots DIR    saves a picture of every page\n";
            // 2 means the arguments were not understood and 1 that the work itself failed.
            // Reaching the end of main returns 0.
            return 2;
        }
    } catch (const std::exception& error) {
        std::cerr << error.what() << "\n";
        return 1;
    }
}
