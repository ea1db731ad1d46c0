#include "dashboard/settings/ReminderSaver.h"

#include "core/util/Errors.h"
#include "model/service/SignIn.h"
#include "session/state/LoginState.h"

namespace Tavro {

static constexpr double secondsUntilNextTry = 10;

ReminderSaver::ReminderSaver() {
    // A further attempt would go to the next learner's account.
    loginState->LearnerId().Changes(life, [this](auto&) { saving.End(); });
}

void ReminderSaver::Save(const Model::UserReminders& reminders) {
    if (!loginState->User().Get()) return;
    // New records: whoever holds the old ones keeps them as they are.
    Model::LoginResponse login = *loginState->Response().Get();
    Model::User user = *login.user;
    user.reminders = Make(reminders);
    login.user = Make(user);
    loginState->SetResponse(Make(login));

    Send(Make(
        Model::UpdateRemindersRequest{.days = reminders.days, .time = reminders.time, .on = reminders.on}));
}

void ReminderSaver::Send(const Model::Ref<Model::UpdateRemindersRequest>& request) {
    auto call = client->Create().UserApi().UpdateRemindersWithHttpInfoAsync(request);
    auto onFailed = [this, request](const std::exception_ptr& error) {
        log.Error(error);
        int status = StatusOf(error);
        if (status >= 400 && status < 500) return; // it won't be taken later either
        saving = scheduler->After(life, secondsUntilNextTry, [this, request] { Send(request); });
    };
    saving.End();
    saving = requests->Create("updateReminders", call)
                 .Subscribe(
                     life, [](auto&) { log.Information("success"); }, onFailed);
}

} // namespace Tavro
