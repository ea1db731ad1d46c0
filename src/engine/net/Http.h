#pragma once

#include <limits>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

namespace Engine {

/// Bytes that several holders share and nobody changes, so that repeated attempts send the same ones.
using SharedBytes = std::shared_ptr<const std::string>;

inline SharedBytes ShareBytes(std::string bytes) {
    return std::make_shared<const std::string>(std::move(bytes));
}

/// Headers in the order in which they are sent or came.
class HttpHeaders {
public:
    struct Header {
        std::string name;
        std::string value;
        bool operator==(const Header&) const = default;
    };

    HttpHeaders() = default;
    HttpHeaders(std::initializer_list<Header> headers);

    /// Adds a header beside others of its name. Line breaks and other control characters are dropped.
    void Add(std::string_view name, std::string_view value);
    /// Replaces all headers of that name.
    void Set(std::string_view name, std::string_view value);
    void Remove(std::string_view name);
    /// The last value of that name, whatever its case; empty when there is none.
    std::string_view Get(std::string_view name) const;
    bool Has(std::string_view name) const;

    auto begin() const { return headers.begin(); }
    auto end() const { return headers.end(); }
    size_t size() const { return headers.size(); }
    bool operator==(const HttpHeaders&) const = default;

private:
    std::vector<Header> headers;
};

/// One part of a multipart form: a file when it has a file name, else a field.
struct HttpPart {
    std::string name;
    SharedBytes bytes;
    std::string fileName;
    std::string contentType;
};

struct HttpRequest {
    std::string method = "GET";
    std::string address;
    HttpHeaders headers;
    SharedBytes body;
    /// With parts, the request is a multipart form and `body` isn't looked at.
    std::vector<HttpPart> parts;
    /// Seconds for the whole exchange, however much has come by then. Files do without: they may be large.
    double longestExchange = std::numeric_limits<double>::infinity();
    /// Seconds without anything new.
    double longestSilence = 100;
    /// "http://host:port"; empty for none.
    std::string proxy;
    /// PEM file with a certificate and its key, for servers that ask who calls; empty for none.
    std::string certificate;
    /// An answer with a larger body fails.
    size_t maxBytes = 20 << 20;
};

struct HttpResponse {
    /// 0 when no answer came.
    int status = 0;
    HttpHeaders headers;
    std::string body;
    /// Why the exchange failed; empty when a whole answer came, whatever its status.
    std::string error;
    /// The exchange failed because it took too long.
    bool timedOut = false;

    bool Ok() const { return error.empty() && status >= 200 && status < 300; }
};

} // namespace Engine
