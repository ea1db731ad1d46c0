#include "client/items/ObservableSessionItemProvider.h"

#include "client/TavroClient.h"
#include "client/core/ApiException.h"
#include "client/request/ObservableRequestFactory.h"
#include "core/analytics/TavroAnalytics.h"
#include "model/content/ModeSessionItem.h"

#include <algorithm>

namespace Tavro {

using Engine::Done;
using Engine::Stream;
using namespace Model;

static constexpr int triesForAnItem = 3;
static constexpr double pauseBeforeNextTry = 0.25;
static constexpr double pauseOutOfReach = 1;
static constexpr double resultsArrive = 6; // also when an answer is lost and one has to be sent again

template<class T>
static Ref<T> DataOf(const Client::ApiResponse<Ref<T>>& answer) {
    if (answer.statusCode == 0) throw std::runtime_error("HTTP error");
    if (!answer.Arrived()) throw StatusError(answer.statusCode, "An answer that can't be read");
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
    auto read = [](const Client::ApiResponse<Ref<StartExerciseResponse>>& answer) {
        auto data = DataOf(answer);
        if (answer.statusCode == 204) return Ref<StartExerciseResponse>();
        if (!data) throw std::runtime_error("HTTP error");
        return data;
    };
    auto attempt = [=, this](Done) {
        return client->Create().ExerciseApi().StartExerciseWithHttpInfoAsync(body).Map(read);
    };
    return requests->CreateExerciseOrImageObservable("startExercise", Stream<Done>::Of({}).Then(attempt))
        .OnValue([=, this](const Ref<StartExerciseResponse>& start) {
            if (start && started == lesson) sessionId = start->sessionId;
        });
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

    return Items([this, call](Engine::Lifetime& life, Items::Tell tell) {
        auto waiting = std::make_shared<Items::Tell>(std::move(tell));
        life.Add([waiting] {});
        calls.push_back(call);
        calls.back().waiting = waiting;
        allSent.Set(false);
        if (call.hasResult) resultGiven.Fire(call.body);
        if (calls.size() == 1) SendNext();
    });
}

void ObservableSessionItemProvider::SendNext() {
    if (calls.empty()) return allSent.Set(true);
    Call call = calls.front();
    auto followUp = FindFollowUp(call);
    if (followUp) response = nullptr;

    auto noItem = std::make_exception_ptr(
        Client::ApiException(Client::ApiException::NoItem, "FetchNextOne retry failed"));
    auto read = [](const Client::ApiResponse<Ref<ExerciseResponse>>& answer) {
        return Fetched{DataOf(answer), nullptr};
    };
    auto exercise = requests->InThisSession(
        client->Create().ExerciseApi().ExerciseWithHttpInfoAsync(call.body).Map(read));
    auto attempt = [=, this](Done) { return Fetch(exercise, triesForAnItem, noItem); };
    requests->CreateExerciseOrImageObservable("exercise", Stream<Done>::Of({}).Then(attempt))
        .Subscribe(running, [this](const Engine::Outcome<Fetched>& outcome) { OnAnswer(outcome); });

    if (followUp) Deliver(followUp->sessionItem, call); // the learner goes on while the result is sent
}

/// Only what another try may mend at once is tried here. After any other error the request makes its next
/// attempt a second later.
Stream<ObservableSessionItemProvider::Fetched>
ObservableSessionItemProvider::Fetch(const Stream<Fetched>& exercise, int triesLeft,
                                     std::exception_ptr lastError) {
    if (triesLeft == 0) {
        log.Error("FetchNextOne Retry failed");
        return Stream<Fetched>::Of({std::nullopt, lastError});
    }
    auto afterError = [=, this](std::exception_ptr error) {
        auto cause = FindStatusError(error);
        if (StatusOf(cause) != 401) return Stream<Fetched>::Failing(error);
        log.Warning("Trying to handle 401");
        return tokens->Renew().Delay(*scheduler, pauseBeforeNextTry).Then([=, this](Done) {
            return Fetch(exercise, triesLeft - 1, cause);
        });
    };
    auto unlessEmpty = [=, this](const Fetched& fetched) {
        if (fetched.error || *fetched.value) return Stream<Fetched>::Of(fetched);
        log.Debug("FetchNextOne Retrying");
        return Fetch(exercise, triesLeft - 1, lastError);
    };
    return exercise.Recover(afterError).Then(unlessEmpty);
}

void ObservableSessionItemProvider::OnAnswer(const Engine::Outcome<Fetched>& outcome) {
    auto error = outcome.value ? outcome.value->error : outcome.error;
    Call call = calls.front();
    if (error && !WasAnswered(error) && IsWanted(call)) {
        scheduler->After(running, pauseOutOfReach, [this] { SendNext(); });
        if (!calls.back().waiting.expired()) Fail(error, calls.back());
        return;
    }
    bool isTaken = !error || IsRefusal(FindStatusError(error));
    auto next = calls.begin() + 1;
    // Without this result the backend would refuse those that come after it.
    if (call.hasResult && !isTaken)
        next = std::ranges::find_if(calls, [&](auto& other) { return other.lesson != call.lesson; });
    std::vector<Call> over(calls.begin(), next);
    calls.erase(calls.begin(), next);
    if (call.hasResult && isTaken) resultTaken.Fire(call.body);
    auto answer = error ? nullptr : *outcome.value->value;
    if (answer && call.lesson == lesson) {
        response = answer;
        responseSkipVokon = call.skipVokon;
    }
    SendNext(); // first, for who hears of the answer may make the next call
    if (error) {
        Fail(error, call);
        for (auto& ended : over)
            if (auto tell = ended.waiting.lock()) (*tell)({});
        return;
    }
    if (call.lesson == lesson) answers.Fire(answer);
    Deliver(answer->sessionItem, call);
}

void ObservableSessionItemProvider::Forget() {
    running.End();
    calls.clear();
    response = nullptr;
    ++lesson;
    allSent.Set(true);
}

/// An older result mustn't hold up another lesson. Whoever heard `resultGiven` still has it.
bool ObservableSessionItemProvider::IsWanted(const Call& call) const {
    return call.lesson == lesson && (call.hasResult || !call.waiting.expired());
}

Ref<FollowingItem> ObservableSessionItemProvider::FindFollowUp(const Call& call) const {
    if (!call.hasResult || !response || call.skipVokon != responseSkipVokon) return nullptr;
    auto current = GetCurrentSessionItem(response->sessionItem);
    if (!current || (call.sessionItemId && call.sessionItemId != current.Id())) return nullptr;
    auto followUp = FindFollowingItem(current.FollowingItems(), call.resultCode);
    // Only the backend says that a lesson is over, once it has the last result.
    return followUp && followUp->sessionItem ? followUp : nullptr;
}

void ObservableSessionItemProvider::Deliver(const Ref<SessionItemAlternatives>& item, const Call& call) {
    auto tell = call.waiting.lock();
    if (!tell) return;
    if (call.lesson != lesson) return (*tell)({});
    itemReady.Set(true);
    (*tell)({item, nullptr});
}

void ObservableSessionItemProvider::Fail(const std::exception_ptr& error, const Call& call) {
    log.Warning("Trying to handle {error}", error);
    if (call.lesson == lesson) failures.Fire(FindStatusError(error));
}

Stream<Done> ObservableSessionItemProvider::WhenSent() const {
    return Engine::First<bool>(allSent, [](bool sent) { return sent; })
        .WhenDone()
        .Timeout(*scheduler, resultsArrive);
}

ObservableSessionItemProvider::FollowingItems ObservableSessionItemProvider::GetFollowingItems() const {
    auto current = response ? GetCurrentSessionItem(response->sessionItem) : IModeSessionItem();
    return current ? current.FollowingItems() : FollowingItems();
}

} // namespace Tavro
