#pragma once

#include "engine/reactive/Property.h"

#include <functional>
#include <memory>

namespace Tavro {

/// What the signup scene tells the developers' panel, which it can't see. Builds without one never listen.
class SkipQuestionnaireHook {
public:
    using Way = std::shared_ptr<const std::function<void()>>;

    /// A tester may skip the questionnaire, until it is withdrawn or the scene ends.
    void Offer(Engine::Lifetime& scene, std::function<void()> onSignupComplete) {
        auto way = std::make_shared<const std::function<void()>>(std::move(onSignupComplete));
        wayOn.Set(way);
        scene.Add([this, way] {
            if (wayOn.Get() == way) Withdraw(); // the next scene may have made its own offer by then
        });
    }
    void Withdraw() { wayOn.Set(nullptr); }
    /// Where the tester goes once there is an account; null when nothing is offered.
    const Engine::Property<Way>& WayOn() const { return wayOn; }

    /// The signup scene is at its first screen.
    Engine::Property<bool> showsGetStarted;

private:
    Engine::Property<Way> wayOn;
};

} // namespace Tavro
