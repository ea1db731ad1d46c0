/*
 * Lays out a page with a picture, a title, a description and a button, and fills it from one data
 * entry. The fetcher goes ahead only if there is an entry and its tutorial is still due; then it
 * reports the tutorial, creates the screen and hands it the data. The caller's callback travels
 * with that data and ends up on the button.
 */
#include "lesson/ScreenIntro.h"

#include "core/preferences/TutorialTracker.h"
#include "engine/draw/Picture.h"
#include "engine/text/Label.h"

namespace Tavro::UI {

void ScreenIntro::Look(Build b) {
    // Centred on a width of 375: (375 - 240) / 2 = 67.5.
    image = b.At(67.5f, 164, 240, 240, Hold::Centre).Picture(Fit::Cover, Corners::All(Radius::sheet));
    Build texts = b.At(32, 432, 311, 0, Hold::Centre).Column({.width = 311, .gap = 8});
    title = texts.Text(Type::title.Centred());
    description = texts.Text(Type::body.In(Colours::slate).Centred());
    continueButton = b.At(32, 700, 311, 52, Hold::Bottom).Add<ButtonText>();
}

void ScreenIntro::SetData(Data next) {
    auto& entry = next.modeSpecificData;
    image->Show(art->Get(entry.image));
    title->SetText(localizationContext->GetString(entry.title));
    description->SetText(localizationContext->GetString(entry.description));
    continueButton->SetData({.text = localizationContext->GetString("Continue"),
                             .onPointerClicked = std::move(next.onClickContinue)});
}

ScreenIntro* IntroScreenFetcher::CreateIntroScreenIfNeeded(const IntroScreenDataEntry* entry, Node& parent,
                                                           std::function<void()> onContinue) {
    // The null test must come first, as the second reads the entry. Asking also marks the tutorial
    // as shown, so ask only when the page will really be made.
    if (!entry || !tutorialTracker->ShouldShowTutorialMarkAsShown(entry->type)) return nullptr;
    tavroAnalytics->ShowTutorial(entry->type);
    ScreenIntro& screen = introFactory->Create(parent);
    screen.SetData({*entry, std::move(onContinue)});
    return &screen;
}

} // namespace Tavro::UI
