#pragma once

#include "core/services/Learner.h"
#include "engine/inject/Inject.h"
#include "engine/reactive/Property.h"
#include "model/record/Ref.h"

#include <functional>

namespace Tavro::Model {
struct LoginResponse;
struct User;
struct UserFeatures;
} // namespace Tavro::Model

namespace Tavro {

struct BuildSettings;
class LocalizationContext;
class TavroAnalytics;

/// Who is signed in, as the backend's last answer to a login, sign-up or refresh says.
class LoginState final : public SignedInLearner {
public:
    using ResponseRef = Model::Ref<Model::LoginResponse>;
    using UserRef = Model::Ref<Model::User>;

    LoginState();

    /// At the start of the app: the interface follows the learner's language from then on.
    void Initialize();

    void SetResponse(const ResponseRef& newResponse);
    void ClearLoginState();
    /// What the learner has done, before the backend says it. Whoever holds the old records keeps them as
    /// they are. Nothing happens when nobody is signed in.
    void Change(const std::function<void(Model::LoginResponse&, Model::User&)>& change);

    /// Nothing when nobody is signed in.
    const Engine::Property<ResponseRef>& Response() const { return response; }
    const Engine::Property<UserRef>& User() const { return user; }
    const Engine::Property<std::optional<Learner>>& CurrentLearner() const override { return learner; }
    /// Changes when somebody else comes or the learner goes, but not with a renewed record of the same one.
    const Engine::Property<std::optional<Uuid>>& LearnerId() const { return learnerId; }
    /// What the learner's account can do; nothing when nobody is signed in.
    Model::Ref<Model::UserFeatures> Features() const;

    bool IsLoggedIn() const;
    /// As the account says; a new learner's device may know better.
    bool QuestionnaireCompleted() const;
    /// The first name; may be empty.
    std::string GetUserName() const;
    /// Whether the backend still serves this version of the app.
    bool RequiredVersionOk() const;

private:
    Engine::Inject<const BuildSettings> settings;
    Engine::Inject<TavroAnalytics> analytics;
    Engine::Inject<LocalizationContext> localizationContext;

    Engine::Property<ResponseRef> response;
    Engine::Property<UserRef> user;
    Engine::Property<std::optional<Learner>> learner;
    Engine::Property<std::optional<Uuid>> learnerId;
    Engine::Lifetime life;
};

} // namespace Tavro
