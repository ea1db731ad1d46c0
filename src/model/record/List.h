#pragma once

#include "model/record/Text.h"

#include <initializer_list>
#include <utility>
#include <vector>

namespace Tavro::Model {

// A list that may be absent. An absent list and an empty one differ, but both give nothing when walked.
template<class T>
class List {
public:
    using value_type = T;

    List() = default; // absent
    List(std::nullopt_t) {}
    List(std::initializer_list<T> items) : present(true), items(items) {}
    List(std::vector<T> items) : present(true), items(std::move(items)) {}

    explicit operator bool() const { return present; }
    std::vector<T>* operator->() { return &Present(); }
    const std::vector<T>* operator->() const { return &const_cast<List*>(this)->Present(); }
    std::vector<T>& operator*() { return Present(); }
    const std::vector<T>& operator*() const { return const_cast<List*>(this)->Present(); }

    auto begin() { return items.begin(); }
    auto end() { return items.end(); }
    auto begin() const { return items.begin(); }
    auto end() const { return items.end(); }
    std::size_t size() const { return items.size(); }
    bool empty() const { return items.empty(); }
    T& operator[](std::size_t index) { return items.at(index); }
    const T& operator[](std::size_t index) const { return items.at(index); }

    // Makes an absent list present first.
    T& Add(T item) {
        present = true;
        items.push_back(std::move(item));
        return items.back();
    }

    bool operator==(const List&) const = default;

private:
    std::vector<T>& Present() {
        if (!present) ThrowAbsent("list");
        return items;
    }

    bool present = false;
    std::vector<T> items;
};

} // namespace Tavro::Model
