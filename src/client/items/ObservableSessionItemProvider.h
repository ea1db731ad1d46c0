#pragma once

#include "client/api/Parameters.h"
#include "client/request/TokenRenewal.h"
#include "engine/inject/Inject.h"
#include "engine/reactive/Property.h"
#include "model/content/ExerciseExchange.h"

namespace Tavro {

class ObservableRequestFactory;
class TavroAnalytics;
class TavroClient;

/// Opens a session for a lesson and fetches its items one by one. Each request tells the result of the item
/// just finished. The backend sends ahead what may come next; where that is known, the learner doesn't wait.
class ObservableSessionItemProvider {
public:
    using Items = Engine::Stream<Model::Ref<Model::SessionItemAlternatives>>;
    using Starts = Engine::Stream<Model::Ref<Model::StartExerciseResponse>>;
    using FollowingItems = Model::List<Model::Ref<Model::FollowingItem>>;

    ObservableSessionItemProvider();
    ~ObservableSessionItemProvider();

    /// Gives nothing (an absent record) where there is nothing to study.
    Starts StartExercise(int goalId, int courseId, int lessonId, Model::Opt<Model::SkillArea> skillArea,
                         Model::StudyType studyType, bool resetLesson = false);

    /// `previousResult` is absent for the first item. An absent item means that the lesson is over. When no
    /// answer could be had, `OnFailure` tells why and the stream ends without a value.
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
    /// Tells why a result couldn't be sent or no item be had, after the last try.
    Engine::Subscription On500Error(Engine::Lifetime& owner,
                                    std::function<void(std::exception_ptr)> callback) {
        return failures.Subscribe(owner, std::move(callback));
    }

private:
    /// One call of `Exercise`, as it was made.
    struct Call {
        int lesson;
        Model::Opt<Model::SessionItemResultCode> resultCode;
        Model::Text sessionItemId;
        bool hasResult;
        Model::SkipVokon skipVokon;
        Api::Body<Model::ExerciseRequest> body;
    };
    /// Holds an answer, or the error of the last try. A stream of these fails only where the tokens couldn't
    /// be renewed.
    using Fetched = Engine::Outcome<Model::Ref<Model::ExerciseResponse>>;

    Engine::Stream<Fetched> Attempt(const Call& call);
    Model::Ref<Model::FollowingItem> FindFollowUp(const Call& call) const;
    Engine::Stream<Fetched> Fetch(const Call& call, int number);
    Engine::Stream<Fetched> Try(const Api::Body<Model::ExerciseRequest>& body, int triesLeft,
                                std::exception_ptr lastError);
    Engine::Stream<Engine::Done> BeforeNextTry(const std::exception_ptr& error);
    void Keep(const Model::Ref<Model::ExerciseResponse>& answer, const Call& call, int number);
    void Fail(const std::exception_ptr& error, int ofLesson);

    Engine::Inject<Engine::Scheduler> scheduler;
    Engine::Inject<TavroClient> client;
    Engine::Inject<ObservableRequestFactory> requests;
    Engine::Inject<TavroAnalytics> analytics;
    Engine::InjectLazy<TokenRenewal> tokens;

    // Lessons, starts and fetches are numbered, so that a late answer never takes the place of a newer one.
    int lesson = 0;
    int lastNumber = 0;
    int sessionNumber = 0;
    int responseNumber = 0;
    Model::Text sessionId;
    /// The last answer, whose item is being shown; absent between a follow-up and the answer to its request.
    Model::Ref<Model::ExerciseResponse> response;
    Model::SkipVokon responseSkipVokon = Model::SkipVokon::DontSkip;

    Engine::Property<bool> itemReady;
    Engine::Event<Model::Ref<Model::ExerciseResponse>> answers;
    Engine::Event<std::exception_ptr> failures;
    Engine::Lifetime running;
};

} // namespace Tavro
