/*
 * Plays random days of two learners on one phone and checks that nothing they saved is lost and
 * that nobody is locked out. Storm draws deeds by weight and lets time pass between them, while
 * requests fail; Calm ends the trouble and brings each learner back. Whatever is saved is entered
 * in the ledger under the learner's name before the app gets it, and what the ledger still misses
 * at the end becomes a fault. The seed decides the course of a day, and the recorded steps are
 * printed with a failure.
 */
#include "FickleBackend.h"
#include "SessionWorld.h"

#include "model/content/ModeSessionItem.h"
#include "model/service/Account.h"
#include "model/service/Dashboard.h"
#include "model/service/StartingLevelState.h"
#include "model/service/WeekOneDashboard.h"
#include "session/Outbox.h"
#include "session/state/DashboardState.h"

namespace Tavro {
namespace {

using namespace Model;
using testing::IsEmpty;

// The names end up as suffixes of the tokens, by which LogIn recognizes whose session is stored.
// LoginOf knows just two ids: a third name would share that of the second.
const std::vector<std::string> learners = {"ana", "leo"};

/// Two learners share a phone. They do what the dice say, while the network and the backend fail. In the end
/// all is calm, and they come back one after the other.
class Day : public Engine::RandomStory, public Engine::Trackable {
public:
    // The base is built before the phone exists, so the clock may be read only later. As the
    // lambda goes through the pointer, it also follows the phone that Reopen puts in its place.
    explicit Day(int seed)
        : RandomStory(uint64_t(seed), [this] { return phone->stage.device.clock.Steady(); }) {
        backend.login = [this](auto& name) { return LoginOf(name); };
        Open();
    }
    void Storm();
    void Calm();

    std::vector<std::string> Faults() const { return ledger.faults; }
    /// What the phone still keeps for the backend.
    std::string Unsent() { return phone->Preferences().unsent.Get(); }

private:
    void Live(double seconds);
    void Open();
    void Reopen();

    void LeavePage();
    void EndSession();
    void LogIn(const std::string& name);
    void OpenLink(const std::string& name);
    void DeleteAccount();
    bool IsSignedIn() { return phone->Get<LoginState>().IsLoggedIn(); }
    Ref<LoginResponse> LoginOf(const std::string& name) const;

    template<class State>
    void Save(State state, Text State::*text, const char* path, const char* kind);
    void GoOnWithLesson();
    void RequestItem(const Ref<SessionItemResult>& result);
    void WantPage();
    void ExpectPage();
    void PutAway();
    void ChangeNetwork();

    void ComeBack(const std::string& name);
    void ReachPage();
    void ExpectPageAtOnce();

    // The order matters: the backend is given the ledger, and the phone keeps a pointer to the
    // backend as its network. Being declared last of the three, the phone is destroyed before what
    // it points to.
    Ledger ledger{*this};
    FickleBackend backend{*this, ledger};
    std::unique_ptr<SessionWorld> phone = std::make_unique<SessionWorld>();

    std::string learner; ///< who is there, also while their session has ended; or nobody
    // Makes the name of each saved state unique, so that the ledger can tell a newer one from an
    // older one of the same kind.
    int statesSaved = 0;
    /// What they look at.
    struct Page {
        // The subscriptions of a lesson hang on this. Replacing the page ends them, so an exercise
        // that arrives late can't show up on the next page.
        Engine::Lifetime life;
        std::string exercise;   ///< that can be done
        bool isAwaited = false; ///< the next page, a dashboard
        bool isDashboard = false;
    };
    std::unique_ptr<Page> page = std::make_unique<Page>();
};

// ---- The phone

/// From one event to the next: an app at rest has no frames.
void Day::Live(double seconds) {
    // Each round looks for what comes first: the stage waking up, an answer arriving or the end.
    // If that is more than a frame away, the clock skips to one frame before it, and the stage
    // then advances over the rest. With zero seconds the loop doesn't run at all, so two deeds can
    // fall into the same frame.
    constexpr double frame = Engine::TestStage::frameSeconds;
    for (double end = Now() + seconds; Now() < end;) {
        auto& stage = phone->stage;
        double rest = std::min({stage.stage.SecondsToSleep(), backend.NextArrival() - Now(), end - Now()});
        if (rest > frame) stage.device.clock.Advance(rest - frame);
        stage.Advance();
        backend.Deliver();
        stage.scheduler.WaitForPending(60);
    }
}

// Connects a new phone with the backend and the ledger. The handlers belong to one SessionWorld,
// so this is needed again after each Reopen.
void Day::Open() {
    phone->stage.device.http.network = &backend;
    phone->stage.device.display.screen.Set(Engine::ScreenShape::Plain({15, 32})); // nobody looks
    phone->Preferences().questionnaireCompleted.Set(true);
    phone->Get<AuthenticateUser>().offerAnotherTry.Set(*this, [this](auto error, auto) {
        ledger.OnPageFailed(error);
        // Otherwise WantPage would take the page for still awaited and never ask again.
        page->isAwaited = false;
    });
    phone->Get<DashboardState>().Response().Subscribe(phone->life, [this](auto& dashboard) {
        // ExpectPage clears the response after it has set isAwaited. Without this check that empty
        // value would count as the page.
        if (!dashboard) return;
        Note(learner + " has a page");
        page->isAwaited = false;
        page->isDashboard = true;
    });
    phone->Get<ObservableSessionItemProvider>().On500Error(phone->life, [this](auto error) {
        Note("  gets no exercise: " + MessageOf(error));
        // Only an error that the backend itself answered takes the exercise away. If the request
        // got no answer, the page is left as it is.
        if (WasAnswered(error)) page->exercise.clear();
    });
    phone->Get<LoginState>().LearnerId().Subscribe(phone->life, [this](auto& id) {
        if (!id) LeavePage(); // the backend has signed them out
    });
}

void Day::Reopen() {
    Note("The app is closed and opened");
    // Answers still on their way belong to the old phone, which is about to be destroyed.
    backend.HangUp();
    auto later = std::make_unique<SessionWorld>();
    // What is in the store is all that outlives the app. The rest of the new world starts afresh.
    later->stage.device.store.values = phone->stage.device.store.values;
    // Now() still reads the old phone here, so the new clock goes on from the same time. This has
    // to come before the move.
    later->stage.device.clock.Advance(Now());
    later->stage.Advance();
    phone = std::move(later);
    EndSession();
    Open();
}

// ---- Who is there

void Day::LeavePage() {
    page = std::make_unique<Page>();
    ledger.OnPageLeft();
}

void Day::EndSession() {
    LeavePage();
    learner.clear();
    ledger.OnSessionEnd();
}

void Day::LogIn(const std::string& name) {
    Note(name + " logs in");
    // LoginOf ends the refresh token with the name. Right after Reopen nobody is there, but the
    // store may still hold "refresh-leo": if leo logs in, his session goes on without a log out,
    // while ana has to end it first.
    bool isStored = phone->Preferences().refreshToken.Get().ends_with("-" + name);
    if (!learner.empty() || !isStored) phone->Get<AuthenticateUser>().LogOut();
    EndSession();
    // Set only now, because EndSession empties the name.
    learner = name;
    phone->Get<TokenRefresher>().OnNextSkipCheck(LoginOf(name));
}

/// Which leads to their page.
void Day::OpenLink(const std::string& name) {
    Note(name + " opens a link that signs in");
    EndSession();
    learner = name;
    // The page has to be expected before the sign-in starts, since that is what leads to it.
    ExpectPage();
    phone->Get<AuthenticateUser>().SignInAnew(LoginOf(name));
}

void Day::DeleteAccount() {
    Note(learner + " deletes the account");
    // What was saved for this account no longer has to arrive, so the ledger drops it along with
    // the outbox. EndSession comes last because it empties the name used here.
    ledger.Forget(learner);
    phone->Get<Outbox>().ForgetLearner();
    phone->Get<AuthenticateUser>().LogOut();
    EndSession();
}

// A login that is good for an hour. Both tokens carry the name, and the id is fixed for each name,
// so somebody who returns is the same learner to the app.
Ref<LoginResponse> Day::LoginOf(const std::string& name) const {
    auto login = *phone->Login(3600);
    login.token = *login.token + "-" + name;
    login.refreshToken = "refresh-" + name;
    login.user =
        Make(User{.uuid = *Uuid::Parse(name == learners[0] ? "0b9c5d0e-1f5e-4c9e-8a3b-2d1f00112233"
                                                           : "3f0a7c52-6d1b-4f0e-9b1a-5c7e00445566")});
    return Make(login);
}

// ---- What they do

template<class State>
void Day::Save(State state, Text State::*text, const char* path, const char* kind) {
    // The text member of the state is used as a label, such as "week 12". It travels with the
    // request, so the ledger can match what arrives with what was saved.
    std::string name = kind + std::to_string(++statesSaved);
    state.*text = name;
    ledger.Add(learner, path, name);
    phone->Get<Outbox>().Save(Make(state));
}

// Does nothing while a page is awaited, hands in the exercise if there is one, and begins a new
// lesson otherwise.
void Day::GoOnWithLesson() {
    if (page->isAwaited) return;
    if (!page->exercise.empty()) {
        ledger.Add(learner, "/exercise", page->exercise);
        return RequestItem(Make(SessionItemResult{.sessionItemId = page->exercise,
                                                  .resultCode = SessionItemResultCode::Correct}));
    }
    Note(learner + " begins a lesson");
    // Before the lesson starts, as it needs a page whose lifetime is its own.
    LeavePage();
    phone->Get<ObservableSessionItemProvider>()
        .StartExercise(1, 11, 1101, {}, StudyType::Regular)
        .Subscribe(
            page->life, [this](auto&) { RequestItem(nullptr); }, nullptr);
}

void Day::RequestItem(const Ref<SessionItemResult>& result) {
    // Emptied before the request, so that the same exercise isn't handed in twice. It stays empty
    // if no current item follows, and then the next GoOnWithLesson begins another lesson.
    page->exercise.clear();
    phone->Get<ObservableSessionItemProvider>()
        .Exercise(result, SkipVokon::DontSkip)
        .Subscribe(
            page->life,
            [this](auto& item) {
                if (auto next = GetCurrentSessionItem(item)) page->exercise = *next.Id();
            },
            nullptr);
}

/// Or tries again.
void Day::WantPage() {
    // Nothing happens while a page is already awaited or the session has ended, so callers needn't
    // check.
    if (page->isAwaited || !IsSignedIn()) return;
    ExpectPage();
    phone->Get<AuthenticateUser>().LeadToFirstScene({});
}

void Day::ExpectPage() {
    Note(learner + " wants a page");
    page->isAwaited = true;
    phone->Get<DashboardState>().Clear(); // or nobody would hear of an equal one
    ledger.OnPageWanted();
}

void Day::Storm() {
    // The weights add up to 100, so each can be read as a percentage. Log ins, links and reopening
    // are rare, to let saves pile up between them.
    const std::vector<Deed> deeds = {
        {15, [&] { Save({}, &StartingLevelState::version, "/slt-state", "test "); }},
        {15, [&] { Save({}, &WeekOneState::version, "/week-one-state", "week "); }},
        {10, [&] { Save({.days = {1}}, &UpdateRemindersRequest::time, "/update-reminders", "reminders "); }},
        {25, [&] { GoOnWithLesson(); }},
        {20, [&] { WantPage(); }},
        {3, [&] { LogIn(AnyOf(learners)); }},
        {2, [&] { OpenLink(AnyOf(learners)); }},
        {1, [&] { DeleteAccount(); }},
        {3, [&] { Reopen(); }},
        {2, [&] { PutAway(); }},
        {3, [&] { ChangeNetwork(); }},
        {1, [&] { backend.Resist(); }},
    };
    ChangeNetwork();
    for (int left = Dice(60); left > 0; --left) {
        // Whoever the backend has signed out may not know it yet.
        if (learner.empty() || (!IsSignedIn() && Dice(3) == 0))
            LogIn(AnyOf(learners));
        else
            DoAnyOf(deeds);
        Live(AnyOf<double>({0, 0.02, 0.3, 2, 10, 30}));
    }
}

void Day::PutAway() {
    Note(learner + " does something else");
    // Two hours outlast the 3600 seconds of a login, so the learner comes back with a token that
    // has expired. After five seconds it may still be good.
    phone->stage.PutAway(AnyOf<double>({5, 2 * 3600}));
}

void Day::ChangeNetwork() {
    // From no trouble at all to a network on which no request gets through unharmed.
    backend.trouble = AnyOf<int>({0, 20, 50, 90, 100});
    Note("Trouble for " + std::to_string(backend.trouble) + " of 100 requests");
}

// ---- The calm

/// At once, or once they were told of something that is refused.
void Day::ReachPage() {
    // Forgets an earlier dashboard, so that only one that arrives now counts. If the backend
    // refuses something, the first try may fail to tell the learner so, but the second has to
    // succeed.
    page->isDashboard = false;
    for (int tries = backend.Resists() ? 2 : 1; tries > 0 && !page->isDashboard; --tries) {
        WantPage();
        Live(30);
    }
    if (!page->isDashboard) ledger.Fail(learner + " is locked out");
}

/// None is made from reminders.
void Day::ExpectPageAtOnce() {
    // One second is too short to sit out repeated tries, so a page that waited for the refused
    // reminders would still be awaited.
    WantPage();
    Live(1);
    if (page->isAwaited) ledger.Fail("A page waits for reminders");
    Live(30);
}

void Day::ComeBack(const std::string& name) {
    // Whoever is still signed in just goes on; a log in would end that session.
    if (name != learner || !IsSignedIn()) LogIn(name);
    ReachPage();
    Live(30);
    if (backend.Resists("/update-reminders")) ExpectPageAtOnce();
    // A state whose path is still refused can't have arrived, so it isn't held against the app.
    for (auto& thing : ledger.Missing(name))
        if (!backend.Resists(thing.path)) ledger.Fail(thing.name + " is lost");
}

void Day::Calm() {
    Note("All is calm");
    // Ends the random failures only. What the backend has begun to refuse stays refused until
    // GiveIn, so the first round checks that refusals lock nobody out, and the second that what is
    // saved arrives.
    backend.trouble = 0;
    Live(20);
    std::ranges::for_each(learners, [this](auto& name) { ComeBack(name); });
    Note("And nothing is refused any more");
    backend.GiveIn();
    std::ranges::for_each(learners, [this](auto& name) { ComeBack(name); });
}

struct OutboxDays : testing::TestWithParam<int> {};

TEST_P(OutboxDays, EndWithABackendThatKnowsAll) {
    Day day(GetParam());
    day.Storm();
    day.Calm();
    // Set after the day is over, since the steps are complete only then.
    SCOPED_TRACE("DAYS=" + std::to_string(GetParam()) + " leads here:\n" + day.Steps());
    EXPECT_THAT(day.Faults(), IsEmpty());
    // The ledger covers what the backend has; this makes sure that the phone keeps nothing for
    // either learner.
    EXPECT_THAT(day.Unsent(), IsEmpty());
}

INSTANTIATE_TEST_SUITE_P(, OutboxDays, testing::ValuesIn(Engine::Seeds("DAYS", Engine::Seeds(1, 300))));

} // namespace
} // namespace Tavro
