#pragma once

#include "sandbox/Sandbox.h"

#include <gtest/gtest.h>
#include <httplib.h>
#include <nlohmann/json.hpp>

namespace Tavro {

using Json = nlohmann::json;

/// A client that knows nothing but HTTP and plain JSON.
class Client {
public:
    explicit Client(const Sandbox& sandbox) : sandbox(sandbox), http(sandbox.Address()) {
        http.set_keep_alive(true);
        http.set_tcp_nodelay(true);
    }

    struct Answer {
        int status;
        std::string text;

        Json Data() const { return Json::parse(text); }
    };

    Answer Get(const std::string& path) { return Taken(http.Get(path, Headers())); }
    Answer Post(const std::string& path, const Json& body) {
        return Taken(http.Post(path, Headers(), body.dump(), "application/json"));
    }
    Answer Upload(const std::string& path, const std::string& recording, const Json& metaData) {
        return Taken(
            http.Post(path, Headers(),
                      httplib::MultipartFormDataItems{
                          {"audioSample", recording, "no_file_name_provided", "application/octet-stream"},
                          {"vokonMetaData", metaData.dump(1), "", ""}}));
    }

    Json SignIn(const std::string& key) {
        const Sandbox::Learner learner = sandbox.LearnerNamed(key);
        const Json answer = Post("/login", {{"email", learner.email}, {"password", learner.password}}).Data();
        token = answer["token"];
        return answer;
    }

    std::string token;

private:
    httplib::Headers Headers() const {
        if (token.empty()) return {};
        return {{"Authorization", "Bearer " + token}};
    }

    static Answer Taken(const httplib::Result& result) {
        return result ? Answer{result->status, result->body} : Answer{0, ""};
    }

    const Sandbox& sandbox;
    httplib::Client http;
};

} // namespace Tavro
