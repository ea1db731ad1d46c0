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
    auto goOn = [this](auto error) {
        if (WasAnswered(error)) { // refused twice
            Drop(lastSent);
            wasTold = false;
        }
        return Stream<Done>::Of({});
    };
    return Stream<Done>::Of({}).Then([=, this](Done) {
        if (!Next()) wasTold = false;
        if (!wasTold) return Try().OnError([this](auto) { wasTold = true; });
        return question.Then([=, this](Done) { return Try().Recover(goOn); });
    });
}

Stream<Done> Outbox::Try() {
    Begin();
    if (!sending.Running()) return Stream<Done>::Of({});
    return Engine::First<std::exception_ptr>(stopped, [](auto&) { return true; }).Then([](auto error) {
        return error ? Stream<Done>::Failing(error) : Stream<Done>::Of({});
    });
}

const Outbox::Entry* Outbox::Next() const {
    auto next = std::ranges::find(entries, loginState->LearnerId().Get(), &Entry::learner);
    return next == entries.end() ? nullptr : &*next;
}

void Outbox::Begin() {
    pause.End();
    if (Next() && !sending.Running()) sending = Send();
}

Engine::Routine Outbox::Send() {
    co_await Engine::EndOfFrame(); // what it changes is written by then
    std::exception_ptr error;
    while (!error && Next()) {
        Entry entry = *Next();
        auto request = Request(entry);
        try {
            co_await request;
        } catch (...) {
            if (!Holds(entry)) continue;
            error = std::current_exception();
            // The others go first the next time.
            std::ranges::stable_partition(entries, [&](auto& e) { return e.request != entry.request; });
        }
    }
    sending = {}; // whoever hears of the end may have something new
    if (error)
        pause = scheduler->After(life, secondsUntilNextTry, [this] { Begin(); });
    else
        wasTold = false;
    stopped.Fire(error);
}

Stream<Done> Outbox::Request(const Entry& entry) {
    // What may still arrive could undo a newer state, but not itself.
    auto isFree = [=, this](int count) { return count == 0 || lastSent == entry.body; };
    auto ready = Engine::First<int>(*underWay, isFree).WhenDone();
    if (entry.request == lessonResult) ready = ready.Then([this](Done) { return sessionItems->WhenSent(); });
    return ready.Then([=, this](Done) {
        if (!Holds(entry)) return Stream<Done>::Of({});
        lastSent = entry.body;
        return Call(entry);
    });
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

/// The answer counts whenever it comes, also to an attempt that was given up.
template<class Answer>
Stream<Done> Outbox::Call(const Entry& entry, const Stream<Client::ApiResponse<Answer>>& call) {
    auto arrive = [=, this](const Client::ApiResponse<Answer>& answer) {
        if (answer.Arrived()) OnArrival(entry, answer.data);
    };
    auto dropRefused = [=, this](const std::exception_ptr& error) {
        if (IsRefusal(error)) Drop(entry.body);
    };
    auto count = [all = underWay](int change) { return [=] { all->Set(all->Get() + change); }; };
    auto counted = call.OnValue(arrive).OnError(dropRefused).OnSubscribe(count(1)).Finally(count(-1));
    return requests->Create(entry.request, counted).WhenDone();
}

void Outbox::OnArrival(const Entry& sent, const Any& answer) {
    log.Information("{request} has arrived", sent.request);
    bool isNewest = Holds(sent);
    Drop(sent.body);
    if (loginState->LearnerId().Get() != sent.learner) return;
    if (sent.request == testState) testJudged.Fire(answer.As<SLTStateResponse>());
    // The login may be older.
    if (sent.request == reminders && isNewest)
        loginState->Change([&](auto&, User& user) { user.reminders = FromJson<UserReminders>(*sent.body); });
}

} // namespace Tavro
