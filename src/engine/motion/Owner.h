#pragma once

#include "engine/motion/Routine.h"

namespace Engine {

/// Owns tweens, routines and subscriptions: all of them end with it. Every component is one; a service that
/// does things over time derives from it, too.
class Owner : public Trackable {
public:
    virtual ~Owner();

    /// Ends with this object. Pass it to whatever asks for an owner.
    Lifetime life;

protected:
    Owner();
    explicit Owner(Motion& motion) : motion(motion) {}

    /// Plays a tween until it is over or this object goes.
    Tween Play(Tween tween);
    void StopRoutines();
    /// Inactive owners start no routines.
    virtual bool MayRun() const { return true; }

    Motion& motion;

private:
    friend class Routine::Run;
    friend class Routine::promise_type;
    std::vector<std::shared_ptr<Routine::Run>> routines;
};

} // namespace Engine
