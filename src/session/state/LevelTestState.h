#pragma once

#include "model/record/Ref.h"

namespace Tavro::Model {
struct SLTDashboardResponse;
}

namespace Tavro {

/// What the sign-in tells the starting-level test. Bound as "first" for the test's versions up to 3 and as
/// "later" for the rest.
class LevelTestState {
public:
    virtual ~LevelTestState() = default;
    virtual void Reset() = 0;
    virtual void SetResponse(const Model::Ref<Model::SLTDashboardResponse>& response) = 0;
};

/// Only keeps the response.
class HeldLevelTestState : public LevelTestState {
public:
    void Reset() override { response = nullptr; }
    void SetResponse(const Model::Ref<Model::SLTDashboardResponse>& newResponse) override {
        response = newResponse;
    }
    Model::Ref<Model::SLTDashboardResponse> response;
};

} // namespace Tavro
