/*
 * Imitates a recording ring without storing one. Start() notes the time, Heard() turns the time
 * since then into a number of samples, and Read() works out which sample of `sound` each place in
 * the ring would hold.
 */
#include "engine/audio/ClockMicrophone.h"

#include "engine/device/Clock.h"

#include <algorithm>
#include <cmath>

namespace Engine {

bool ClockMicrophone::Has(const std::string& name) const {
    return std::ranges::count(devices, name) > 0;
}

bool ClockMicrophone::Start(const std::string& name) {
    device = name;
    recording = Has(name) && !taken;
    startedAt = clock.Steady();
    heardBefore = 0;
    return recording;
}

void ClockMicrophone::Stop() {
    // Taken while `recording` is still set, or Heard() would return the old count.
    heardBefore = Heard();
    recording = false;
}

int64_t ClockMicrophone::Heard() const {
    return recording ? std::llround((clock.Steady() - startedAt) * rate) : heardBefore;
}

void ClockMicrophone::Read(int start, std::span<float> samples) const {
    int64_t heard = Heard();
    // With 1,323,100 samples heard, the round begins at 1,323,000: place 50 holds sample
    // 1,323,050, while place 100 still holds sample 100. In the first round, places not yet
    // written come out negative and read as silence.
    int64_t round = heard - heard % ringLength;
    for (size_t i = 0; i < samples.size(); ++i) {
        int64_t place = (start + int64_t(i)) % ringLength;
        // Places from the write position on still hold the round before.
        int64_t at = place < heard % ringLength ? round + place : round + place - ringLength;
        samples[i] = at >= 0 && at < int64_t(sound.size()) ? sound[size_t(at)] : 0;
    }
}

} // namespace Engine
