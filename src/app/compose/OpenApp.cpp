#include "app/compose/OpenApp.h"

#include "app/boot/OpeningScreen.h"
#include "core/localisation/BindTexts.h"
#include "core/localisation/LocalizationContext.h"
#include "core/preferences/UserPreferences.h"
#include "engine/device/BindDevice.h"
#include "engine/scene/Stage.h"
#include "media/BindMedia.h"
#include "ui/BindToolkit.h"

namespace Tavro {

void OpenApp(Engine::Stage& stage) {
    Engine::Container& container = stage.container;
    BindDevice(container, stage.device);
    BindTexts(container);
    container.Bind<UserPreferences>().One();
    UI::BindMedia(container);
    UI::BindToolkit(container);
    container.Start();
    container.Get<LocalizationContext>()->SetLanguage(std::nullopt);

    Engine::Node& opening = stage.Root().AddChild("Opening");
    opening.rect.Fill();
    opening.Add<UI::OpeningScreen>();
}

} // namespace Tavro
