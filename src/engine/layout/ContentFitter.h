#pragma once

#include "engine/layout/LayoutPart.h"

#include <limits>

namespace Engine {

enum class FitTo { Nothing, Min, Preferred };

/// Gives its node the size that the node's other parts need. In a group that controls its children's size
/// the group has the last word.
class ContentFitter : public LayoutPart {
public:
    explicit ContentFitter(FitTo width, FitTo height) : width(width), height(height) {}

    /// However much the parts need. Those that can do with less get less.
    void SetMostHeight(float height);

    LayoutNeeds Needs(Axis) override { return {}; }

protected:
    void CopyLook(Node& copy) const override;
    /// Comes with each new measurement, first across and then down. Who then widens the node, so that it gets
    /// lower, is asked again about its new height.
    virtual void Fit(Axis axis, const LayoutNeeds& needs);

private:
    friend class Layouter;
    ContentFitter* AsFitter() override { return this; }

    FitTo width;
    FitTo height;
    float mostHeight = std::numeric_limits<float>::max();
};

} // namespace Engine
