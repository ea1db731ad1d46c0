#include "ui/theme/Hold.h"

#include "engine/device/Display.h"
#include "engine/scene/Stage.h"

#include <algorithm>

namespace Tavro::UI {
namespace {

constexpr float drawnHeight = 812;
constexpr float drawnSafeTop = 44;
constexpr float drawnSafeBottom = 34;
constexpr float topBar = 38; // with the gap below its progress

} // namespace

Span OnScreen(Span drawn, Hold hold, float height, float safeTop, float safeBottom) {
    float longer = height - drawnHeight;
    float fromTop = safeTop - drawnSafeTop;
    float fromBottom = longer - (safeBottom - drawnSafeBottom);
    float topMove = 0, endMove = 0;
    switch (hold) {
    case Hold::Column: return drawn;
    case Hold::Top: topMove = endMove = fromTop; break;
    case Hold::Bottom: topMove = endMove = fromBottom; break;
    case Hold::TopBottom: topMove = fromTop, endMove = fromBottom; break;
    case Hold::Rising: topMove = std::min(fromTop, fromBottom), endMove = fromBottom; break;
    case Hold::Centre:
        topMove = endMove = longer / 2;
        // What is drawn below the top bar doesn't get under it on a low screen.
        if (drawn.top >= drawnSafeTop + topBar) topMove = std::max(topMove, safeTop + topBar - drawn.top);
        break;
    case Hold::TopCentre: topMove = fromTop, endMove = longer / 2; break;
    case Hold::CentreBottom: topMove = longer / 2, endMove = fromBottom; break;
    }
    float end = drawn.top + drawn.height;
    if (hold != Hold::Centre) {
        if (drawn.top <= 0) topMove = 0;
        if (end >= drawnHeight) endMove = longer;
    }
    return {drawn.top + topMove, end + endMove - drawn.top - topMove};
}

Edges SafeEdges(const ScreenShape& screen) {
    float unit = screen.size.x / Stage::canvasWidth;
    return Edges{screen.safeArea.x, screen.size.y - screen.safeArea.Top(),
                 screen.size.x - screen.safeArea.Right(), screen.safeArea.y} *
           (1 / unit);
}

void Held::OnCreated() {
    node.stage.device.display.screen.Subscribe(life, [this](const ScreenShape& screen) { Place(screen); });
}

void Held::Place(const ScreenShape& screen) {
    Edges safe = SafeEdges(screen);
    float height = screen.size.y * Stage::canvasWidth / screen.size.x;
    Span place = OnScreen({drawn.y, drawn.height}, hold, height, safe.top, safe.bottom);
    Vec2 pivot = node.rect.Pivot();
    node.rect.SetAnchors({0, 1});
    node.rect.SetSizeDelta({drawn.width, place.height});
    node.rect.SetPosition({drawn.x + drawn.width * pivot.x, -place.top - place.height * (1 - pivot.y)});
}

} // namespace Tavro::UI
