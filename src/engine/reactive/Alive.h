#pragma once

#include <atomic>

namespace Engine {

/// A member that counts the living objects of its owner's kind, so that a test can tell what the app leaves
/// behind: `Alive<Node>::Count()`.
template<class Kind>
class Alive {
public:
    Alive() { ++count; }
    Alive(const Alive&) : Alive() {}
    Alive& operator=(const Alive&) = default;
    ~Alive() { --count; }

    static int Count() { return count; }

private:
    inline static std::atomic<int> count = 0;
};

} // namespace Engine
