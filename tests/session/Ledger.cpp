/*
 * Keeps account of what learners did and finds fault when the app loses, repeats or misplaces it.
 * Add enters a thing; OnSent, OnArrival and OnAnswer follow it through the network, and the page
 * methods follow what the learner gets to see. Waits brings these marks together and decides
 * whether the backend still has to learn of a thing. Faults are gathered, not thrown, so a story
 * runs on after one.
 */
#include "Ledger.h"

#include "client/core/ApiException.h"

#include <algorithm>

namespace Tavro {

static constexpr auto results = "/exercise", reminders = "/update-reminders";

static bool IsForGood(int status) {
    return status == 400 || status == 404;
}
/// Else nobody was there who could refuse.
static bool IsRefusal(int status) {
    return status >= 400 && status != 503;
}
static bool AreStatesOfOneKind(const Ledger::Thing& a, const Ledger::Thing& b) {
    // Results are left out, as each exercise counts by itself and a newer one doesn't replace it.
    return a.learner == b.learner && a.path == b.path && a.path != results;
}

void Ledger::Add(const std::string& learner, const std::string& path, const std::string& name) {
    story.Note(learner + ": " + name);
    Thing thing{learner, path, name};
    for (auto& other : things)
        other.isReplaced |= AreStatesOfOneKind(thing, other);
    // Entered after the loop, or it would replace itself. A deque keeps its elements in place when
    // it grows at the end, so pointers from Find stay valid.
    things.push_back(thing);
}

void Ledger::Forget(const std::string& learner) {
    for (auto& thing : things)
        thing.isForgotten |= thing.learner == learner;
}

Ledger::Thing* Ledger::Find(const std::string& text) {
    // The quotes keep "exercise 1 of lesson 1" from being found in a text about "exercise 1 of
    // lesson 12".
    auto tells = [&](auto& thing) { return text.find("\"" + thing.name + "\"") != text.npos; };
    auto found = std::ranges::find_if(things, tells);
    return found == things.end() ? nullptr : &*found;
}

static bool Waits(const Ledger::Thing& thing) {
    bool isRefused = thing.refusalsForGood || thing.isRefusedAgain;
    return !thing.isReplaced && !thing.isKnown && !thing.isForgotten && !isRefused;
}

std::vector<Ledger::Thing> Ledger::Missing(const std::string& learner) const {
    std::vector<Thing> missing;
    std::ranges::copy_if(things, std::back_inserter(missing),
                         [&](auto& thing) { return thing.learner == learner && Waits(thing); });
    return missing;
}

// ---- What becomes of a thing

void Ledger::OnSent(Thing& thing) {
    if (thing.isForgotten) Fail(thing.name + " is sent though the account is deleted");
    constexpr int attempts = 10; // more than go out before one of the answers is heard
    if (thing.refusalsForGood > attempts)
        Fail(thing.name + " is sent for ever, though it is refused for good");
    thing.isRefusedAgain = false; // so it hasn't been given up
}

void Ledger::OnArrival(Thing& thing, const std::string& sender) {
    if (sender != thing.learner) Fail(thing.name + " comes with the token of " + sender);
    // Goes from the newest back to the thing itself, which therefore has to be an element of
    // things. If state B is known and the older A arrives, A undoes B.
    for (auto newer = things.rbegin(); &*newer != &thing; ++newer)
        if (newer->isKnown && AreStatesOfOneKind(thing, *newer)) Fail(thing.name + " undoes " + newer->name);
    thing.isKnown = true;
}

void Ledger::OnAnswer(Thing* thing, int status) {
    // A 401 to a request without a thing clears the note, so that an older thing isn't blamed for
    // it.
    if (status == 401 && (!thing || thing->path != reminders)) unauthorised = thing;
    if (!thing) return;
    thing->refusalsForGood += IsForGood(status);
    // Set anew by each answer, so a later success takes it back.
    thing->isRefusedAgain = IsRefusal(status) && thing->learnerWas == Thing::TriedAgain;
}

// ---- What is seen of it

void Ledger::OnPageWanted() {
    shown = things.size();
    for (auto& thing : things)
        if (thing.learnerWas == Thing::Told) thing.learnerWas = Thing::TriedAgain;
}

/// It is made from what the backend knows. Only who was told that something is missing gets one without.
void Ledger::OnPageRequest(const std::string& learner) {
    // Things done after the page was wanted lie beyond shown and aren't asked for. After a failed
    // page nothing is checked until the session ends.
    for (size_t i = 0; i < shown && !hasFailed; ++i)
        if (things[i].learner == learner && things[i].path != reminders && Waits(things[i]))
            Fail("A page is made without " + things[i].name);
}

void Ledger::OnPageFailed(const std::exception_ptr& error) {
    story.Note("  gets none: " + MessageOf(error));
    hasFailed = true;
    if (!IsRefusal(StatusOf(error))) return;
    std::string refused;
    try {
        std::rethrow_exception(error);
    } catch (const Client::ApiException& refusal) {
        refused = refusal.errorContent.value_or("");
    }
    // What is said of tokens doesn't tell for whom they were wanted.
    auto* thing = refused.empty() ? unauthorised : Find(refused);
    if (!thing) return;
    if (thing->path == reminders) Fail("A page waits for " + thing->name);
    // Only from Untold, so that a learner who has already tried again isn't set back.
    if (thing->learnerWas == Thing::Untold) thing->learnerWas = Thing::Told;
}

void Ledger::OnSessionEnd() {
    hasFailed = false;
    for (auto& thing : things)
        thing.learnerWas = Thing::Untold;
}

void Ledger::Fail(const std::string& fault) {
    story.Note("!! " + fault);
    faults.push_back(fault);
}

} // namespace Tavro
