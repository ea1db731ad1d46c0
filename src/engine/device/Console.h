#pragma once

#include "engine/reactive/Lifetime.h"

#include <atomic>
#include <exception>
#include <mutex>
#include <string>
#include <string_view>

namespace Engine {

struct ConsoleLine {
    enum class Kind { Ordinary, Warning, Error, Exception };

    Kind kind = Kind::Ordinary;
    std::string text;
    /// Where it was raised, if known.
    std::string trace;

    bool operator==(const ConsoleLine&) const = default;
};

/// The developers' console. All of it is safe on any thread.
class Console {
public:
    using Listener = std::function<void(const ConsoleLine&)>;

    virtual ~Console() = default;

    void Log(std::string_view text) { Write({ConsoleLine::Kind::Ordinary, std::string(text), {}}); }
    void Warn(std::string_view text) { Write({ConsoleLine::Kind::Warning, std::string(text), {}}); }
    void Error(std::string_view text) { Write({ConsoleLine::Kind::Error, std::string(text), {}}); }
    void Exception(std::string_view text, std::string_view trace = {}) {
        Write({ConsoleLine::Kind::Exception, std::string(text), std::string(trace)});
    }
    void Exception(const std::exception_ptr& error);
    void Write(const ConsoleLine& line);

    /// While off, nothing is printed and nobody is told.
    void SetEnabled(bool value) { enabled = value; }
    bool Enabled() const { return enabled; }

    /// Tells of every line, on the thread that wrote it. `owner` belongs to the caller's thread; a line that
    /// another thread is just telling may still arrive after the subscription has ended.
    Subscription Listen(Lifetime& owner, Listener listener);

private:
    virtual void Print(const ConsoleLine& line) = 0;

    using Listeners = std::vector<std::shared_ptr<Listener>>;
    struct Shared {
        std::mutex mutex;
        Listeners listeners;
    };
    std::shared_ptr<Shared> shared = std::make_shared<Shared>();
    std::atomic<bool> enabled = true;
};

} // namespace Engine
