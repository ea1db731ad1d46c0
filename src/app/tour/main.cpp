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

/// False if it ended early.
static bool Take(const std::filesystem::path& folder, int height) {
    Sandbox sandbox; // of its own, so that all tours are equal
    Tour tour(sandbox.Address(), folder / std::to_string(height));
    TakeScreen(tour.phone, height);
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
    if (count != 2) {
        std::cerr << "usage: tour FOLDER    saves a picture of each kind of screen there, from two phones\n";
        return 2;
    }
    return Take(words[1], 812) && Take(words[1], 667) ? 0 : 1;
}
