/*
 * Feeds the client broken or unfitting answers over a loopback socket and checks that none of them
 * turns into data. BluntServer answers from a thread of its own; for each row the test starts one,
 * points a fresh ClientWorld at its port through a CurlClient and asks for the dashboard. Each
 * outcome must still be a value, with the expected status and an error text.
 */
#include "ClientWorld.h"

#include "engine/device/DesktopDevice.h"
#include "model/service/Dashboard.h"

#include <gtest/gtest.h>
#include <netinet/in.h>
#include <sys/socket.h>
#include <thread>
#include <unistd.h>

namespace Tavro {
namespace {

/// Answers each connection with the same bytes, whatever was asked, and hangs up.
class BluntServer {
public:
    explicit BluntServer(std::string answer)
        : answer(std::move(answer)), listener(socket(AF_INET, SOCK_STREAM, 0)) {
        sockaddr_in own{};
        own.sin_family = AF_INET;
        own.sin_addr.s_addr = htonl(INADDR_LOOPBACK);
        socklen_t size = sizeof own;
        // The port in own is still zero, so the system picks a free one, and getsockname reads it
        // back for Address().
        bind(listener, reinterpret_cast<sockaddr*>(&own), size);
        getsockname(listener, reinterpret_cast<sockaddr*>(&own), &size);
        port = ntohs(own.sin_port);
        listen(listener, 8);
        // Starts last, once the socket listens and the port is known.
        thread = std::thread([this] { Serve(); });
    }
    ~BluntServer() {
        // Makes the blocked accept fail, which ends the loop in Serve; without it join would wait
        // forever. The descriptor is closed only after the join, when the thread no longer uses
        // it.
        shutdown(listener, SHUT_RDWR);
        thread.join();
        close(listener);
    }
    std::string Address() const { return "http://127.0.0.1:" + std::to_string(port); }

private:
    void Serve() {
        for (int caller; (caller = accept(listener, nullptr, nullptr)) >= 0; close(caller)) {
            char request[4096];
            if (recv(caller, request, sizeof request, 0) <= 0) continue;
            send(caller, answer.data(), answer.size(), MSG_NOSIGNAL);
            // Ends the answer, then reads on until the client hangs up: closing with unread bytes
            // left could reset the connection and lose the answer on its way.
            shutdown(caller, SHUT_WR);
            while (recv(caller, request, sizeof request, 0) > 0) {
            }
        }
    }

    std::string answer;
    int listener;
    int port;
    std::thread thread;
};

TEST(BrokenServer, HalfAnAnswerIsAFailureAndNeverData) {
    const std::string ok = "HTTP/1.1 200 OK\r\n";
    // Zero is expected where no complete answer came, as with 12 bytes out of a promised 100. Rows
    // without a length end with the connection: there JSON that breaks off gives 0, while complete
    // JSON of the wrong shape keeps its 200.
    for (auto& [answer, status] : std::vector<std::pair<std::string, int>>{
             {ok + "Content-Length: 100\r\n\r\n{\"goals\":[]}", 0},
             {ok + "Transfer-Encoding: chunked\r\n\r\n2\r\n{}", 0},
             {ok + "Content-Encoding: gzip\r\nContent-Length: 2\r\n\r\n{}", 0},
             {"", 0},
             {"no HTTP at all\r\n\r\n", 0},
             {"HTTP/1.1 302 x\r\nLocation: file:///etc/passwd\r\nContent-Length: 0\r\n\r\n", 0},
             {ok + "\r\n{\"goals\":", 0},
             {ok + "\r\n" + std::string(200'000, '['), 0},
             {ok + "\r\n[]", 200},
             {ok + "\r\n{\"goals\":[5]}", 200},
         }) {
        SCOPED_TRACE(answer.substr(0, 100));
        BluntServer server(answer);
        ClientWorld world(server.Address());
        Engine::SystemClock clock;
        Engine::CurlClient network(world.scheduler, clock);
        world.device.http.network = &network;
        bool heard = false;
        world.Client().DashboardApi().GetDashboardWithHttpInfoAsync().Subscribe(
            world.life, [&, status = status](const auto& outcome) {
                heard = true;
                EXPECT_EQ(outcome.value->statusCode, status);
                EXPECT_NE(outcome.value->errorText, "");
                EXPECT_FALSE(outcome.value->data);
            });
        world.Settle();
        EXPECT_TRUE(heard);
    }
}

} // namespace
} // namespace Tavro
