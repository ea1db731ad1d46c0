#pragma once

#include "client/request/ObservableRequestFactory.h"
#include "core/log/Logger.h"
#include "core/util/Uuid.h"
#include "engine/motion/Owner.h"
#include "engine/net/Http.h"
#include "model/record/Any.h"

#include <set>

namespace Tavro::Model {
struct SLTStateResponse;
struct StartingLevelState;
struct UpdateRemindersRequest;
struct WeekOneState;
} // namespace Tavro::Model

namespace Tavro {

class LoginState;
class ObservableSessionItemProvider;
class TavroClient;
class UserPreferences;

/// Keeps what a learner did until the backend has it, also while the app is closed or somebody else is signed
/// in. One thing goes out after the other, reminders beside the rest, so that no state undoes a newer one.
/// The results of a lesson are sent by `ObservableSessionItemProvider`, and from here only if it has let go
/// of them.
class Outbox : public Engine::Owner {
public:
    Outbox();

    // Each takes the place of the one before. It is written at the end of the frame, with all that has
    // changed by then.
    void Save(const Model::Ref<Model::StartingLevelState>& test);
    void Save(const Model::Ref<Model::WeekOneState>& week);
    void Save(const Model::Ref<Model::UpdateRemindersRequest>& choice);

    // What the backend doesn't have yet, and what its answers mustn't undo. Null when it has the last one.
    Model::Ref<Model::StartingLevelState> UnsentTest() const;
    Model::Ref<Model::WeekOneState> UnsentWeek() const;

    /// Ends once the backend has all that pages are made from. For those who then ask `question`, which
    /// brings one. Fails when something doesn't get through, so that the learner hears of it and tries again.
    /// From then on it doesn't keep them from an answer that the backend gives. To find out whether there is
    /// one, it may ask `question` itself, once more than they do.
    Engine::Stream<Engine::Done> WhenSent(const Engine::Stream<Engine::Done>& question);

    /// The learner goes, and nobody waits for the requests under way. What they were to bring stays.
    void EndSession();
    /// The learner's account is deleted: nothing of theirs stays.
    void ForgetLearner();

    /// What the backend makes of the level test so far.
    Engine::Event<Model::Ref<Model::SLTStateResponse>> testJudged;

private:
    static constexpr Logger log = LogFactory::Create<Outbox>();

    struct Entry {
        Uuid learner;
        std::string request; ///< its name, which says what the body is
        Engine::SharedBytes body;
    };
    /// Entries that go out one after the other.
    struct Queue {
        Engine::Routine sending;
        Engine::Event<std::exception_ptr> stopped; ///< sending, by an error if something is left
        Engine::SharedBytes lastSent;
        /// Requests, also those that timed out and were repeated, as long as they may still arrive.
        std::shared_ptr<Engine::Property<int>> underWay = std::make_shared<Engine::Property<int>>();
    };

    template<class State>
    Engine::Routine Keep(const char* request, Model::Ref<State> state);
    template<class State>
    Model::Ref<State> Unsent(const char* request) const;
    void TellLogin();
    void Replace(const Entry& state);
    bool Holds(const Entry& entry) const;
    void Drop(const Engine::SharedBytes& body);
    void Store();
    void Restore();

    Queue& QueueOf(const Entry& entry);
    /// Of the learner who is signed in.
    const Entry* Next(const Queue& queue);
    Engine::Stream<Engine::Done> Try();
    void Begin();
    Engine::Routine Send(Queue* queue);
    Engine::Stream<Engine::Done> Call(const Entry& entry);
    template<class Answer>
    Engine::Stream<Engine::Done> Call(const Entry& entry,
                                      const Engine::Stream<Client::ApiResponse<Answer>>& call);
    void OnArrival(const Entry& sent, const Model::Any& answer);

    Engine::Inject<Engine::Scheduler> scheduler;
    Engine::Inject<LoginState> loginState;
    Engine::Inject<ObservableRequestFactory> requests;
    Engine::Inject<ObservableSessionItemProvider> sessionItems;
    Engine::Inject<TavroClient> client;
    Engine::Inject<UserPreferences> preferences;

    std::optional<Uuid> learner; ///< also when their session has ended and they don't know it yet
    std::vector<Entry> entries;  ///< in the order in which they go out
    Queue forPages, forReminders;
    Engine::Subscription pause;
    /// What the learner has heard of: things that the backend refuses, and null for those without an answer.
    std::set<Engine::SharedBytes> told;
};

} // namespace Tavro
