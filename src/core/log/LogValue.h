#pragma once

#include <charconv>
#include <concepts>
#include <exception>
#include <optional>
#include <string>
#include <string_view>
#include <type_traits>

namespace Tavro {

/// An error's type and message, and its status if it has one. Never what was sent or received.
std::string DescribeError(const std::exception& error);
std::string DescribeError(const std::exception_ptr& error);

/// What fills a hole of a log line. It takes texts, numbers, truth values, enumerations (by name), errors,
/// and whatever has a text form.
class LogValue {
public:
    LogValue(std::string_view value) : text(value) {}
    LogValue(const std::string& value) : text(value) {}
    LogValue(const char* value) : text(value ? value : "null") {}
    LogValue(std::nullopt_t) : text("null") {}
    LogValue(const std::exception& error) : text(DescribeError(error)) {}
    LogValue(const std::exception_ptr& error) : text(DescribeError(error)) {}

    template<class T>
    requires std::is_arithmetic_v<T> LogValue(T value) {
        if constexpr (std::same_as<T, bool>) {
            text = value ? "True" : "False";
        } else {
            char digits[64];
            text.assign(digits, std::to_chars(digits, digits + sizeof digits, value).ptr);
        }
    }
    template<class T>
    requires std::is_enum_v<T> LogValue(T value) : text(Name(value)) {}
    template<class T>
    LogValue(const std::optional<T>& value) : text(value ? LogValue(*value).text : "null") {}
    template<class T>
    requires requires(const T& t) { t.ToString(); }
    LogValue(const T& value) : text(value.ToString()) {}
    template<class T>
    requires requires(const T& t) { ToString(t); }
    LogValue(const T& value) : text(ToString(value)) {}

    std::string_view Text() const { return text; }

private:
    std::string text;
};

} // namespace Tavro
