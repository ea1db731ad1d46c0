/*
 * Takes pictures of the account pages and the notices at launch, and checks on the way that their
 * texts are readable. Every test runs once for each screen parameter, brings a phone into the
 * wanted state and hands it to `Shoot`, which saves the picture and examines what is visible at
 * that moment. Screen, platform and prepared answers are set before `Open`, so that the app starts
 * with them. The short advances before most pictures let the page change first.
 */
#include "Looks.h"

#include "engine/scene/Factory.h"
#include "onboarding/account/PopoverForgotPassword.h"
#include "ui/controls/SpinningRing.h"
#include "ui/screens/PopupCanvas.h"

namespace Tavro {
namespace {

/// Walks through all pages from the launch to the dashboard, on a phone with a notch, on a low one and in a
/// window. The pictures are in the build folder, under "shots".
struct AccountPictures : testing::TestWithParam<int> {
    // Saves first and checks afterwards, so a failed check still leaves a picture to look at. The
    // checks are expectations, so one bad text doesn't hide the next.
    void Shoot(AppOnPhone& phone, const std::string& name) {
        // The parameter keeps the screens apart: "boot" becomes "812-boot.png" on one and
        // "667-boot.png" on another.
        std::string file = std::to_string(GetParam()) + "-" + name + ".png";
        phone.Shot(std::filesystem::path(TAVRO_BUILD_DIR) / "shots" / file);
        Engine::Rect screen = phone.Root().rect.Box();
        auto rings = phone.Root().GetInChildren<UI::SpinningRing>();
        for (auto& thing : phone.Things()) {
            if (thing.text.empty()) continue;
            // If the part on the screen is as high as the box, nothing is cut off above or below.
            // The width isn't compared.
            EXPECT_EQ(thing.box.Intersect(screen).height, thing.box.height) << name << ": " << thing.text;
            auto* label = thing.node->Get<Engine::Label>();
            // Something can have a text without a label of its own; then there is nothing to
            // measure and it passes.
            EXPECT_TRUE(!label || Fits(*label)) << name << ": \"" << thing.text << "\" doesn't fit";
            for (auto* ring : rings)
                EXPECT_TRUE(ring->node.rect.BoundsIn(phone.Root().rect).Intersect(thing.box).Empty())
                    << name << ": the ring covers \"" << thing.text << "\"";
        }
    }
    Sandbox sandbox;
};

TEST_P(AccountPictures, Launch) {
    struct Case {
        const char* name;
        int status;
    };
    for (auto [name, status] :
         {Case{"notice-retry", 404}, Case{"notice-service-out", 503}, Case{"notice-update", 426}}) {
        AppOnPhone phone(sandbox);
        TakeScreen(phone, GetParam());
        phone.device.http.otherwise = [status](auto&) { return Engine::HttpResponse{.status = status}; };
        phone.Open();
        // No time has passed yet, so the status can't have made a difference and one picture
        // serves all three cases.
        if (status == 404) Shoot(phone, "boot");
        phone.Advance(10);
        Shoot(phone, name);
    }
}

TEST_P(AccountPictures, Account) {
    AppOnPhone phone(sandbox);
    TakeScreen(phone, GetParam());
    phone.Open();
    ASSERT_TRUE(phone.WaitFor("Empezar"));
    phone.Advance(1);
    Shoot(phone, "01-get-started");
    phone.Tap("Ya tengo una cuenta");
    phone.Advance(1);
    phone.Fill("Correo electrónico", "lucia.ramos@correo.com");
    phone.Fill("Contraseña", "sol24");
    phone.TapAt({0, 350});
    phone.Advance(1);
    Shoot(phone, "02-login-error");
    phone.Tap("¿Olvidaste tu contraseña?");
    phone.Advance(1);
    Shoot(phone, "sheet-forgot-password");
    phone.TapAt({0, 300});
    phone.Advance(1);

    // Puts the sheet straight into the popup layer, without the steps that would lead to it.
    auto& exists =
        UI::Build(phone.container.Get<UI::PopupCanvas>()->Parent()).Add<UI::PopoverAccountExists>();
    exists.Show();
    phone.Advance(1);
    Shoot(phone, "sheet-account-exists");
    // Has to go before the login page below it can be filled in again.
    exists.node.Destroy();

    phone.Fill("Contraseña", "sol-de-2024");
    // Holds the answer back long enough for the picture after 0.3 seconds to show the waiting
    // page.
    phone.Preferences().debugNetworkDelay.Set(500);
    phone.Tap("Iniciar sesión");
    phone.Advance(0.3f);
    Shoot(phone, "login-waits");
    ASSERT_TRUE(phone.WaitFor("No pudimos iniciar tu sesión"));
    phone.Advance(1);
    Shoot(phone, "login-failed");
}

TEST_P(AccountPictures, LaterStarts) {
    AppOnPhone first(sandbox);
    first.LogIn("ana");
    ASSERT_TRUE(first.WaitFor("¡Hola, Ana!"));

    AppOnPhone phone(first);
    TakeScreen(phone, GetParam());
    // Refuses the login that `phone` took over from `first`, so the start ends with the notice
    // about the closed session.
    sandbox.Next("/refresh", {.status = 401, .times = 3});
    phone.Open();
    ASSERT_TRUE(phone.WaitFor("Tu sesión se cerró"));
    phone.Advance(1);
    Shoot(phone, "session-interrupted");

    AppOnPhone android(sandbox);
    TakeScreen(android, GetParam());
    // Set before `Open`, as the start itself is what has to go wrong on this platform.
    android.device.platform.kind = Engine::PlatformKind::Android;
    android.Open();
    ASSERT_TRUE(android.WaitFor("Algo falló"));
    Shoot(android, "notice-generic");
}

// Each number goes to `TakeScreen` and into the file names. Three values and three tests make nine
// runs.
INSTANTIATE_TEST_SUITE_P(, AccountPictures, testing::Values(812, 667, 813));

} // namespace
} // namespace Tavro
