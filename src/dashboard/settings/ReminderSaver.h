#pragma once

#include "client/TavroClient.h"
#include "client/request/ObservableRequestFactory.h"
#include "core/log/Logger.h"
#include "model/service/User.h"

namespace Tavro {

class LoginState;

/// Brings what learners choose about their reminders to their account. Pages close as soon as something is
/// chosen, so this outlives them.
class ReminderSaver {
public:
    ReminderSaver();
    ~ReminderSaver();

    /// The rest of the app knows it at once, even if the backend can't be reached. Takes the place of a
    /// choice that is still on its way.
    void Save(const Model::UserReminders& reminders);

private:
    static constexpr Logger log = LogFactory::Create<ReminderSaver>();

    Engine::Inject<LoginState> loginState;
    Engine::Inject<TavroClient> client;
    Engine::Inject<ObservableRequestFactory> requests;
    Engine::Subscription saving;
    Engine::Lifetime life;
};

} // namespace Tavro
