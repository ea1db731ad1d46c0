#include "devtools/playground/Playground.h"

#include <iostream>
#include <string_view>

int main(int count, char** arguments) {
    if (count == 3 && std::string_view(arguments[1]) == "--shots") {
        Tavro::UI::Playground::SaveShots(arguments[2]);
        return 0;
    }
    std::cerr << "playground --shots DIR    saves a picture of every page\n";
    return 2;
}
