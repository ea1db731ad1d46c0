#pragma once

#include "lesson/ExerciseModeFetcher.h"

namespace Tavro {
class AuthenticateUser;
class StartingLevelTestStateV2;
} // namespace Tavro

namespace Tavro::UI {

/// Gives exercises the look of the starting-level test, and what they tell it and want to know of it.
class ExerciseModeFetcherSltV4 : public ExerciseModeFetcher {
    void InitializeCommonDataFields(ScreenExerciseBase::Data& data) const override;

    Inject<StartingLevelTestStateV2> levelTestStateV2;
    Inject<AuthenticateUser> authenticateUser;
};

} // namespace Tavro::UI
