#pragma once

#include "engine/device/TestDevice.h"

namespace Engine {

/// What a test does when dice decide, written down. The same seed tells the same story.
class RandomStory {
public:
    /// `now` says how late it is in the test, in seconds.
    RandomStory(uint64_t seed, std::function<double()> now);

    /// From 0 on, and less than this.
    int Dice(int sides) { return dice.Int(0, sides); }
    template<class T>
    const T& AnyOf(const std::vector<T>& things) {
        return things.at(size_t(Dice(int(things.size()))));
    }
    struct Deed {
        int share; ///< of a hundred
        std::function<void()> act;
    };
    void DoAnyOf(const std::vector<Deed>& deeds);

    double Now() const { return now(); }
    void Note(const std::string& step);
    /// What happened, one thing a line.
    const std::string& Steps() const { return steps; }

private:
    TestRandom dice;
    std::function<double()> now;
    std::string steps;
};

/// Those that a developer asks for, as WALKS=100-399 or WALKS=17, or else the usual ones.
std::vector<int> Seeds(const char* variable, std::vector<int> usual);
/// From the first to the last.
std::vector<int> Seeds(int first, int last);

} // namespace Engine
