#pragma once

#include "ui/View.h"

namespace Engine {
class Burst;
}

namespace Tavro::UI {

/// The level that all skills make together, with half discs flying around it.
class OverallLevelDisplay : public View {
public:
    /// For the caller to play. Until then nothing is seen.
    Sequence DisplayAnimated(const std::string& overallUserLevel);
    void PlayParticles();

private:
    void Look(Build b) override;

    Handle<Engine::Group> canvasGroup;
    Handle<Node> plate;
    Handle<Label> textLabel;
    Handle<Node> scattered; ///< the half discs that stay
    Handle<Burst> particles;
};

} // namespace Tavro::UI
