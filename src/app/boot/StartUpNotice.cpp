/*
 * Turns the failure that stopped the start into one notice, judged by its status code and its
 * type.
 */
#include "app/boot/StartUpNotice.h"

#include "core/util/Errors.h"
#include "model/record/Text.h"

namespace Tavro {

static constexpr int upgradeRequired = 426;
static constexpr int serverErrors = 500;

/// The backend answered, but left out what can't be missing.
static bool IsAbsentValue(const std::exception_ptr& error) {
    // An exception_ptr shows its type only when rethrown; a null one throws nothing and gives
    // false.
    try {
        if (error) std::rethrow_exception(error);
    } catch (const Model::AbsentValue&) {
        return true;
    } catch (...) {
    }
    return false;
}

StartUpNotice NoticeFor(const std::exception_ptr& error) {
    int status = StatusOf(error);
    // So 503 gives ServiceOut, 426 UpdateApp and 404 Retry.
    if (status >= serverErrors || IsAbsentValue(error)) return StartUpNotice::ServiceOut;
    return status == upgradeRequired ? StartUpNotice::UpdateApp : StartUpNotice::Retry;
}

} // namespace Tavro
