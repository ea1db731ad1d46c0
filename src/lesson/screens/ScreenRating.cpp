/*
 * Connects a rating bar with a submit button: a clicked star unlocks the button, whose click reads
 * the rating from the bar and hands it to the caller.
 */
#include "lesson/screens/ScreenRating.h"

#include "engine/draw/Picture.h"
#include "engine/text/Label.h"
#include "lesson/screens/Celebration.h"
#include "ui/controls/IconButtons.h"

namespace Tavro::UI {

void ScreenRating::Look(Build b) {
    SetPage(celebrationPage);
    b.At(117.5f, 176, 140, 147, Hold::Centre).Art("medal");
    Build texts = b.At(32, 354, 311, 0, Hold::Centre).Column({.width = 311, .gap = 8});
    texts.Translated(Type::h1.Centred(), Tr("How do you like Tavro?"));
    texts.Translated(Type::body.In(Colours::slate).Centred(), Tr("Your stars tell us how we are doing."));
    ratingBar = b.At(77.5f, 460, 220, 68, Hold::Centre).Add<RatingBar>();
    submitButton = b.At(32, 700, 311, 52, Hold::Bottom).Add<ButtonText>();
    exitButton = b.At(4, 50, 44, 44, Hold::Top).Named("Exit").Add<IconButtonBasicSmallExit>();
}

void ScreenRating::SetData(Data next) {
    ratingBar->SetData({.onRatingStarClicked = [this] { submitButton->SetInteractable(true); }});
    ratingBar->SetRating(next.prefilledRating);
    exitButton->SetData({.onPointerClicked = std::move(next.onReturnDashboard)});
    submitButton->SetData({.text = localizationContext->GetString("Send"),
                           .onPointerClicked = [this, submit = std::move(next.onSubmitRating)] {
                               // Called through a copy on the stack, which stays whole if the
                               // callback refills or destroys this screen.
                               if (auto callback = submit) callback(ratingBar->CurrentRating());
                           }});
    // Locked even with a prefilled rating: with 4 filled in, the learner still has to click a star
    // before sending.
    submitButton->SetInteractable(false);
}

} // namespace Tavro::UI
