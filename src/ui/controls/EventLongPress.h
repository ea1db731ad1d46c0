#pragma once

#include "core/settings/BuildSettings.h"
#include "engine/inject/Inject.h"
#include "engine/input/Pointer.h"
#include "engine/motion/Routine.h"
#include "engine/scene/Component.h"
#include "ui/Engine.h"

namespace Tavro::UI {

/// Gives a node a second action for developers: holding it for a second. A button on the same node clicks as
/// usual, but not after that. Only works in debug builds, or when it is told to by `SetEnabled`.
class EventLongPress : public Component, public PressHandler {
public:
    struct Data {
        std::function<void()> onLongPress;
    };
    void SetData(Data next) { data = std::move(next); }

    void OnPointerDown(Pointer& pointer) override;
    void OnPointerUp(Pointer& pointer) override;
    void OnPointerExit(Pointer&) override { hold = Routine(); }

private:
    void OnCreated() override { SetEnabled(buildSettings->isDebugMode); }
    Routine Hold(Pointer pointer);

    Inject<const BuildSettings> buildSettings;
    Data data;
    RoutineSlot hold;
};

} // namespace Tavro::UI
