/*
 * Lets the app report a learner's milestones without knowing where they go. Callers use the two
 * methods of the base class; one implementation sends them to an outside service and needs its
 * `Start` called, the other needs no setup.
 */
#pragma once

#include "core/analytics/TavroAnalytics.h"
#include "core/log/Logger.h"
#include "core/services/Learner.h"
#include "core/services/OutsideServices.h"
#include "core/settings/BuildSettings.h"
#include "engine/inject/Inject.h"

namespace Tavro {

/// Tells which advertisement brought a learner here what became of them.
class MobileAttribution {
public:
    virtual ~MobileAttribution() = default;
    virtual void Signup(AuthenticationMethod method) = 0;
    virtual void QuestionnaireDone() = 0;
};

class MobileAttributionAppsFlyer : public MobileAttribution {
public:
    /// At the start of the app.
    void Start();
    void Signup(AuthenticationMethod method) override;
    void QuestionnaireDone() override;

private:
    static constexpr Logger log = LogFactory::Create<MobileAttributionAppsFlyer>();
    static constexpr auto service = "AppsFlyer";

    void OnUserChanged(const std::optional<Learner>& user);

    Engine::Inject<OutsideServices> services;
    Engine::Inject<const BuildSettings> settings;
    Engine::Inject<SignedInLearner> login;
    // Both subscriptions of `Start` hang on this. It is declared last and so destroyed first,
    // while the members that the callback uses still exist.
    Engine::Lifetime life;
};

/// Only logs.
class MobileAttributionEditor : public MobileAttribution {
public:
    void Signup(AuthenticationMethod method) override;
    void QuestionnaireDone() override;
};

} // namespace Tavro
