/*
 * Lays out pairs as two columns of cards and moves each found pair to the top. cards holds those
 * still to be matched, row by row from the top, and the methods rely on that order. MoveToResults
 * slides a pair out, lets the cards above sink into the holes and brings the pair back in the next
 * free row, counted by found. SetData starts all over.
 */
#include "exercises/matching/MatchingGroup.h"

#include "engine/draw/Group.h"
#include "engine/draw/Shape.h"
#include "ui/UIExtensions.h"

#include <algorithm>
#include <ranges>

namespace Tavro::UI {

static constexpr float columnEdge = 181; // from the screen's side to the gap between the columns
static constexpr float rightColumn = 194;
static constexpr float gap = 12;
static constexpr size_t rowsDrawn = 5;
static constexpr float outOfSight = 200; // outwards
static constexpr float slideOutSeconds = 0.25f;
static constexpr float sinkSeconds = 0.2f;
static constexpr float slideInSeconds = 0.2f;

void MatchingGroup::Look(Build b) {
    all = b.Box();
    touches = all->Add<Engine::Group>();
}

void MatchingGroup::SetData(const Data& data) {
    // Comes before the cards are destroyed, since a MoveToResults still under way would go on
    // moving them.
    StopRoutines();
    all->DestroyChildren();
    rising = Tween();
    all->rect.SetY(0);
    touches->blocksTouches = true;
    cards.clear();
    found = 0;

    rowCount = data.rows.size();
    // The last row needs no gap below it, so one is added before dividing. A height of 388 with
    // five rows gives (388 + 12) / 5 = 80, which is a card of 68 and a gap of 12. Fewer rows don't
    // make the cards taller.
    rowHeight = (node.rect.Height() + gap) / float(std::max(rowsDrawn, rowCount));
    // The first row decides for all, so there has to be at least one.
    withPictures = data.rows[0]->right->type == Model::SessionItemMatchingOptionType::Image;
    for (size_t row = 0; row < rowCount; ++row) {
        Add(data.rows[row]->left, true, row, data);
        Add(data.rows[row]->right, false, row, data);
    }
}

void MatchingGroup::Add(const Model::Ref<Model::SessionItemMatchingOption>& option, bool isLeft, size_t row,
                        const Data& data) {
    MatchingItem& card = MatchingItem::Make(*all, *option);
    card.node.rect.SetAnchors({0, 1});
    card.node.rect.SetPivot({0, 1});
    card.node.rect.SetPosition({isLeft ? Space::cardMargin : rightColumn, TopOf(row)});
    SetWidth(card, isLeft || !withPictures ? Space::cardMargin : 40);
    card.SetData({option, isLeft, data.onTouched, data.onDragged});
    cards.emplace_back(card);
}

void MatchingGroup::SetWidth(MatchingItem& card, float margin) const {
    card.node.rect.SetSize({columnEdge - margin, rowHeight - gap});
}

// ---- A pair's way

Routine MatchingGroup::MoveToResults(Handle<MatchingItem> left, Handle<MatchingItem> right) {
    left->MoveAcross(left->node.rect.Position().x - outOfSight, slideOutSeconds, Easing::InOutCubic);
    right->MoveAcross(right->node.rect.Position().x + outOfSight, slideOutSeconds, Easing::InOutCubic);
    co_await Seconds(slideOutSeconds);

    TakeOut(left);
    TakeOut(right);
    co_await Seconds(sinkSeconds);

    // Taken only after the sinking, which has cleared the rows at the top: the first pair gets row
    // 0, the next row 1.
    size_t row = found++;
    SlideIn(*right, row);
    // The left card comes second and so ends up in front, with the joint that is added to it.
    SlideIn(*left, row);
    Build(left->node).Pin({1, 0.5f}, {19, 5}, {16, 0}).Disc(Colours::green); // joins the two
    co_await Seconds(slideInSeconds);
}

/// The cards above it sink.
void MatchingGroup::TakeOut(const Handle<MatchingItem>& card) {
    std::erase(cards, card);
    size_t row = rowCount;
    for (auto& other : cards | std::views::reverse)
        if (other->IsLeft() == card->IsLeft())
            other->MoveUpOrDown(TopOf(--row), sinkSeconds, Easing::OutBack);
}

void MatchingGroup::SlideIn(MatchingItem& card, size_t row) {
    constexpr float fromBelow = 35;
    // Result cards are narrower than before: 181 - 38 = 143, or 112 with pictures.
    float margin = withPictures ? 69 : 38;
    float x = card.IsLeft() ? margin : rightColumn;
    SetWidth(card, margin);
    card.node.MoveToFront();
    card.node.rect.SetPosition({x + (card.IsLeft() ? -outOfSight : outOfSight), TopOf(row) - fromBelow});
    card.SetState(MatchingItem::State::Result);
    card.MoveAcross(x, slideInSeconds, Easing::OutCubic);
    card.MoveUpOrDown(TopOf(row), slideInSeconds, Easing::OutCubic);
}

// ---- The end

void MatchingGroup::Lock() {
    touches->blocksTouches = false;
    // A found pair is still in cards while it slides out, so cards that are already matched keep
    // their look.
    for (auto& card : cards)
        if (card->CurrentState() != MatchingItem::State::MatchedCorrect)
            card->SetState(MatchingItem::State::AfterMatched);
}

void MatchingGroup::AnimateUpwards(float seconds) {
    constexpr float distance = 67;
    Change(rising, DOMoveY(*all, distance, seconds).Ease(Easing::OutQuart));
}

} // namespace Tavro::UI
