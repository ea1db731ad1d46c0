/*
 * Declares the display of a verdict, whose owner calls Initialize to hide it, then ShowResult and
 * HideResult in turn, and plays the fades they return.
 */
#pragma once

#include "core/localisation/LocalizationContext.h"
#include "model/content/SpeechResponse.h"
#include "ui/AudioEffectController.h"
#include "ui/View.h"

namespace Engine {
class Burst;
}

namespace Tavro::UI {

/// Says how an answer was, with its sound. It begins at the upper edge of its place.
class ReactBySpeakingResultDisplay : public View {
public:
    enum class CorrectnessState { IncorrectFirst, IncorrectSecond, WellDone, Excellent, ExcellentConfetti };
    // Depends on its arguments alone, so it can be asked without a display.
    static CorrectnessState DetermineCorrectnessState(Model::SpeechResultType resultType, bool isLastStep,
                                                      bool wasFirstReply);

    /// Hidden.
    void Initialize();
    // The sound starts with the call itself, not with the returned fade.
    Tween ShowResult(Model::SpeechResultType resultType, bool isLastStep, bool wasFirstReply, float seconds);
    Tween HideResult(float seconds);

private:
    void Look(Build b) override;
    Routine PlayExcellentSequence(bool isLastStep);
    Tween FadeTo(float alpha, float seconds);

    Inject<LocalizationContext> localizationContext;
    Inject<AudioEffectController> audioEffectController;
    Handle<Engine::Group> canvasGroup;
    Handle<Shape> disc;
    Handle<Icon> icon;
    Handle<Label> text;
    Handle<Engine::Burst> halfDiscs;
    // Apart from `fade`, because the delayed sound may still be waiting when the fade is over.
    RoutineSlot excellent;
    TweenSlot fade;
};

} // namespace Tavro::UI
