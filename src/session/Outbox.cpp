#include "session/Outbox.h"

#include "client/TavroClient.h"
#include "client/items/ObservableSessionItemProvider.h"
#include "core/preferences/UserPreferences.h"
#include "core/util/Errors.h"
#include "model/service/Account.h"
#include "model/service/StartingLevelState.h"
#include "model/service/User.h"
#include "model/service/WeekOneDashboard.h"
#include "session/state/LoginState.h"

#include <algorithm>
#include <sstream>

namespace Tavro {

using Engine::Done;
using Engine::Stream;
using namespace Model;

static constexpr double secondsUntilNextTry = 10;

// The names of the requests.
static constexpr auto testState = "slt-state", weekState = "saveWeekOne", reminders = "updateReminders",
                      lessonResult = "exercise";

Outbox::Outbox() {
    sessionItems->resultGiven.Subscribe(life, [this](auto& result) {
        if (learner) entries.push_back({*learner, lessonResult, result.Json()});
        Store();
    });
    sessionItems->resultTaken.Subscribe(life, [this](auto& result) { Drop(result.Json()); });
    loginState->LearnerId().Subscribe(life, [this](auto& now) {
        if (!now) return;
        learner = now;
        if (entries.empty()) Restore(); // the preferences may be readable only now
        Begin();
    });
    loginState->User().Subscribe(life, [this](auto&) { TellLogin(); });
}

// ---- What waits

void Outbox::Save(const Ref<StartingLevelState>& test) {
    Keep(testState, test);
}

void Outbox::Save(const Ref<WeekOneState>& week) {
    Keep(weekState, week);
}

void Outbox::Save(const Ref<UpdateRemindersRequest>& choice) {
    Keep(reminders, choice);
    TellLogin();
}

/// The backend's answer to a login may know older ones.
void Outbox::TellLogin() {
    auto chosen = Unsent<UserReminders>(reminders);
    if (chosen && loginState->User().Get()->reminders != chosen)
        loginState->Change([&](auto&, User& user) { user.reminders = chosen; });
}

Ref<StartingLevelState> Outbox::UnsentTest() const {
    return Unsent<StartingLevelState>(testState);
}

Ref<WeekOneState> Outbox::UnsentWeek() const {
    return Unsent<WeekOneState>(weekState);
}

template<class State>
Ref<State> Outbox::Unsent(const char* request) const {
    for (auto& entry : entries)
        if (entry.learner == loginState->LearnerId().Get() && entry.request == request)
            return FromJson<State>(*entry.body);
    return nullptr;
}

template<class State>
Engine::Routine Outbox::Keep(const char* request, Ref<State> state) {
    if (!learner) co_return;
    Uuid owner = *learner;
    Replace({owner, request, Api::Body<State>(state).Json()}); // for who asks for a dashboard at once
    co_await Engine::EndOfFrame();
    Replace({owner, request, Api::Body<State>(state).Json()});
    Begin();
}

void Outbox::Replace(const Entry& state) {
    std::erase_if(entries,
                  [&](auto& old) { return old.learner == state.learner && old.request == state.request; });
    entries.push_back(state);
    Store();
}

bool Outbox::Holds(const Entry& entry) const {
    return std::ranges::count(entries, entry.body, &Entry::body) > 0;
}

void Outbox::Drop(const Engine::SharedBytes& body) {
    std::erase_if(entries, [&](auto& entry) { return entry.body == body; });
    if (!Next(forPages)) told.clear(); // no page waits any more
    Store();
}

void Outbox::ForgetLearner() {
    StopRoutines(); // which may be saving something
    std::erase_if(entries, [this](auto& entry) { return entry.learner == learner; });
    learner.reset();
    Store();
}

/// A line for each. JSON has no line ends here.
void Outbox::Store() {
    std::string lines;
    for (auto& entry : entries)
        lines += entry.learner.ToString() + ' ' + entry.request + ' ' + *entry.body + '\n';
    preferences->unsent.Set(lines);
}

void Outbox::Restore() {
    std::istringstream lines(preferences->unsent.Get());
    std::string id, request, body;
    while (lines >> id >> request && std::getline(lines >> std::ws, body))
        if (auto owner = Uuid::Parse(id)) entries.push_back({*owner, request, Engine::ShareBytes(body)});
}

// ---- How it is sent

Stream<Done> Outbox::WhenSent(const Stream<Done>& question) {
    return Stream<Done>::Of({}).Then([=, this](Done) {
        if (told.empty()) return Try();
        return question.Then([this](Done) {
            forPages.sending.Stop(); // what has gone nowhere until now goes anew
            return Try();
        });
    });
}

/// The learner hears once that something gets no answer, and once of each thing that the backend refuses.
/// What it refuses again is given up.
Stream<Done> Outbox::Try() {
    Begin();
    if (!forPages.sending.Running()) return Stream<Done>::Of({});
    auto tellOnce = [this, known = told](auto error) {
        if (!error) return Stream<Done>::Of({});
        auto refused = WasAnswered(error) && !SaysNotNow(error) ? forPages.lastSent : nullptr;
        told.insert(refused);
        if (!known.contains(refused)) return Stream<Done>::Failing(error);
        if (refused) Drop(refused);
        return Stream<Done>::Of({});
    };
    return Engine::First<std::exception_ptr>(forPages.stopped, [](auto&) { return true; }).Then(tellOnce);
}

void Outbox::EndSession() {
    for (auto* queue : {&forPages, &forReminders})
        queue->sending.Stop();
    told.clear();
}

/// No page is made from reminders, and none waits for them.
Outbox::Queue& Outbox::QueueOf(const Entry& entry) {
    return entry.request == reminders ? forReminders : forPages;
}

const Outbox::Entry* Outbox::Next(const Queue& queue) {
    auto isNext = [&, now = loginState->LearnerId().Get()](auto& entry) {
        return entry.learner == now && &QueueOf(entry) == &queue;
    };
    auto next = std::ranges::find_if(entries, isNext);
    return next == entries.end() ? nullptr : &*next;
}

void Outbox::Begin() {
    pause.End();
    for (auto* queue : {&forPages, &forReminders})
        if (Next(*queue) && !queue->sending.Running()) queue->sending = Send(queue);
}

Engine::Routine Outbox::Send(Queue* queue) {
    co_await Engine::EndOfFrame(); // what it changes is written by then
    std::exception_ptr error;
    while (!error && Next(*queue)) {
        Entry entry = *Next(*queue);
        // What may still arrive could undo a newer state, but not itself.
        auto isFree = [=](int count) { return count == 0 || queue->lastSent == entry.body; };
        auto turn = Engine::First<int>(*queue->underWay, isFree);
        try {
            co_await turn;
            if (entry.request == lessonResult) co_await sessionItems->WhenSent();
            if (!Holds(entry)) continue;
            queue->lastSent = entry.body;
            co_await Call(entry);
        } catch (...) {
            if (!Holds(entry)) continue;
            error = std::current_exception();
            // The others go first the next time.
            std::ranges::stable_partition(entries, [&](auto& e) { return e.request != entry.request; });
        }
    }
    queue->sending = {}; // whoever hears of the end may have something new
    if (error && !pause.Active()) pause = scheduler->After(life, secondsUntilNextTry, [this] { Begin(); });
    queue->stopped.Fire(error);
}

Stream<Done> Outbox::Call(const Entry& entry) {
    auto& api = client->Create();
    auto& body = entry.body;
    if (entry.request == testState)
        return Call(entry, api.StartingLevelTestApi().SaveSLTStateWithHttpInfoAsync(body));
    if (entry.request == weekState)
        return Call(entry, api.PersonalizedDashboardApi().SaveWeekOneStateWithHttpInfoAsync(body));
    if (entry.request == reminders) return Call(entry, api.UserApi().UpdateRemindersWithHttpInfoAsync(body));
    return Call(entry, api.ExerciseApi().ExerciseWithHttpInfoAsync(body));
}

/// The answer counts whenever it comes, also to an attempt that was given up, and whether or not this version
/// can read it.
template<class Answer>
Stream<Done> Outbox::Call(const Entry& entry, const Stream<Client::ApiResponse<Answer>>& call) {
    auto arrive = [=, this](Client::ApiResponse<Answer> answer) {
        if (!answer.statusCode) return answer;
        log.Information("{request} has arrived. {error}", entry.request, std::exchange(answer.errorText, {}));
        OnArrival(entry, answer.data);
        return answer;
    };
    auto dropRefused = [=, this](const std::exception_ptr& error) {
        if (IsRefusal(error)) Drop(entry.body);
    };
    auto count = [all = QueueOf(entry).underWay](int change) {
        return [=] { all->Set(all->Get() + change); };
    };
    auto counted = call.Map(arrive).OnError(dropRefused).OnSubscribe(count(1)).Finally(count(-1));
    return requests->Create(entry.request, counted).WhenDone();
}

void Outbox::OnArrival(const Entry& sent, const Any& answer) {
    Drop(sent.body);
    if (sent.request == testState && loginState->LearnerId().Get() == sent.learner)
        testJudged.Fire(answer.As<SLTStateResponse>());
}

} // namespace Tavro
