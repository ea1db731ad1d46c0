#include "AppOnPhone.h"

namespace Tavro {
namespace {

struct AccountJourney : testing::Test {
    void LogIn(AppOnPhone& phone, const std::string& learnerKey) {
        auto learner = sandbox.LearnerNamed(learnerKey);
        ASSERT_TRUE(phone.WaitFor("Ya tengo una cuenta")) << phone.Describe();
        phone.Advance(1);
        phone.Tap("Ya tengo una cuenta");
        phone.Advance(1);
        phone.Fill("Correo electrónico", learner.email);
        phone.Fill("Contraseña", learner.password);
        phone.Tap("Iniciar sesión");
    }
    Sandbox sandbox;
};

TEST_F(AccountJourney, ALearnerLogsInOnce) {
    AppOnPhone phone(sandbox);
    phone.Open();
    LogIn(phone, "lucia");
    ASSERT_TRUE(phone.WaitFor("Cerrar sesión")) << phone.Describe();
    EXPECT_EQ(phone.ActiveScene(), Scene::DashboardScene);

    AppOnPhone later(phone);
    later.Open();
    ASSERT_TRUE(later.WaitFor("Cerrar sesión")) << later.Describe();
    EXPECT_EQ(later.ActiveScene(), Scene::DashboardScene);
    EXPECT_EQ(sandbox.Requests("/login").size(), 1u);
}

} // namespace
} // namespace Tavro
