/*
 * Plays a backend and its unreliable network, without real connections or waiting. Send picks a
 * fate for the request, tells the ledger that it went out and queues its arrival; on arrival
 * Answer makes the response, and the way back is queued in turn, ending in the caller's callback.
 * The queue is ordered by story time, and nothing in it runs until Deliver is called. Things that
 * reach the backend are reported to the ledger, while progress in lessons is kept here.
 */
#include "FickleBackend.h"

#include "SessionWorld.h"

namespace Tavro {

using Engine::HttpResponse;
using namespace Model;

/// Tokens end with their learner's name.
static std::string OwnerOf(std::string_view token) {
    // Without a dash rfind gives npos, and npos + 1 wraps to 0, so the whole token is the name;
    // "x-1-ana" gives "ana". The name itself mustn't hold a dash.
    return std::string(token.substr(token.rfind('-') + 1));
}

// ---- The network

static constexpr double soon = 0.05, late = 7, never = HUGE_VAL; // seconds

struct FickleBackend::Fate {
    const char* name;
    double there = soon, back = soon;
    std::optional<HttpResponse> answer = {}; ///< in place of the backend's own
    // A prepared answer means by default that the backend hears nothing of the request. An entry
    // that sets this to true lets the request take effect first and then replaces its answer.
    bool arrives = !answer;
};

static HttpResponse Refusal(int status) {
    return {.status = status};
}

const std::vector<FickleBackend::Fate>& FickleBackend::Mishaps() {
    static const std::vector<Fate> mishaps = {
        {"finds no connection", 0, 0, HttpResponse{.error = "No connection"}},
        {"gets lost", never},
        {"arrives, its answer gets lost", soon, never},
        {"arrives late", late},
        {"arrives, its answer comes late", soon, late},
        {"takes its time", 2, 2},
        {"gets 401", soon, soon, Refusal(401)},
        {"gets 403", soon, soon, Refusal(403)},
        {"gets 408", soon, soon, Refusal(408)},
        {"gets 429", soon, soon, Refusal(429)},
        {"gets 500", soon, soon, Refusal(500)},
        {"arrives and gets 500", soon, soon, Refusal(500), true},
        {"gets 503", soon, soon, Refusal(503)},
        {"gets a hotel's page", soon, soon, HttpResponse{.status = 200, .body = "<html>Log in</html>"}},
    };
    return mishaps;
}

void FickleBackend::Resist() {
    static const std::vector<Fate> refusals = {{"gets 400", soon, soon, Refusal(400)},
                                               {"gets 404", soon, soon, Refusal(404)}};
    doomed = story.AnyOf<std::string>({"/slt-state", "/week-one-state", "/update-reminders", "/exercise"});
    // The refusals for good, 400 and 404, are drawn only when the dice give 0; Mishaps holds
    // neither. The pointer stays valid because both tables are static.
    doom = &story.AnyOf(story.Dice(5) ? Mishaps() : refusals);
    story.Note("From now on each " + doomed + " " + doom->name);
}

const FickleBackend::Fate& FickleBackend::FateOf(const std::string& path) {
    static const Fate usual = {""};
    // The doomed path is settled before the dice, so a trouble of 0 doesn't spare it.
    if (Resists(path)) return *doom;
    return story.Dice(100) < trouble ? story.AnyOf(Mishaps()) : usual;
}

Engine::HttpExchange FickleBackend::Send(Engine::HttpRequest request, Done done, Thread) {
    std::string path = request.address.substr(request.address.rfind('/'));
    auto* thing = ledger.Find(request.body ? *request.body : "");
    auto& fate = FateOf(path);
    story.Note("    " + path + (thing ? " with " + thing->name : "") + " " + fate.name);
    if (thing) ledger.OnSent(*thing);
    if (path == "/dashboard") ledger.OnPageRequest(OwnerOf(request.headers.Get("Authorization")));

    // Both ways look at this flag on arrival. Cancelled on the way there, a request doesn't reach
    // the backend; cancelled on the way back, it has already taken effect and just its answer is
    // dropped.
    auto cancelled = std::make_shared<std::atomic<bool>>(false);
    auto hear = [=, this](const HttpResponse& answer) {
        if (*cancelled) return;
        // A 401 for the refresh itself would overwrite the ledger's note of what was last
        // unauthorised.
        if (path != "/refresh") ledger.OnAnswer(thing, answer.status);
        done(answer);
    };
    // The fate is used by reference long after Send has returned, so it has to live in a static
    // table.
    auto arrive = [=, this, &fate] {
        if (*cancelled) return;
        HttpResponse answer;
        if (fate.arrives) answer = Answer(path, request);
        if (fate.answer) answer = *fate.answer;
        // What is told to the learner says what was refused.
        if (answer.status >= 400 && path != "/refresh")
            answer.body = "{\"refused\":\"" + (thing ? thing->name : path) + "\"}";
        After(fate.back, [=] { hear(answer); });
    };
    After(fate.there, arrive);
    return Engine::HttpExchange(cancelled);
}

void FickleBackend::After(double seconds, std::function<void()> arrive) {
    underWay.emplace(story.Now() + seconds, std::move(arrive));
}

void FickleBackend::Deliver() {
    if (NextArrival() > story.Now()) return;
    // Taken out before it runs, since running it changes the queue: an arrival queues its answer
    // through After.
    auto next = underWay.extract(underWay.begin());
    next.mapped()();
}

// ---- The backend

static HttpResponse Ok(const std::string& body) {
    return {.status = 200, .body = body};
}

// Only /dashboard and /start-exercise may come without a body; the other paths dereference it.
HttpResponse FickleBackend::Answer(const std::string& path, const Engine::HttpRequest& request) {
    if (path == "/refresh") {
        auto token = FromJson<RefreshRequest>(*request.body)->refreshToken;
        return Ok(ToWire(login(OwnerOf(*token))));
    }
    std::string learner = OwnerOf(request.headers.Get("Authorization"));
    if (path == "/dashboard") return Ok(SessionWorld::dashboard);
    if (path == "/start-exercise") return StartLesson(learner);
    if (path == "/exercise") return TakeResult(*FromJson<ExerciseRequest>(*request.body), learner);

    auto* state = ledger.Find(*request.body);
    if (!state) return Ok("{}");
    ledger.OnArrival(*state, learner);
    return Ok(IsOdd(state->name) ? R"({"resultLevels":[{"order":1,"level":"Odd"}]})" : "{}");
}

/// Some answers hold a word that this version of the app doesn't know.
bool FickleBackend::IsOdd(const std::string& thing) {
    // emplace keeps the first throw for a thing, so a repeated request gets the same kind of
    // answer. The dice are thrown each time all the same.
    return odd.emplace(thing, story.Dice(8) == 0).first->second;
}

// ---- Lessons

static std::string NameOf(int exercise, const std::string& lesson) {
    return "exercise " + std::to_string(exercise) + " of " + lesson;
}

static std::string Item(const std::string& name, const std::string& following = {}) {
    return R"({"easy":{"id":")" + name + R"(","followingItems":[)" + following + "]}}";
}

/// Nothing more comes for those that are over.
HttpResponse FickleBackend::StartLesson(const std::string& learner) {
    std::erase_if(lessons, [&](auto& entry) {
        auto& lesson = entry.second;
        return lesson.learner == learner && lesson.done == lesson.length;
    });
    std::string name = "lesson " + std::to_string(++lessonsBegun);
    lessons[name] = {learner, 2 + story.Dice(4)};
    return Ok("{\"sessionId\":\"" + name + "\"}");
}

/// Results are taken in their order, and each once.
HttpResponse FickleBackend::TakeResult(const ExerciseRequest& request, const std::string& learner) {
    const std::string& name = *request.sessionId;
    auto found = lessons.find(name);
    if (found == lessons.end()) return {.status = 404};
    auto& lesson = found->second;
    int exercise = lesson.done; // after which the next one is wanted
    std::string following;
    if (request.results) {
        auto& result = *ledger.Find("\"" + *request.results->sessionItemId + "\"");
        // For "exercise 2 of lesson 1" stoi gets " 2 of lesson 1", skips the space and stops after
        // the 2.
        exercise = std::stoi(result.name.substr(result.name.find(' ')));
        // With 1 done and result 3 arriving, a result 2 that is still missing is a fault. If 2 was
        // given up, there is no fault, but the gap still brings the 400 below.
        for (auto& missing : ledger.Missing(learner))
            for (int before = lesson.done + 1; before < exercise; ++before)
                if (missing.name == NameOf(before, name))
                    ledger.Fail(result.name + " comes before " + missing.name);
        if (exercise > lesson.done + 1) return {.status = 400};
        ledger.OnArrival(result, learner);
        // A repeated result doesn't set the lesson back: with 2 done, result 1 leaves it at 2, and
        // the answer offers exercise 2 again.
        lesson.done = std::max(lesson.done, exercise);
        if (IsOdd(result.name)) following = R"({"result":"Odd"})";
    }
    if (exercise == lesson.length) return Ok("{}");
    // In a lesson of 3, result 1 brings exercise 2 with 3 to follow; result 2 brings 3 alone, as 2
    // + 1 < 3 fails.
    if (following.empty() && exercise + 1 < lesson.length)
        following = R"({"result":"Correct","sessionItem":)" + Item(NameOf(exercise + 2, name)) + "}";
    return Ok("{\"sessionItem\":" + Item(NameOf(exercise + 1, name), following) + "}");
}

} // namespace Tavro
