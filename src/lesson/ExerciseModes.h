#pragma once

#include "engine/scene/Node.h"
#include "lesson/IntroScreenData.h"
#include "model/content/ModeSessionItem.h"
#include "ui/Engine.h"

#include <functional>
#include <optional>
#include <vector>

namespace Tavro {
class FeatureFlagsService;
}

namespace Tavro::UI {

class ScreenExerciseBase;

/// All that a lesson knows about a mode.
struct ExerciseMode {
    Model::ExerciseModeType type{};
    ScreenExerciseBase& (*makeScreen)(Node& parent) = nullptr; ///< `MakeScreen<ScreenExerciseEasy>`
    /// What makes an item unfit to be shown; null when it will do. Looked at before anything of the item is
    /// shown, so the screen can rely on it.
    const char* (*faultIn)(const Model::IModeSessionItem& item) = nullptr;
    /// Shown once, before the learner's first item.
    std::optional<IntroScreenDataEntry> intro;
    /// For modes with several screens. Without it, the mode is always in use.
    bool (*isInUse)(const FeatureFlagsService& features) = nullptr;
};

template<class Screen>
ScreenExerciseBase& MakeScreen(Node& parent) {
    return parent.AddChild(ShortTypeName<Screen>()).template Add<Screen>();
}

/// The modes that have a screen. Of several for one type, the first in use counts.
class ExerciseModes {
public:
    explicit ExerciseModes(std::vector<ExerciseMode> modes) : modes(std::move(modes)) {}

    /// Null for an item that no mode takes. What it gives stays where it is.
    const ExerciseMode* Find(Model::ExerciseModeType type, const FeatureFlagsService& features) const;

private:
    std::vector<ExerciseMode> modes;
};

} // namespace Tavro::UI
