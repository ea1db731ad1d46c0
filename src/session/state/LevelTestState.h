#pragma once

#include "model/record/Ref.h"

namespace Tavro::Model {
struct SLTDashboardResponse;
}

namespace Tavro {

/// What the sign-in tells the starting-level test, and the settings want to know of it. Bound by the test: as
/// "first" for its versions up to 3 and as "later" for the rest.
class LevelTestState {
public:
    virtual ~LevelTestState() = default;
    virtual void Reset() = 0;
    virtual void SetResponse(const Model::Ref<Model::SLTDashboardResponse>& response) = 0;
    /// The learner has a level and has seen their programme.
    virtual bool IsCompleted() const = 0;
};

} // namespace Tavro
