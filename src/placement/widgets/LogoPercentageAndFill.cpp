#include "placement/widgets/LogoPercentageAndFill.h"

#include "engine/draw/Group.h"
#include "engine/draw/Picture.h"
#include "engine/text/Label.h"

#include <algorithm>

namespace Tavro::UI {

static constexpr float emptyAlpha = 0.18f;
static constexpr Vec2 numberSize{200, 48};
static constexpr float iconToNumber = 16;

void LogoPercentageAndFill::Look(Build b) {
    node.rect.SetSize({iconSize, iconSize});
    Build whole = b.Named("Icon").Box();
    icon = whole;
    whole.Art("logo-icon").SetAlpha(emptyAlpha);
    Build window = whole.Named("Filled").Box();
    window.Target().Add<Mask>();
    fillImage = window;
    window.Pin({0.5f, 0}, {iconSize, iconSize}).Art("logo-icon");

    Build below = b.Pin({0.5f, 0}, numberSize, {0, -iconToNumber - numberSize.y}).Box();
    number = below.Target().Add<Engine::Group>();
    percentageText = below.Text(Type::number.At(40, 48).Centred());
    SetPercentageAndFill(0);
}

void LogoPercentageAndFill::SetPercentageAndFill(float percentage) {
    fillPercentage = percentage;
    float share = std::clamp(percentage, 0.f, 1.f);
    fillImage->rect.SetAnchors({0, 0}, {1, share});
    percentageText->SetText(std::to_string(int(share * 100)) + "%");
}

} // namespace Tavro::UI
