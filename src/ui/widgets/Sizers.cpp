/*
 * Fits nodes to other content or to the screen. AdaptablePreferredHeight answers when the layout
 * asks and reports changes through NeedsChanged; the other two set rectangles themselves.
 */
#include "ui/widgets/Sizers.h"

#include "core/device/Notch.h"
#include "engine/device/Display.h"
#include "engine/draw/Picture.h"
#include "engine/layout/SizeListener.h"
#include "engine/scene/Stage.h"

namespace Tavro::UI {
namespace {

constexpr float shortestScreen = 667;
constexpr float shortestRatio = 0.562f;
constexpr float headerOverlap = 6;

constexpr float longScreenRatio = 0.5615f;
constexpr float longScreenTop = 6;
constexpr float longScreenBottom = 28;

} // namespace

// ---- AdaptablePreferredHeight

void AdaptablePreferredHeight::SetContentToGrowWith(Node& content) {
    contentToGrowWith = content;
    // Content given earlier must no longer trigger a layout.
    resized.End();
    resized = content.GetOrAdd<SizeListener>().resized.Subscribe(life, [this] { NeedsChanged(); });
    NeedsChanged();
}

LayoutNeeds AdaptablePreferredHeight::Needs(Axis axis) {
    if (axis == Axis::Horizontal || !contentToGrowWith) return {};
    return {.preferred = std::min(contentToGrowWith->rect.Height(), maxHeight)};
}

// ---- HeaderImageSizer

float ExtraHeaderHeight(Vec2 screen) {
    // 1170 by 2532 gives 0.462; wider screens are held at 0.562. The canvas width over this ratio
    // is the screen's height in canvas units, and half of what exceeds the shortest screen goes to
    // the header.
    float ratio = std::min(std::nearbyint(screen.x / screen.y * 1000) / 1000, shortestRatio);
    return (Stage::canvasWidth / ratio - shortestScreen) / 2;
}

Routine HeaderImageSizer::AdaptHeaderImage(Handle<Picture> imageFetched, Handle<Node> imageHolder) {
    co_await EndOfFrame();
    // Either may have gone during the wait.
    if (!imageFetched || !imageHolder) co_return;
    Rectangle& picture = imageFetched->node.rect;
    Vec2 size = picture.Size();
    if (size.x <= 0 || size.y <= 0) co_return;

    float height = size.y + ExtraHeaderHeight(node.stage.device.display.screen.Get().size);
    // Keeps the proportions: 300 by 200 with 50 extra becomes 250 high and 375 + 6 wide.
    picture.SetSize({height * size.x / size.y + headerOverlap, height});
    imageHolder->rect.SetSize({Stage::canvasWidth, height});
    imageFetched->SetFit(Fit::Inside);
}

// ---- SafeAreaSizer

void SafeAreaSizer::Fit() {
    Vec2 whole = node.Parent()->rect.Size();
    if (whole.y <= 0) return;
    // 375 by 667 gives 0.562 and isn't long; 390 by 844 gives 0.462 and is.
    bool isLong = whole.x / whole.y < longScreenRatio;
    float notch = Notch::GetNotchHeightForReferenceHeight(node.stage.device.display.screen.Get(), whole.y);
    node.rect.Fill({0, notch + (isLong ? longScreenTop : 0), 0, isLong ? longScreenBottom : 0});
}

} // namespace Tavro::UI
