#include "app/compose/Compose.h"

#include "engine/scene/Factory.h"
#include "engine/testing/TestStage.h"

#include <gtest/gtest.h>

using namespace Tavro;

TEST(Compose, EverythingThatIsBoundCanBeMadeOnEveryPlatform) {
    for (auto kind :
         {Engine::PlatformKind::Desktop, Engine::PlatformKind::Android, Engine::PlatformKind::IPhone}) {
        Engine::TestStage app({TAVRO_SOURCE_DIR "/assets", TAVRO_BUILD_DIR "/assets"});
        app.device.platform.kind = kind;
        Compose(app.container);
        EXPECT_NO_THROW(app.container.Start());
        EXPECT_NO_THROW(app.container.ResolveAll());
        for (auto& [name, make] : app.container.Get<Engine::Templates>()->make)
            EXPECT_NO_THROW(make(app.Root())) << name;
        EXPECT_NO_THROW(app.Advance(0.1f));
    }
}
