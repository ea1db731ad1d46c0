#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <variant>

namespace Engine {

/// Small values that survive a restart. A value read as another type than it was written counts as absent.
/// Safe on any thread.
class Store {
public:
    using Value = std::variant<int, float, std::string>;

    virtual ~Store() = default;

    /// Raises std::runtime_error when the values are there but can't be read for now. Until they can, all
    /// count as absent; what is changed meanwhile counts afterwards.
    virtual void Load() = 0;
    virtual std::optional<Value> Get(std::string_view key) const = 0;
    virtual void Set(std::string_view key, Value value) = 0;
    virtual void Remove(std::string_view key) = 0;
    virtual void Clear() = 0;
    /// Returns when everything is written. The store also writes by itself, soon after each change.
    virtual void Flush() = 0;

    bool Has(std::string_view key) const { return Get(key).has_value(); }
    std::optional<int> Int(std::string_view key) const { return As<int>(key); }
    std::optional<float> Float(std::string_view key) const { return As<float>(key); }
    std::optional<std::string> Text(std::string_view key) const { return As<std::string>(key); }

private:
    template<class T>
    std::optional<T> As(std::string_view key) const {
        auto value = Get(key);
        if (!value || !std::holds_alternative<T>(*value)) return std::nullopt;
        return std::get<T>(std::move(*value));
    }
};

} // namespace Engine
