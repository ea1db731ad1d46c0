/*
 * Keeps a queue of turns that point to the lesson's items, so the lesson must outlive the run and
 * its copies. The constructor fills the queue and fixes the totals. From then on the front turn is
 * the current one, and `Finish` and `Skip` take turns off it. `Current`, `CurrentId` and `Finish`
 * read the front without a check, so `Over` must be false before they are called.
 */
#include "LessonRun.h"

#include "Describe.h"

#include <algorithm>
#include <set>

namespace Tavro::SandboxParts {

namespace {

bool NeedsSpeaking(const Item& item) {
    static const std::set<std::string> modes = {"speaking", "pronunciation", "recitedConversation",
                                                "reactBySpeaking", "roleplayBot"};
    return modes.contains(item.mode);
}

bool NeedsListening(const Item& item) {
    if (item.mode == "matching") {
        const Json& rows = item.content["options"];
        return std::any_of(rows.begin(), rows.end(),
                           [](const Json& row) { return row["left"].value("type", "") == "Audio"; });
    }
    return item.mode == "listening" || item.mode == "listeningComprehension" || item.mode == "reaction";
}

bool BelongsTo(LessonRun::Part part, const Item& item) {
    switch (part) {
    case LessonRun::Part::ReviewOnly: return item.review;
    case LessonRun::Part::NewOnly: return !item.review;
    case LessonRun::Part::RoleplaysOnly: return item.mode == "roleplayBot";
    default: return true;
    }
}

} // namespace

LessonRun::LessonRun(const Lesson& lesson, std::string sessionId, Part part, bool repeatsMistakes)
    : sessionId(std::move(sessionId)), repeatsMistakes(repeatsMistakes) {
    for (const Item& item : lesson.items) {
        if (!BelongsTo(part, item)) continue;
        waiting.push_back({&item});
        // The flag adds 0 or 1, so this counts the review items kept for the part.
        reviewTotal += item.review;
    }
    total = static_cast<int>(waiting.size());
}

std::string LessonRun::CurrentId() const {
    return IdOf(Current()) + (waiting.front().again ? "-again" : "");
}

std::string LessonRun::IdOf(const Item& item) const {
    return sessionId + "-" + std::to_string(item.Id());
}

void LessonRun::Finish(const std::string& resultCode) {
    Turn turn = waiting.front();
    waiting.pop_front();
    // An item counts as done only when it leaves for good, so `done` plus the waiting turns stays
    // equal to `total`.
    if (resultCode != "Incorrect" || turn.again || !repeatsMistakes) {
        ++done;
        return;
    }
    // The repeat goes before the first waiting turn of the other kind, or to the end if there is
    // none. With review items A and B and a new item C, a wrong A leaves B, A again, C.
    auto endOfPart = std::find_if(waiting.begin(), waiting.end(),
                                  [&](const Turn& other) { return other.item->review != turn.item->review; });
    waiting.insert(endOfPart, {turn.item, true});
}

void LessonRun::Skip(const std::string& skipVokon) {
    if (skipVokon != "skipSpeaking" && skipVokon != "skipSpeakingAndListening") return;
    auto skipped = [&](const Turn& turn) {
        return NeedsSpeaking(*turn.item) ||
               (skipVokon == "skipSpeakingAndListening" && NeedsListening(*turn.item));
    };
    // Stops at the first turn that may stay: an unwanted item behind it is left out only by a
    // later call, once it's at the front.
    while (!waiting.empty() && skipped(waiting.front())) {
        waiting.pop_front();
        ++done;
    }
}

Json LessonRun::Progress() const {
    return {{"current", Ratio(done, total)}, {"reviewEnd", Ratio(reviewTotal, total)}};
}

} // namespace Tavro::SandboxParts
