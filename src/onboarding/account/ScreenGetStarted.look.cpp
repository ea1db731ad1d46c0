/*
 * Lays out the start page as a picture at the top with a panel held to the bottom, which carries
 * the texts, buttons and legal links. How far the picture must reach depends on where the panel's
 * top ends up, so HeroHeight works it out from the canvas and the safe edges. PrepareHero and
 * OnResized both use that result, so the picture drawn ahead has the height that is shown later.
 */
#include "onboarding/account/ScreenGetStarted.h"
#include "engine/device/Display.h"
#include "engine/draw/Picture.h"
#include "engine/scene/Stage.h"
#include "engine/text/Label.h"
#include "ui/controls/ButtonNoLinkedGraphic.h"
#include "ui/controls/ButtonText.h"
#include "ui/theme/Art.h"

namespace Tavro::UI {
namespace {

constexpr float heroHeight = 460;
constexpr Span panel{430, 382};
constexpr float heroBelowPanel = 30;
// Top and height of the bridge within the picture at heroHeight; they scale along with it.
constexpr Span heroBridge{297, 80};

/// The line is as thin as the letters, its touch area 44 high.
void LegalLink(Build row, const char* text, std::function<void()> action) {
    Label& link = row.Translated(Type::caption.In(Colours::slate).Underlined(), text);
    link.node.Add<TouchArea>();
    link.node.Add<ButtonNoLinkedGraphic>().SetData({.onPointerClicked = std::move(action)});
}

/// The picture reaches below the panel's round corners on every phone. On a low one the panel would end
/// within the bridge; then the picture is larger, and the bridge begins there.
float HeroHeight(const Engine::Stage& stage) {
    Edges safe = SafeEdges(stage.device.display.screen.Get());
    // With the panel's top at 430 the height is 460, just 30 below it; at 500 it is 530. At 360
    // the panel would cut the bridge, which spans 297 to 377, so the height becomes 460 * 360 /
    // 297, about 558, and the bridge starts at 360.
    float panelTop = OnScreen(panel, Hold::Bottom, stage.CanvasSize().y, safe.top, safe.bottom).top;
    float height = std::max(heroHeight, panelTop + heroBelowPanel);
    if (panelTop < heroBridge.top + heroBridge.height)
        height = std::max(height, heroHeight * panelTop / heroBridge.top);
    return height;
}

} // namespace

void ScreenGetStarted::PrepareHero(Engine::Stage& stage, Art& art) {
    DrawAhead(stage, art.Get("hero"), {stage.CanvasSize().x, HeroHeight(stage)});
}

void ScreenGetStarted::Look(Build b) {
    // This height is only a start; OnResized puts in the real one.
    hero = b.At(0, 0, 375, heroHeight).Art("hero", Fit::Cover);
    b.At(0, panel.top, 375, panel.height, Hold::Bottom).Fill({.corners = Corners::Top(Radius::sheet)});

    b.At(32, 462, 311, 34, Hold::Bottom)
        .Translated(Type::title.At(26, 34).Centred(), Tr("Cross over to English with Tavro"));
    b.At(40, 504, 295, 48, Hold::Bottom)
        .Translated(Type::body.In(Colours::slate).Centred(),
                    Tr("Short lessons, real conversations and a plan made for you."));
    b.At(32, 584, 311, 52, Hold::Bottom)
        .Add<ButtonText>(ButtonType::Primary)
        .SetData({.text = localizationContext->GetString("Get started"),
                  .onPointerClicked = [this] { OnClickSignup(); }});
    b.At(32, 648, 311, 52, Hold::Bottom)
        .Add<ButtonText>(ButtonType::Outline)
        .SetData({.text = localizationContext->GetString("I already have an account"),
                  .onPointerClicked = [this] { OnClickLogin(); }});

    // The row is 16 high, and the links' touch areas reach beyond it.
    Build legal = b.At(32, 728, 311, 16, Hold::Bottom).Row({.gap = 10, .align = Align::MiddleCentre});
    LegalLink(legal, Tr("Terms of use"), [this] { OnClickTerms(); });
    legal.Text(Type::caption.In(Colours::slate), "·");
    LegalLink(legal, Tr("Privacy policy"), [this] { OnClickPrivacyPolicy(); });
}

void ScreenGetStarted::OnResized() {
    hero->node.rect.SetInset(Axis::Vertical, 0, HeroHeight(node.stage));
}

} // namespace Tavro::UI
