/*
 * Gathers errors per thread: `Tell` hands them to the outermost hearer, which passes them on or
 * keeps the first.
 */
#include "engine/reactive/ErrorHearer.h"

#include <utility>

namespace Engine {
namespace {

thread_local ErrorHearer* outermost = nullptr;

} // namespace

ErrorHearer::ErrorHearer(Hear hear) : hear(std::move(hear)) {
    // A nested hearer isn't registered, so its own `Rethrow` finds nothing to throw.
    if (!outermost) outermost = this;
}

ErrorHearer::~ErrorHearer() {
    if (outermost == this) outermost = nullptr;
}

void ErrorHearer::Rethrow() {
    // Emptied before throwing, so a second call doesn't throw it again.
    if (first) std::rethrow_exception(std::exchange(first, nullptr));
}

void ErrorHearer::Tell(const std::exception_ptr& error) {
    if (!outermost) std::rethrow_exception(error);
    if (outermost->hear)
        outermost->hear(error);
    else if (!outermost->first)
        outermost->first = error;
}

} // namespace Engine
