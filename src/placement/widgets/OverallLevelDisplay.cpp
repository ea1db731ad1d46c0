#include "placement/widgets/OverallLevelDisplay.h"

#include "engine/draw/Group.h"
#include "engine/draw/Picture.h"
#include "engine/draw/Shape.h"
#include "engine/layout/LayoutElement.h"
#include "engine/layout/LinearGroup.h"
#include "engine/text/Label.h"
#include "ui/UIExtensions.h"
#include "ui/widgets/HalfDiscs.h"

namespace Tavro::UI {

static constexpr float animationDuration = 1;
static constexpr Vec2 from{0, -20};
static constexpr float sideMargin = 20;
static constexpr float mostTextWidth = Space::cardWidth - 2 * sideMargin;
static constexpr float lowPlate = 5;
static constexpr float scatteredFrom = 0.3f;

void OverallLevelDisplay::Look(Build b) {
    node.Add<VerticalGroup>(LinearStyle{.padding = {sideMargin, 27, sideMargin, 27}});
    canvasGroup = node.Add<Engine::Group>();
    auto behind = [&](Vec2 size) {
        Build place = b.Pin({0.5f, 0.5f}, size).Box();
        place.Target().Add<LayoutElement>().SetIgnored(true);
        return place;
    };
    Build discs = behind({280, 84});
    discs.Art("half-discs");
    scattered = discs;
    particles = HalfDiscs(behind({280, 84}));
    plate = behind({0, 0});
    plate->Add<Shape>(BoxStyle{.fill = Colours::sky, .corners = Corners::All(Type::h1.line / 2)});
    textLabel = b.Text(Type::h1.Centred());
}

Sequence OverallLevelDisplay::DisplayAnimated(const std::string& overallUserLevel) {
    textLabel->SetText(overallUserLevel);
    Vec2 text = textLabel->PreferredSize(mostTextWidth);
    plate->rect.SetSize({text.x + 2 * sideMargin, lowPlate});
    canvasGroup->SetAlpha(0);
    scattered->rect.SetScale(scatteredFrom);

    Sequence display;
    display.CallAt(0, [this] { PlayParticles(); });
    display.Insert(0, DOHeight(*plate, text.y, animationDuration).Ease(Easing::Linear));
    display.Insert(0, DOArrive(node, from, animationDuration).Ease(Easing::Linear));
    display.Insert(0, DOFade(*canvasGroup, 1, animationDuration).Ease(Easing::Linear));
    display.Insert(0, DOScale(*scattered, 1, animationDuration).Ease(Easing::Linear));
    display.Ease(Easing::OutCubic);
    return display;
}

void OverallLevelDisplay::PlayParticles() {
    particles->Fire();
}

} // namespace Tavro::UI
