#pragma once

#include "engine/testing/TestStage.h"
#include "ui/testing/RecordedSounds.h"
#include "ui/testing/ScriptedPictures.h"

namespace Tavro::UI {

/// All that interface parts ask for, with stand-ins for sounds and pictures, in Spanish.
void BindForSamples(Container& container, const Device& device);

/// The test stage with the same. Bind over what a test wants otherwise,
/// before it makes the first part.
class ToolkitStage : public TestStage {
public:
    ToolkitStage();

    RecordedSounds& Sounds() { return *container.Get<RecordedSounds>(); }
    ScriptedPictures& Pictures() { return *container.Get<ScriptedPictures>(); }
};

} // namespace Tavro::UI
