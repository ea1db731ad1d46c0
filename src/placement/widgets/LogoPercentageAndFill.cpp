#include "placement/widgets/LogoPercentageAndFill.h"

#include "engine/draw/Group.h"
#include "engine/draw/Picture.h"
#include "engine/text/Label.h"

#include <algorithm>

namespace Tavro::UI {

static constexpr float emptyAlpha = 0.18f;
static constexpr float percentageHeight = 48;

void LogoPercentageAndFill::Look(Build b) {
    node.rect.SetSize({iconSize, iconSize});
    b.Art("logo-icon").SetAlpha(emptyAlpha);
    Build window = b.Named("Filled").Box();
    window.Target().Add<Mask>();
    fillImage = window;
    window.Pin({0.5f, 0}, {iconSize, iconSize}).Art("logo-icon");
    percentageText = b.Pin({0.5f, 0}, {iconSize, percentageHeight}, {0, iconSize - height})
                         .Text(Type::number.At(40, percentageHeight).Centred());
    SetPercentageAndFill(0);
}

void LogoPercentageAndFill::SetPercentageAndFill(float percentage) {
    fillPercentage = percentage;
    float share = std::clamp(percentage, 0.f, 1.f);
    fillImage->rect.SetAnchors({0, 0}, {1, share});
    percentageText->SetText(std::to_string(int(share * 100)) + "%");
}

} // namespace Tavro::UI
