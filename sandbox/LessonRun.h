#pragma once

#include "Course.h"

#include <deque>

namespace Tavro::SandboxParts {

/// How far one study session has come. A plain value: what would follow an answer is found on a copy.
class LessonRun {
public:
    enum class Part { All, ReviewOnly, NewOnly, RoleplaysOnly };

    LessonRun(const Lesson& lesson, std::string sessionId, Part part, bool repeatsMistakes);

    const std::string& SessionId() const { return sessionId; }
    bool Over() const { return waiting.empty(); }
    const Item& Current() const { return *waiting.front().item; }
    std::string CurrentId() const;

    /// The id under which an item is first sent; it begins the id of its second turn.
    std::string IdOf(const Item& item) const;

    /// Ends the current item. One answered wrong comes back once, with a new id, at the end of its part: the
    /// review part must be finished when the app tells the learner so.
    void Finish(const std::string& resultCode);

    /// Leaves out items that need speaking or listening, by the request's "skipVokon".
    void Skip(const std::string& skipVokon);

    Json Progress() const;

private:
    struct Turn {
        const Item* item;
        bool again = false;
    };

    std::string sessionId;
    std::deque<Turn> waiting;
    int total = 0;
    int reviewTotal = 0;
    int done = 0;
    bool repeatsMistakes;
};

} // namespace Tavro::SandboxParts
