#pragma once

#include "client/api/Parameters.h"
#include "client/request/TokenRenewal.h"
#include "core/log/Logger.h"
#include "engine/inject/Inject.h"
#include "engine/reactive/Property.h"
#include "model/content/ExerciseExchange.h"

#include <deque>

namespace Tavro {

class ObservableRequestFactory;
class TavroAnalytics;
class TavroClient;

/// Opens a session for a lesson and fetches its items one by one. Each request tells the result of the item
/// just finished. The backend sends ahead what may come next; where that is known, the learner doesn't wait.
///
/// Results reach the backend one by one in their order, for it refuses one that comes before its turn. While
/// the backend can't be reached they are kept and sent again and again, also once the learner has left.
class ObservableSessionItemProvider {
public:
    using Items = Engine::Stream<Model::Ref<Model::SessionItemAlternatives>>;
    using Starts = Engine::Stream<Model::Ref<Model::StartExerciseResponse>>;
    using FollowingItems = Model::List<Model::Ref<Model::FollowingItem>>;

    /// Gives nothing (an absent record) where there is nothing to study.
    Starts StartExercise(int goalId, int courseId, int lessonId, Model::Opt<Model::SkillArea> skillArea,
                         Model::StudyType studyType, bool resetLesson = false);

    /// `previousResult` is absent for the first item. An absent item means that the lesson is over. Where the
    /// backend has none to give, `On500Error` tells why and the stream ends without a value.
    Items Exercise(const Model::Ref<Model::SessionItemResult>& previousResult, Model::SkipVokon skipVokon);

    /// Whether the session that was started last has delivered an item.
    const Engine::Property<bool>& OnItemReady() const { return itemReady; }
    /// What may follow the current item; absent while that isn't known.
    FollowingItems GetFollowingItems() const;

    /// Tells of each answer, before its item is delivered.
    Engine::Subscription Subscribe(Engine::Lifetime& owner,
                                   std::function<void(const Model::Ref<Model::ExerciseResponse>&)> observer) {
        return answers.Subscribe(owner, std::move(observer));
    }
    /// Tells why the backend took no result or gave no item, after the last try. A learner who waits hears of
    /// a backend that can't be reached, too (see `WasAnswered`); then the item may still come.
    Engine::Subscription On500Error(Engine::Lifetime& owner,
                                    std::function<void(std::exception_ptr)> callback) {
        return failures.Subscribe(owner, std::move(callback));
    }
    /// Ends once nothing is to be sent. Fails when that takes long.
    Engine::Stream<Engine::Done> WhenSent() const;
    /// Drops the lesson and what is still to be sent: the learner has changed.
    void Forget();

    /// A result has to reach the backend.
    Engine::Event<Api::Body<Model::ExerciseRequest>> resultGiven;
    /// The backend has it, or won't ever take it. Not told of those that are let go of before.
    Engine::Event<Api::Body<Model::ExerciseRequest>> resultTaken;

private:
    static constexpr Logger log = LogFactory::Create<ObservableSessionItemProvider>();

    /// One call of `Exercise`, as it was made.
    struct Call {
        int lesson;
        Model::Opt<Model::SessionItemResultCode> resultCode;
        Model::Text sessionItemId;
        bool hasResult;
        Model::SkipVokon skipVokon;
        Api::Body<Model::ExerciseRequest> body;
        std::weak_ptr<Items::Tell> waiting = {}; ///< until the learner has an item, or has left
    };
    /// Holds an answer, or why the backend gives none.
    using Fetched = Engine::Outcome<Model::Ref<Model::ExerciseResponse>>;

    void SendNext();
    Engine::Stream<Fetched> Fetch(const Engine::Stream<Fetched>& exercise, int triesLeft,
                                  std::exception_ptr lastError);
    void OnAnswer(const Engine::Outcome<Fetched>& outcome);
    bool IsWanted(const Call& call) const;
    Model::Ref<Model::FollowingItem> FindFollowUp(const Call& call) const;
    void Deliver(const Model::Ref<Model::SessionItemAlternatives>& item, const Call& call);
    void Fail(const std::exception_ptr& error, const Call& call);

    Engine::Inject<Engine::Scheduler> scheduler;
    Engine::Inject<TavroClient> client;
    Engine::Inject<ObservableRequestFactory> requests;
    Engine::Inject<TavroAnalytics> analytics;
    Engine::InjectLazy<TokenRenewal> tokens;

    std::deque<Call> calls; ///< the first one is being sent

    int lesson = 0; ///< counts them: what comes late for an earlier one is dropped
    Model::Text sessionId;
    /// The last answer, whose item is being shown; absent between a follow-up and the answer to its request.
    Model::Ref<Model::ExerciseResponse> response;
    Model::SkipVokon responseSkipVokon = Model::SkipVokon::DontSkip;

    Engine::Property<bool> itemReady;
    Engine::Property<bool> allSent{true};
    Engine::Event<Model::Ref<Model::ExerciseResponse>> answers;
    Engine::Event<std::exception_ptr> failures;
    Engine::Lifetime running;
};

} // namespace Tavro
