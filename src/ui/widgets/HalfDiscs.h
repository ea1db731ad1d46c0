#pragma once

#include "engine/draw/Burst.h"
#include "ui/theme/Build.h"

namespace Tavro::UI {

/// What rains when something is worth a cheer: half discs in the app's colours, from the middle of the node.
inline Burst& HalfDiscs(Build b) {
    return b.Named("HalfDiscs")
        .Box()
        .Target()
        .Add<Burst>(Burst::Look{
            .colours = {Colours::blue, Colours::sun, Colours::green, Colours::lightBlue, Colours::red}});
}

} // namespace Tavro::UI
