/*
 * Lays out a row of star buttons with room for a word below, and keeps tints, word and stored
 * rating in step. A tap runs ShowRatingText, the click sound and SetRating in turn, and ends in
 * the owner's callback. A rating set from outside colours the stars without word, sound or
 * callback.
 */
#include "ui/controls/RatingBar.h"

#include "engine/draw/Picture.h"
#include "engine/layout/LayoutElement.h"
#include "engine/text/Label.h"
#include "ui/UIExtensions.h"
#include "ui/controls/ButtonNoLinkedGraphic.h"

#include <algorithm>

namespace Tavro::UI {
namespace {

constexpr int stars = 5;
constexpr float starSize = 34;
constexpr float textHeight = 24;
constexpr float textWidth = 120;
constexpr float textRise = 18;
constexpr float textSeconds = 0.2f;

constexpr const char* keys[stars] = {Tr("Poor"), Tr("Fair"), Tr("Okay"), Tr("Good"), Tr("Excellent")};

} // namespace

void RatingBar::Look(Build b) {
    Vec2 size{stars * Space::touch, Space::touch + textHeight};
    node.rect.SetSize(size);
    node.Add<LayoutElement>().SetPreferred(size);
    for (int i = 0; i < stars; ++i) {
        Build place = b.Pin({0, 1}, {Space::touch, Space::touch}, {Space::touch * float(i), 0}).Box();
        starImages.push_back(place.Icon(Icons::star, Colours::track, starSize));
        // The bar clicks by itself.
        auto& button = place.Target().Add<ButtonNoLinkedGraphic>(false);
        // `i` counts from 0 and ratings from 1, so the first star reports 1.
        button.SetData({[this, i] { HandleStarButtonClick(i + 1); }});
    }
    ratingText = b.Pin({0.5f, 0}, {textWidth, textHeight}).Text(Type::bodyBold.Centred());
    ratingText->SetAlpha(0);
}

void RatingBar::HandleStarButtonClick(int buttonNumber) {
    ShowRatingText(buttonNumber);
    audioEffectController->PlayClick(true);
    SetRating(buttonNumber);
    // Last, for the screen may go with it.
    if (auto callback = onRatingStarClicked) callback();
}

// 3 lights the stars with index 0 to 2. Anything below 0 is stored as 0, which leaves them all
// unlit.
void RatingBar::SetRating(int rating) {
    currentRating = std::max(rating, 0);
    for (int i = 0; i < stars; ++i)
        starImages[i]->SetTint(i < currentRating ? Colours::sun : Colours::track);
}

// Needs 1 to 5, since `rating - 1` is the index into `keys`.
void RatingBar::ShowRatingText(int rating) {
    Node& text = ratingText->node;
    ratingText->SetText(localizationContext->GetString(keys[rating - 1]));
    ratingText->SetAlpha(0);
    // The text is pinned to the middle of the bar: 1 puts it two touch widths to the left, 3 at
    // the middle, 5 two to the right. It starts 18 too low and rises to 0.
    text.rect.SetPosition({Space::touch * (float(rating) - (stars + 1) / 2.f), -textRise});
    Sequence rise;
    rise.Append(DOMoveY(text, 0, textSeconds));
    rise.Join(DOFade(*ratingText, 1, textSeconds));
    sequence = Play(rise);
}

} // namespace Tavro::UI
