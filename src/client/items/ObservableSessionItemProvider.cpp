#include "client/items/ObservableSessionItemProvider.h"

#include "client/TavroClient.h"
#include "client/core/ApiException.h"
#include "client/request/ObservableRequestFactory.h"
#include "core/analytics/TavroAnalytics.h"
#include "core/log/Logger.h"
#include "model/content/ModeSessionItem.h"

#include <algorithm>

namespace Tavro {

using Engine::Done;
using Engine::Stream;
using namespace Model;

static const Logger log = LogFactory::Create<ObservableSessionItemProvider>();

static constexpr int triesForAnItem = 3;
static constexpr double pauseAfterRenewal = 0.25;

ObservableSessionItemProvider::ObservableSessionItemProvider() = default;
ObservableSessionItemProvider::~ObservableSessionItemProvider() = default;

template<class T>
static Ref<T> DataOf(const Client::ApiResponse<Ref<T>>& answer) {
    if (!answer.Arrived()) throw std::runtime_error("HTTP error");
    return answer.data;
}

ObservableSessionItemProvider::Starts
ObservableSessionItemProvider::StartExercise(int goalId, int courseId, int lessonId, Opt<SkillArea> skillArea,
                                             StudyType studyType, bool resetLesson) {
    itemReady.Set(false);
    response = nullptr;
    int started = ++lesson;
    analytics->StartExerciseCourse(goalId, courseId, lessonId);

    Api::Body<StartExerciseRequest> body = Make(StartExerciseRequest{.goalId = goalId,
                                                                     .courseId = courseId,
                                                                     .lessonId = lessonId,
                                                                     .skillArea = skillArea,
                                                                     .studyType = studyType,
                                                                     .resetLesson = resetLesson});
    auto attempt = [=, this](Done) {
        auto keep = [=, this,
                     number = ++lastNumber](const Client::ApiResponse<Ref<StartExerciseResponse>>& answer) {
            auto data = DataOf(answer);
            if (answer.statusCode == 204) return Ref<StartExerciseResponse>();
            if (!data) throw std::runtime_error("HTTP error");
            if (started == lesson && number > sessionNumber) {
                sessionNumber = number;
                sessionId = data->sessionId;
            }
            return data;
        };
        return client->Create().ExerciseApi().StartExerciseWithHttpInfoAsync(body).Map(keep);
    };
    return requests->CreateExerciseOrImageObservable("startExercise", Stream<Done>::Of({}).Then(attempt));
}

/// The result as it is sent: no tag twice.
static Ref<SessionItemResult> WithDistinctTags(const Ref<SessionItemResult>& result) {
    if (!result || !result->tags) return result;
    std::vector<SessionItemResultTag> distinct;
    for (auto tag : result->tags) {
        if (!std::ranges::count(distinct, tag)) distinct.push_back(tag);
    }
    SessionItemResult copy = *result;
    copy.tags = distinct;
    return Make(std::move(copy));
}

ObservableSessionItemProvider::Items
ObservableSessionItemProvider::Exercise(const Ref<SessionItemResult>& previousResult, SkipVokon skipVokon) {
    Call call{.lesson = lesson, .hasResult = bool(previousResult), .skipVokon = skipVokon};
    if (previousResult) {
        call.resultCode = previousResult->resultCode;
        call.sessionItemId = previousResult->sessionItemId;
    }
    call.body = Make(ExerciseRequest{
        .results = WithDistinctTags(previousResult), .sessionId = sessionId, .skipVokon = skipVokon});

    auto deliver = [this, of = lesson](const Fetched& fetched) {
        if (fetched.error) Fail(fetched.error, of);
        if (fetched.error || of != lesson) return Items::Empty();
        itemReady.Set(true);
        return Items::Of((*fetched.value)->sessionItem);
    };
    auto attempt = [this, call](Done) { return Attempt(call); };
    return requests->CreateExerciseOrImageObservable("exercise", Stream<Done>::Of({}).Then(attempt))
        .Then(deliver);
}

Stream<ObservableSessionItemProvider::Fetched> ObservableSessionItemProvider::Attempt(const Call& call) {
    int number = ++lastNumber;
    auto followUp = FindFollowUp(call);
    if (!followUp) return Fetch(call, number);

    response = nullptr;
    responseNumber = number;
    // The learner goes on; the result is sent meanwhile.
    Fetch(call, number).Subscribe(running, [this, of = call.lesson](const Engine::Outcome<Fetched>& outcome) {
        auto failure = outcome.value ? outcome.value->error : outcome.error;
        if (failure) Fail(failure, of);
    });
    return Stream<Fetched>::Of({Make(ExerciseResponse{.sessionItem = followUp->sessionItem}), nullptr});
}

Ref<FollowingItem> ObservableSessionItemProvider::FindFollowUp(const Call& call) const {
    if (!call.hasResult || !response || call.skipVokon != responseSkipVokon) return nullptr;
    auto current = GetCurrentSessionItem(response->sessionItem);
    // After a time-out the answer may have come late: the result is then that of the item before this one.
    if (!current || (call.sessionItemId && call.sessionItemId != current.Id())) return nullptr;
    auto followUp = FindFollowingItem(current.FollowingItems(), call.resultCode);
    // Only the backend says that a lesson is over, once it has the last result.
    return followUp && followUp->sessionItem ? followUp : nullptr;
}

Stream<ObservableSessionItemProvider::Fetched> ObservableSessionItemProvider::Fetch(const Call& call,
                                                                                    int number) {
    auto noItem = std::make_exception_ptr(
        Client::ApiException(Client::ApiException::NoItem, "FetchNextOne retry failed"));
    return Try(call.body, triesForAnItem, noItem).OnValue([=, this](const Fetched& fetched) {
        if (fetched.value) Keep(*fetched.value, call, number);
    });
}

Stream<ObservableSessionItemProvider::Fetched>
ObservableSessionItemProvider::Try(const Api::Body<ExerciseRequest>& body, int triesLeft,
                                   std::exception_ptr lastError) {
    if (triesLeft == 0) {
        log.Error("FetchNextOne Retry failed");
        return Stream<Fetched>::Of({std::nullopt, lastError});
    }
    auto read = [](const Client::ApiResponse<Ref<ExerciseResponse>>& answer) {
        return Fetched{DataOf(answer), nullptr};
    };
    auto afterError = [=, this](std::exception_ptr error) {
        log.Error(error);
        auto cause = FindStatusError(error);
        return BeforeNextTry(cause).Then([=, this](Done) { return Try(body, triesLeft - 1, cause); });
    };
    auto unlessEmpty = [=, this](const Fetched& fetched) {
        if (fetched.error || *fetched.value) return Stream<Fetched>::Of(fetched);
        log.Debug("FetchNextOne Retrying");
        return Try(body, triesLeft - 1, lastError);
    };
    return client->Create()
        .ExerciseApi()
        .ExerciseWithHttpInfoAsync(body)
        .Map(read)
        .Recover(afterError)
        .Then(unlessEmpty);
}

Stream<Done> ObservableSessionItemProvider::BeforeNextTry(const std::exception_ptr& error) {
    if (StatusOf(error) != 401) return Stream<Done>::Of({});
    log.Warning("Trying to handle 401");
    return tokens->RefreshForExercise()
        .OnValue([this](const auto& response) { tokens->Store(response); })
        .WhenDone()
        .Then([this](Done) { return Stream<Done>::Of({}).Delay(*scheduler, pauseAfterRenewal); });
}

void ObservableSessionItemProvider::Keep(const Ref<ExerciseResponse>& answer, const Call& call, int number) {
    if (call.lesson != lesson || number < responseNumber) {
        log.Warning("An answer came too late");
        return;
    }
    responseNumber = number;
    response = answer;
    responseSkipVokon = call.skipVokon;
    answers.Fire(answer);
}

void ObservableSessionItemProvider::Fail(const std::exception_ptr& error, int ofLesson) {
    log.Warning("Trying to handle {error}", error);
    if (ofLesson == lesson) failures.Fire(FindStatusError(error));
}

ObservableSessionItemProvider::FollowingItems ObservableSessionItemProvider::GetFollowingItems() const {
    auto current = response ? GetCurrentSessionItem(response->sessionItem) : IModeSessionItem();
    return current ? current.FollowingItems() : FollowingItems();
}

} // namespace Tavro
