#include "app/tour/Tour.h"
#include "sandbox/Sandbox.h"

#include <iostream>

using namespace Tavro;

namespace {

/// Learners whose lessons lead back to different pages. Each has a folder.
struct Way {
    const char* folder;
    const char* learner;
};
constexpr Way ways[] = {{"courses", "lucia"}, {"programme", "lucia-day-17"}, {"finished-day", "v3-day"}};

/// False if it ended early.
bool Take(const Way& way, const std::filesystem::path& folder) {
    Sandbox sandbox; // of its own, so that all tours are equal
    auto learner = sandbox.LearnerNamed(way.learner);
    Tour tour(sandbox.Address(), folder / way.folder);
    if (&way == ways) tour.AskForStars();
    std::string problem;
    try {
        tour.Take(learner.email, learner.password);
    } catch (const std::exception& error) {
        problem = error.what();
    }
    for (auto& picture : tour.Pictures())
        std::cout << picture.string() << "\n";
    if (!problem.empty()) std::cerr << "The tour ended early. " << problem << "\n";
    return problem.empty();
}

} // namespace

int main(int count, char** words) {
    if (count != 2) {
        std::cerr << "usage: tour FOLDER    saves a picture of each screen there\n";
        return 2;
    }
    return std::ranges::all_of(ways, [&](auto& way) { return Take(way, words[1]); }) ? 0 : 1;
}
