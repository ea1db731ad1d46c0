/*
 * Extends the common exercise data with the test's variants, the learner's levels and a way to
 * report results.
 */
#include "placement/lessons/ExerciseModeFetcherSltV4.h"

#include "placement/state/StartingLevelTestStateV2.h"
#include "session/AuthenticateUser.h"

namespace Tavro::UI {

void ExerciseModeFetcherSltV4::InitializeCommonDataFields(ScreenExerciseBase::Data& data) const {
    ExerciseModeFetcher::InitializeCommonDataFields(data);
    data.useSltV4Variant = true;
    data.useSltV5Variant = authenticateUser->IsSLTv5Plus();
    data.userLevels = levelTestStateV2->GetCurrentUserLevels();
    // Holds the state and not this fetcher, so a late response doesn't need the fetcher.
    data.addVokonResult = [test = levelTestStateV2.Shared()](auto& response) {
        test->AddVokonResult(response);
    };
}

} // namespace Tavro::UI
