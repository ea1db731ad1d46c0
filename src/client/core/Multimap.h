#pragma once

#include <algorithm>
#include <initializer_list>
#include <stdexcept>
#include <utility>
#include <vector>

namespace Tavro::Client {

/// Lists of values by key, in the order in which the keys came. Keys are compared exactly.
template<class Key, class Value>
class Multimap {
public:
    using Values = std::vector<Value>;

    Multimap() = default;
    Multimap(std::initializer_list<std::pair<Key, Values>> lists) {
        for (auto& [key, values] : lists)
            Add(key, values);
    }

    void Add(const Key& key, Value value) { Add(key, Values{std::move(value)}); }
    /// An empty list adds nothing.
    void Add(const Key& key, const Values& values) {
        if (values.empty()) return;
        auto found = Find(key);
        if (found == lists.end())
            lists.emplace_back(key, values);
        else
            found->second.insert(found->second.end(), values.begin(), values.end());
    }
    /// Throws when one of the other map's keys is here already; nothing is added then.
    void Add(const Multimap& other) {
        for (auto& [key, values] : other) {
            if (Contains(key)) throw std::logic_error("Could not add values to Multimap.");
        }
        lists.insert(lists.end(), other.begin(), other.end());
    }
    /// False when the key is here already.
    bool TryAdd(const Key& key, const Values& values) {
        if (Contains(key)) return false;
        lists.emplace_back(key, values);
        return true;
    }
    bool Remove(const Key& key) {
        return std::erase_if(lists, [&](auto& entry) { return entry.first == key; }) > 0;
    }

    bool Contains(const Key& key) const { return const_cast<Multimap*>(this)->Find(key) != lists.end(); }
    const Values& operator[](const Key& key) const {
        auto found = const_cast<Multimap*>(this)->Find(key);
        if (found == lists.end()) throw std::out_of_range("The key isn't in the Multimap.");
        return found->second;
    }
    auto begin() const { return lists.begin(); }
    auto end() const { return lists.end(); }
    size_t size() const { return lists.size(); }

private:
    auto Find(const Key& key) {
        return std::ranges::find(
            lists, key, [](auto& entry) -> auto& { return entry.first; });
    }

    std::vector<std::pair<Key, Values>> lists;
};

} // namespace Tavro::Client
