/*
 * Thanks the learner with a celebration and a sound, and goes on by a button or by itself. SetData
 * decides which, and starts both the drawing and the sound.
 */
#include "lesson/screens/ScreenFeedbackThankYou.h"

#include "engine/text/Label.h"
#include "lesson/screens/Celebration.h"

namespace Tavro::UI {

void ScreenFeedbackThankYou::Look(Build b) {
    SetPage(celebrationPage);
    celebration =
        b.At(47.5f, 170, 280, 220, Hold::Centre).Add<Celebration>("lesson-complete", Vec2{140, 110});
    Build texts = b.At(32, 414, 311, 0, Hold::Centre).Column({.width = 311, .gap = 8});
    texts.Translated(Type::h1.Centred(), Tr("Thank you!"));
    texts.Translated(Type::body.In(Colours::slate).Centred(),
                     Tr("What you tell us makes the next lessons better."));
    continueButton = b.At(32, 700, 311, 52, Hold::Bottom).Add<ButtonText>();
}

void ScreenFeedbackThankYou::SetData(Data next) {
    continueButton->SetData({.text = localizationContext->GetString("Continue"),
                             .onPointerClicked = std::move(next.onClickContinue)});
    // The button gets its data in either case, but with autoContinue it is hidden and the caller
    // has to lead on.
    continueButton->node.SetActive(!next.autoContinue);
    constexpr float badgeDelay = 0.5f;
    celebration->Begin(next.autoContinue ? 0 : badgeDelay); // it isn't there for long
    PlayThankYou();
}

Routine ScreenFeedbackThankYou::PlayThankYou() {
    constexpr float soundDelay = 1.2f;
    // Counted from SetData, not from the badge, so the sound comes 1.2 seconds after the badge
    // starts with autoContinue and 0.7 after it otherwise.
    co_await Seconds(soundDelay);
    audioEffectController->PlayThankYou();
}

} // namespace Tavro::UI
