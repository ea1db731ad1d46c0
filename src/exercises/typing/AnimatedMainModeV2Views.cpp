/*
 * Moves the parts of the typing exercise between a large and a small picture. A single number,
 * shrinkage, drives the layout: SetShrinkage() computes each size and position from it, whether a
 * tween, a reset or a new lift calls it. Fades of the elements and of the buttons run in slots of
 * their own, beside the change of shape. Touch blocking is switched separately from alpha, so each
 * transition has to set it too.
 */
#include "exercises/typing/AnimatedMainModeV2Views.h"

#include "engine/draw/Group.h"
#include "engine/draw/Picture.h"
#include "engine/text/Label.h"
#include "lesson/ShrinkToFit.h"
#include "ui/UIExtensions.h"

#include <algorithm>
#include <cmath>

namespace Tavro::UI {
namespace {

constexpr float shapeSeconds = 0.3f;
constexpr float buttonSeconds = 0.5f;
constexpr float textHeight = 150; // down to the buttons on low screens

/// Where things stand in the block of an exercise, from its top.
struct Arrangement {
    float pictureTop, pictureSize;
    Vec2 listen;
    float texts;
};
constexpr Arrangement largeImage{47.5f, 356, {298, 335.5f}, 417};
constexpr Arrangement smallImage{66, 178, {232, 192}, 260};

} // namespace

void AnimatedMainModeV2Views::Look(Build b) {
    ceiling = b.At(0, 91.5f, 375, 0, Hold::Top).Box();
    Build middle = b.At(0, 72.5f, 375, 667, Hold::Centre).Box();
    block = middle;
    picture = middle.Pin({0.5f, 1}, {}).Add<ImageContainerFetchedWithPlaceholder>();

    Build elements = middle.Box();
    exerciseElements = elements.Target().Add<Engine::Group>();
    listenButton = elements.Pin({0, 1}, {52, 52}).Add<ListenButton>();
    Build texts = elements.Pin({0.5f, 1}, {311, textHeight}).Box();
    textElements = texts.Target().Add<Engine::Group>();
    texts = texts.Column({.gap = 16, .align = Align::UpperCentre});
    texts.Target().Add<ShrinkToFit>();
    text = texts.Text(Type::sentence.Centred());
    checkedUserInput = texts.Sized(311, 48).Add<CheckedUserInputMainModeV2>();

    Build buttons = b.Box();
    afterExerciseButtons = buttons.Target().Add<Engine::Group>();
    // Both buttons take the same place, so only one of them may be active at a time.
    continueButton = buttons.At(32, 700, 311, 52, Hold::Bottom).Add<ButtonText>();
    retryButton = buttons.At(32, 700, 311, 52, Hold::Bottom).Add<ButtonText>();
}

// ---- The picture

void AnimatedMainModeV2Views::SetShrinkage(float share) {
    shrinkage = share;
    auto between = [&](float large, float small) { return std::lerp(large, small, share); };
    // When the lifted picture would pass the ceiling, its top moves down by the excess and its
    // side shrinks by as much, so its bottom stays put. At share 1 an excess of 13 gives a top of
    // 66 + 13 = 79 and a size of 178 - 13 = 165, still ending at 244.
    float excess = share * HiddenByBar();
    float size = between(largeImage.pictureSize, smallImage.pictureSize) - excess;
    picture->node.rect.SetSize({size, size});
    picture->node.rect.SetY(-between(largeImage.pictureTop, smallImage.pictureTop) - excess);
    // Half the side makes a circle at share 1, and 0 leaves the corners square.
    picture->SetRounding(Corners::All(share * size / 2));
    // The picture is centred, so its right edge moves in by half of the excess, and the button
    // follows it.
    listenButton->node.rect.SetPosition({between(largeImage.listen.x, smallImage.listen.x) - excess / 2,
                                         -between(largeImage.listen.y, smallImage.listen.y)});
    textElements->node.rect.SetY(-between(largeImage.texts, smallImage.texts));
}

/// How much of the small picture would stand above the ceiling.
float AnimatedMainModeV2Views::HiddenByBar() const {
    float blockTop = block->rect.CanvasCentre().y + block->rect.Height() / 2;
    // Canvas heights grow upwards. The room is the gap between the ceiling and the top of the
    // unlifted small picture; with a room of 47, a lift of 60 hides 13, and a lift up to 47 hides
    // nothing.
    float room = ceiling->rect.CanvasCentre().y - (blockTop - smallImage.pictureTop);
    return std::max(0.f, lift - room);
}

void AnimatedMainModeV2Views::SetLift(float newLift) {
    lift = newLift;
    // Lays everything out again at the current share, so a lift takes effect in mid-tween as well
    // as at rest.
    SetShrinkage(shrinkage);
}

Tween AnimatedMainModeV2Views::ShrinkTo(float share) {
    Tween change = To(*this, &AnimatedMainModeV2Views::Shrinkage, &AnimatedMainModeV2Views::SetShrinkage,
                      share, shapeSeconds)
                       .Ease(Easing::InOutSine);
    shape = Play(change);
    return change;
}

void AnimatedMainModeV2Views::InitializeToLargeImageView() {
    // Empties both slots before setting the end values directly.
    shape = Tween();
    elementsFade = Tween();
    SetShrinkage(0);
    exerciseElements->SetAlpha(0);
    exerciseElements->blocksTouches = false;
}

Tween AnimatedMainModeV2Views::ToSmallImageInputView() {
    // Undoes what the other transitions switch off: the whole group after a reset or fade-out, the
    // texts after ToLargeImageView().
    exerciseElements->blocksTouches = true;
    textElements->blocksTouches = true;
    elementsFade = Play(DOFade(*exerciseElements, 1, shapeSeconds).Ease(Easing::InOutSine));
    return ShrinkTo(1);
}

Tween AnimatedMainModeV2Views::ToLargeImageView() {
    // The texts keep blocking touches until the picture has reached its full size.
    return ShrinkTo(0).OnComplete([this] { textElements->blocksTouches = false; });
}

void AnimatedMainModeV2Views::FadeOutExerciseElements() {
    exerciseElements->blocksTouches = false;
    elementsFade = Play(DOFade(*exerciseElements, 0, shapeSeconds).Ease(Easing::InOutSine));
}

// ---- The buttons

void AnimatedMainModeV2Views::ShowContinueOrRetryButton(bool useContinue, bool interactable) {
    continueButton->node.SetActive(useContinue);
    retryButton->node.SetActive(!useContinue);
    SetContinueAndRetryButtonsInteractability(interactable);
    afterExerciseButtons->blocksTouches = true;
    buttonsFade = Play(DOFade(*afterExerciseButtons, 1, buttonSeconds).Ease(Easing::InOutSine));
}

void AnimatedMainModeV2Views::HideContinueOrRetryButtons(bool instant) {
    // The nodes are switched off only when the fade has finished, or they would vanish at once.
    // Touches stop being blocked right away.
    auto remove = [this] {
        continueButton->node.SetActive(false);
        retryButton->node.SetActive(false);
    };
    afterExerciseButtons->blocksTouches = false;
    if (instant) {
        buttonsFade = Tween();
        afterExerciseButtons->SetAlpha(0);
        return remove();
    }
    buttonsFade =
        Play(DOFade(*afterExerciseButtons, 0, buttonSeconds).Ease(Easing::InOutSine).OnComplete(remove));
}

void AnimatedMainModeV2Views::SetContinueAndRetryButtonsInteractability(bool interactable) {
    continueButton->SetInteractable(interactable);
    retryButton->SetInteractable(interactable);
}

} // namespace Tavro::UI
