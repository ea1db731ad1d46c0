#pragma once

#include "Ledger.h"

#include "engine/net/HttpClient.h"
#include "model/content/ExerciseExchange.h"
#include "model/service/SignIn.h"

#include <cmath>

namespace Tavro {

/// A backend that takes what arrives, behind a network that fails request by request, as the dice say.
class FickleBackend : public Engine::HttpClient {
public:
    FickleBackend(Engine::RandomStory& story, Ledger& ledger) : story(story), ledger(ledger) {}

    int trouble = 0; ///< for so many of a hundred requests
    /// From now on, all things of one kind share one fate.
    void Resist();
    bool Resists() const { return doom; }
    bool Resists(const std::string& path) const { return doom && path == doomed; }
    void GiveIn() { doom = nullptr; }

    /// What an exchange of tokens brings.
    std::function<Model::Ref<Model::LoginResponse>(const std::string& learner)> login;

    Engine::HttpExchange Send(Engine::HttpRequest request, Done done, Thread thread) override;
    /// When a request or an answer arrives next, in seconds.
    double NextArrival() const { return underWay.empty() ? HUGE_VAL : underWay.begin()->first; }
    /// One of them arrives, if any is due.
    void Deliver();
    /// The app is closed, and its connections with it.
    void HangUp() { underWay.clear(); }

private:
    struct Fate;
    struct Lesson {
        std::string learner;
        int length;
        int done = 0;
    };
    static const std::vector<Fate>& Mishaps();
    const Fate& FateOf(const std::string& path);
    void After(double seconds, std::function<void()> arrive);

    Engine::HttpResponse Answer(const std::string& path, const Engine::HttpRequest& request);
    bool IsOdd(const std::string& thing);
    Engine::HttpResponse StartLesson(const std::string& learner);
    Engine::HttpResponse TakeResult(const Model::ExerciseRequest& request, const std::string& learner);

    Engine::RandomStory& story;
    Ledger& ledger;
    std::multimap<double, std::function<void()>> underWay; ///< by the time of their arrival
    std::string doomed;                                    ///< their path
    const Fate* doom = nullptr;                            ///< absent without any
    std::map<std::string, Lesson> lessons;
    int lessonsBegun = 0;
    std::map<std::string, bool> odd; ///< things, and whether their answer is
};

} // namespace Tavro
