#include "app/compose/OpenApp.h"

#include "app/boot/OpeningScreen.h"
#include "app/compose/Compose.h"
#include "engine/scene/Stage.h"

namespace Tavro {

void OpenApp(Engine::Stage& stage) {
    Compose(stage.container);
    stage.container.Start();

    Engine::Node& opening = stage.Root().AddChild("Opening");
    opening.rect.Fill();
    opening.Add<UI::OpeningScreen>();
}

} // namespace Tavro
