/*
 * Counts over all recordings how often one sound was right, wrong or not recognised, and picks one
 * of three translation keys from the sums. Recordings about other sounds are left out.
 */
#include "placement/state/PhonemeEvaluation.h"

#include "core/localisation/LocalizationContext.h"

namespace Tavro {

using namespace Model;

static bool IsAbout(const VokonResponse& result, std::string_view phoneme) {
    auto& talpen = result.talpenResponse;
    auto meta = talpen ? talpen->talpenMeta : nullptr;
    // Only the first target is compared; a recording without one is about no sound.
    return meta && !meta->targets.empty() && meta->targets[0] && meta->targets[0]->phoneme == phoneme;
}

std::string EvaluatePhoneme(const List<Ref<VokonResponse>>& results, std::string_view phoneme) {
    int correct = 0;
    int mispronounced = 0;
    int total = 0;
    for (auto& result : results) {
        if (!result || !IsAbout(*result, phoneme)) continue;
        // An error class settles the recording as one count. A class that is neither of these two
        // raises only the total, which later reads as unclear.
        if (result->errorClass) {
            ++total;
            correct += *result->errorClass == ErrorClass::Correct;
            mispronounced += *result->errorClass == ErrorClass::MisRecognized;
        } else if (result->talpenResponse->utteranceNotRecognized) {
            ++total;
        } else {
            // Every prediction counts by itself, so a recording with three of them weighs three
            // times as much.
            for (auto& prediction : result->talpenResponse->predictions) {
                ++total;
                ++(prediction == "Correct" ? correct : mispronounced);
            }
        }
    }
    // Two correct and one not recognised give 2 of 3 with none mispronounced: unclear.
    if (correct >= total) return Tr("good pronunciation"); // also when nothing was heard of it
    return mispronounced == 0 ? Tr("unclear pronunciation") : Tr("improvement areas detected");
}

} // namespace Tavro
