#include "engine/draw/BitmapTable.h"

namespace Engine {

const BitmapRef* BitmapTable::Find(std::string_view key) {
    auto found = byKey.find(key);
    if (found == byKey.end()) return nullptr;
    entries.splice(entries.begin(), entries, found->second);
    return &entries.front().bitmap;
}

BitmapRef BitmapTable::Keep(std::string key, const std::function<BitmapRef()>& make, BitmapRef source) {
    {
        std::lock_guard lock(mutex);
        if (auto* known = Find(key)) return *known;
    }
    BitmapRef made = make(); // nobody waits meanwhile
    std::lock_guard lock(mutex);
    if (auto* known = Find(key)) return *known; // another thread was faster
    entries.push_front({std::move(key), made, std::move(source)});
    byKey[entries.front().key] = entries.begin();
    if (made) bytes += made->Bytes();
    while (bytes > maxBytes && entries.size() > 1) {
        if (entries.back().bitmap) bytes -= entries.back().bitmap->Bytes();
        byKey.erase(entries.back().key);
        entries.pop_back();
    }
    return made;
}

} // namespace Engine
