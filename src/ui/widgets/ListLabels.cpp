/*
 * Lays out a line of a list as a mark beside a text. The base's Look calls LookOfBullet and
 * TextIndent, through which the other kinds put in their own mark and its width; their SetData
 * handles what is special to them and passes the text on to the base. Look must have run before
 * SetData, which uses the label unchecked.
 */
#include "ui/widgets/ListLabels.h"

#include "engine/draw/Picture.h"
#include "engine/draw/Shape.h"
#include "engine/layout/ContentFitter.h"
#include "engine/layout/LayoutElement.h"
#include "engine/layout/LinearGroup.h"
#include "engine/text/Label.h"
#include "ui/UIExtensions.h"

namespace Tavro::UI {
namespace {

constexpr float bulletSize = 8;
constexpr float tickSize = 22;

} // namespace

// ---- LabelBulletpoint

void LabelBulletpoint::Look(Build b) {
    node.rect.SetWidth(Space::textWidth);
    node.Add<HorizontalGroup>();
    node.Add<ContentFitter>(FitTo::Nothing, FitTo::Preferred);
    node.Add<LayoutElement>().SetFlexible({1, -1});
    Build line = b.Sized(TextIndent(), lettering.line).Box();
    Build place = line.Named("Bullet").Pin({0, 0.5f}, {TextIndent(), lettering.line}).Box();
    mark = place;
    LookOfBullet(place);
    label = b.Text(lettering);
    label->node.Add<LayoutElement>().SetMin({0, -1}).SetFlexible({1, -1});
}

void LabelBulletpoint::LookOfBullet(Build place) {
    bullet = place.Pin({0, 0.5f}, {bulletSize, bulletSize}).Disc(Colours::barBlue);
}

void LabelBulletpoint::SetData(Data next) {
    label->SetText(next.text);
    if (next.fontSize > 0) {
        label->SetStyle(Resized(label->Style(), next.fontSize));
        // Measured against the original lettering, so a second call doesn't add to the first: 24
        // on a lettering of 16 gives 1.5.
        float scale = next.fontSize / lettering.size;
        mark->rect.SetScale(scale);
        Vec2 size = mark->rect.Size() * scale;
        // The scale doesn't change the room the row gives the mark, so that is set too: 20 wide at
        // 1.5 takes 30.
        mark->Parent()->Get<LayoutElement>()->SetMin(size).SetPreferred(size);
    }
    ForceLayoutUpdate();
}

std::string LabelBulletpoint::Text() const {
    return label ? label->Text() : std::string();
}

// ---- LabelNumberedPoint

void LabelNumberedPoint::LookOfBullet(Build place) {
    number = place.Text(lettering);
}

void LabelNumberedPoint::SetData(Data next) {
    number->SetText(std::to_string(next.number) + ".");
    LabelBulletpoint::SetData({std::move(next.text), next.fontSize});
}

// ---- TalkingPoint

void TalkingPoint::SetData(Data next) {
    if (next.disableTranslation) next.text = localizationContext->GetString(next.text);
    // There is no bullet where LookOfBullet draws a tick instead.
    if (bullet && next.reviewInPropgress) bullet->SetFill(next.reviewColor);
    LabelBulletpoint::SetData({std::move(next.text), next.fontSize});
}

void TickDisc(Build place, float size) {
    // The icon's check is a hole.
    Build tick = place.Pin({0, 0.5f}, {size, size}).Box();
    // Lies below the icon and shows through its hole. The inset, 4.4 at a size of 22, keeps white
    // from showing around the green.
    tick.Inset(Edges::All(size / 5)).Disc(Colours::white);
    tick.Icon(Icons::rightDisc, Colours::green, size);
}

void TalkingPointDone::LookOfBullet(Build place) {
    TickDisc(place, tickSize);
}

} // namespace Tavro::UI
