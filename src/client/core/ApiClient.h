#pragma once

#include "client/core/ApiResponse.h"
#include "client/core/Cancellation.h"
#include "model/record/Any.h"

namespace Engine {
class HttpClient;
class Scheduler;
} // namespace Engine

namespace Tavro::Client {

struct Configuration;
struct RequestOptions;

enum class HttpMethod { Get, Post, Put, Delete, Head, Options, Patch };

/// An answer whose body was read as a record, or as any JSON value where no record belongs to it.
struct DecodedResponse : IApiResponse {
    std::shared_ptr<void> record;
    Model::Any value;
};

/// Turns a call into one HTTP exchange. Neither a status nor a failed exchange is an error here: both are in
/// the answer.
class ApiClient {
public:
    using Tell = std::function<void(DecodedResponse)>;

    ApiClient(Engine::HttpClient& http, Engine::Scheduler& scheduler, std::string basePath);

    Engine::HttpRequest NewRequest(HttpMethod method, const std::string& path, const RequestOptions& options,
                                   const Configuration& configuration) const;

    /// Blocks until the exchange has ended. Any thread.
    DecodedResponse Exec(Engine::HttpRequest request, const Model::RecordSchema* schema) const;
    /// Tells the answer on the main thread. Gives the exchange up when `life` ends.
    void ExecAsync(Engine::HttpRequest request, const Model::RecordSchema* schema, const Cancellation& cancel,
                   Engine::Lifetime& life, Tell tell) const;

private:
    Engine::HttpClient& http;
    Engine::Scheduler& scheduler;
    std::string basePath;
};

} // namespace Tavro::Client
