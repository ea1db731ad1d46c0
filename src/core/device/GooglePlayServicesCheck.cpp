/*
 * Asks the Android side for the state of Play services and turns the number it answers with into a
 * ConnectionResult, logged by name.
 */
#include "core/device/GooglePlayServicesCheck.h"

#include "engine/device/Console.h"
#include "engine/device/Platform.h"

namespace Tavro {

using Result = GooglePlayServicesCheck::ConnectionResult;

EnumTable TableOf(Result) {
    static const auto names = [] {
        auto& small = NamesFromSource<Result, -1>::named;
        std::vector<EnumValue> all(small.begin(), small.end());
        // The other codes run from -1 to 24; this one stands far off, so its name is added by
        // hand.
        all.push_back({1500, "DRIVE_EXTERNAL_STORAGE_REQUIRED"});
        return all;
    }();
    return names;
}

Result GooglePlayServicesCheck::CheckGooglePlayServices() {
    if (!platform->IsAndroid()) return Result::SUCCESS;
    auto answer = services->Call({"TimeFormatAndroidPlugin", "VerifyGooglePlayServicesAvailability"});
    // No answer, or one that isn't an int64_t, counts as SERVICE_MISSING.
    auto* code = answer ? std::get_if<int64_t>(&*answer) : nullptr;
    auto result = code ? Result(*code) : Result::SERVICE_MISSING;
    console->Log("Play services result: " + Name(result));
    return result;
}

} // namespace Tavro
