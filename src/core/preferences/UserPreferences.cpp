/*
 * Maps typed preferences onto the store's integers, floats and texts, and holds the logic that
 * needs more than one value: identifiers made on demand, the rating counter and the pauses for
 * speaking and listening.
 */
#include "core/preferences/UserPreferences.h"

#include "core/util/Uuid.h"
#include "engine/device/Random.h"

namespace Tavro {

template<class T>
T Preference<T>::Get() const {
    if constexpr (std::same_as<T, bool>) {
        auto number = store.Int(key);
        // Truth values are stored as 0 or 1. The default counts only when no number is stored.
        return number ? *number == 1 : absent;
    } else if constexpr (std::same_as<T, int>) {
        return store.Int(key).value_or(absent);
    } else if constexpr (std::same_as<T, float>) {
        return store.Float(key).value_or(absent);
    } else if constexpr (std::same_as<T, std::string>) {
        return store.Text(key).value_or(absent);
    } else {
        return store.Text(key);
    }
}

template<class T>
void Preference<T>::Set(const T& value) {
    if constexpr (std::same_as<T, bool>) {
        store.Set(key, int(value));
    } else if constexpr (std::same_as<T, std::optional<std::string>>) {
        // An empty value removes the key, so the next Get finds nothing.
        value ? store.Set(key, *value) : store.Remove(key);
    } else {
        store.Set(key, value);
    }
}

// The templates are defined in this file, so a preference of another type needs its line here to
// link.
template class Preference<bool>;
template class Preference<int>;
template class Preference<float>;
template class Preference<std::string>;
template class Preference<std::optional<std::string>>;

namespace {

Engine::WallTime InMinutes(const Engine::Clock& clock, float minutes) {
    // Milliseconds keep parts of a minute: 1.5 gives 90,000.
    return clock.Utc() + std::chrono::milliseconds(int64_t(double(minutes) * 60'000));
}

} // namespace

std::string UserPreferences::DeviceId() {
    auto id = deviceId.Get();
    // Stored at once, so later calls return the same one.
    if (!id) deviceId.Set(id = NewGuid(*random));
    return *id;
}

std::string UserPreferences::CreateSessionId() {
    std::string id = NewGuid(*random);
    sessionId.Set(id);
    return id;
}

bool UserPreferences::ShowRatingScreen() {
    // A new installation starts anywhere, so that learners aren't all asked after the same lesson.
    int count = store->Has("KeyShowRatingScreen") ? ratingCounter.Get() + 1 : random->Int(1, 6);
    ratingCounter.Set(count);
    return count % 5 == 0;
}

void UserPreferences::SkipSpeakingForMinutes(float minutes) {
    skipSpeakingUntilUtc = InMinutes(*clock, minutes);
}

void UserPreferences::SkipSpeakingAndListeningForMinutes(float minutes) {
    skipSpeakingAndListeningUntilUtc = InMinutes(*clock, minutes);
}

std::string UserPreferences::NewGuid(Engine::Random& random) {
    Uuid id;
    uint64_t bits = 0;
    for (size_t i = 0; i < id.bytes.size(); i++) {
        // One draw of 64 bits serves eight bytes, lowest first: byte 9 takes bits 8 to 15 of the
        // second draw.
        if (i % 8 == 0) bits = random.Bits();
        id.bytes[i] = uint8_t(bits >> (i % 8 * 8));
    }
    return id.ToString();
}

} // namespace Tavro
