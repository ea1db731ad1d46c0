/*
 * Shows the verdict on an answer as a coloured mark, a text and a sound. ShowResult works out a
 * state for the text, takes colour and icon from whether the answer passed, starts the sounds and
 * hands back the fade. HideResult fades the other way and then switches the node off. The fades
 * share one slot, while the delayed sound has its own.
 */
#include "exercises/reacting/ReactBySpeakingResultDisplay.h"

#include "engine/draw/Group.h"
#include "engine/draw/Picture.h"
#include "engine/draw/Shape.h"
#include "engine/text/Label.h"
#include "exercises/reacting/ReactBySpeakingHistory.h"
#include "ui/UIExtensions.h"
#include "ui/widgets/HalfDiscs.h"

namespace Tavro::UI {

using Model::SpeechResultType;
using State = ReactBySpeakingResultDisplay::CorrectnessState;

static constexpr float discSize = 56;
static constexpr float correctToExcellent = 0.5f;

static const char* TextFor(State state) {
    switch (state) {
    case State::IncorrectFirst: return Tr("Try again RBS");
    case State::IncorrectSecond: return Tr("Nice try");
    case State::WellDone: return Tr("Well done!");
    default: return Tr("Excellent!");
    }
}

// `wasFirstReply` counts only when the answer did not pass, `isLastStep` only when it was exact.
// PassClose on the last step is therefore still WellDone, while PassExact there gives
// ExcellentConfetti.
State ReactBySpeakingResultDisplay::DetermineCorrectnessState(SpeechResultType resultType, bool isLastStep,
                                                              bool wasFirstReply) {
    if (resultType == SpeechResultType::PassClose) return State::WellDone;
    if (resultType == SpeechResultType::PassExact)
        return isLastStep ? State::ExcellentConfetti : State::Excellent;
    return wasFirstReply ? State::IncorrectFirst : State::IncorrectSecond;
}

void ReactBySpeakingResultDisplay::Look(Build b) {
    canvasGroup = node.Add<Engine::Group>(0.f);
    Build column = b.Column({.gap = 12, .align = Align::UpperCentre});
    Build mark = column.Sized(discSize, discSize).Plate(Plate::Round(Colours::green));
    disc = mark.Target().Get<Shape>();
    icon = mark.Icon(Icons::right, Colours::white, discSize * 0.6f);
    halfDiscs = HalfDiscs(mark);
    text = column.Text(Type::h1.Centred());
}

void ReactBySpeakingResultDisplay::Initialize() {
    fade = Tween();
    canvasGroup->SetAlpha(0);
    node.SetActive(false);
}

Tween ReactBySpeakingResultDisplay::ShowResult(SpeechResultType resultType, bool isLastStep,
                                               bool wasFirstReply, float seconds) {
    // Initialize and HideResult leave the node switched off, so a fade alone would show nothing.
    node.SetActive(true);
    State state = DetermineCorrectnessState(resultType, isLastStep, wasFirstReply);
    bool pass = IsPass(resultType);
    disc->SetFill(pass ? Colours::green : Colours::red);
    icon->SetName(pass ? Icons::right : Icons::wrong);
    text->SetText(localizationContext->GetString(TextFor(state)));

    // Emptied for every result, so that a sound still waiting from an earlier exact answer doesn't
    // play into this one.
    excellent = Routine();
    if (!pass)
        audioEffectController->PlayIncorrect();
    else
        audioEffectController->PlayCorrect();
    if (resultType == SpeechResultType::PassExact) excellent = PlayExcellentSequence(isLastStep);
    return FadeTo(1, seconds);
}

// Follows the sound for a correct answer by half a second. The fade that ShowResult returns
// doesn't cover this wait: a fade of 0.3 seconds is over before the second sound begins.
Routine ReactBySpeakingResultDisplay::PlayExcellentSequence(bool isLastStep) {
    co_await Seconds(correctToExcellent);
    if (isLastStep) halfDiscs->Fire();
    audioEffectController->PlayExcellent();
}

Tween ReactBySpeakingResultDisplay::HideResult(float seconds) {
    return FadeTo(0, seconds).OnComplete([this] { node.SetActive(false); });
}

/// For the caller to play. A later one takes its place, wherever it plays.
Tween ReactBySpeakingResultDisplay::FadeTo(float alpha, float seconds) {
    Tween next = DOFade(*canvasGroup, alpha, seconds);
    fade = next;
    return next;
}

} // namespace Tavro::UI
