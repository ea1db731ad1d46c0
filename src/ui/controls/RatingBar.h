/*
 * Declares a star rating whose owner hears of a tap through a callback without arguments, and then
 * reads the grade from CurrentRating.
 */
#pragma once

#include "core/localisation/LocalizationContext.h"
#include "ui/AudioEffectController.h"
#include "ui/View.h"

namespace Tavro::UI {

/// Five stars to rate something, with a word for the grade.
class RatingBar : public View {
public:
    struct Data {
        std::function<void()> onRatingStarClicked;
    };
    void SetData(Data next) { onRatingStarClicked = std::move(next.onRatingStarClicked); }

    // Does not call `onRatingStarClicked`, so an owner can set a stored rating without hearing
    // back.
    void SetRating(int rating);
    int CurrentRating() const { return currentRating; }
    /// 1 to 5.
    void HandleStarButtonClick(int buttonNumber);

private:
    void Look(Build b) override;
    void ShowRatingText(int rating);

    Inject<AudioEffectController> audioEffectController;
    Inject<LocalizationContext> localizationContext;
    std::vector<Handle<Icon>> starImages;
    Handle<Label> ratingText;
    TweenSlot sequence;
    std::function<void()> onRatingStarClicked;
    // 0 while nothing is rated. A tap sets it before the callback runs.
    int currentRating = 0;
};

} // namespace Tavro::UI
