/*
 * Answers what core services ask about the learner, the configuration and the running exercise,
 * with fixed values or with fields that a test can set. Errors sent to the backend are kept in a
 * list, in order, and answered with a fixed text.
 */
#pragma once

#include "core/analytics/ActiveExercise.h"
#include "core/services/BackendEvents.h"
#include "core/services/Learner.h"

#include <vector>

namespace Tavro {

/// What the session and the client bring, as plain fields.
struct TestSession : SignedInLearner, ServerConfig, BackendEvents, ActiveExercise {
    Engine::Property<std::optional<Learner>> learner;
    Engine::Property<bool> requestInProgress;
    std::vector<MobileError> errors;

    const Engine::Property<std::optional<Learner>>& CurrentLearner() const override { return learner; }
    Uuid ConfigUuid() const override { return *Uuid::Parse("11111111-1111-1111-1111-111111111111"); }
    std::string LearnerCountry() const override { return "CO"; }
    const Engine::Property<bool>& RequestInProgress() const override { return requestInProgress; }
    Engine::Stream<std::string> SendMobileError(MobileError error) override {
        errors.push_back(error);
        return Engine::Stream<std::string>::Of("received");
    }
    // The analytics tests expect these numbers in their lines, as GoalId 1, CourseId 2 and
    // LessonId 3.
    ActiveExerciseIds Ids() const override { return {1, 2, 3, 4}; }
    int ItemId() const override { return 4; }
    std::string_view ModeName() const override { return "Listening"; }
};

} // namespace Tavro
