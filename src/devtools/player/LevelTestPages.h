#pragma once

#include "ui/Engine.h"

namespace Tavro::UI {

class Screen;

/// Answers a page of the starting-level test for the automatic player. False for pages that it doesn't know.
bool AnswerLevelTestPage(Screen& screen);

} // namespace Tavro::UI
