#pragma once

#include "ui/screens/Screen.h"

namespace Tavro::UI {

/// An empty page, between a lesson and the dashboard.
class ScreenLoading : public Screen {};

} // namespace Tavro::UI
