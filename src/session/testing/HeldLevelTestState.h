/*
 * Stands in for the level test by holding the response it was given last, and binds itself in a
 * container under both "first" and "later".
 */
#pragma once

#include "engine/inject/Container.h"
#include "model/service/StartingLevelDashboard.h"
#include "session/state/LevelTestState.h"

namespace Tavro {

/// Only keeps the response, where the test itself isn't there.
struct HeldLevelTestState : LevelTestState {
    void Reset() override { response = nullptr; }
    void SetResponse(const Model::Ref<Model::SLTDashboardResponse>& next) override { response = next; }
    // Holding a response doesn't count as completion, whatever that response contains.
    bool IsCompleted() const override { return false; }
    Model::Ref<Model::SLTDashboardResponse> response;

    static void Bind(Engine::Container& container) {
        for (auto* versions : {"first", "later"})
            container.Bind<LevelTestState>(versions).One<HeldLevelTestState>();
    }
};

} // namespace Tavro
