#pragma once

#include <algorithm>
#include <string>

namespace Tavro {

/// The place of step `i` in a ring of `length` places.
constexpr int GetArrayIndex(int i, int length) {
    int index = i % length;
    return index < 0 ? index + length : index;
}

template<class List>
bool IsIndexInRange(const List& list, int index) {
    return index >= 0 && index < int(list.size());
}

/// -1 for an empty list.
template<class List>
int LastIndex(const List& list) {
    return int(list.size()) - 1;
}

/// The element at the nearest valid index; an empty value from an empty list.
template<class List>
typename List::value_type SafeGetElement(const List& list, int index) {
    if (list.empty()) return {};
    return list[std::clamp(index, 0, LastIndex(list))];
}

template<class List>
typename List::value_type LastElement(const List& list) {
    return SafeGetElement(list, LastIndex(list));
}

} // namespace Tavro
