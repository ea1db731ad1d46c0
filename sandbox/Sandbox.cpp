#include "Sandbox.h"

#include "Backend.h"
#include "RoomyServer.h"
#include "Text.h"

#include <algorithm>
#include <condition_variable>
#include <cstring>
#include <deque>
#include <fstream>
#include <mutex>
#include <sstream>
#include <thread>

namespace Tavro {

using namespace SandboxParts;

namespace {

const std::string contentPrefix = "/content";
// NOTE: with the plain name the library compresses each answer as far as it can, which takes it 3 ms.
constexpr auto jsonType = "application/json; charset=utf-8";
constexpr std::size_t largestRequest = 20 << 20;

bool Covers(const std::string& pattern, const std::string& path) {
    return pattern.ends_with('/') ? path.starts_with(pattern) : path == pattern;
}

const Operation* FindOperation(const std::string& method, const std::string& path) {
    for (const auto& family :
         {AccountOperations(), DashboardOperations(), LessonOperations(), LevelTestOperations(),
          OnboardingOperations(), PersonalisedOperations(), SpeechOperations(), WritingOperations()}) {
        for (const Operation& operation : family) {
            if (method == operation.method && Covers(operation.path, path)) return &operation;
        }
    }
    return nullptr;
}

/// The file behind a content address; empty when the address isn't one of a sound, picture or catalogue.
std::filesystem::path ContentFile(const std::string& path) {
    const std::string address = path.substr(contentPrefix.size());
    const std::string name = address.substr(address.rfind('/') + 1);
    if (name.empty() || name.front() == '.') return {};
    if (address == "/sounds/" + name) return std::filesystem::path(TAVRO_SANDBOX_DATA) / "sounds" / name;
    const std::filesystem::path images = std::filesystem::path(TAVRO_SANDBOX_CONTENT) / "images";
    if (address == "/images/" + name) return images / name;
    // The app adds a size and a kind to the names of these pictures. It looks at the content, so PNG serves
    // for all.
    if (address == "/questionnaire/v2/" + name)
        return images / (name.substr(0, name.find_first_of("@.")) + ".png");
    if (address == "/questionnaire/60@3x.png") return images / "level-3-basic.png"; // how hard a lesson was
    if (address == "/starting-level-test/StartingLevel.jpg") return images / "goal-city.png";
    if (address == "/starting-level-test/v4/SkipTipImg.png") return images / "person-grace.png";
    // Every version of the app asks under its own number; here there is one catalogue for all.
    if (address.starts_with("/localizations/v") && (name == "en.mo" || name == "es.mo"))
        return std::filesystem::path(TAVRO_SANDBOX_CATALOGUES) / name;
    return {};
}

const char* ContentType(const std::filesystem::path& file) {
    if (file.extension() == ".png") return "image/png";
    return file.extension() == ".mp3" ? "audio/mpeg" : "application/octet-stream";
}

/// Gives each connection a thread of its own, since clients keep theirs open. A pool that is large enough for
/// them would take longer to start and stop than most tests to run.
class Connections : public httplib::TaskQueue {
public:
    void enqueue(std::function<void()> serve) override {
        std::lock_guard lock(mutex);
        ++open;
        std::thread([this, serve = std::move(serve)] {
            serve();
            std::lock_guard lock(mutex);
            if (--open == 0) closed.notify_all();
        }).detach();
    }
    void shutdown() override {
        std::unique_lock lock(mutex);
        closed.wait(lock, [this] { return open == 0; });
    }

private:
    std::mutex mutex;
    std::condition_variable closed;
    int open = 0;
};

/// Ends connections that clients keep open; the HTTP library would wait for them until their time-out.
void CloseConnections(int port) {
    for (int handle = 3; handle < 4096; ++handle) {
        sockaddr_in own{};
        socklen_t size = sizeof own;
        if (getsockname(handle, reinterpret_cast<sockaddr*>(&own), &size) == 0 && own.sin_family == AF_INET &&
            ntohs(own.sin_port) == port)
            shutdown(handle, SHUT_RDWR);
    }
}

} // namespace

std::string Sandbox::Request::Header(const std::string& name) const {
    for (const auto& [key, value] : headers) {
        if (Lower(key) == Lower(name)) return value;
    }
    return {};
}

struct Sandbox::Server {
    explicit Server(Options options)
        : port(options.port),
          remembersRequests(options.remembersRequests),
          backend(TAVRO_SANDBOX_DATA, std::move(options.stateFile)) {}

    void Start() {
        stopping = false;
        http = std::make_unique<RoomyServer>();
        http->set_tcp_nodelay(true);
        http->set_keep_alive_max_count(1'000'000);
        http->set_keep_alive_timeout(60);
        // The library would also let two sandboxes share a port, and each would get half of the calls.
        http->set_socket_options([](int socket) {
            const int yes = 1;
            setsockopt(socket, SOL_SOCKET, SO_REUSEADDR, &yes, sizeof yes);
        });
        http->set_payload_max_length(largestRequest);
        http->new_task_queue = [] { return new Connections; };
        auto serve = [this](const httplib::Request& request, httplib::Response& response) {
            Serve(request, response);
        };
        http->Get(".*", serve);
        http->Post(".*", serve);
        if (port == 0)
            port = http->bind_to_any_port("127.0.0.1");
        else if (!http->bind_to_port("127.0.0.1", port))
            port = -1;
        if (port <= 0) throw std::runtime_error("the sandbox can't open this port: is another one running?");
        http->MakeRoom();
        backend.contentAddress = Address() + contentPrefix;
        listener = std::thread([this] { http->listen_after_bind(); });
        while (!http->is_running())
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
    }

    void Stop() {
        if (!listener.joinable()) return;
        http->stop();
        {
            // Nothing of a delayed answer gets through, and no request that is repeated on a connection that
            // is closed a moment later.
            std::lock_guard lock(mutex);
            CloseConnections(port);
            stopping = true;
        }
        woken.notify_all();
        listener.join();
    }

    std::string Address() const { return "http://127.0.0.1:" + std::to_string(port); }

    void Serve(const httplib::Request& request, httplib::Response& response) {
        // Any page in this machine's browser can send to it, too.
        if (request.has_header("Origin")) return Refuse(response, 403, "not for web pages");
        std::unique_lock lock(mutex);
        if (stopping) return;
        if (remembersRequests) requests.push_back(Record(request));
        const auto answer = TakeScripted(request.path);
        auto isGoneMeanwhile = [&] {
            return woken.wait_for(lock, answer->delay, [this] { return stopping; });
        };
        if (answer && !answer->servedFirst && isGoneMeanwhile()) return; // into the void
        if (answer && (answer->status != 0 || !answer->body.empty()))
            ServeScripted(*answer, response);
        else
            ServeAsUsual(request, response, lock);
        if (answer && answer->servedFirst) isGoneMeanwhile();
    }

    static void ServeScripted(const Answer& answer, httplib::Response& response) {
        response.status = answer.status != 0 ? answer.status : 200;
        if (response.status == 204) return; // a body would be taken for the next answer
        response.set_content(
            answer.body.empty() ? ErrorBody(response.status, "asked for by a test") : answer.body, jsonType);
    }

    void ServeAsUsual(const httplib::Request& request, httplib::Response& response,
                      std::unique_lock<std::mutex>& lock) {
        if (request.path.starts_with(contentPrefix + "/")) {
            lock.unlock();
            ServeContent(request, response);
            lock.lock();
            return;
        }
        try {
            const Reply reply = Run(request);
            response.status = reply.status;
            if (reply.body) response.set_content(reply.body->dump(), jsonType);
        } catch (const Refusal& refusal) {
            Refuse(response, refusal.status, refusal.what());
        } catch (const Json::exception& error) {
            Refuse(response, 400, error.what());
        }
    }

    Reply Run(const httplib::Request& request) {
        const Operation* operation = FindOperation(request.method, request.path);
        if (!operation) throw Refusal(404, "no such operation");
        Call call;
        call.path = request.path;
        call.tail = request.path.substr(std::strlen(operation->path));
        for (const auto& [name, value] : request.headers)
            call.headers[Lower(name)] = value;
        call.query.insert(request.params.begin(), request.params.end());
        for (const auto& [name, part] : request.files)
            call.parts[name] = part.content;
        call.body = request.body.empty() ? Json::object() : ParseSent(request.body);
        call.account = backend.accounts.ByBearer(call.headers["authorization"]);
        if (operation->needsBearer && !call.account) throw Refusal(401, "no valid access token");
        return operation->run(backend, call);
    }

    static void ServeContent(const httplib::Request& request, httplib::Response& response) {
        const std::filesystem::path file = ContentFile(request.path);
        std::ifstream in(file, std::ios::binary);
        if (file.empty() || !in) {
            Refuse(response, 404, "no such file");
            return;
        }
        std::ostringstream content;
        content << in.rdbuf();
        response.set_content(content.str(), ContentType(file));
    }

    static std::string ErrorBody(int status, const std::string& message) {
        // The message may quote what was sent, which needn't be text.
        return Json{{"code", status}, {"message", message}}.dump(-1, ' ', false,
                                                                 Json::error_handler_t::replace);
    }

    static void Refuse(httplib::Response& response, int status, const std::string& message) {
        response.status = status;
        response.set_content(ErrorBody(status, message), jsonType);
    }

    Request Record(const httplib::Request& request) {
        Request record{request.method, request.path, {}, {}, request.body, {}, {}};
        if (const auto query = request.target.find('?'); query != std::string::npos)
            record.query = request.target.substr(query + 1);
        record.headers.insert(request.headers.begin(), request.headers.end());
        for (const auto& [name, part] : request.files)
            record.parts[name] = part.content;
        if (auto* account = backend.accounts.ByBearer(record.Header("Authorization")))
            record.learner = account->key;
        return record;
    }

    std::optional<Answer> TakeScripted(const std::string& path) {
        for (auto entry = scripted.begin(); entry != scripted.end(); ++entry) {
            if (!Covers(entry->first, path)) continue;
            const Answer answer = entry->second;
            if (--entry->second.times <= 0) scripted.erase(entry);
            return answer;
        }
        return {};
    }

    int port;
    const bool remembersRequests;
    std::mutex mutex;
    std::condition_variable woken;
    bool stopping = false;
    Backend backend;
    std::deque<std::pair<std::string, Answer>> scripted;
    std::vector<Request> requests;
    std::unique_ptr<RoomyServer> http;
    std::thread listener;
};

Sandbox::Sandbox() : Sandbox(Options()) {}

Sandbox::Sandbox(Options options) : server(std::make_unique<Server>(std::move(options))) {
    server->Start();
}

Sandbox::~Sandbox() {
    server->Stop();
}

std::string Sandbox::Address() const {
    return server->Address();
}

void Sandbox::Next(const std::string& path, Answer answer) {
    std::lock_guard lock(server->mutex);
    server->scripted.emplace_back(path, std::move(answer));
}

void Sandbox::AnswerAsUsual() {
    std::lock_guard lock(server->mutex);
    server->scripted.clear();
}

std::vector<Sandbox::Request> Sandbox::Requests(const std::string& path) const {
    std::lock_guard lock(server->mutex);
    std::vector<Request> matching;
    std::copy_if(server->requests.begin(), server->requests.end(), std::back_inserter(matching),
                 [&](const Request& request) { return path.empty() || Covers(path, request.path); });
    return matching;
}

void Sandbox::ForgetRequests() {
    std::lock_guard lock(server->mutex);
    server->requests.clear();
}

std::vector<Sandbox::Learner> Sandbox::Learners() const {
    std::lock_guard lock(server->mutex);
    std::vector<Learner> learners;
    for (const Account& account : server->backend.accounts.All())
        learners.push_back({account.key, account.email, account.password, account.about});
    return learners;
}

Sandbox::Learner Sandbox::LearnerNamed(const std::string& key) const {
    for (const Learner& learner : Learners()) {
        if (learner.key == key) return learner;
    }
    throw std::invalid_argument("the sandbox has no learner " + key);
}

std::string Sandbox::AccountOf(const std::string& key, bool withProgress) const {
    std::lock_guard lock(server->mutex);
    return server->backend.accounts.Describe(key, withProgress);
}

namespace {

void AddExercises(std::vector<std::string>& exercises, const Goal& goal) {
    for (const Course& course : goal.courses)
        for (const Lesson& lesson : course.lessons)
            for (const Item& item : lesson.items)
                exercises.push_back(Json{{item.mode, item.content}}.dump());
}

} // namespace

std::vector<std::string> Sandbox::Exercises() const {
    std::lock_guard lock(server->mutex);
    std::vector<std::string> exercises;
    for (const Goal& goal : server->backend.library.Goals())
        AddExercises(exercises, goal);
    return exercises;
}

std::vector<std::string> Sandbox::TestExercises() const {
    std::lock_guard lock(server->mutex);
    std::vector<std::string> exercises;
    for (auto& [name, goal] : server->backend.library.LevelTests())
        AddExercises(exercises, goal);
    return exercises;
}

std::string Sandbox::ResetLink(const std::string& email) const {
    std::lock_guard lock(server->mutex);
    return server->backend.accounts.ResetLink(email);
}

std::string Sandbox::SendResetMail(const std::string& key) {
    const std::string email = LearnerNamed(key).email;
    std::lock_guard lock(server->mutex);
    server->backend.accounts.SendResetMail(*server->backend.accounts.ByEmail(email));
    return server->backend.accounts.ResetLink(email);
}

void Sandbox::SetFlag(const std::string& flag, bool on) {
    std::lock_guard lock(server->mutex);
    server->backend.flags[flag] = on;
}

Sandbox::Time Sandbox::Now() const {
    std::lock_guard lock(server->mutex);
    return server->backend.clock.Now();
}

void Sandbox::BeginAt(Time start) {
    std::lock_guard lock(server->mutex);
    server->backend.clock.start = start;
}

void Sandbox::PassTime(std::chrono::duration<double> time) {
    std::lock_guard lock(server->mutex);
    server->backend.clock.passed += std::chrono::duration_cast<Time::duration>(time);
}

std::vector<std::string> Sandbox::Clips() {
    const Backend backend(TAVRO_SANDBOX_DATA, {});
    std::vector<std::string> lines;
    for (const Clip& clip : backend.library.Clips())
        lines.push_back(clip.File() + "\t" + clip.voice + "\t" + (clip.slow ? "slow" : "normal") + "\t" +
                        clip.text);
    return lines;
}

void Sandbox::Stop() {
    server->Stop();
}

void Sandbox::Start() {
    if (!server->listener.joinable()) server->Start();
}

} // namespace Tavro
