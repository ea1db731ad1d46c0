#include "app/tour/Tour.h"
#include "sandbox/Sandbox.h"

#include <iostream>

using namespace Tavro;

/// A newcomer's first week, then somebody with courses on the same phone.
static void Walk(Tour& tour, const Sandbox& sandbox) {
    tour.SignUp();
    tour.TakeTest();
    tour.PlayFirstWeek();
    tour.LookIntoMenu();
    auto lucia = sandbox.LearnerNamed("lucia");
    tour.LogIn(lucia.email, lucia.password);
    tour.PlayLesson();
}

/// How the tour is taken, besides the usual way.
struct Variant {
    bool english = false;
    bool window = false; ///< in which nothing covers the edges
};

/// False if it ended early.
static bool Take(const std::filesystem::path& folder, int height, Variant variant) {
    Sandbox sandbox; // of its own, so that all tours are equal
    Tour tour(sandbox.Address(), folder / std::to_string(height));
    tour.inEnglish = variant.english;
    TakeScreen(tour.phone, height);
    if (variant.window)
        tour.phone.device.display.screen.Set(Engine::ScreenShape::Plain({750, 2.f * float(height)}));
    std::string problem;
    try {
        Walk(tour, sandbox);
    } catch (const std::exception& error) {
        problem = error.what();
        tour.Save("problem");
    }
    for (auto& picture : tour.Pictures())
        std::cout << picture.string() << "\n";
    if (!problem.empty()) std::cerr << "The tour ended early. " << problem << "\n";
    return problem.empty();
}

int main(int count, char** words) {
    Variant variant;
    bool understood = count > 1;
    for (int i = 2; i < count; ++i) {
        std::string_view word = words[i];
        if (word == "english")
            variant.english = true;
        else if (word == "window")
            variant.window = true;
        else
            understood = false;
    }
    if (!understood) {
        std::cerr << "usage: tour FOLDER [english] [window]\n"
                     "Saves a picture of each kind of screen there, from two phones or windows.\n";
        return 2;
    }
    return Take(words[1], 812, variant) && Take(words[1], 667, variant) ? 0 : 1;
}
