/*
 * Checks when TavroEventAnalytics begins the requests handed to it. The fixture's requests note
 * their name when they begin and leave their callback in a map, so a test decides when and how a
 * request ends. On Android the queue holds requests back until the current one is over, while on
 * iPhone they begin at once. The last test looks at the error record that reaches the session.
 */
#include "core/CoreFixture.h"
#include "core/services/TavroEventAnalytics.h"

using namespace Tavro;
using testing::ElementsAre;
using testing::IsEmpty;

struct EventQueue : CoreTest {
    /// A request that is written down as it begins, and ends when the test says so.
    Engine::Stream<std::string> Request(const std::string& name) {
        // The body runs when the stream is begun, not when Request is called, so the names in
        // begun show the queue's order. Calling the stored callback with a value ends the request
        // well; calling it with an exception fails it.
        return Engine::Stream<std::string>([this, name](Engine::Lifetime&, auto tell) {
            begun.push_back(name);
            end[name] = tell;
        });
    }
    void SetPlatform(Engine::PlatformKind kind) {
        device.platform.kind = kind;
        // Built after the kind is set, so the queue meets the chosen platform from the start.
        queue = container.New<TavroEventAnalytics>();
    }
    std::shared_ptr<TavroEventAnalytics> queue;
    std::vector<std::string> begun;
    std::map<std::string, Engine::Stream<std::string>::Tell> end;
};

TEST_F(EventQueue, AndroidSendsOneAfterTheOther) {
    SetPlatform(Engine::PlatformKind::Android);
    for (auto name : {"a", "b", "c"})
        queue->AddTask(Request(name));
    EXPECT_THAT(begun, ElementsAre("a"));
    // A failed request is logged and still makes room for the next one.
    end["a"]({std::nullopt, std::make_exception_ptr(std::runtime_error("lost"))});
    EXPECT_THAT(begun, ElementsAre("a", "b"));
    EXPECT_THAT(log.Messages(), ElementsAre("Exception runtime_error: lost", "event send completed"));

    // Another request of the session holds the queue back: b is over, yet c waits until the flag
    // is cleared and a little time has passed.
    session.requestInProgress.Set(true);
    end["b"]({"fine", nullptr});
    Advance(1);
    EXPECT_THAT(begun, ElementsAre("a", "b"));
    session.requestInProgress.Set(false);
    Advance(0.034);
    EXPECT_THAT(begun, ElementsAre("a", "b", "c"));
}

TEST_F(EventQueue, ARequestThatCannotBeginKeepsNobodyWaiting) {
    SetPlatform(Engine::PlatformKind::Android);
    queue->AddTask(Request("a"));
    // This one throws while beginning and so never calls back. The queue has to step over it and
    // reach c within the same call that ends a.
    queue->AddTask(
        Engine::Stream<std::string>([](Engine::Lifetime&, auto) { throw std::logic_error("broken"); }));
    queue->AddTask(Request("c"));
    end["a"]({"fine", nullptr});
    EXPECT_THAT(begun, ElementsAre("a", "c"));
}

TEST_F(EventQueue, OtherPlatformsSendAtOnce) {
    SetPlatform(Engine::PlatformKind::IPhone);
    for (auto name : {"a", "b", "c"})
        queue->AddTask(Request(name));
    EXPECT_THAT(begun, ElementsAre("a", "b", "c"));
}

TEST_F(EventQueue, AClientErrorNamesItsPlace) {
    SetPlatform(Engine::PlatformKind::Android);
    // Scene comes before screen in the arguments; the uuid is filled in from the session.
    queue->SendClientError("GoogleServices", 2, "SERVICE_VERSION_UPDATE_REQUIRED", "SceneChanger",
                           "SplashScreen");
    ASSERT_EQ(session.errors.size(), 1u);
    auto& error = session.errors[0];
    EXPECT_EQ(error.uuid, session.ConfigUuid());
    EXPECT_EQ(error.errorCode, 2);
    EXPECT_EQ(error.sceneName, "SceneChanger");
    EXPECT_EQ(error.screenName, "SplashScreen");
}
