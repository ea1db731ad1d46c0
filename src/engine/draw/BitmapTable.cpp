/*
 * Looks a bitmap up by key, or makes it and drops the least recently used ones while the bytes
 * exceed the limit. The index holds views into the keys of the list's entries, so both change
 * together under the mutex.
 */
#include "engine/draw/BitmapTable.h"

namespace Engine {

const BitmapRef* BitmapTable::Find(std::string_view key) {
    auto found = byKey.find(key);
    if (found == byKey.end()) return nullptr;
    entries.splice(entries.begin(), entries, found->second);
    return &entries.front().bitmap;
}

BitmapRef BitmapTable::Keep(std::string key, const std::function<BitmapRef()>& make, BitmapRef source) {
    std::unique_lock lock(mutex);
    workEnded.wait(lock, [&] { return !inWork.contains(key); });
    if (auto* known = Find(key)) return *known;

    auto work = inWork.insert(key).first;
    BitmapRef made;
    std::exception_ptr failure;
    // Unlocked, so that other keys can be served while this one is made.
    lock.unlock();
    try {
        made = make();
    } catch (...) {
        failure = std::current_exception();
    }
    lock.lock();
    inWork.erase(work);
    workEnded.notify_all();
    if (failure) std::rethrow_exception(failure);

    entries.push_front({std::move(key), made, std::move(source)});
    byKey[entries.front().key] = entries.begin();
    if (made) bytes += made->Bytes();
    while (bytes > maxBytes && entries.size() > 1) {
        if (entries.back().bitmap) bytes -= entries.back().bitmap->Bytes();
        // Comes before the pop, which destroys the key that the index's view points to.
        byKey.erase(entries.back().key);
        entries.pop_back();
    }
    return made;
}

} // namespace Engine
