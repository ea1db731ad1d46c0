#pragma once

#include "engine/draw/Bitmap.h"

#include <condition_variable>
#include <functional>
#include <list>
#include <mutex>
#include <set>
#include <string>
#include <string_view>
#include <unordered_map>

namespace Engine {

/// Bitmaps that were drawn once and are used again, from any thread. It holds some bytes at most: the least
/// recently used go first.
class BitmapTable {
public:
    explicit BitmapTable(size_t maxBytes) : maxBytes(maxBytes) {}

    /// Found by a key that says all about it, else made. While another thread makes it, this one waits: never
    /// longer than it would need itself. A bitmap whose address is part of the key is its `source`, and stays
    /// as long, so that no other gets that address.
    BitmapRef Keep(std::string key, const std::function<BitmapRef()>& make, BitmapRef source = nullptr);

private:
    struct Entry {
        std::string key;
        BitmapRef bitmap;
        BitmapRef source;
    };
    const BitmapRef* Find(std::string_view key);

    const size_t maxBytes;
    std::mutex mutex;
    std::set<std::string> inWork;
    std::condition_variable workEnded;
    size_t bytes = 0;
    std::list<Entry> entries; ///< the latest first
    std::unordered_map<std::string_view, std::list<Entry>::iterator> byKey;
};

} // namespace Engine
