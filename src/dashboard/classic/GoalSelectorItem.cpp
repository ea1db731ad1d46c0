/*
 * Builds a goal's card in Look and fills it in SetData, which needs the handles that Look stores:
 * picture, title, progress text and two badges that are switched on or off. GoalPicture crops the
 * picture. A tap on the card goes to the callback in the data, with the goal's id; the wiggle of
 * the badge isn't started by the tap here but by a separate call.
 */
#include "dashboard/classic/GoalSelectorItem.h"

#include "core/localisation/LocalizationContext.h"
#include "engine/draw/Group.h"
#include "engine/draw/Picture.h"
#include "engine/draw/Shape.h"
#include "engine/layout/LayoutElement.h"
#include "engine/text/Label.h"
#include "ui/UIExtensions.h"
#include "ui/controls/ButtonNoLinkedGraphic.h"
#include "ui/widgets/ImageContainerFetched.h"

#include <algorithm>

namespace Tavro::UI {
namespace {

constexpr float cardWidth = 284;
constexpr float cardHeight = 176;
constexpr float cardTextWidth = cardWidth - 2 * 16;
constexpr float badgeX = 14;
constexpr float wiggleWay = 10;
constexpr float otherGoalsAlpha = 0.3f;
constexpr float cutAbove = 0.72f; ///< of the height that the card has no room for: the sky goes first

/// A goal's picture, cut to the card's width and height.
class GoalPicture : public ImageContainerFetched {
    void Look(Build b) override {
        node.Add<Mask>(Corners::Top(Radius::card));
        ImageContainerFetched::Look(b);
    }
    // Scales the picture to cover the box and shares out the height that is left over. With a box
    // of 284 by 106, a picture of 568 by 412 is scaled by 0.5 to a height of 206. Of the 100 too
    // many, 72 go above and 28 below. A picture that is wider in proportion gives offsets of 0.
    void Arrange(Vec2 picture) override {
        Vec2 box = node.rect.Size();
        float tooHigh = picture.y * std::max(box.x / picture.x, box.y / picture.y) - box.y;
        image->node.rect.SetOffsets({0, -tooHigh * (1 - cutAbove)}, {0, tooHigh * cutAbove});
    }
};

} // namespace

void GoalSelectorItem::Look(Build b) {
    // The item takes 300 in width for a card of 284, which leaves 16 between neighbours.
    node.Add<LayoutElement>().SetPreferred({pitch, cardHeight});
    Build card = b.Pin({0, 0.5f}, {cardWidth, cardHeight}).Named("Card").Plate(Plate::card);
    card.Target().Add<ButtonNoLinkedGraphic>().SetData({.onPointerClicked = [this] { GoalImageClicked(); }});
    imageContainerFetched = card.Pin({0, 1}, {cardWidth, 106}).Add<GoalPicture>();
    goalTitle = card.At(16, 116, cardTextWidth, 24).Text(Type::bodyBold.Lines(1));
    goalProgressText = card.At(16, 140, cardTextWidth, 20).Text(Type::small);

    Build badge =
        card.Pin({0, 1}, {116, 26}, {badgeX, -14}).Named("Current").Plate(Plate::Round(Colours::white));
    goalActiveBadge = badge;
    Build chip = badge.Inset({}).Row({.gap = 6, .align = Align::MiddleCentre});
    chip.Icon(Icons::goal, Colours::blue, 15);
    chip.Translated(Type::captionBold.In(Colours::blue), Tr("Your goal"));

    Build tick = card.At(240, 11, 32, 32).Named("Completed").Plate(Plate::Round(Colours::green));
    goalCompletedIconBadge = tick;
    tick.Icon(Icons::right, Colours::white, 20);
}

void GoalSelectorItem::SetData(Data next) {
    data = std::move(next);
    goalTitle->SetPlainText(data.title);
    data.progressText.ShowIn(*goalProgressText);
    // Completed goes before active: a goal that is both gets the leaf colour, though both of its
    // badges show.
    goalProgressText->SetTint(data.completed   ? Colours::leaf
                              : data.activeNow ? Colours::blue
                                               : Colours::slate);
    // Set ahead of the load, so the value is in place whenever the picture arrives.
    imageContainerFetched->endAlpha = data.activeNow ? 1 : otherGoalsAlpha;
    if (!data.imageUrl.empty()) imageContainerFetched->LoadFromUrl(data.imageUrl);
    goalActiveBadge->SetActive(data.activeNow);
    goalCompletedIconBadge->SetActive(data.completed);
}

void GoalSelectorItem::GoalImageClicked() {
    log.Debug("GoalImageClicked {id}", data.id);
    // Calls a copy, since the callback may replace the data or destroy this card while it runs.
    if (auto callback = data.onImageClicked) callback(data.id);
}

void GoalSelectorItem::StartActiveNowAnimation() {
    log.Debug("StartActiveNowAnimation");
    float third = animationParams->activeNowWiggleDuration / 3;
    Sequence all;
    // Goes from 14 to 4, to 24 and back to 14, each in a third of the time. The last stop is the
    // place that Look gave the badge.
    for (float x : {badgeX - wiggleWay, badgeX + wiggleWay, badgeX})
        all.Append(DOMoveX(*goalActiveBadge, x, third).Ease(animationParams->activeNowWiggleEase));
    wiggle = Play(all);
}

} // namespace Tavro::UI
