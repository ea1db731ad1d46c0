/*
 * Carries out the operations of the API families, which macros define from a list. A call puts its
 * parameters into RequestOptions through the matching Fill. Steps then builds a request with the
 * configuration of that moment, sends it, repeats it while the retry policy agrees, and only after
 * that checks for an error and types the answer. Send does this while the caller waits, SendAsync
 * as a stream; both share Request and Checked, so a change there affects both.
 */
#include "client/api/Apis.h"

#include "client/core/ApiException.h"
#include "client/core/ClientUtils.h"
#include "client/core/RequestOptions.h"
#include "model/content/ExerciseExchange.h"
#include "model/content/SpeechResponse.h"
#include "model/service/Account.h"
#include "model/service/ClientConfig.h"
#include "model/service/Dashboard.h"
#include "model/service/PersonalizedDashboard.h"
#include "model/service/PersonalizedDashboardV3.h"
#include "model/service/Questionnaire.h"
#include "model/service/QuestionnaireOld.h"
#include "model/service/RoleplayBot.h"
#include "model/service/RoleplayBotTranscription.h"
#include "model/service/SignIn.h"
#include "model/service/StartingLevelDashboard.h"
#include "model/service/StartingLevelState.h"
#include "model/service/WeekOneDashboard.h"
#include "model/service/WritingAnalysis.h"

namespace Tavro::Api {

using Client::RequestOptions;

namespace {

enum KeyStep { Open, Secured };

/// One row of the table.
struct Operation {
    const char* family;
    const char* name;
    Client::HttpMethod method;
    const char* path;
    KeyStep key;

    std::string FullName() const { return std::string(family) + "." + name; }
    // Stops the call before anything is sent. The exception has status 400, so it looks like a
    // refusal by the backend.
    void Require(bool present, const std::string& parameter) const {
        if (present) return;
        throw Client::ApiException(400, "Missing required parameter '" + parameter + "' when calling " +
                                            family + "->" + name);
    }
};

// A null schema stands for an answer without a record type; Typed then takes the plain value
// instead of the record.
template<class R>
const Model::RecordSchema* SchemaOf() {
    if constexpr (std::is_same_v<R, Model::Untyped>)
        return nullptr;
    else
        return &R::Schema();
}

template<class R>
Client::ApiResponse<Answer<R>> Typed(Client::DecodedResponse response) {
    if constexpr (std::is_same_v<R, Model::Untyped>)
        return {std::move(response), std::move(response.value)};
    else
        return {std::move(response), Answer<R>(std::move(response.record))};
}

// ---- What each kind of parameters puts into the request

void Offer(RequestOptions& options, const std::vector<std::string>& types) {
    options.headerParameters.Add("Content-Type", Client::SelectHeaderContentType(types));
}

void AddQuery(RequestOptions& options, const std::string& name, const Model::Text& value) {
    if (value) options.queryParameters.Add(name, *value);
}

void Fill(RequestOptions&, const Operation&, const NoParameters&) {}

template<class R>
void Fill(RequestOptions& options, const Operation&, const Body<R>& body) {
    Offer(options, {"application/json"});
    options.data = body.Json();
}

void Fill(RequestOptions& options, const Operation& operation, const FeatureFlagParameters& parameters) {
    // Both checks come before the dereference below. A call that lacks both parameters is told
    // about feature.
    operation.Require(bool(parameters.feature), "feature");
    operation.Require(bool(parameters.body.Json()), "body");
    options.pathParameters["feature"] = *parameters.feature;
    Fill(options, operation, parameters.body);
}

void Fill(RequestOptions& options, const Operation&, const ConfigParameters& parameters) {
    AddQuery(options, "version", parameters.version);
    AddQuery(options, "manufacturer", parameters.manufacturer);
    AddQuery(options, "model", parameters.model);
    AddQuery(options, "osLanguage", parameters.osLanguage);
    AddQuery(options, "campaignId", parameters.campaignId);
    AddQuery(options, "versionId", parameters.versionId);
}

void Fill(RequestOptions& options, const Operation&, const QuestionnaireParameters& parameters) {
    AddQuery(options, "version", parameters.version);
    AddQuery(options, "uiLanguage", parameters.uiLanguage);
    AddQuery(options, "uuid", parameters.uuid);
}

void Fill(RequestOptions& options, const Operation&, const QuestionnaireOldParameters& parameters) {
    AddQuery(options, "uuid", parameters.uuid);
}

void Fill(RequestOptions& options, const Operation& operation, const VokonParameters& parameters) {
    operation.Require(bool(parameters.audioSample), "audioSample");
    Offer(options, {"multipart/form-data"});
    options.fileParameters.emplace_back("audioSample", parameters.audioSample);
    if (parameters.metaData) options.formParameters.emplace_back("metaData", *parameters.metaData);
    if (parameters.vokonMetaData)
        options.formParameters.emplace_back("vokonMetaData", *parameters.vokonMetaData);
}

void Fill(RequestOptions& options, const Operation& operation, const TranscriptionParameters& parameters) {
    operation.Require(bool(parameters.audioSample), "audioSample");
    // Here this text is required, though the Fill that is called next would accept its absence.
    // The empty metaData in the middle means that no such field is sent.
    operation.Require(bool(parameters.vokonMetaData), "vokonMetaData");
    Fill(options, operation, VokonParameters{parameters.audioSample, {}, parameters.vokonMetaData});
}

template<class P>
RequestOptions OptionsOf(const Operation& operation, const P& parameters, int index) {
    RequestOptions options;
    options.operation = operation.FullName();
    options.operationIndex = index;
    options.headerParameters.Add("Accept", Client::SelectHeaderAccept({"application/json"}));
    Fill(options, operation, parameters);
    return options;
}

} // namespace

struct ApiFamily::Steps {
    static Engine::HttpRequest Request(const ApiFamily& family, const Operation& operation,
                                       RequestOptions options) {
        // Read anew for each attempt, so a repeated request carries a header or proxy that was set
        // in the meantime. The key and the request come from the same snapshot, even if another
        // thread changes the configuration now.
        auto configuration = family.Configuration();
        std::string key = configuration->GetApiKeyWithPrefix("Authorization");
        // The options are a copy for this attempt; in a shared one, each repetition would add the
        // header once more. Without a key, a Secured operation is sent all the same.
        if (operation.key == Secured && !key.empty()) options.headerParameters.Add("Authorization", key);
        return family.client.NewRequest(operation.method, operation.path, options, *configuration);
    }

    template<class R>
    static Client::ApiResponse<Answer<R>> Checked(const ApiFamily& family, const Operation& operation,
                                                  Client::DecodedResponse response) {
        // The error check comes first, so a failed answer isn't turned into a typed one. A null
        // pointer from the factory means that there is nothing to report.
        if (auto error = family.exceptionFactory(operation.name, response)) std::rethrow_exception(error);
        return Typed<R>(std::move(response));
    }

    template<class R, class P>
    static Client::ApiResponse<Answer<R>> Send(const ApiFamily& family, const Operation& operation,
                                               const P& parameters, int index) {
        auto options = OptionsOf(operation, parameters, index);
        auto again = family.Configuration()->retryPolicy;
        // The number of requests sent, counting the one in this round. With a policy that agrees
        // while it is below 3, the loop sends up to three requests and checks the third answer;
        // without a policy it sends one. Answers followed by a repetition are dropped unchecked.
        for (int made = 1;; ++made) {
            auto response = family.client.Exec(Request(family, operation, options), SchemaOf<R>());
            if (!again || !again(response, made)) return Checked<R>(family, operation, std::move(response));
        }
    }

    using Exchanges = Engine::Stream<Client::DecodedResponse>;

    template<class R, class P>
    static Engine::Stream<Client::ApiResponse<Answer<R>>>
    SendAsync(const ApiFamily& family, const Operation& operation, const P& parameters, int index,
              const Client::Cancellation& cancel) {
        // Filling the options throws when a required parameter is missing. Outcome holds the
        // exception, which reaches the caller as a failing stream and not as a throw from this
        // function.
        auto options =
            Engine::Outcome<RequestOptions>::Of([&] { return OptionsOf(operation, parameters, index); });
        if (options.error) return Engine::Stream<Client::ApiResponse<Answer<R>>>::Failing(options.error);

        // The family is held by reference, so it must outlive the stream; the operation and the
        // options are copied. The request is built inside, because Repeated uses this same
        // exchange again and each attempt needs the current configuration.
        Exchanges exchange([=, &family](Engine::Lifetime& life, const Exchanges::Tell& tell) {
            auto request = Engine::Outcome<Engine::HttpRequest>::Of(
                [&] { return Request(family, operation, *options.value); });
            if (request.error) return tell({std::nullopt, request.error});
            auto hear = [tell](Client::DecodedResponse response) { tell({std::move(response), nullptr}); };
            family.client.ExecAsync(std::move(*request.value), SchemaOf<R>(), cancel, life, hear);
        });
        if (auto again = family.Configuration()->retryPolicy) exchange = Repeated(exchange, again, 1);
        // Checked comes after the repetitions, so the policy sees the answers before they are
        // judged, and only the last one can raise an error.
        return exchange.Map([=, &family](Client::DecodedResponse response) {
            return Checked<R>(family, operation, std::move(response));
        });
    }

    // Here made is the number of the exchange whose answer the policy looks at. If it agrees to 1
    // and 2 but not to 3, the streams nest twice and the third answer is passed on as it is.
    static Exchanges Repeated(const Exchanges& exchange, const Client::RetryPolicy& again, int made) {
        return exchange.Then([=](const Client::DecodedResponse& response) {
            return again(response, made) ? Repeated(exchange, again, made + 1) : Exchanges::Of(response);
        });
    }
};

// These macros give the list its meaning: FAMILY lines yield nothing, and OPERATION is a CALL
// whose parameters are a JSON body of the given record.
#define FAMILY(Family, errors)
#define OPERATION(Family, Name, verb, path, Request, Response, key)                                          \
    CALL(Family, Name, verb, path, Body<Model::Request>, Response, key)
// Makes a constant row and four methods for an operation. The row's name joins family and
// operation, so operations of the same name in two families don't clash. The plain forms call the
// WithHttpInfo ones and pass on only the data, so those two alone reach Steps.
#define CALL(Family, Name, verb, path, Parameters, Response, key)                                            \
    static constexpr Operation Family##Name{#Family, #Name, Client::HttpMethod::verb, path, key};            \
    Answer<Model::Response> Family::Name(const Parameters& parameters, int) {                                \
        return Name##WithHttpInfo(parameters).data;                                                          \
    }                                                                                                        \
    Client::ApiResponse<Answer<Model::Response>> Family::Name##WithHttpInfo(const Parameters& parameters,    \
                                                                            int operationIndex) {            \
        return Steps::Send<Model::Response>(*this, Family##Name, parameters, operationIndex);                \
    }                                                                                                        \
    Engine::Stream<Answer<Model::Response>> Family::Name##Async(                                             \
        const Parameters& parameters, int operationIndex, const Client::Cancellation& cancel) {              \
        return Name##WithHttpInfoAsync(parameters, operationIndex, cancel).Map([](auto response) {           \
            return response.data;                                                                            \
        });                                                                                                  \
    }                                                                                                        \
    Engine::Stream<Client::ApiResponse<Answer<Model::Response>>> Family::Name##WithHttpInfoAsync(            \
        const Parameters& parameters, int operationIndex, const Client::Cancellation& cancel) {              \
        return Steps::SendAsync<Model::Response>(*this, Family##Name, parameters, operationIndex, cancel);   \
    }
#define END_FAMILY
#include "client/api/Operations.list"

} // namespace Tavro::Api
