#pragma once

#include "engine/layout/ContentFitter.h"
#include "engine/layout/SizeListener.h"
#include "engine/scene/Node.h"

#include <algorithm>
#include <cmath>

namespace Tavro::UI {

/// For what may be longer than drawn: a part that is higher than the box around it gets smaller letters, so
/// that it doesn't run into its neighbours. It keeps the box's whole width. Each new text begins in full
/// size.
class ShrinkToFit : public Engine::ContentFitter {
public:
    ShrinkToFit() : ContentFitter(Engine::FitTo::Nothing, Engine::FitTo::Preferred) {}

private:
    static constexpr float smallest = 0.1f; // also while the box has no height yet

    void OnCreated() override {
        node.Parent()->GetOrAdd<Engine::SizeListener>().resized.Subscribe(life, [this] { NeedsChanged(); });
    }

    void Fit(Engine::Axis axis, const Engine::LayoutNeeds& needs) override {
        ContentFitter::Fit(axis, needs);
        if (axis == Engine::Axis::Horizontal) return Scale(1); // something else is shown
        float scale = node.rect.Scale().y;
        float excess = node.rect.Height() * scale / node.Parent()->rect.Height();
        // With smaller letters there are fewer lines, too.
        if (excess > 1 && scale > smallest)
            Scale(std::max(smallest, scale * std::min(0.97f, 1 / std::sqrt(excess))));
    }

    void Scale(float scale) {
        node.rect.SetScale(scale);
        node.rect.SetWidth(node.Parent()->rect.Width() / scale);
    }
};

} // namespace Tavro::UI
