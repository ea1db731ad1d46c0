#pragma once

#include <exception>
#include <functional>

namespace Engine {

/// Hears what callbacks throw that were called by `Attempt`, on this thread and while it exists. Of several,
/// the outermost hears it all.
class ErrorHearer {
public:
    using Hear = std::function<void(const std::exception_ptr&)>;

    /// Without `hear`, the first one waits for `Rethrow`.
    explicit ErrorHearer(Hear hear = nullptr);
    ~ErrorHearer();
    ErrorHearer(const ErrorHearer&) = delete;
    ErrorHearer& operator=(const ErrorHearer&) = delete;

    /// For the end of a loop, when all had their turn.
    void Rethrow();

    /// Throws it again where nobody hears.
    static void Tell(const std::exception_ptr& error);

private:
    Hear hear;
    std::exception_ptr first;
};

/// Calls one callback of several. What it throws goes to who hears errors and doesn't keep the others from
/// their turn. Says whether it went well.
template<class Callback>
bool Attempt(const Callback& callback) {
    try {
        callback();
        return true;
    } catch (...) {
        ErrorHearer::Tell(std::current_exception());
        return false;
    }
}

} // namespace Engine
