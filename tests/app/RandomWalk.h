#pragma once

#include "LevelTestTaker.h"
#include "SlowHttp.h"

#include "engine/testing/RandomStory.h"

namespace Tavro {

/// A learner who touches whatever they find, with two fingers and without waiting, on a phone that loses its
/// network and is put away. Links of password mails bring a guest and the learner back. Afterwards whoever is
/// there only wants to go on.
class RandomWalk : public Engine::RandomStory {
public:
    /// `subject` is a name. Without it, similar pages would be walked in the same way.
    RandomWalk(const std::string& subject, int seed, const std::vector<std::string>& learners);

    /// The learner logs in. `slowly`: answers come late from there on.
    void Begin(bool slowly = false);

    LevelTestTaker& Learner() { return *learner; }
    bool IsOnDashboard();

    void Storm(int deeds);
    /// All is calm again. Half of the learners go on where they are, half by a link, which leads to their own
    /// page whatever was there. They end what is under way, be it a lesson or the whole level test, and open
    /// the next lesson. Throws where that doesn't go.
    void GoOn();

    /// Of exercises that the learner who is signed in has done, but the backend hasn't heard of.
    std::vector<std::string> LostAnswers() const;
    /// Of whom, though they have an account and didn't leave.
    const std::set<std::string>& EndedSessions() const { return endedSessions; }
    /// What reached the account of somebody else.
    std::set<std::string> Strays() const;
    /// Errors in the log that neither the network nor a refused login explains.
    std::vector<std::string> Faults() const;

private:
    struct Phone : LevelTestTaker {
        explicit Phone(Sandbox& sandbox) : LevelTestTaker(sandbox) { answersRight = false; }
        // In the network's place.
        Engine::ScriptedHttp refusal{scheduler};
        SlowHttp slow{scheduler, network};
    };

    // ---- What may happen
    void TouchSomething(int fingers);
    bool IsLeftAlone(Engine::Node* hit);
    void TypeSomething();
    void SlowDown();
    void LoseNetwork();
    void PutAway();
    void OpenLink();
    void CloseApp();
    void Reopen(const std::string& link = {});
    std::string AnyLink();
    std::string NewLink(const std::string& who);
    std::string Somebody();

    void Follow();
    void FollowSession();
    void FollowAnswers();
    std::string SignedIn() const; ///< or nobody

    // ---- The way on
    void ComeByLink();
    std::string WhatLiesOverThePage();
    [[noreturn]] void Fail(const std::string& problem);
    bool IsInTest();
    void Reach(const std::string& goal, const std::function<bool()>& isThere);
    bool GoBack();
    void LookAround(int looks);
    bool Step();
    bool LogIn();
    bool StepInLesson();
    bool CanBeAnswered(const UI::ScreenExerciseBase& exercise);
    bool OpenLesson();
    Engine::Node* NextOfCourses();

    Sandbox sandbox;
    std::string owner; ///< of the phone
    /// Does lessons and nothing else, so that whatever else happens to their account is somebody else's
    /// doing.
    std::string guest;
    std::string settingsOfGuest; ///< before
    std::unique_ptr<Phone> learner = std::make_unique<Phone>(sandbox);
    std::optional<Engine::Lifetime> outage; ///< until the network is back
    std::vector<std::string> links;         ///< that were opened
    std::vector<std::string> errors;        ///< until the app was closed
    std::vector<Engine::HttpRequest> sent;  ///< until then
    double allIsAnswered = 0;               ///< that was asked before a break, from this moment on
    std::set<std::string> endedSessions;
    std::string exercise;                       ///< that was seen last
    std::string student;                        ///< who began its lesson
    std::map<std::string, std::string> answers; ///< that the backend has to know, and whose they are
};

} // namespace Tavro
