#pragma once

#include "client/TavroClient.h"
#include "client/request/ObservableRequestFactory.h"
#include "core/log/Logger.h"
#include "model/service/Account.h"
#include "model/service/User.h"

namespace Tavro {

class LoginState;

/// Brings what learners choose about their reminders to their account. Pages close as soon as something is
/// chosen, so this outlives them.
class ReminderSaver {
public:
    ReminderSaver();

    /// The rest of the app knows it at once, and the backend as soon as it can be reached. Takes the place of
    /// a choice that is still on its way.
    void Save(const Model::UserReminders& reminders);

private:
    static constexpr Logger log = LogFactory::Create<ReminderSaver>();

    void Send(const Model::Ref<Model::UpdateRemindersRequest>& request);

    Engine::Inject<LoginState> loginState;
    Engine::Inject<TavroClient> client;
    Engine::Inject<ObservableRequestFactory> requests;
    Engine::Inject<Engine::Scheduler> scheduler;
    Engine::Subscription saving;
    Engine::Lifetime life;
};

} // namespace Tavro
