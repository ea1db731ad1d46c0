#pragma once

#include "client/request/ObservableRequestFactory.h"
#include "core/log/Logger.h"
#include "core/util/Uuid.h"
#include "engine/motion/Owner.h"
#include "engine/net/Http.h"
#include "model/record/Any.h"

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
/// in. One thing goes out at a time, so that no state undoes a newer one. The results of a lesson are sent by
/// `ObservableSessionItemProvider`, and from here only if it has let go of them.
class Outbox : public Engine::Owner {
public:
    Outbox();

    // Each takes the place of the one before. It is written at the end of the frame, with all that has
    // changed by then.
    void Save(const Model::Ref<Model::StartingLevelState>& test);
    void Save(const Model::Ref<Model::WeekOneState>& week);
    void Save(const Model::Ref<Model::UpdateRemindersRequest>& choice);

    /// Ends once the backend has all that the learner did. For those who ask it for something that is made
    /// from that. Fails when something doesn't get through, so that the learner hears of it and tries again.
    /// From then on it doesn't keep them from an answer that the backend gives.
    Engine::Stream<Engine::Done> WhenSent(const Engine::Stream<Engine::Done>& question);

    /// The learner goes, and nobody waits for the requests under way. What they were to bring stays.
    void EndSession() { sending.Stop(); }

    /// What the backend makes of the level test so far.
    Engine::Event<Model::Ref<Model::SLTStateResponse>> testJudged;

private:
    static constexpr Logger log = LogFactory::Create<Outbox>();

    struct Entry {
        Uuid learner;
        std::string request; ///< its name, which says what the body is
        Engine::SharedBytes body;
    };

    template<class State>
    Engine::Routine Keep(const char* request, Model::Ref<State> state);
    void Replace(const Entry& state);
    bool Holds(const Entry& entry) const;
    void Drop(const Engine::SharedBytes& body);
    void Store();
    void Restore();

    /// Of the learner who is signed in.
    const Entry* Next() const;
    Engine::Stream<Engine::Done> Try();
    void Begin();
    Engine::Routine Send();
    Engine::Stream<Engine::Done> Request(const Entry& entry);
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
    Engine::Routine sending;
    bool wasTold = false; ///< the learner, that something doesn't get through
    Engine::Subscription pause;
    Engine::Event<std::exception_ptr> stopped; ///< sending, by an error if something is left
    Engine::SharedBytes lastSent;
    /// Requests with it, also those that timed out and were repeated, as long as they may still arrive.
    std::shared_ptr<Engine::Property<int>> underWay = std::make_shared<Engine::Property<int>>();
};

} // namespace Tavro
