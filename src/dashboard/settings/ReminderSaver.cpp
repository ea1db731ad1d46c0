#include "dashboard/settings/ReminderSaver.h"

#include "model/service/Account.h"
#include "model/service/SignIn.h"
#include "session/state/LoginState.h"

namespace Tavro {

ReminderSaver::ReminderSaver() {
    // A further attempt would go to the next learner's account.
    loginState->CurrentLearner().Changes(life, [this](auto&) { saving.End(); });
}

ReminderSaver::~ReminderSaver() = default;

void ReminderSaver::Save(const Model::UserReminders& reminders) {
    if (!loginState->User().Get()) return;
    // New records: whoever holds the old ones keeps them as they are.
    Model::LoginResponse login = *loginState->Response().Get();
    Model::User user = *login.user;
    user.reminders = Make(reminders);
    login.user = Make(user);
    loginState->SetResponse(Make(login));

    auto request = Make(
        Model::UpdateRemindersRequest{.days = reminders.days, .time = reminders.time, .on = reminders.on});
    auto call = client->Create().UserApi().UpdateRemindersWithHttpInfoAsync(request);
    saving.End();
    saving = requests->Create("updateReminders", call)
                 .Subscribe(
                     life, [](auto&) { log.Information("success"); },
                     [](const std::exception_ptr& error) { log.Error(error); });
}

} // namespace Tavro
