#include "dashboard/shared/SkillBasedLessonButton.h"

#include "dashboard/shared/Invitation.h"
#include "engine/draw/Group.h"
#include "engine/draw/Picture.h"
#include "engine/draw/Shape.h"
#include "engine/layout/LayoutElement.h"
#include "engine/text/Label.h"
#include "ui/UIExtensions.h"
#include "ui/controls/ButtonNoLinkedGraphic.h"
#include "ui/screens/TavroEventSystem.h"

#include <cmath>

namespace Tavro::UI {
namespace {

// The low row, and the high one on its card.
constexpr float low = 72, high = 124;
constexpr Engine::Rect lowDisc{20, 8, 56, 56}, highDisc{16, 16, 64, 64}; // from the top
constexpr float lowName = 16, highName = 18;

constexpr float textX = 96;
constexpr float textWidth = 219;
constexpr float textWidthBeforeLock = 188;
constexpr float highTextTop = 16;
constexpr float highTextGap = 2;
constexpr float lowMargin = 8;
constexpr float twoLinesUp = 2; ///< the second one weighs less
constexpr float roomForHint = 62;

constexpr float discCentre = 48;
constexpr float joint = 2;
constexpr float clock = 16;
constexpr float tickSize = 24;
constexpr float tickRing = 3;
constexpr Vec2 hintSize{48, 48};
constexpr Vec2 hintPlace{58, 14};

constexpr float seconds = 0.4f;

} // namespace

// ---- Look

void SkillBasedLessonButton::Look(Build b) {
    node.rect.SetSize({Space::cardWidth, low});
    node.Add<LayoutElement>();
    line = b.Inset({discCentre - joint / 2, low / 2, Space::cardWidth - discCentre - joint / 2, -2 * gap})
               .Named("Line")
               .Fill({.fill = Colours::track})
               .node;
    card = b.Fill({.corners = Corners::All(Radius::largeCard), .shadow = Shadows::soft})
               .node.Add<Engine::Group>(0.f);
    LookOfDisc(b);

    lessonTitle = b.Pin({0, 1}, {textWidth, 0}).Text(Type::bodyBold.Lines(2));
    titleColour = *lessonTitle;
    Build second = b.Pin({0, 1}, {textWidth, 0}).Named("Details").Box();
    details = second.Target().Add<Engine::Group>();
    clockImage =
        second.Pin({0, 1}, {clock, clock}, {0, -2}).Icon(Icons::takesTime, Colours::slate, clock).node;
    lessonDescription = second.Box().Text(Type::small.In(Colours::slate).Lines(2));

    lockImage = b.Pin({1, 0.5f}, {24, 24}, {-23, 0}).Named("Locked").Icon(Icons::locked, Colours::rest, 18);
    badge = node.Add<ButtonNoLinkedGraphic>(false);
    badge->SetData({.onPointerClicked = [this] { OnClickCourse(); }});
    invitation = node.Add<Invitation>(b.Pin({0, 0}, hintSize, hintPlace).Named("MainInfo").Box());
}

void SkillBasedLessonButton::LookOfDisc(Build b) {
    Shape& plate = b.Pin({0, 1}, {lowDisc.width, lowDisc.height}).Named("Disc").Disc(Colours::track);
    disc = plate.node;
    discColour = plate;
    Build inside(plate.node);
    icon = inside.Icon("", Colours::rest);
    icon->node.rect.SetAnchors({0.25f, 0.25f}, {0.75f, 0.75f});
    iconColour = *icon;
    sparkle = inside.Pin({1, 1}, {24, 24}, {6, 4}).Add<Sparkle>();

    Build tick = inside.Pin({1, 0}, Vec2{1, 1} * (tickSize + 2 * tickRing), {9, -7})
                     .Named("Completed")
                     .Plate(Plate::Round(Colours::air));
    lessonCompletedTickmark = tick;
    tick.Inset(Edges::All(tickRing)).Disc(Colours::green);
    tick.Icon(Icons::right, Colours::white, 16);
}

// ---- Data

void SkillBasedLessonButton::SetData(Data next) {
    data = std::move(next);
    line->SetActive(data.leadsOn);
    icon->SetName(data.icon ? data.icon : "");
    lessonTitle->SetPlainText(data.title);
    lessonDescription->SetPlainText(data.description);
    clockImage->SetActive(data.takesTime);
    sparkle->node.SetActive(data.useSparkle);
    badge->SetInteractable(!data.completed && !data.locked);
    Show(data.completed ? Done() : data.locked ? Locked() : Open());
    invitation->begun = data.lessonStarted;
    invitation->HoldBack();
    if (data.activeLesson && !data.completed && !data.cancelTooltip) invitation->Extend(data.scrollRect);
}

void SkillBasedLessonButton::OnClickCourse() {
    tavroEventSystem->BlockWhileLeaving();
    audioEffectController->PlayClick(true);
    if (auto click = data.onClick) click();
}

// ---- States

SkillBasedLessonButton::State SkillBasedLessonButton::Done() const {
    bool detailsStay = !data.takesTime && !data.description.empty();
    return {.disc = Colours::sky,
            .icon = Colours::blue,
            .title = Colours::ink,
            .lock = data.locked ? 1.f : 0.f,
            .tick = 1,
            .details = detailsStay ? 1.f : 0.f,
            .sparkle = Sparkle::State::Completed};
}

SkillBasedLessonButton::State SkillBasedLessonButton::Locked() const {
    return {.disc = Colours::track,
            .icon = Colours::rest,
            .title = Colours::slate,
            .lock = 1,
            .details = data.description.empty() ? 0.f : 1.f,
            .sparkle = Sparkle::State::Locked};
}

SkillBasedLessonButton::State SkillBasedLessonButton::Open() const {
    float current = data.activeLesson ? 1 : 0;
    return {.disc = Colours::blue,
            .icon = Colours::white,
            .title = Colours::ink,
            .details = data.description.empty() ? 0.f : 1.f,
            .card = current,
            .open = current,
            .sparkle = Sparkle::State::Active};
}

void SkillBasedLessonButton::Show(const State& state) {
    discColour.Set(state.disc);
    iconColour.Set(state.icon);
    titleColour.Set(state.title);
    lockImage->SetAlpha(state.lock);
    lessonCompletedTickmark->rect.SetScale(state.tick);
    sparkle->SetState(state.sparkle);
    card->SetAlpha(state.card);
    details->SetAlpha(state.details);
    SetOpenShare(state.open);
}

Tween SkillBasedLessonButton::Turn(const State& state) {
    Sequence all;
    all.Call([=, this] { sparkle->SetState(state.sparkle); });
    all.Append(discColour.To(state.disc, seconds));
    all.Join(iconColour.To(state.icon, seconds));
    all.Join(titleColour.To(state.title, seconds));
    all.Join(DOFade(*lockImage, state.lock, seconds));
    all.Join(DOScale(*lessonCompletedTickmark, state.tick, seconds).Ease(Easing::OutExpo));
    all.Join(DOFade(*card, state.card, seconds));
    all.Join(DOFade(*details, state.details, seconds));
    all.Join(To(*this, &SkillBasedLessonButton::OpenShare, &SkillBasedLessonButton::SetOpenShare, state.open,
                seconds));
    return all;
}

// ---- Hand-over

void SkillBasedLessonButton::SetStateActive() {
    State state = Open();
    state.card = state.open = 1;
    Show(state);
}

void SkillBasedLessonButton::SetStateLocked() {
    Show(Locked());
}

Tween SkillBasedLessonButton::AnimateOldActiveItem() {
    State state = Done();
    state.open = 1;
    return Turn(state);
}

Tween SkillBasedLessonButton::AnimateClose() {
    return To(*this, &SkillBasedLessonButton::OpenShare, &SkillBasedLessonButton::SetOpenShare, 0.f, seconds);
}

Tween SkillBasedLessonButton::AnimateNewActiveItem() {
    return Turn(Open());
}

// ---- Places

void SkillBasedLessonButton::SetOpenShare(float share) {
    open = share;
    Arrange();
}

/// The row is as high as its texts need, but no lower than drawn.
void SkillBasedLessonButton::Arrange() {
    float width = std::lerp(textWidth, textWidthBeforeLock, lockImage->Alpha());
    TextStyle style = lessonTitle->Style();
    style.size = std::lerp(lowName, highName, open);
    lessonTitle->SetStyle(style);
    float indent = data.takesTime ? clock + 5 : 0;
    lessonDescription->SetMargins({indent, 0, 0, 0});
    float title = lessonTitle->PreferredSize(width).y;
    float description = data.description.empty() ? 0 : lessonDescription->PreferredSize(width).y;

    bool alone = data.description.empty() || (data.completed && data.takesTime);
    float texts = title + (alone ? 0 : description);
    float lowHeight = std::max(low, texts + 2 * lowMargin);
    float highHeight = std::max(high, highTextTop + title + highTextGap + description + roomForHint);
    float height = std::lerp(lowHeight, highHeight, open);
    node.rect.SetHeight(height);
    node.Get<LayoutElement>()->SetPreferred({Space::cardWidth, height});

    float size = std::lerp(lowDisc.width, highDisc.width, open);
    disc->rect.SetSizeDelta({size, size});
    disc->rect.SetPosition({std::lerp(lowDisc.x, highDisc.x, open), -std::lerp(lowDisc.y, highDisc.y, open)});

    float top = std::lerp((lowHeight - texts) / 2 - (alone ? 0 : twoLinesUp), highTextTop, open);
    lessonTitle->node.rect.SetSizeDelta({width, title});
    lessonTitle->node.rect.SetPosition({textX, -top});
    details->node.rect.SetSizeDelta({width, description});
    details->node.rect.SetPosition({textX, -top - title - highTextGap * open});
}

} // namespace Tavro::UI
