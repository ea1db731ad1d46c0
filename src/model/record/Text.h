#pragma once

#include <concepts>
#include <iosfwd>
#include <optional>
#include <stdexcept>
#include <string>
#include <string_view>
#include <utility>

namespace Tavro::Model {

// Raised where a member that the backend left out is used as if it were there.
class AbsentValue : public std::runtime_error {
public:
    explicit AbsentValue(std::string_view what) : runtime_error("Absent value: " + std::string(what)) {}
};

[[noreturn]] void ThrowAbsent(std::string_view what);

// A text that may be absent. An absent text and an empty one differ.
class Text {
public:
    Text() = default;
    Text(std::nullopt_t) {}
    Text(std::optional<std::string> text) : text(std::move(text)) {}
    Text(std::string text) : text(std::move(text)) {}
    Text(std::string_view text) : text(text) {}
    Text(const char* text) : text(text) {}

    explicit operator bool() const { return text.has_value(); }
    const std::string& operator*() const { return Present(); }
    const std::string* operator->() const { return &Present(); }
    std::string& operator*() { return const_cast<std::string&>(Present()); }
    std::string* operator->() { return const_cast<std::string*>(&Present()); }

    const std::string& OrEmpty() const;

    bool operator==(const Text&) const = default;
    template<std::convertible_to<std::string_view> S>
    bool operator==(const S& other) const {
        return text && *text == std::string_view(other);
    }

private:
    const std::string& Present() const {
        if (!text) ThrowAbsent("text");
        return *text;
    }

    std::optional<std::string> text;
};

std::ostream& operator<<(std::ostream& out, const Text& text);

// A password, a token or the like: a text like any other, but logs never show it.
class Secret : public Text {
public:
    using Text::Text;
    Secret() = default;
    Secret(Text text) : Text(std::move(text)) {}
};

std::ostream& operator<<(std::ostream& out, const Secret& secret);

} // namespace Tavro::Model
