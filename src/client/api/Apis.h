/*
 * Turns one table of operations into declarations by including it twice with different macros. The
 * first pass forward-declares in Tavro::Model the records that the rows name, and the second
 * declares a class for each family in Tavro::Api, whose signatures need those names. The macros
 * are undefined after each pass so that the next can give them another meaning. The classes hold
 * no fields of their own: client, scheduler and configuration go to ApiFamily.
 */
#pragma once

#include "client/api/ApiFamily.h"
#include "client/api/Parameters.h"
#include "engine/reactive/Stream.h"

// One class for each family in Operations.list. Each operation has four forms, shown for `Login`:
//
//     Ref<LoginResponse>                      Login(body)                     blocks its caller
//     ApiResponse<Ref<LoginResponse>>         LoginWithHttpInfo(body)         blocks its caller
//     Stream<Ref<LoginResponse>>              LoginAsync(body)
//     Stream<ApiResponse<Ref<LoginResponse>>> LoginWithHttpInfoAsync(body)    for ObservableRequestFactory
//
// A status of 400 or above is an `ApiException`. Other failures are answers whose `errorText` is set.

#define FAMILY(Family, errors)
// Rows that share a record declare it again, which C++ allows for a struct.
#define OPERATION(Family, Name, verb, path, Request, Response, key)                                          \
    struct Request;                                                                                          \
    struct Response;
// The fifth argument is used as a type just as it is written, so only the response is declared
// here.
#define CALL(Family, Name, verb, path, Parameters, Response, key) struct Response;
#define END_FAMILY
namespace Tavro::Model {
#include "client/api/Operations.list"
}
#undef FAMILY
#undef OPERATION
#undef CALL
#undef END_FAMILY

// `errors` is pasted before ExceptionFactory, so `Private` picks
// Configuration::PrivateExceptionFactory. The class stays open for the rows that follow until
// END_FAMILY closes it.
#define FAMILY(Family, errors)                                                                               \
    class Family : public ApiFamily {                                                                        \
    public:                                                                                                  \
        Family(Engine::HttpClient& http, Engine::Scheduler& scheduler, Client::Configuration configuration)  \
            : ApiFamily(http, scheduler, std::move(configuration),                                           \
                        Client::Configuration::errors##ExceptionFactory) {}
// Body converts from a record, from written bytes and from nullptr, so callers can pass these
// directly.
#define OPERATION(Family, Name, verb, path, Request, Response, key)                                          \
    CALL(Family, Name, verb, path, Body<Model::Request>, Response, key)
// A parameter type with a comma outside parentheses would be split into two macro arguments.
#define CALL(Family, Name, verb, path, Parameters, Response, key)                                            \
    Answer<Model::Response> Name(const Parameters& parameters = {}, int operationIndex = 0);                 \
    Client::ApiResponse<Answer<Model::Response>> Name##WithHttpInfo(const Parameters& parameters = {},       \
                                                                    int operationIndex = 0);                 \
    Engine::Stream<Answer<Model::Response>> Name##Async(                                                     \
        const Parameters& parameters = {}, int operationIndex = 0, const Client::Cancellation& cancel = {}); \
    Engine::Stream<Client::ApiResponse<Answer<Model::Response>>> Name##WithHttpInfoAsync(                    \
        const Parameters& parameters = {}, int operationIndex = 0, const Client::Cancellation& cancel = {});
#define END_FAMILY                                                                                           \
    }                                                                                                        \
    ;
namespace Tavro::Api {
#include "client/api/Operations.list"
}
#undef FAMILY
#undef OPERATION
#undef CALL
#undef END_FAMILY
