#pragma once

#include "engine/text/Label.h"
#include "ui/Engine.h"

#include <vector>

namespace Tavro::UI {

/// For texts that stand in boxes of the same size, such as options: letters as large as a button's or, for
/// the longest text's sake, smaller for all. No word is broken, and all lines fit; false if not even the
/// smallest letters are small enough.
bool FitLetters(const std::vector<Handle<Label>>& texts, Vec2 box);

} // namespace Tavro::UI
