#pragma once

#include "engine/layout/LayoutPart.h"
#include "engine/reactive/Lifetime.h"
#include "ui/View.h"

namespace Tavro::UI {

/// Makes its node as high as another one, up to a limit.
class AdaptablePreferredHeight : public LayoutPart {
public:
    explicit AdaptablePreferredHeight(float maxHeight = 100, int layoutPriority = 10)
        : maxHeight(maxHeight), layoutPriority(layoutPriority) {}

    void SetContentToGrowWith(Node& content);

    LayoutNeeds Needs(Axis axis) override;
    int LayoutPriority() const override { return layoutPriority; }

private:
    float maxHeight;
    int layoutPriority;
    Handle<Node> contentToGrowWith;
    Subscription resized;
};

/// Lets a header picture fill the top of long screens as it does that of short ones.
class HeaderImageSizer : public Component {
public:
    /// Grows the picture and the frame around it, once the layout has given them their places.
    Routine AdaptHeaderImage(Handle<Picture> imageFetched, Handle<Node> imageHolder);
};

/// How much higher a header picture is on this screen than on the shortest.
float ExtraHeaderHeight(Vec2 screen);

/// Keeps its node away from the notch and, on long screens, from the lower edge.
class SafeAreaSizer : public Component {
private:
    void OnFirstFrame() override { Fit(); }
    void OnResized() override { Fit(); }
    void Fit();
};

} // namespace Tavro::UI
