#pragma once

#include "ui/screens/SceneTransition.h"

namespace Engine {
class Scenes;
}
namespace Tavro {
class AuthenticateUser;
class LocalizationContext;
class LoginState;
} // namespace Tavro

namespace Tavro::UI {

class LevelTestFlow;

/// Takes the place of a content scene that isn't built yet.
class MissingScene : public SceneTransition {
public:
    explicit MissingScene(Scene scene);
    ~MissingScene() override;

private:
    void Look(Build b) override;
    void OnCreated() override;

    Inject<AuthenticateUser> authenticateUser;
    Inject<LocalizationContext> localizationContext;
    Inject<LoginState> loginState;
    Inject<LevelTestFlow> levelTestFlow;
};

/// For all scenes that nobody has registered.
void RegisterMissingScenes(Scenes& scenes);

} // namespace Tavro::UI
