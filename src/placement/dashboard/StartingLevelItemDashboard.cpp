/*
 * Draws one part of the test as a card on top of `SimpleItemDashboard`. `Look` adds a veil and a
 * description, and `SetData` fills them from the part and then lets `HandleLock` choose the
 * height. The later variants override single steps of this path: one leaves the height alone, the
 * other shows an icon on a disc and supplies no picture.
 */
#include "placement/dashboard/StartingLevelItemDashboard.h"

#include "dashboard/shared/CardLook.h"
#include "engine/draw/Picture.h"
#include "engine/draw/Shape.h"
#include "engine/layout/LayoutElement.h"
#include "engine/text/Label.h"

namespace Tavro::UI {
namespace {

constexpr float veiled = 0.4f;
constexpr float lowHeight = 72;
constexpr Vec2 hint{24, -39}; ///< keeps its text on the card
constexpr float discSize = 80;
constexpr Vec2 discPlace{-32, 0};

} // namespace

void StartingLevelItemDashboard::Look(Build b) {
    SimpleItemDashboard::Look(b);
    // Over the whole card, so that its picture doesn't shine through its texts.
    veil = b.Fill({.fill = Colours::air.WithAlpha(veiled), .corners = Corners::All(Radius::card)}).node;
    courseDescription = Build(*courseName->node.Parent()).Text(Type::small.In(Colours::slate).Lines(2));
    CourseMainInfoRect().rect.Fill({hint.x, -hint.y, -hint.x, hint.y});
}

void StartingLevelItemDashboard::SetData(Data next) {
    // Stored first, because the names below refer into the member and not into the argument, which
    // has been moved from.
    data = std::move(next);
    auto& [item, completed, locked, icon] = data.part;
    veil->SetActive(locked);
    UpdateState(completed, locked, PictureOf(data.part), item->name.OrEmpty());
    courseDescription->SetPlainText(item->description.OrEmpty());
    courseDescription->node.SetActive(!completed && item->description);
    HandleLock(completed);
}

Model::Ref<Model::Image> StartingLevelItemDashboard::PictureOf(const StartingLevelPage::Part& part) const {
    return part.item->image;
}

void StartingLevelItemDashboard::HandleLock(bool completed) {
    float height = completed ? lowHeight : CardLook::size.y;
    node.rect.SetHeight(height);
    node.Get<LayoutElement>()->SetPreferredHeight(height);
    // Shifts the tick by half the height left over: one 32 high on a card 72 high gets (32 - 72) /
    // 2 = -20.
    if (completed) courseCompletedTickmark->rect.SetY((courseCompletedTickmark->rect.Height() - height) / 2);
}

void StartingLevelItemDashboard::OnClickCourse() {
    SimpleItemDashboard::OnClickCourse();
    // The binding copies `data`, so the part and the callback outlive the card during the call.
    if (auto [part, click] = data; click) click(*part.item); // it may destroy the card
}

// ---- With an icon

void StartingLevelItemDashboardV4::Look(Build b) {
    StartingLevelItemDashboardV2::Look(b);
    Build round = Build(*node.FindChild("Picture"))
                      .Pin({1, 0.5f}, {discSize, discSize}, discPlace)
                      .Plate(Plate::Round(Colours::sky));
    disc = round;
    icon = round.Icon("", Colours::blue, discSize / 2);
}

void StartingLevelItemDashboardV4::SetData(Data next) {
    // The icon is read before `next` is moved on. A part without one hides the disc, and `SetName`
    // gets no null.
    disc->SetActive(next.part.icon);
    if (next.part.icon) icon->SetName(next.part.icon);
    StartingLevelItemDashboardV2::SetData(std::move(next));
}

} // namespace Tavro::UI
