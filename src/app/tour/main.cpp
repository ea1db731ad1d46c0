#include "app/tour/Tour.h"
#include "sandbox/Sandbox.h"

#include <iostream>

/// Takes the tour with a backend of its own, so that all tours are equal.
int main(int count, char** words) {
    if (count != 2) {
        std::cerr << "usage: tour FOLDER    saves a picture of each screen there\n";
        return 2;
    }
    Tavro::Sandbox sandbox;
    auto learner = sandbox.LearnerNamed("lucia");
    Tavro::Tour tour(sandbox.Address(), words[1]);
    tour.AskForStars();
    std::string problem;
    try {
        tour.Take(learner.email, learner.password);
    } catch (const std::exception& error) {
        problem = error.what();
    }
    for (auto& picture : tour.Pictures())
        std::cout << picture.string() << "\n";
    if (problem.empty()) return 0;
    std::cerr << "The tour ended early. " << problem << "\n";
    return 1;
}
