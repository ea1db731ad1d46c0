/*
 * Runs an HTTP client against a local server and checks what it sends, what it hands back and when
 * it gives up. A request goes from the test through the client to a handler on one of the server's
 * threads; the answer comes back through the scheduler, which delivers it while the test runs it.
 * A barrier and two semaphores let a test hold handlers and release them step by step, and a mutex
 * guards what they record. Some tests put in a clock that is moved by hand or a name lookup that
 * stalls, and the last one uses scripted answers instead of the server.
 */
#include "engine/device/DesktopDevice.h"
#include "engine/device/TestDevice.h"
#include "engine/net/ScriptedHttp.h"
#include "engine/reactive/Scheduler.h"
#include "sandbox/RoomyServer.h"

#include <barrier>
#include <dlfcn.h>
#include <future>
#include <gmock/gmock.h>
#include <httplib.h>
#include <netdb.h>
#include <semaphore>

using namespace Engine;
using testing::HasSubstr;

namespace {

/// While it stands, nobody answers who asks for the address of "lost.test".
struct LostNameServer {
    static inline std::atomic<bool> silent = false;
    static inline std::atomic<int> asked = 0;
    LostNameServer() { silent = true; }
    // Lets stalled lookups go, then waits until each has counted itself out, so that a leftover
    // isn't counted in a later test. The flag has to fall first, or the wait could last as long as
    // the lookup's own limit.
    ~LostNameServer() {
        silent = false;
        while (asked > 0)
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
    }
};

} // namespace

/// Stands before the system's own.
extern "C" int getaddrinfo(const char* name, const char* service, const addrinfo* hints, addrinfo** found) {
    // RTLD_NEXT finds the next definition in the search order after this one. A plain call by name
    // would come back here and recurse.
    static auto* real = reinterpret_cast<decltype(&getaddrinfo)>(::dlsym(RTLD_NEXT, "getaddrinfo"));
    if (name && std::string_view(name) == "two.test") {
        addrinfo* next = nullptr;
        real("127.0.0.1", service, hints, &next);
        int result = real("127.0.0.2", service, hints, found);
        (*found)->ai_next = next;
        return result;
    }
    if (!name || std::string_view(name) != "lost.test") return real(name, service, hints, found);
    ++LostNameServer::asked;
    // At most 500 × 10 milliseconds, so five seconds, and less as soon as the flag falls. The
    // limit keeps a forgotten lookup from hanging the process.
    for (int i = 0; i < 500 && LostNameServer::silent; ++i)
        std::this_thread::sleep_for(std::chrono::milliseconds(10));
    --LostNameServer::asked;
    return EAI_AGAIN;
}

namespace {

// Returns once the listening thread is up. Tests send and stop only after that.
void WaitFor(const httplib::Server& server) {
    while (!server.is_running())
        std::this_thread::sleep_for(std::chrono::milliseconds(1));
}

/// A server that answers with what it was asked.
class Net : public testing::Test {
protected:
    Net() {
        // Handlers here block on purpose. With few threads they would starve the requests that a
        // test expects to be answered meanwhile.
        server.new_task_queue = [] { return new httplib::ThreadPool(64); }; // one for each connection
        server.set_tcp_nodelay(true);
        // Waits for the end of the fixture or 20 seconds, whichever comes first, which is longer
        // than the tests that ask for it are ready to wait.
        server.Get("/silence", [this](const httplib::Request&, httplib::Response&) {
            end.wait_for(std::chrono::seconds(20));
        });
        server.Get("/redirect", [](const httplib::Request& request, httplib::Response& response) {
            response.set_redirect(request.get_param_value("to"));
        });
        server.Get("/round", [](const httplib::Request&, httplib::Response& response) {
            response.set_redirect("/round");
        });
        server.Get("/big", [](const httplib::Request&, httplib::Response& response) {
            // Without a length in the headers, so that the client has to count.
            response.set_chunked_content_provider("text/plain", [](size_t offset, httplib::DataSink& sink) {
                // The offset is the one before this piece. The first above 100,000 is 101,000, so
                // the answer ends after 102 pieces, or 102,000 bytes.
                std::string piece(1000, 'x');
                sink.write(piece.data(), piece.size());
                if (offset > 100'000) sink.done();
                return true;
            });
        });
        server.Get("/slow", [](const httplib::Request&, httplib::Response& response) {
            std::this_thread::sleep_for(std::chrono::milliseconds(400));
            response.set_content("late", "text/plain");
        });
        // Neither of two requests is answered before the other has arrived, so they can't share
        // one connection in turn. A single request would wait here for good.
        server.Get("/pair", [this](const httplib::Request&, httplib::Response&) { pair.arrive_and_wait(); });
        // Sends ten bytes, one for each permit in "allowed", and reports each in "sent". The byte
        // at offset 9 is the tenth and ends the answer.
        server.Get("/bits", [this](const httplib::Request&, httplib::Response& response) {
            auto send = [this](size_t offset, httplib::DataSink& sink) {
                allowed.acquire();
                sink.write("x", 1);
                if (offset == 9) sink.done();
                sent.release();
                return true;
            };
            response.set_chunked_content_provider("audio/mpeg", send); // texts would be packed together
        });
        server.set_pre_routing_handler([this](const httplib::Request& request, httplib::Response&) {
            bool isLost = false;
            {
                // The lock covers only the two sets. If it were held during the wait below, the
                // other requests would get stuck at this point too.
                std::lock_guard lock(mutex);
                connections.insert(request.remote_port);
                isLost = lost.contains(request.remote_port);
            }
            if (isLost) {
                // Tells the test that the request went out on an old connection. It is then held
                // until the fixture ends.
                sent.release();
                end.wait();
            }
            return httplib::Server::HandlerResponse::Unhandled;
        });
        server.set_error_handler([](const httplib::Request&, httplib::Response&) {});
        auto echo = [this](const httplib::Request& request, httplib::Response& response) {
            std::lock_guard lock(mutex);
            // Only requests that get as far as this are recorded, not those for the paths above or
            // those held as lost. The tests' indices into "requests" rely on that.
            requests.push_back(request);
            response.status = request.path == "/missing" ? 404 : 200;
            response.set_header("X-Twice", "1");
            response.set_header("X-Twice", "2");
            // Six bytes, since "é" takes two in UTF-8. The tests of maxBytes count on this.
            response.set_content("héllo", "text/plain");
        };
        // Handlers are tried in the order in which they were added, so this pattern gets only what
        // the paths above leave over.
        server.Get(".*", echo).Post(".*", echo).Put(".*", echo).Delete(".*", echo);
        port = server.bind_to_any_port("127.0.0.1");
        server.MakeRoom();
        thread = std::thread([this] { server.listen_after_bind(); });
        WaitFor(server);
    }

    ~Net() override {
        // First, or the server waits for its open connections.
        client.reset();
        // Handlers that still wait have to be let go before the join, because the listening thread
        // ends only when its workers have. The promise frees those of "/silence" and the lost
        // requests, the permits those of "/bits", of which one answer takes at most ten.
        ending.set_value();
        allowed.release(100);
        server.stop();
        thread.join();
    }

    std::string Address(const std::string& path, const std::string& host = "127.0.0.1") const {
        return "http://" + host + ":" + std::to_string(port) + path;
    }

    // Sends and blocks until the answer is there. Meanwhile the scheduler runs on this thread, so
    // callbacks of other exchanges may be called here as well.
    HttpResponse Ask(HttpRequest request) {
        std::optional<HttpResponse> answer;
        client->Send(std::move(request), [&](HttpResponse response) { answer = std::move(response); });
        WaitUntil([&] { return answer.has_value(); });
        return *answer;
    }
    // Looks at the condition again after each run of the scheduler. If nothing turns up for the
    // main thread in time, it throws, so that a test fails instead of hanging.
    void WaitUntil(const std::function<bool()>& condition) {
        while (!condition()) {
            if (!scheduler.WaitForMain(10)) throw std::runtime_error("No answer");
            scheduler.Run(0);
        }
    }
    /// As after a change of network: nothing that is sent on the connections of now is ever answered.
    void LoseConnections() {
        // Copies the ports seen so far. A connection that is opened later comes from another port
        // and is answered as usual.
        std::lock_guard lock(mutex);
        lost = connections;
    }

    Tavro::RoomyServer server;
    // Has to stand before "end", which takes its future from here. That one is shared because
    // several handlers may wait for it at once.
    std::promise<void> ending;
    std::shared_future<void> end{ending.get_future()};
    std::mutex mutex;
    std::vector<httplib::Request> requests;
    std::set<int> connections, lost; ///< by the client's port
    std::barrier<> pair{2};
    std::counting_semaphore<> allowed{0}; ///< bits
    std::counting_semaphore<> sent{0};    ///< bits, and requests that were lost
    int port = 0;
    std::thread thread;
    Scheduler scheduler;
    SystemClock clock;
    // Optional, so that it can be ended before the server stops and be replaced by one with
    // another clock.
    std::optional<CurlClient> client{std::in_place, scheduler, clock};
};

} // namespace

TEST_F(Net, SendsWhatItWasGivenAndNothingElse) {
    auto response = Ask({.method = "POST",
                         .address = Address("/a%20b?x=1"),
                         .headers = {{"X-Name", "a\r\nX-Evil: 1"}, {"Content-Type", "application/json"}},
                         .body = ShareBytes("{}")});
    EXPECT_EQ(response.status, 200);
    EXPECT_EQ(response.body, "héllo");
    EXPECT_EQ(response.headers.Get("x-twice"), "2");
    EXPECT_TRUE(response.Ok());
    EXPECT_EQ(requests[0].body, "{}");
    EXPECT_EQ(requests[0].path, "/a b");
    // The line break is taken out of the value and the rest stays in the same header, so no header
    // of its own comes of it.
    EXPECT_EQ(requests[0].get_header_value("X-Name"), "aX-Evil: 1");
    EXPECT_FALSE(requests[0].has_header("X-Evil"));

    // Without a body the length is still named, and no type is made up. Left to itself, libcurl
    // would call the body of a POST a web form.
    Ask({.method = "POST", .address = Address("/empty")});
    EXPECT_EQ(requests[1].method, "POST");
    EXPECT_EQ(requests[1].get_header_value("Content-Length"), "0");
    EXPECT_FALSE(requests[1].has_header("Content-Type"));
    EXPECT_FALSE(requests[1].has_header("Expect"));

    Ask({.method = "PUT", .address = Address("/put"), .body = ShareBytes(std::string(100'000, 'p'))});
    EXPECT_EQ(requests[2].method, "PUT");
    EXPECT_EQ(requests[2].body.size(), 100'000u);
    // With this header a client may hold back a large body until the server tells it to go on,
    // which costs time.
    EXPECT_FALSE(requests[2].has_header("Expect"));
    Ask({.method = "DELETE", .address = Address("/delete")});
    EXPECT_EQ(requests[3].method, "DELETE");
}

TEST_F(Net, SendsForms) {
    // Zero bytes, a line break and two dashes as at the start of a boundary have to come through
    // unharmed. The length of 11 takes in the literal's closing zero.
    std::string sound("RIFF\0\r\n--x", 11);
    Ask({.method = "POST",
         .address = Address("/form"),
         .headers = {{"Content-Type", "multipart/form-data"}},
         .parts = {{"audioSample", ShareBytes(sound), "no_file_name_provided"},
                   {"meta", ShareBytes("{\"a\": 1}")}}});
    auto& request = requests.at(0);
    ASSERT_TRUE(request.has_file("audioSample") && request.has_file("meta"));
    EXPECT_EQ(request.get_file_value("audioSample").content, sound);
    EXPECT_EQ(request.get_file_value("audioSample").filename, "no_file_name_provided");
    EXPECT_EQ(request.get_file_value("audioSample").content_type, "application/octet-stream");
    EXPECT_EQ(request.get_file_value("meta").content, "{\"a\": 1}");
    // The request brings a type without a boundary. The server could take the parts apart, so the
    // one header that arrives is the one with the boundary.
    EXPECT_EQ(request.get_header_value_count("Content-Type"), 1u);
}

TEST_F(Net, AuthorizationStaysWithItsHost) {
    // Both names lead to the same server, but only the first is the host that was asked at the
    // start. "/redirect" isn't recorded, so requests[0] and requests[1] are the two targets.
    for (std::string host : {"127.0.0.1", "localhost"}) {
        auto response = Ask({.address = Address("/redirect?to=" + Address("/target", host)),
                             .headers = {{"Authorization", "Bearer secret"}, {"X-Other", "1"}}});
        EXPECT_EQ(response.status, 200) << response.error;
    }
    EXPECT_EQ(requests[0].get_header_value("Authorization"), "Bearer secret");
    EXPECT_FALSE(requests[1].has_header("Authorization"));
    EXPECT_TRUE(requests[1].has_header("X-Other"));
}

TEST_F(Net, FailuresComeAsAnswers) {
    // A status from the server is an answer like others and is passed on. The cases below bring
    // none that counts: status 0, a text that says why, and no part of a body.
    EXPECT_EQ(Ask({.address = Address("/missing")}).status, 404);
    struct Case {
        const char* about;
        HttpRequest request;
        const char* error;
    };
    for (auto& [about, request, error] : std::vector<Case>{
             {"nobody listens", {.address = "http://127.0.0.1:1/"}, "connect"},
             {"no web address", {.address = "file:///etc/passwd"}, "not supported"},
             {"redirect to a file", {.address = Address("/redirect?to=file:///etc/passwd")}, "not supported"},
             {"round and round", {.address = Address("/redirect?to=/round")}, "redirects"},
             {"no address", {}, "URL"},
             {"too late", {.address = Address("/slow"), .longestExchange = 0.05}, "Timeout"},
             {"too silent", {.address = Address("/slow"), .longestSilence = 0.05}, "Timeout"},
             {"too large", {.address = Address("/big"), .maxBytes = 50'000}, "too large"},
             {"larger than it says is allowed", {.address = Address("/x"), .maxBytes = 5}, "too large"},
         }) {
        auto response = Ask(request);
        EXPECT_EQ(response.status, 0) << about;
        EXPECT_THAT(response.error, HasSubstr(error)) << about;
        EXPECT_EQ(response.body, "") << about;
    }
    // The limit itself is still allowed: six bytes pass with 6 and were refused above with 5.
    EXPECT_EQ(Ask({.address = Address("/x"), .maxBytes = 6}).body, "héllo");
}

TEST_F(Net, TimeForWhichTheAppIsStoppedDoesNotCount) {
    // The server takes 0.4 seconds, eight times the silence that is allowed. On the frozen clock
    // none of it passes, so the answer still arrives.
    clock.SetFrozen(true);
    EXPECT_EQ(Ask({.address = Address("/slow"), .longestSilence = 0.05}).body, "late");
}

TEST_F(Net, AnAddressThatIsNotFoundHoldsUpNobody) {
    // The first exchange gives up after 0.05 seconds while its lookup goes on for up to five. The
    // second has to be answered in that time, and the count shows that the lookup was still
    // running.
    LostNameServer lost;
    EXPECT_TRUE(Ask({.address = "http://lost.test/", .longestSilence = 0.05}).timedOut);
    EXPECT_EQ(Ask({.address = Address("/x")}).status, 200);
    EXPECT_GT(LostNameServer::asked, 0) << "the answer came after the search was over";
}

// Eight requests stay open while a ninth has to get through within three seconds. They would be in
// its way if connections were few or if the client waited for one answer at a time.
TEST_F(Net, CallsWithoutAnAnswerHoldUpNobody) {
    for (int i = 0; i < 8; ++i)
        client->Send({.address = Address("/silence")}, [](const HttpResponse&) {});
    EXPECT_EQ(Ask({.address = Address("/x"), .longestSilence = 3}).status, 200);
}

// The certificate names the right host and its dates are good, but it is signed with its own key.
// That nobody else vouches for it is the one thing left to object to.
TEST_F(Net, AServerThatCantProveItsNameIsRefused) {
    std::unique_ptr<EVP_PKEY, decltype(&EVP_PKEY_free)> key(EVP_RSA_gen(2048), EVP_PKEY_free);
    std::unique_ptr<X509, decltype(&X509_free)> certificate(X509_new(), X509_free);
    X509_gmtime_adj(X509_getm_notBefore(certificate.get()), -60);
    X509_gmtime_adj(X509_getm_notAfter(certificate.get()), 3600);
    X509_set_pubkey(certificate.get(), key.get());
    X509_NAME_add_entry_by_txt(X509_get_subject_name(certificate.get()), "CN", MBSTRING_ASC,
                               reinterpret_cast<const unsigned char*>("localhost"), -1, -1, 0);
    // Comes last, since the signature covers the fields that are set above.
    X509_sign(certificate.get(), key.get(), EVP_sha256());

    httplib::SSLServer secure(certificate.get(), key.get());
    // Has to come before the thread is started: a failed ASSERT leaves the function, and a
    // std::thread that is destroyed without a join ends the process.
    ASSERT_TRUE(secure.is_valid());
    int securePort = secure.bind_to_any_port("127.0.0.1");
    std::thread serving([&] { secure.listen_after_bind(); });
    WaitFor(secure);
    auto response = Ask({.address = "https://localhost:" + std::to_string(securePort) + "/"});
    EXPECT_EQ(response.status, 0);
    EXPECT_THAT(response.error, HasSubstr("certificate"));
    secure.stop();
    serving.join();
}

TEST_F(Net, ACancelledExchangeIsNeverHeardOf) {
    bool heard = false;
    // Both callbacks hold a copy. A count of 1 at the end shows that they were destroyed and not
    // merely left uncalled.
    auto held = std::make_shared<int>();
    auto late = client->Send({.address = Address("/slow")}, [&heard, held](HttpResponse) { heard = true; });
    late.Cancel();
    // Cancelled when the answer already waits in the queue.
    auto ready = client->Send({.address = Address("/x")}, [&heard, held](HttpResponse) { heard = true; });
    // Waits without running the scheduler. Run() would deliver the answer, and there would be
    // nothing left to cancel.
    ASSERT_TRUE(scheduler.WaitForMain(10));
    while (scheduler.HasPending())
        std::this_thread::sleep_for(std::chrono::milliseconds(1));
    ready.Cancel();
    scheduler.Run(0);
    EXPECT_FALSE(heard);
    EXPECT_EQ(held.use_count(), 1);
}

// The callbacks run on the client's own thread, so the scheduler isn't run at all here. What
// Send() returns is dropped, and the answers arrive all the same: only Cancel() calls an exchange
// off.
TEST_F(Net, ManyExchangesShareTheNetworkThread) {
    std::atomic<int> answers = 0;
    std::promise<void> all;
    std::thread::id thread;
    for (int i = 0; i < 50; ++i)
        client->Send(
            {.address = Address("/x")},
            [&](HttpResponse response) {
                EXPECT_TRUE(response.Ok()) << response.error;
                // Written before the promise is set and read after its future is ready, so the
                // test's thread sees the value without a lock.
                thread = std::this_thread::get_id();
                if (++answers == 50) all.set_value();
            },
            HttpClient::Thread::Network);
    ASSERT_EQ(all.get_future().wait_for(std::chrono::seconds(10)), std::future_status::ready);
    EXPECT_NE(thread, std::this_thread::get_id());
}

/// Time goes by when the test says so.
class NetInTime : public Net {
protected:
    // Replaces the client that Net has made, which goes by the system's clock.
    NetInTime() { client.emplace(scheduler, time); }
    // "time" is gone before the destructor of Net begins, so a client that reads it has to end
    // here.
    ~NetInTime() override { client.reset(); }

    // The client looks before the step, so that what has already arrived belongs to the old time,
    // and again after it, so that it acts on the new one.
    void Pass(double seconds) {
        LetTheClientLook();
        time.Advance(seconds);
        LetTheClientLook();
    }
    /// Another exchange comes to its end only after the client has looked at all.
    void LetTheClientLook() { Ask({.address = "http://127.0.0.1:1/"}); }

    TestClock time;
};

TEST_F(NetInTime, AfterAChangeOfNetworkNoOldConnectionServesAgain) {
    // Once the connections are lost while they are idle, once while an answer is on its way. The
    // two requests for "/pair" make sure that there are two old ones to choose from.
    for (bool inTheMiddle : {false, true}) {
        int open = 0;
        for (int i = 0; i < 2; ++i)
            client->Send({.address = Address("/pair")}, [&](const HttpResponse&) { ++open; });
        WaitUntil([&] { return open == 2; });

        auto begin = [&](const std::string& path) {
            client->Send({.address = Address(path)}, [](const HttpResponse&) {});
            // Returns when "/bits" has sent a byte or a lost request has reached the server. A
            // request on a new connection would report nothing, and the test would hang.
            sent.acquire();
        };
        if (inTheMiddle) {
            allowed.release();
            begin("/bits");
        }
        LoseConnections();
        if (!inTheMiddle) begin("/x");

        // Three seconds go by before each request. Both have to be answered on a connection that
        // isn't lost, and the second on the one that the first has opened.
        for (int i = 0; i < 2; ++i) {
            Pass(3);
            EXPECT_EQ(Ask({.address = Address("/x")}).status, 200);
        }
        EXPECT_EQ(requests.end()[-1].remote_port, requests.end()[-2].remote_port)
            << "for each silent exchange the others connect anew only once";
    }
}

// The first byte comes at once and the other nine after a pause of four seconds. If the client
// gave up the connection during the pause, the next round would come from another port.
TEST_F(NetInTime, ASlowServerKeepsItsConnection) {
    for (int i = 0; i < 3; ++i) {
        std::optional<HttpResponse> answer;
        client->Send({.address = Address("/bits")},
                     [&](HttpResponse response) { answer = std::move(response); });
        allowed.release();
        sent.acquire();
        Pass(4);
        allowed.release(9);
        WaitUntil([&] { return answer.has_value(); });
        // Takes back the reports of the nine bytes, so that the next round doesn't mistake one of
        // them for its own first byte.
        for (int bit = 0; bit < 9; ++bit)
            sent.acquire();
    }
    EXPECT_EQ(connections.size(), 1u);
}

TEST_F(NetInTime, WhatKeepsComingIsTooLateOnlyForTheWholeExchange) {
    for (bool limited : {false, true}) {
        std::optional<HttpResponse> answer;
        HttpRequest request{.address = Address("/bits"), .longestSilence = 5};
        if (limited) request.longestExchange = 5;
        client->Send(request, [&](HttpResponse response) { answer = std::move(response); });
        // A byte comes every two seconds, so the silence never reaches five. Ten bytes take 20
        // seconds in all. With the limit on the whole exchange it is over in the third step, at
        // six seconds, and the three bytes that came are dropped.
        while (!answer) {
            allowed.release();
            // If no more bytes are sent and still no answer has come, this fails after ten seconds
            // instead of hanging.
            ASSERT_TRUE(sent.try_acquire_for(std::chrono::seconds(10)));
            Pass(2);
        }
        EXPECT_EQ(answer->body, limited ? "" : "xxxxxxxxxx") << answer->error;
        EXPECT_EQ(answer->timedOut, limited);
    }
}

/// Takes no calls: one waits already, and others aren't even refused.
struct DeadServer {
    explicit DeadServer(int port) {
        sockaddr_in place{.sin_family = AF_INET,
                          .sin_port = htons(uint16_t(port)),
                          .sin_addr = {htonl(0x7F000002)},
                          .sin_zero = {}};
        auto address = reinterpret_cast<sockaddr*>(&place);
        // The queue is as short as it can be, and the connection made here fills it because nobody
        // accepts. Later attempts get no reply and have to run into the caller's own limit.
        if (::bind(server, address, sizeof(place)) != 0 || ::listen(server, 0) != 0 ||
            ::connect(waiting, address, sizeof(place)) != 0)
            throw std::runtime_error("No place for a dead server");
    }
    ~DeadServer() {
        ::close(waiting);
        ::close(server);
    }
    int server = ::socket(AF_INET, SOCK_STREAM, 0);
    int waiting = ::socket(AF_INET, SOCK_STREAM, 0);
};

TEST_F(Net, ADeadAddressKeepsNobodyFromTheNext) {
    // The name leads to the dead address first, so part of the two seconds has to be left for the
    // living one.
    DeadServer dead(port);
    EXPECT_EQ(Ask({.address = Address("/x", "two.test"), .longestSilence = 2}).status, 200);
}

TEST(ScriptedNet, AnswersOnTheTestsClock) {
    Scheduler scheduler;
    ScriptedHttp http(scheduler);
    std::vector<std::string> heard;
    auto ask = [&](std::string address) {
        return http.Send({.address = std::move(address), .longestSilence = 5}, [&](HttpResponse response) {
            heard.push_back(response.error.empty() ? response.body : response.error);
        });
    };
    // Answers for the same path are used up in order: the first call gets the one that takes two
    // seconds, the second gets the one without a delay and so is heard first.
    http.Next("/a", {.status = 200, .body = "first"}, 2);
    http.Next("/a", {.status = 200, .body = "second"});
    http.Next("/never", {.status = 200, .body = "late"}, 60);
    // An answer that trickles in isn't silence. It takes 60 seconds and still arrives, though the
    // limit is five; the one for "/never" is cut off.
    http.NextSlowly("/slow", {.status = 200, .body = "bit by bit"}, 60);
    ask("x/a");
    ask("x/a");
    ask("x/never");
    ask("x/slow");
    EXPECT_TRUE(heard.empty());
    scheduler.Run(0);
    EXPECT_THAT(heard, testing::ElementsAre("second"));
    scheduler.Run(2);
    // The times given to Run() count from the start and don't add up: at 5 the silence of "/never"
    // is over, at 59 nothing new has come, at 60 the slow answer is complete.
    scheduler.Run(5);
    EXPECT_THAT(heard, testing::ElementsAre("second", "first", "Timeout was reached"));
    ask("x/b").Cancel();
    scheduler.Run(59);
    EXPECT_EQ(heard.size(), 3u);
    scheduler.Run(60);
    EXPECT_EQ(heard.back(), "bit by bit");
    // The cancelled call counts as well, though nothing was heard of it.
    EXPECT_EQ(http.Requests().size(), 5u);
}
