/*
 * Draws a round plate with an icon, a sparkle at its corner and, on the small size only, a name
 * beside it. Look measures the parts from the disc's diameter, and SetData, which needs what Look
 * built, fills in the area. The horizontal group and the fitter let the view grow with the name.
 */
#include "lesson/screens/SkillBasedLessonIcon.h"

#include "engine/draw/Picture.h"
#include "engine/layout/ContentFitter.h"
#include "engine/layout/LinearGroup.h"
#include "engine/text/Label.h"
#include "lesson/screens/SkillAreas.h"
#include "ui/widgets/Sparkle.h"

namespace Tavro::UI {
namespace {

constexpr float smallDisc = 24;
constexpr float largeDisc = 88;

} // namespace

void SkillBasedLessonIcon::Look(Build b) {
    float disc = size == Size::Small ? smallDisc : largeDisc;
    node.rect.SetSize({disc, disc});
    node.Add<HorizontalGroup>(LinearStyle{.spacing = 8, .align = Align::MiddleLeft});
    node.Add<ContentFitter>(FitTo::Preferred, FitTo::Preferred);
    Build plate = b.Sized(disc, disc).Plate(Plate::Round(Colours::sky));
    // Comes to 13.2 on the small disc and 48.4 on the large one.
    icon = plate.Icon("", Colours::blue, disc * 0.55f);
    sparkle = plate.Pin({1, 1}, Vec2{disc, disc} * 0.4f, {2, 2}).Add<Sparkle>(disc * 0.4f);
    sparkle->SetState(Sparkle::State::Active);
    if (size == Size::Small) text = b.Text(Type::bodyBold.In(Colours::white));
}

void SkillBasedLessonIcon::SetData(Model::SkillArea skillArea) {
    icon->SetName(SkillAreaIcon(skillArea));
    sparkle->node.SetActive(skillArea == Model::SkillArea::RoleplayBot);
    if (text) text->SetText(localizationContext->GetString(SkillAreaName(skillArea), false));
}

} // namespace Tavro::UI
