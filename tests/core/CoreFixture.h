/*
 * Builds a container around a test device, a scheduler, a session and a recorder of outgoing
 * calls, from which a test makes the core objects it wants to try. Tests move time with Advance,
 * which sets the clock forward and runs the scheduler. NewCalls then gives the calls that reached
 * the recorder since the last look.
 */
#pragma once

#include "core/TestSession.h"
#include "core/log/LogCapture.h"
#include "core/services/ServiceRecorder.h"
#include "engine/device/BindDevice.h"
#include "engine/device/TestDevice.h"

#include <gmock/gmock.h>

namespace Tavro {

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
        // The clock goes first, because the scheduler is run up to the time that it then shows.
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
    // The device is built with the scheduler, so the scheduler has to be declared before it.
    Engine::TestDevice device{scheduler};
    TestSession session;
    Engine::Container container;
    Engine::Lifetime life;

private:
    size_t seen = 0;
};

} // namespace Tavro
