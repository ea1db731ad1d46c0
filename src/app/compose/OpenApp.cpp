#include "app/compose/OpenApp.h"

#include "app/boot/OpeningScreen.h"
#include "app/compose/Compose.h"
#include "client/HostResolver.h"
#include "engine/scene/Stage.h"

namespace Tavro {

void OpenApp(Engine::Stage& stage, const std::string& backend) {
    Compose(stage.container);
    if (!backend.empty()) stage.container.Bind<HostResolver>().To(std::make_shared<HostResolverImpl>(backend));
    stage.container.Start();

    Engine::Node& opening = stage.Root().AddChild("Opening");
    opening.rect.Fill();
    opening.Add<UI::OpeningScreen>();
}

} // namespace Tavro
