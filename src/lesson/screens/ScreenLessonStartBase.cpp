/*
 * Provides the frame that lesson start pages share: a dimmer, the splash with the subclass's
 * content, the main button, a loading skeleton and a back button. Look calls LookOfContent for the
 * middle part, and a subclass later calls Fill to supply the texts and callbacks.
 */
#include "lesson/screens/ScreenLessonStartBase.h"

#include "engine/draw/Group.h"
#include "engine/draw/Picture.h"
#include "engine/draw/Shape.h"
#include "ui/controls/IconButtons.h"

namespace Tavro::UI {

void ScreenLessonStartBase::Look(Build b) {
    SetPage({.fill = Colours::night});
    bgDimmer = b.Named("BgDimmer").Fill({.fill = Colours::night}).node.Add<Engine::Group>(0.f);
    bgDimmer->node.SetActive(false);
    Build all = b.Named("Splash").Box();
    splash = all;
    LookOfContent(all);
    Build bottom = all.Named("Bottom").Box();
    bottomHolder = bottom;
    button = bottom.At(32, 700, 311, 52, Hold::Bottom).Add<ButtonText>();
    skeleton = b.Add<ScreenSkeleton>();
    backButton = b.At(4, 50, 44, 44, Hold::Top).Named("Back").Add<IconButtonSecondarySmallBack>();
    backButton->node.SetActive(false);
}

Node& ScreenLessonStartBase::LookOfNight(Build b) {
    Node& town = b.At(0, 0, 375, 420, Hold::Top).Art("night", Fit::Cover).node;
    Build foot = b.At(0, 300, 375, 512, Hold::Rising).Box();
    // On a 375 by 812 layout the fade runs from 300 to 390 and solid night follows, which hides
    // the picture's lower edge at 420.
    foot.At(0, 0, 375, 90).Fill({.gradient = Gradient{Colours::night.WithAlpha(0), Colours::night}});
    foot.Inset({0, 90, 0, 0}).Fill({.fill = Colours::night});
    return town;
}

void ScreenLessonStartBase::ShowSkeleton(ScreenSkeleton::Style style) {
    skeleton->SetData(style);
    skeleton->Show();
    if (style != ScreenSkeleton::Style::Exercise) return;
    // The exercise comes next, and what fades shows all that stands below it.
    SetPage(Plate::page);
    splash->SetActive(false);
}

void ScreenLessonStartBase::Fill(Actions next) {
    isReady = true;
    bgDimmer->SetAlpha(0);
    bgDimmer->node.SetActive(true);
    onClickedNext = std::move(next.onClickedNext);
    // Must be read before the next line moves the callback away; without a callback there is no
    // back button.
    backButton->node.SetActive(bool(next.onClickedBack));
    backButton->SetData({.onPointerClicked = std::move(next.onClickedBack)});
    // Goes through the virtual method, so an override runs before the stored callback.
    button->SetData({.text = next.buttonText, .onPointerClicked = [this] { OnClickedGetStarted(); }});
}

void ScreenLessonStartBase::OnClickedGetStarted() {
    // Calls a local copy, which stays alive even if the callback leads to a new Fill.
    if (auto callback = onClickedNext) callback();
}

} // namespace Tavro::UI
