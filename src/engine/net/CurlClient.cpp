#include "engine/net/CurlClient.h"

#include "engine/device/Clock.h"
#include "engine/reactive/Scheduler.h"

#include <algorithm>
#include <cmath>
#include <curl/curl.h>
#include <utility>

namespace Engine {

namespace {

constexpr int maxRedirects = 5;
constexpr size_t maxHeaders = 500;
// How soon a cancelled exchange gives its connection back.
constexpr int cancelCheckMillis = 200;
constexpr int idleMillis = 60'000;
// After so long without news an exchange's connection may be dead, and others with it.
constexpr double secondsUntilDoubt = 3;
// Each of a server's addresses but the last gets half of what is left: a dead one costs 4 s.
constexpr double secondsToConnect = 8;

/// Holds connections open for the exchanges that share it.
std::shared_ptr<CURLSH> NewPool() {
    std::shared_ptr<CURLSH> pool(curl_share_init(), curl_share_cleanup);
    curl_share_setopt(pool.get(), CURLSHOPT_SHARE, CURL_LOCK_DATA_CONNECT);
    return pool;
}

struct CurlFree {
    void operator()(CURL* easy) const { curl_easy_cleanup(easy); }
    void operator()(curl_slist* list) const { curl_slist_free_all(list); }
    void operator()(curl_mime* mime) const { curl_mime_free(mime); }
};

std::string_view Trim(std::string_view text) {
    while (!text.empty() && std::string_view(" \t\r\n").find(text.front()) != text.npos)
        text.remove_prefix(1);
    while (!text.empty() && std::string_view(" \t\r\n").find(text.back()) != text.npos)
        text.remove_suffix(1);
    return text;
}

} // namespace

struct CurlClient::Transfer {
    Scheduler& scheduler;
    Scheduler::Pending pending{scheduler}; // until all the rest is gone
    HttpRequest request;
    double start = 0, lastNews = 0; ///< in steady time
    curl_off_t bytes = 0;           ///< that went or came; none before there is a connection
    Done done;
    Thread thread;
    std::shared_ptr<std::atomic<bool>> cancelled = std::make_shared<std::atomic<bool>>(false);

    HttpResponse response;
    bool tooLarge = false;
    char errorText[CURL_ERROR_SIZE] = "";
    std::shared_ptr<CURLSH> pool;
    bool doubtsPool = false;
    std::unique_ptr<curl_slist, CurlFree> headers;
    std::unique_ptr<curl_mime, CurlFree> form;
    // The last member, so the first to go: it still looks at the others while it is cleaned up.
    std::unique_ptr<CURL, CurlFree> easy;

    Transfer(HttpRequest request, Done done, Thread thread, Scheduler& scheduler)
        : scheduler(scheduler), request(std::move(request)), done(std::move(done)), thread(thread) {}

    ~Transfer() {
        // What the callback holds belongs to the main thread, so it is let go there.
        if (done && thread == Thread::Main) scheduler.OnMain([done = std::move(done)] {});
    }

    void Prepare();
    void PrepareBody();
    void PrepareHeaders();
    /// Whether anything went or came since the last call.
    bool HasNews();
    double End() const {
        return std::min(start + request.longestExchange, lastNews + request.longestSilence);
    }
    void Finish(CURLcode code);

    static size_t OnBody(char* data, size_t, size_t size, Transfer* self) {
        self->tooLarge = size > self->request.maxBytes - self->response.body.size();
        if (self->tooLarge) return CURL_WRITEFUNC_ERROR;
        self->response.body.append(data, size);
        return size;
    }

    static size_t OnHeader(char* data, size_t, size_t size, Transfer* self) {
        std::string_view line(data, size);
        // Each redirect, and each "100 Continue", begins with a status line of its own.
        if (line.starts_with("HTTP/")) self->response.headers = {};
        size_t colon = line.find(':');
        if (colon != line.npos && self->response.headers.size() < maxHeaders)
            self->response.headers.Add(line.substr(0, colon), Trim(line.substr(colon + 1)));
        return size;
    }
};

void CurlClient::Transfer::Prepare() {
    easy.reset(curl_easy_init());
    auto set = [&](CURLoption option, auto value) { curl_easy_setopt(easy.get(), option, value); };
    set(CURLOPT_PRIVATE, this);
    set(CURLOPT_ERRORBUFFER, errorText);
    set(CURLOPT_NOSIGNAL, 1L);
    // Whoever gives up a search for an address doesn't wait for its end; all other exchanges would, too.
    set(CURLOPT_QUICK_EXIT, 1L);
    set(CURLOPT_URL, request.address.c_str());
    set(CURLOPT_PROTOCOLS_STR, "http,https");
    // What goes out encrypted stays so.
    set(CURLOPT_REDIR_PROTOCOLS_STR, request.address.starts_with("http:") ? "http,https" : "https");
    set(CURLOPT_FOLLOWLOCATION, 1L);
    set(CURLOPT_MAXREDIRS, long(maxRedirects));
    set(CURLOPT_CONNECTTIMEOUT_MS, std::lround(1000 * std::min(secondsToConnect, request.longestSilence)));
    set(CURLOPT_SHARE, pool.get());
    // With a later version all exchanges with a server would share one connection, and its death.
    set(CURLOPT_HTTP_VERSION, long(CURL_HTTP_VERSION_1_1));
    set(CURLOPT_ACCEPT_ENCODING, "");
    // An empty text, unlike none, also turns off the proxy that the environment names.
    set(CURLOPT_PROXY, request.proxy.c_str());
    set(CURLOPT_NOPROXY, "");
    if (!request.certificate.empty()) set(CURLOPT_SSLCERT, request.certificate.c_str());
    set(CURLOPT_WRITEFUNCTION, OnBody);
    set(CURLOPT_WRITEDATA, this);
    set(CURLOPT_HEADERFUNCTION, OnHeader);
    set(CURLOPT_HEADERDATA, this);
    PrepareBody();
    PrepareHeaders();
}

void CurlClient::Transfer::PrepareBody() {
    auto set = [&](CURLoption option, auto value) { curl_easy_setopt(easy.get(), option, value); };
    if (!request.parts.empty()) {
        form.reset(curl_mime_init(easy.get()));
        for (auto& part : request.parts) {
            curl_mimepart* added = curl_mime_addpart(form.get());
            curl_mime_name(added, part.name.c_str());
            if (part.bytes) curl_mime_data(added, part.bytes->data(), part.bytes->size());
            if (!part.fileName.empty()) curl_mime_filename(added, part.fileName.c_str());
            std::string type = part.contentType;
            if (type.empty() && !part.fileName.empty()) type = "application/octet-stream";
            if (!type.empty()) curl_mime_type(added, type.c_str());
        }
        set(CURLOPT_MIMEPOST, form.get());
    } else if (request.method != "HEAD" && (request.body || request.method != "GET")) {
        set(CURLOPT_POSTFIELDSIZE_LARGE, curl_off_t(request.body ? request.body->size() : 0));
        set(CURLOPT_POSTFIELDS, request.body ? request.body->data() : "");
    }
    // A plain POST isn't named here, so that it may turn into a GET where a redirect says so.
    if (request.method == "HEAD")
        set(CURLOPT_NOBODY, 1L);
    else if (request.method != "POST" && !(request.method == "GET" && !request.body && !form))
        set(CURLOPT_CUSTOMREQUEST, request.method.c_str());
}

void CurlClient::Transfer::PrepareHeaders() {
    auto add = [&](const std::string& line) {
        headers.reset(curl_slist_append(headers.release(), line.c_str()));
    };
    for (auto& [name, value] : request.headers) {
        // The form names its own type, with the mark that parts its parts.
        if (form && HttpHeaders{{name, value}}.Has("Content-Type")) continue;
        add(value.empty() ? name + ";" : name + ": " + value);
    }
    // Without a value, these stop the library from adding its own.
    if (!form && !request.headers.Has("Content-Type")) add("Content-Type:");
    if (!request.headers.Has("Expect")) add("Expect:");
    curl_easy_setopt(easy.get(), CURLOPT_HTTPHEADER, headers.get());
}

bool CurlClient::Transfer::HasNews() {
    long request = 0, headers = 0;
    curl_off_t sent = 0, received = 0;
    curl_easy_getinfo(easy.get(), CURLINFO_REQUEST_SIZE, &request);
    curl_easy_getinfo(easy.get(), CURLINFO_SIZE_UPLOAD_T, &sent);
    curl_easy_getinfo(easy.get(), CURLINFO_HEADER_SIZE, &headers);
    curl_easy_getinfo(easy.get(), CURLINFO_SIZE_DOWNLOAD_T, &received);
    curl_off_t all = request + sent + headers + received;
    return std::exchange(bytes, all) != all;
}

void CurlClient::Transfer::Finish(CURLcode code) {
    if (code == CURLE_OK) {
        long status = 0;
        curl_easy_getinfo(easy.get(), CURLINFO_RESPONSE_CODE, &status);
        response.status = int(status);
    } else {
        response = {};
        response.timedOut = code == CURLE_OPERATION_TIMEDOUT;
        response.error = tooLarge     ? "The answer is too large"
                         : *errorText ? errorText
                                      : curl_easy_strerror(code);
    }
    if (*cancelled) return;
    if (thread == Thread::Network) {
        done(std::move(response));
        return;
    }
    scheduler.OnMain([done = std::exchange(done, nullptr), cancelled = cancelled,
                      response = std::make_shared<HttpResponse>(std::move(response))] {
        if (!*cancelled) done(std::move(*response));
    });
}

CurlClient::CurlClient(Scheduler& scheduler, const Clock& clock) : scheduler(scheduler), clock(clock) {
    static const CURLcode started = curl_global_init(CURL_GLOBAL_DEFAULT);
    (void)started;
    multi = curl_multi_init();
    pool = NewPool();
    server = std::thread([this] { Serve(); });
}

CurlClient::~CurlClient() {
    {
        std::lock_guard lock(mutex);
        closing = true;
    }
    curl_multi_wakeup(multi);
    server.join();
    curl_multi_cleanup(multi);
}

HttpExchange CurlClient::Send(HttpRequest request, Done done, Thread thread) {
    auto transfer = std::make_unique<Transfer>(std::move(request), std::move(done), thread, scheduler);
    HttpExchange exchange(transfer->cancelled);
    {
        std::lock_guard lock(mutex);
        waiting.push_back(std::move(transfer));
    }
    curl_multi_wakeup(multi);
    return exchange;
}

void CurlClient::Serve() {
    Transfers running;
    for (;;) {
        Transfers fresh;
        {
            std::lock_guard lock(mutex);
            if (closing) break;
            fresh.swap(waiting);
        }
        int active = 0;
        curl_multi_perform(multi, &active);
        double now = clock.Steady();
        Watch(running, now);
        EndFinished(running);
        GiveUp(running, now);
        Begin(std::move(fresh), running);
        curl_multi_poll(multi, nullptr, 0, MillisToSleep(running), nullptr);
    }
    for (auto& transfer : running)
        curl_multi_remove_handle(multi, transfer->easy.get());
}

void CurlClient::Watch(Transfers& running, double now) {
    for (auto& transfer : running) {
        bool wasSilent = transfer->bytes > 0 && now - transfer->lastNews >= secondsUntilDoubt;
        if (transfer->HasNews()) {
            transfer->lastNews = now;
            // It was only slow.
            if (std::exchange(transfer->doubtsPool, false)) pool = transfer->pool;
        } else if (wasSilent && transfer->pool == pool) {
            transfer->doubtsPool = true;
            pool = NewPool();
        }
    }
}

void CurlClient::EndFinished(Transfers& running) {
    int left = 0;
    while (CURLMsg* message = curl_multi_info_read(multi, &left)) {
        if (message->msg != CURLMSG_DONE) continue;
        CURL* easy = message->easy_handle;
        CURLcode code = message->data.result;
        curl_multi_remove_handle(multi, easy);
        auto found = std::ranges::find(running, easy, [](auto& transfer) { return transfer->easy.get(); });
        // Only connecting has a time-out there, by a clock that goes on while a phone has the app stopped.
        if (code == CURLE_OPERATION_TIMEDOUT && (*found)->response.headers.size() == 0) {
            curl_multi_add_handle(multi, easy);
            continue;
        }
        auto transfer = std::move(*found);
        running.erase(found);
        transfer->Finish(code);
    }
}

void CurlClient::GiveUp(Transfers& running, double now) {
    std::erase_if(running, [&](auto& transfer) {
        if (!*transfer->cancelled && now < transfer->End()) return false;
        curl_multi_remove_handle(multi, transfer->easy.get());
        transfer->Finish(CURLE_OPERATION_TIMEDOUT);
        return true;
    });
}

void CurlClient::Begin(Transfers fresh, Transfers& running) {
    for (auto& transfer : fresh) {
        transfer->start = transfer->lastNews = clock.Steady();
        transfer->pool = pool;
        transfer->Prepare();
        curl_multi_add_handle(multi, transfer->easy.get());
        running.push_back(std::move(transfer));
    }
}

int CurlClient::MillisToSleep(const Transfers& running) const {
    if (running.empty()) return idleMillis;
    double rest = cancelCheckMillis;
    for (auto& transfer : running)
        rest = std::min(rest, (transfer->End() - clock.Steady()) * 1000);
    return std::max(0, int(std::ceil(rest)));
}

} // namespace Engine
