#include "ui/overlays/PopupLogin.h"
#include "core/preferences/UserPreferences.h"
#include "engine/net/ScriptedHttp.h"
#include "engine/scene/Factory.h"
#include "model/service/SignIn.h"
#include "session/AuthenticateUser.h"
#include "session/state/LoginState.h"
#include "ui/controls/InputFieldPrimary.h"
#include "ui/testing/ToolkitStage.h"

#include <gtest/gtest.h>

namespace Tavro::UI {
namespace {

struct PopupLoginTest : testing::Test {
    ToolkitStage stage;
    Handle<PopupLogin> popup = stage.container.Get<Factory<PopupLogin>>()->Create(stage.Root());
};

TEST_F(PopupLoginTest, LogsInAgain) {
    Model::User user;
    user.email = "lucia<b>@tavro.app";
    Model::LoginResponse signedIn;
    signedIn.user = Model::Make(user);
    stage.container.Get<LoginState>()->SetResponse(Model::Make(signedIn));
    int spinners = 0;
    auto& authenticate = *stage.container.Get<AuthenticateUser>();
    authenticate.actionShowSpinner.Set(*popup, [&] { ++spinners; });
    authenticate.actionHideSpinner.Set(authenticate, [&] { --spinners; });

    popup->SetData({.contentText = "Entra otra vez como ##EMAIL##.", .buttonText = "Entrar"});
    popup->Show();
    stage.Advance(0.5f);
    EXPECT_TRUE(stage.Sees("Entra otra vez como lucia<b>@tavro.app."));

    stage.Tap("Entrar");
    EXPECT_TRUE(stage.device.http.Requests().empty()); // no password yet

    popup->node.GetInChildren<InputFieldPrimaryPassword>()[0]->Select();
    stage.Advance(0.3f);
    stage.Type("mango2024");
    stage.device.http.otherwise = [](auto&) { return HttpResponse{.status = 401}; };
    stage.Tap("Entrar");
    stage.AdvanceUntil([&] { return stage.Sees("No pudimos iniciar tu sesión"); }, 30);
    EXPECT_EQ(spinners, 0);
    EXPECT_TRUE(stage.Sees("No pudimos iniciar tu sesión")) << stage.Describe();
    stage.Advance(0.5f);
    stage.Tap("Aceptar");
    stage.Advance(0.5f);

    stage.device.http.otherwise = [](auto&) {
        return HttpResponse{.status = 200, .body = R"({"token":"t","refreshToken":"r"})"};
    };
    stage.Tap("Entrar");
    stage.Advance(1);
    EXPECT_EQ(spinners, 0);
    EXPECT_FALSE(popup) << "it is gone, with the password that was typed";
}

TEST_F(PopupLoginTest, WithAnActionItAsksForNoPassword) {
    stage.container.Get<UserPreferences>()->lastKnownEmail.Set("lucia@tavro.app");
    int done = 0;
    popup->SetData({.contentText = "Saliste de ##EMAIL##", .buttonText = "Bien", .onOk = [&] { ++done; }});
    popup->Show();
    stage.Advance(0.5f);
    EXPECT_TRUE(stage.Sees("Saliste de lucia@tavro.app"));
    EXPECT_FALSE(stage.Sees("Contraseña"));
    stage.Tap("Bien");
    EXPECT_EQ(done, 1);
}

} // namespace
} // namespace Tavro::UI
