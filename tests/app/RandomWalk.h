#pragma once

#include "LevelTestTaker.h"

#include <deque>

namespace Tavro {

/// A learner who touches whatever they find, with two fingers and without waiting, on a phone that loses its
/// network and is put away. Afterwards they only want to go on. The same seed leads the same way.
class RandomWalk {
public:
    explicit RandomWalk(int seed) { dice.state = uint64_t(seed); }

    /// From 0 on, and less than this.
    int Dice(int sides) { return dice.Int(0, sides); }
    template<class T>
    const T& AnyOf(const std::vector<T>& things) {
        return things.at(size_t(Dice(int(things.size()))));
    }

    LevelTestTaker& Learner() { return *learner; }
    bool IsOnDashboard();

    void Storm(int deeds);
    /// All is calm again. The learner ends what is under way, be it a lesson or the whole level test, and
    /// opens the next lesson. Throws where that doesn't go.
    void GoOn();

    /// Of exercises that the learner has done, but the backend hasn't heard of.
    std::vector<std::string> LostAnswers() const;
    /// Errors in the log that no network explains.
    std::vector<std::string> Faults() const;
    /// What happened last, one thing a line.
    std::string Steps() const;

private:
    struct Phone : LevelTestTaker {
        explicit Phone(Sandbox& sandbox) : LevelTestTaker(sandbox) { answersRight = false; }
        Engine::ScriptedHttp refusal{scheduler}; ///< in the network's place
    };

    // ---- What may happen
    void TouchSomething(int fingers);
    void TypeSomething();
    void LoseNetwork();
    void PutAway();
    void CloseApp();

    void Note(std::string step);
    void FollowAnswers();

    // ---- The way on
    bool IsInTest();
    void Reach(const char* goal, const std::function<bool()>& isThere);
    bool GoBack();
    void LookAround(int looks);
    bool Step();
    bool StepInLesson();
    bool CanBeAnswered(const UI::ScreenExerciseBase& exercise);
    bool OpenLesson();
    Engine::Node* NextOfCourses();

    Engine::TestRandom dice;
    Sandbox sandbox;
    std::unique_ptr<Phone> learner = std::make_unique<Phone>(sandbox);
    std::optional<Engine::Lifetime> outage; ///< until the network is back
    std::deque<std::string> steps;
    std::vector<std::string> errors; ///< until the app was closed
    std::string exercise;            ///< that was seen last
    std::set<std::string> answers;   ///< that the backend has to know
};

} // namespace Tavro
