/*
 * Shows a level's title, tick, days and preview, and unfolds the rest of its description at a tap.
 * What moves hangs on one number, the open share between 0 and 1: Toggle sends it to the other
 * end, and SetOpenShare turns it into the alpha of the rest, the height of its window and the
 * angle of the arrow. The window is masked, so the text in it can keep its full height throughout.
 */
#include "dashboard/personalised/ExpandableRow.h"

#include "engine/draw/Group.h"
#include "engine/draw/Picture.h"
#include "engine/draw/Shape.h"
#include "engine/layout/LayoutElement.h"
#include "engine/layout/LinearGroup.h"
#include "engine/layout/ScrollArea.h"
#include "engine/text/Label.h"
#include "ui/UIExtensions.h"
#include "ui/controls/ButtonNoLinkedGraphic.h"

namespace Tavro::UI {
namespace {

constexpr float lowest = 120;
constexpr float above = 20;
constexpr float below = 22;
constexpr float gap = 2;
constexpr float previewToRest = 8;
constexpr float textToIcon = 12;
constexpr float iconSize = 24;
constexpr float half = 180;
constexpr float unfoldSeconds = 0.2f;

} // namespace

Shape& CompletionTick(Build b) {
    Shape& disc = b.Sized(iconSize, iconSize).Named("Completed").Disc(Colours::stone);
    Build(disc.node).Icon(Icons::right, Colours::white, 16);
    return disc;
}

// ---- Look

void ExpandableRow::Look(Build b) {
    node.Add<VerticalGroup>(LinearStyle{.padding = {0, above, 0, below}, .spacing = gap});
    node.GetOrAdd<LayoutElement>().SetMinHeight(lowest).SetFlexible({1, -1});

    Build head = b.Row({.gap = textToIcon, .align = Align::UpperLeft});
    title = head.Column().Text(titleType);
    completionTick = CompletionTick(head);
    practiceDays = b.Column({.padding = {0, 0, 0, gap}}).Text(Type::small.In(Colours::slate));
    Build first = b.Row({.padding = {0, gap, 0, 0}, .gap = textToIcon});
    descriptionPreview = first.Column().Text(Type::body);
    expansionArrow = first.Sized(iconSize, iconSize).Icon(Icons::more, Colours::steel, iconSize).node;
    LookOfRest(b);
    button = node.Add<ButtonNoLinkedGraphic>();
    button->SetData({.onPointerClicked = [this] { Toggle(); }});
}

void ExpandableRow::LookOfRest(Build b) {
    Build window = b.Named("Rest").Box();
    window.Target().Add<LayoutElement>().SetFlexible({1, -1});
    window.Target().Add<Mask>();
    description = window.Target().Add<Engine::Group>();
    // The group already puts 2 between preview and window, so the padding adds 8 - 2 = 6 to make 8
    // in all.
    Build column = window.Column({.padding = {0, previewToRest - gap, 0, gap}});
    text = column;
    rest = column.Text(Type::body.In(Colours::slate));
}

// ---- Data

void ExpandableRow::SetData(const LevelDescription& level) {
    title->SetText(level.title);
    completionTick->node.SetActive(level.hasTick);
    completionTick->SetFill(level.done ? Colours::blue : Colours::stone);
    practiceDays->SetText(level.days);
    // Hides the column around the label too, whose padding would otherwise still take room.
    practiceDays->node.Parent()->SetActive(!level.days.empty());
    descriptionPreview->SetText(level.preview);
    rest->SetText(level.rest);
    // With nothing to unfold, the arrow goes and the row takes no taps.
    expansionArrow->SetActive(!level.rest.empty());
    button->SetInteractable(!level.rest.empty());
    SetOpenShare(0);
}

void ExpandableRow::Toggle() {
    expanded = !expanded;
    // Starts from the present share, so a tap during the movement turns it round, for example from
    // 0.6 back to 0.
    Change(movement, To(*this, &ExpandableRow::OpenShare, &ExpandableRow::SetOpenShare, expanded ? 1.f : 0.f,
                        unfoldSeconds)
                         .OnComplete([this] { BringIntoView(); }));
}

// Runs once the movement is complete, as the row has its final height only then. A row that has
// just closed doesn't scroll.
void ExpandableRow::BringIntoView() {
    auto* area = node.GetInParents<ScrollArea>();
    if (expanded && area) ScrollToBottomIfOutsideBounds(*area, node, unfoldSeconds);
}

// The text's height is read at each step. For a text 90 high, a share of 0.5 makes the window 45
// high and turns the arrow by 90 degrees.
void ExpandableRow::SetOpenShare(float share) {
    openShare = share;
    description->SetAlpha(share);
    description->node.Get<LayoutElement>()->SetPreferredHeight(share * text->rect.Height());
    expansionArrow->rect.SetRotation(share * half);
}

} // namespace Tavro::UI
