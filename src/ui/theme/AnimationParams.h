/*
 * Holds the defaults for timing and movement as plain values that can be changed at run time.
 * `BindTheme` binds one instance per container, so a change reaches whoever reads the value
 * afterwards. Durations and delays are separate fields: where both apply, the movement ends after
 * their sum.
 */
#pragma once

#include "engine/motion/Easing.h"
#include "ui/Engine.h"

#include <optional>

namespace Tavro::UI {

/// How long the interface's animations take, in seconds, and how they move. One for the whole app; a test
/// changes what it likes.
struct AnimationParams {
    Easing slidingScreenOutCurve{0.25f, 0.8f, 0.25f, 1};
    Easing popupAnimationCurve{0.2f, 0.9f, 0.3f, 1}; ///< of sheets, unless `popupAnimationEase` is set

    float slidingScreenDuration = 0.3f;
    float dashboardSettingsPanelSlideOutDuration = 0.14f;
    float dashboardSettingsPanelShowDuration = 0.2f;
    float dashboardMenuShowDuration = 0.2f;
    float dashboardMenuHideDuration = 0.2f;
    float buttonAnimationDuration = 0.15f;
    float inputFieldAnimationDuration = 0.25f;
    float switchAnimationDuration = 0.1f;
    float completeTickProgressDuration = 0.8f;
    float completeTickProgressDelay = 0;
    Easing completeTickProgressEasing = Easing::OutExpo;
    float completeTickBackgroundDuration = 0.2f;
    // Counted from a common start, the parts of the tick follow one another: the background runs
    // from 0.6 to 0.8, the long line from 0.8 to 0.9 and the short line from 0.9 to 1.0. Whoever
    // changes one of these times has to move the later delays as well.
    float completeTickBackgroundDelay = 0.6f;
    Easing completeTickBackgroundEasing = Easing::OutCubic;
    float completeTickLongLineDuration = 0.1f;
    float completeTickLongLineDelay = 0.8f;
    Easing completeTickLongLineEasing = Easing::OutCubic;
    float completeTickShortLineDuration = 0.1f;
    float completeTickShortLineDelay = 0.9f;
    Easing completeTickShortLineEasing = Easing::OutCubic;
    Easing tooltipShowAnimationEase = Easing::OutSine;
    Easing tooltipHideAnimationEase = Easing::OutSine;
    // Slow at both ends and quick in between, so a movement to and fro turns softly.
    Easing tooltipBounceAnimationEase = Easing::InOutQuart;
    Easing tooltipHorizontalBounceAnimationEase = Easing::OutQuad;
    float tooltipAnimationDuration = 0.3f;
    float tooltipBounceAnimationDuration = 1.0f;
    float tooltipHorizontalBounceAnimationDuration = 0.5f;
    // With the 0.3 of the animation itself, a tooltip stands after 0.6 seconds; hiding begins
    // without a wait.
    float tooltipShowDelay = 0.3f;
    float tooltipHideDelay = 0;
    float clickIndicatorAnimationDuration = 1.0f;
    Easing popupBackgroundFadeEase = Easing::InQuint;
    // Runs past its end and comes back, so what it moves must bear values slightly beyond the
    // target.
    Easing popupPaneEase = Easing::OutBack;
    std::optional<Easing> popupAnimationEase;
    float spinnerFade = 0.3f;
    float popoverShowSpeed = 0.2f;
    float goalSelectorSlideDuration = 0.2f;
    Easing goalSelectorSlideEase = Easing::OutCubic;
    float activeNowWiggleDuration = 0.3f;
    Easing activeNowWiggleEase = Easing::OutCubic;
    float dashboardExpandCollapseDuration = 0.25f;
    float imageContainerAnimationDuration = 0.3f;
    float interactiveTipStepAnimationDuration = 0.6f;
    float conversationBubbleDelay = 0.02f;
    Easing conversationBubbleRotationEasing = Easing::OutBack;
    // Started together, the rotation outlasts the fade and the translation by 0.1 seconds.
    float conversationBubbleRotationDuration = 0.4f;
    float conversationBubbleFadeDuration = 0.3f;
    float conversationBubbleTranslationDuration = 0.3f;
    Easing topbarShowAnimationEase = Easing::InQuart;
    Easing topbarHideAnimationEase = Easing::OutQuart;
    float topbarAnimationDuration = 0.2f;
    // Delay and animation add up to 0.3 seconds, as long as the slide below.
    float topbarShowDelay = 0.1f;
    float topbarHideDelay = 0;
    float topbarSlideDuration = 0.3f;
    float topbarProgressAnimationDuration = 0.3f;
    // Even speed over the 10 seconds below: a tenth of the way each second.
    Easing buildingProgramEase = Easing::Linear;
    float buildingProgramDuration = 10;
    // Quick at first, then slower: after 1.5 of the 3 seconds, three quarters of the way are done.
    Easing masteryProgressEase = Easing::OutQuad;
    float masteryProgressDuration = 3;
    Easing exampleFadeEase = Easing::OutCubic;
    float exampleFadeDuration = 0.3f;
    // Zero goes on without a pause. Where a kind of exercise has both delays, the one after a
    // wrong answer is the longer, which leaves time to read the right one.
    float exerciseMainCorrectAnswerDelay = 0;
    float exerciseMainIncorrectAnswerDelay = 1;
    float exerciseEasyCorrectAnswerDelay = 0;
    float exerciseEasyIncorrectAnswerDelay = 1;
    float exerciseSentenceMediumCorrectAnswerDelay = 0.3f;
    float exerciseSentenceEasyAnswerDelay = 0;
    float exerciseListeningCorrectAnswerDelay = 0.3f;
    float exerciseListeningIncorrectAnswerDelay = 1.5f;
    // The longest of the answer delays; a misrecognized answer waits one second less.
    float exerciseSpeakingIncorrectAnswerDelay = 3;
    float exerciseSpeakingMisrecognizedAnswerDelay = 2;
    float answerRevealerSpeakingSetAnswer = 0.2f;
    float exerciseRecitedBubbleShrink = 0.1f;
    float exerciseRecitedMisrecognizedTutorialDelay = 0.4f;
    Easing typingModesInputFieldShake = Easing::Linear;
    float typingModesInputFieldShakeDuration = 0.12f;
    float exerciseEasyTypingCorrectAnswerDelay = 0.1f;
    float exerciseEasyTypingIncorrectAnswerDelay = 0.3f;
    Easing exerciseEasyTypingButtonFadeEasing = Easing::Linear;
    Easing exerciseEasyTypingCaretFadeEasing = Easing::OutCubic;
    float listeningComprehensionAfterAnswerDelay = 1;
    float exerciseRecitedRevealerFade = 0.2f;
    // For recited answers the wait grows from correct (0.8) over misrecognized (1) to incorrect
    // (1.5).
    float exerciseRecitedCorrectAnswerDelay = 0.8f;
    float exerciseRecitedIncorrectAnswerDelay = 1.5f;
    float exerciseRecitedMisrecognizedAnswerDelay = 1;
};

} // namespace Tavro::UI
