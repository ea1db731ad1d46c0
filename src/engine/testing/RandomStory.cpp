/*
 * Lets seeded dice pick a test's deeds, logs steps with their time, and reads the seeds to run
 * from the environment.
 */
#include "engine/testing/RandomStory.h"

#include <algorithm>
#include <cstdlib>
#include <numeric>

namespace Engine {

RandomStory::RandomStory(uint64_t seed, std::function<double()> now) : now(std::move(now)) {
    dice.state = seed;
}

void RandomStory::DoAnyOf(const std::vector<Deed>& deeds) {
    int lot = Dice(100);
    // Shares must add up to at least 100, or no deed may be found. With 70 and 30, a lot of 85
    // falls to 15, then -15: the second.
    std::ranges::find_if(deeds, [&](auto& deed) { return (lot -= deed.share) < 0; })->act();
}

void RandomStory::Note(const std::string& step) {
    char time[20];
    std::snprintf(time, sizeof time, "%8.2f  ", Now());
    steps += time + step + "\n";
}

std::vector<int> Seeds(const char* variable, std::vector<int> usual) {
    int first, last;
    auto* wanted = std::getenv(variable);
    int numbers = wanted ? std::sscanf(wanted, "%d-%d", &first, &last) : 0;
    // Zero or a negative count means that no number could be read.
    if (numbers < 1) return usual;
    return Seeds(first, numbers == 1 ? first : last);
}

std::vector<int> Seeds(int first, int last) {
    std::vector<int> seeds(size_t(last - first + 1));
    std::iota(seeds.begin(), seeds.end(), first);
    return seeds;
}

} // namespace Engine
