#pragma once

#include "engine/testing/RandomStory.h"

#include <deque>

namespace Tavro {

/// What learners did and the backend has to know, and what mustn't happen to it. A thing may be given up once
/// the backend has refused it for good; or if it is refused again after its learner was told of the refusal
/// and tried again.
class Ledger {
public:
    struct Thing {
        std::string learner;
        std::string path; ///< of the request that tells of it
        std::string name; ///< which this request holds

        bool isReplaced = false; ///< by a newer state of its kind
        bool isKnown = false;    ///< to the backend
        bool isForgotten = false;
        int refusalsForGood = 0;
        enum { Untold, Told, TriedAgain } learnerWas = Untold; ///< of a refusal
        bool isRefusedAgain = false;
    };

    explicit Ledger(Engine::RandomStory& story) : story(story) {}

    void Add(const std::string& learner, const std::string& path, const std::string& name);
    /// The learner's account is deleted.
    void Forget(const std::string& learner);
    /// The thing that a text tells of, or nothing.
    Thing* Find(const std::string& text);
    /// Those that the backend has to know yet.
    std::vector<Thing> Missing(const std::string& learner) const;

    // ---- What becomes of a thing
    void OnSent(Thing& thing);
    void OnArrival(Thing& thing, const std::string& sender);
    /// To a request that tells of a thing, or of none.
    void OnAnswer(Thing* thing, int status);

    // ---- What is seen of it by the learner who is there
    void OnPageWanted();
    void OnPageRequest(const std::string& learner);
    void OnPageFailed(const std::exception_ptr& error);
    /// Nobody waits for one any more.
    void OnPageLeft() { shown = 0; }
    void OnSessionEnd();

    void Fail(const std::string& fault);
    std::vector<std::string> faults;

private:
    Engine::RandomStory& story;
    std::deque<Thing> things;      ///< in the order in which they were done
    size_t shown = 0;              ///< by the page that is wanted: so many of them
    bool hasFailed = false;        ///< a page, in this session
    Thing* unauthorised = nullptr; ///< by the last 401
};

} // namespace Tavro
