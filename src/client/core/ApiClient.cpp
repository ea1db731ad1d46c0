/*
 * Builds an HTTP request from a call's options and the configuration, sends it and decodes what
 * comes back. NewRequest comes first, and its result goes either to Exec, which blocks, or to
 * ExecAsync, which returns at once. Both end in Decode, which puts failures into the answer's
 * fields instead of throwing. On the asynchronous path the response passes from the network thread
 * to a worker for decoding, then to the main thread.
 */
#include "client/core/ApiClient.h"

#include "client/core/ClientUtils.h"
#include "client/core/Configuration.h"
#include "client/core/RequestOptions.h"
#include "engine/net/HttpClient.h"
#include "engine/reactive/Scheduler.h"
#include "model/record/Record.h"

#include <future>
#include <stdexcept>

namespace Tavro::Client {

namespace {

// The table is indexed by the enumerator's value, so it must keep the order of HttpMethod: Put is
// 2 and gives "PUT".
std::string_view VerbOf(HttpMethod method) {
    static constexpr std::string_view verbs[] = {"GET", "POST", "PUT", "DELETE", "HEAD", "OPTIONS", "PATCH"};
    return verbs[int(method)];
}

// With id = "a/b", "/item/{id}" becomes "/item/a%2Fb", so a value stays one segment. Braces are
// encoded too, so a filled-in value can't be taken for another place. Only the first place of a
// name is filled.
std::string FillPath(std::string path, const std::map<std::string, std::string>& parameters) {
    for (auto& [name, value] : parameters) {
        std::string place = "{" + name + "}";
        if (size_t at = path.find(place); at != path.npos) path.replace(at, place.size(), EncodeUrl(value));
    }
    return path;
}

// A name with two values is repeated, as in "?a=1&a=2". Without values the result is empty and has
// no question mark.
std::string QueryOf(const Multimap<std::string, std::string>& parameters) {
    std::string query;
    for (auto& [name, values] : parameters) {
        for (auto& value : values)
            query += (query.empty() ? "?" : "&") + EncodeUrl(name) + "=" + EncodeUrl(value);
    }
    return query;
}

std::string_view TypeNameOf(const Model::RecordSchema* schema) {
    return schema ? Model::NameOf(*schema) : "Any";
}

// The status stays 0, so Arrived() is false.
DecodedResponse Cancelled(const Model::RecordSchema* schema) {
    DecodedResponse answer;
    answer.errorText = CancelledText;
    answer.responseType = TypeNameOf(schema);
    return answer;
}

bool IsJson(const std::string& text) {
    try {
        Model::Any::FromJson(text);
        return true;
    } catch (const Model::JsonError&) {
        return false;
    }
}

DecodedResponse Decode(Engine::HttpResponse response, const Model::RecordSchema* schema) {
    // A timeout gives the same answer as a cancellation, without headers or body.
    if (response.timedOut) return Cancelled(schema);
    DecodedResponse answer;
    answer.statusCode = response.status;
    answer.headers = std::move(response.headers);
    answer.errorText = std::move(response.error);
    answer.responseType = TypeNameOf(schema);
    // Leaves rawContent unset, whereas an answer with an empty body gets an empty string there.
    if (!response.status) return answer;
    // An error's body has a form of its own; whoever wants it reads the raw text.
    if (!response.body.empty() && response.status < 400) {
        // JSON that doesn't fit the record keeps its status, say 200, and only gains an error
        // text. A body that isn't JSON at all also has its status set to 0.
        try {
            if (schema)
                answer.record = Model::ReadRecord(*schema, response.body);
            else
                answer.value = Model::Any::FromJson(response.body);
        } catch (const std::exception& error) {
            answer.errorText = error.what();
            // The backend speaks JSON. Anything else comes from before it, such as a hotel's log-in page.
            if (!IsJson(response.body)) answer.statusCode = 0;
        }
    }
    // Moved last, because the decoding and IsJson above still read the body.
    answer.rawContent = std::move(response.body);
    return answer;
}

} // namespace

ApiClient::ApiClient(Engine::HttpClient& http, Engine::Scheduler& scheduler, std::string basePath)
    : http(http), scheduler(scheduler), basePath(std::move(basePath)) {
    // `this->` is needed: the parameter of the same name has already been moved from.
    if (this->basePath.empty()) throw std::invalid_argument("basePath cannot be empty");
}

Engine::HttpRequest ApiClient::NewRequest(HttpMethod method, const std::string& path,
                                          const RequestOptions& options,
                                          const Configuration& configuration) const {
    // A server of the operation's own wins over basePath. An index outside its list throws here,
    // before anything is sent.
    std::string base = configuration.GetOperationServerUrl(options.operation, options.operationIndex);
    if (base.empty()) base = basePath;
    if (!base.starts_with("http://") && !base.starts_with("https://"))
        throw std::invalid_argument("The backend's address isn't absolute: " + base);
    if (base.ends_with('/')) base.pop_back();

    Engine::HttpRequest request;
    request.method = VerbOf(method);
    request.address = base + FillPath(path, options.pathParameters) + QueryOf(options.queryParameters);
    request.headers = configuration.defaultHeaders;
    request.headers.Set("User-Agent", configuration.userAgent);
    // These come after the defaults so that the operation's own headers win. Of several values
    // only the last is sent, and the list must not be empty.
    for (auto& [name, values] : options.headerParameters)
        request.headers.Set(name, values.back());
    request.body = options.data;
    for (auto& [name, bytes] : options.fileParameters)
        request.parts.push_back({name, bytes, "no_file_name_provided", "application/octet-stream"});
    for (auto& [name, value] : options.formParameters)
        request.parts.push_back({name, Engine::ShareBytes(value), "", ""});
    // Milliseconds become seconds; dividing by 1000.0 keeps fractions, so 1500 gives 1.5.
    request.longestExchange = configuration.timeout / 1000.0;
    request.proxy = configuration.proxy;
    request.certificate = configuration.clientCertificate;
    return request;
}

// The callback holds the only reference to the promise. If it is destroyed without being called,
// the promise breaks, get() throws and the caller gets a cancelled answer instead of waiting
// forever.
DecodedResponse ApiClient::Exec(Engine::HttpRequest request, const Model::RecordSchema* schema) const {
    auto answered = std::make_shared<std::promise<Engine::HttpResponse>>();
    auto answer = answered->get_future();
    // The answer must come on another thread than the caller's: a callback that needed the main
    // thread would never run while that thread blocks in get().
    http.Send(
        std::move(request),
        [answered = std::move(answered)](Engine::HttpResponse response) {
            answered->set_value(std::move(response));
        },
        Engine::HttpClient::Thread::Network);
    try {
        return Decode(answer.get(), schema);
    } catch (const std::future_error&) {
        return Cancelled(schema); // the HTTP client has gone
    }
}

void ApiClient::ExecAsync(Engine::HttpRequest request, const Model::RecordSchema* schema,
                          const Cancellation& cancel, Engine::Lifetime& life, Tell tell) const {
    // Tells before this method returns, and nothing is sent.
    if (cancel.Cancelled()) return tell(Cancelled(schema));

    // Lives on the main thread only, and hears one answer.
    auto listener = std::make_shared<Tell>(std::move(tell));
    // The empty callback is there for its capture: it keeps the listener alive as long as `life`
    // holds it. Everything else has weak references, so nothing is told afterwards.
    life.Add([listener] {});
    // Answer and cancellation both come through here, and the first one wins. The function is
    // taken out before it is called, so a cancellation made from inside it finds nothing left to
    // tell.
    auto hear = [weak = std::weak_ptr(listener)](DecodedResponse response) {
        auto listener = weak.lock();
        if (!listener || !*listener) return;
        auto tell = std::exchange(*listener, nullptr);
        tell(std::move(response));
    };
    auto exchange = http.Send(
        std::move(request),
        [hear, schema, &scheduler = scheduler](Engine::HttpResponse response) {
            // The scheduler is captured by reference and must outlive the exchange.
            scheduler.OnWorker([=, &scheduler] {
                // Held by pointer so that the inner callback, whose captures are const, can still
                // move the answer out.
                auto answer = std::make_shared<DecodedResponse>(Decode(response, schema));
                scheduler.OnMain([=] { hear(std::move(*answer)); });
            });
        },
        Engine::HttpClient::Thread::Network);
    life.Add([exchange]() mutable { exchange.Cancel(); });
    // Unlike the end of `life`, a cancellation is told, and without waiting for the exchange to
    // stop.
    cancel.OnCancel(life, [=]() mutable {
        exchange.Cancel();
        hear(Cancelled(schema));
    });
}

} // namespace Tavro::Client
