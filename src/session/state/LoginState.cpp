/*
 * Derives everything about the learner from one property, the last login response. Setting it
 * updates the user, and that updates the learner and the id through the subscriptions made in the
 * constructor. The interface language hangs on the id alone, so a renewed record of the same
 * learner leaves it as it is.
 */
#include "session/state/LoginState.h"

#include "core/analytics/TavroAnalytics.h"
#include "core/localisation/LocalizationContext.h"
#include "core/settings/BuildSettings.h"
#include "model/service/SignIn.h"
#include "model/service/User.h"
#include "session/VersionText.h"

namespace Tavro {

static std::optional<Learner> LearnerOf(const LoginState::UserRef& user) {
    if (!user) return std::nullopt;
    return Learner{user->uuid, user->firstName.OrEmpty(), user->email.OrEmpty()};
}

LoginState::LoginState() {
    response.Changes(life, [this](const ResponseRef& now) { user.Set(now ? now->user : nullptr); });
    user.Changes(life, [this](const UserRef& now) {
        // Set before the id, so that whoever hears of a new id finds the matching learner.
        learner.Set(LearnerOf(now));
        learnerId.Set(now ? std::optional(now->uuid) : std::nullopt);
    });
}

void LoginState::Initialize() {
    // Not with each record: the same learner may have chosen another language meanwhile.
    learnerId.Subscribe(life, [this](auto&) {
        auto& now = user.Get();
        bool known = now && now->uiLanguage;
        localizationContext->SetLanguage(known ? std::optional(*now->uiLanguage) : std::nullopt);
    });
}

void LoginState::SetResponse(const ResponseRef& newResponse) {
    response.Set(newResponse);
    // Relies on the subscriptions having run within Set: the user is already the new one here.
    analytics->SetUserId(user.Get() ? user.Get()->uuid.ToString() : std::string());
}

void LoginState::ClearLoginState() {
    response.Set(nullptr);
}

void LoginState::Change(const std::function<void(Model::LoginResponse&, Model::User&)>& change) {
    if (!response.Get()) return;
    // The copy is shallow. Records such as the features are still shared with the old response, so
    // a change to them has to put in a new record.
    Model::LoginResponse login = *response.Get();
    Model::User changed = login.user ? *login.user : Model::User();
    change(login, changed);
    // The edited user replaces whatever the login holds by now. If it holds none, the edits to the
    // user are dropped.
    if (login.user) login.user = Make(changed);
    response.Set(Make(login));
}

Model::Ref<Model::UserFeatures> LoginState::Features() const {
    return response.Get() ? response.Get()->features : nullptr;
}

bool LoginState::IsLoggedIn() const {
    return response.Get() && !response.Get()->token.OrEmpty().empty();
}

bool LoginState::QuestionnaireCompleted() const {
    auto features = Features();
    return features && features->questionnaire && features->questionnaire->completed;
}

std::string LoginState::GetUserName() const {
    return user.Get() ? user.Get()->firstName.OrEmpty() : std::string();
}

bool LoginState::RequiredVersionOk() const {
    auto features = Features();
    // Without features no minimum is known, and the version passes.
    return !features ||
           IsVersionAtLeast(settings->VersionMajorMinorPatch(), features->minAppVersion.OrEmpty());
}

} // namespace Tavro
