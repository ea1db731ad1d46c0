/*
 * Puts errors into words for log lines: the bare type name, then the status and log text of a
 * StatusError, or what() for others. The pointer overload rethrows to get at the error and ends in
 * the same text.
 */
#include "core/log/LogValue.h"

#include "core/util/Errors.h"

#include <cxxabi.h>
#include <memory>

namespace Tavro {

namespace {

std::string TypeOf(const std::exception& error) {
    int status = 0;
    // The demangled name is allocated with malloc, so it needs free. Without one, the raw name
    // serves.
    std::unique_ptr<char, decltype(&std::free)> name(
        abi::__cxa_demangle(typeid(error).name(), nullptr, nullptr, &status), &std::free);
    std::string_view full = name ? name.get() : typeid(error).name();
    // NOTE: std::throw_with_nested throws a type of its own, whose name holds the one that was meant.
    if (full.starts_with("std::_Nested_exception<")) {
        full.remove_prefix(full.find('<') + 1);
        full.remove_suffix(1);
    }
    // "std::_Nested_exception<Tavro::CatalogueError>" ends up as "CatalogueError". A name without
    // a colon stays whole, since npos + 1 is 0.
    return std::string(full.substr(full.rfind(':') + 1));
}

} // namespace

std::string DescribeError(const std::exception& error) {
    std::string text = TypeOf(error);
    if (auto* withStatus = dynamic_cast<const StatusError*>(&error))
        return text + " " + std::to_string(withStatus->errorCode) + ": " + withStatus->ForLogs();
    return text + ": " + error.what();
}

std::string DescribeError(const std::exception_ptr& error) {
    if (!error) return "null";
    try {
        std::rethrow_exception(error);
    } catch (const std::exception& known) {
        return DescribeError(known);
    } catch (...) {
        return "unknown error";
    }
}

} // namespace Tavro
