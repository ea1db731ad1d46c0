#pragma once

#include "core/analytics/ActiveExercise.h"
#include "core/log/LogCapture.h"
#include "core/services/BackendEvents.h"
#include "core/services/Learner.h"
#include "core/services/ServiceRecorder.h"
#include "engine/device/BindDevice.h"
#include "engine/device/TestDevice.h"

#include <gmock/gmock.h>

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
    ActiveExerciseIds Ids() const override { return {1, 2, 3, 4}; }
    int ItemId() const override { return 4; }
    std::string_view ModeName() const override { return "Listening"; }
};

/// Everything that core services need around them.
class CoreTest : public testing::Test {
protected:
    CoreTest() {
        Engine::BindDevice(container, device.ports);
        container.Bind<Engine::Scheduler>().To(scheduler);
        container.Bind<SignedInLearner, ServerConfig, BackendEvents, ActiveExercise>().To(session);
        container.Bind<OutsideServices, ServiceRecorder>().One<ServiceRecorder>();
        Advance(0);
    }

    void Advance(double seconds) {
        device.clock.Advance(seconds);
        scheduler.Run(device.clock.Steady());
    }
    ServiceRecorder& Recorder() { return *container.Get<ServiceRecorder>(); }
    /// "operation value value" of each call that was made since the last look.
    std::vector<std::string> NewCalls() {
        std::vector<std::string> texts;
        auto& calls = Recorder().Calls();
        for (; seen < calls.size(); seen++) {
            std::string text = calls[seen].operation;
            for (size_t i = 0; i < calls[seen].values.size(); i++)
                text += " " + calls[seen].TextAt(i);
            texts.push_back(text);
        }
        return texts;
    }

    LogCapture log;
    Engine::Scheduler scheduler{0};
    Engine::TestDevice device{scheduler};
    TestSession session;
    Engine::Container container;
    Engine::Lifetime life;

private:
    size_t seen = 0;
};

} // namespace Tavro
