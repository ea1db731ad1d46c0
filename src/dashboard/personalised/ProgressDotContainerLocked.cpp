/*
 * Draws the mark at the end of the first week's line: a lock on a pulsing disc with a label below,
 * and a tick that waits unseen on top. Completion either plays the tick in or sets it at once, and
 * both ways hide the lock.
 */
#include "dashboard/personalised/ProgressDotContainerLocked.h"

#include "dashboard/personalised/AnimatedProofOfProgressPulse.h"
#include "dashboard/personalised/ProgressDotContainerWeekOne.h"
#include "dashboard/personalised/SmallTick.h"
#include "engine/draw/Picture.h"
#include "engine/draw/Shape.h"
#include "engine/text/Label.h"
#include "ui/AudioEffectController.h"
#include "ui/UIExtensions.h"

namespace Tavro::UI {
namespace {

constexpr float discSize = 28;
constexpr float pulseSize = 40;
constexpr float tickSize = 32;

} // namespace

void ProgressDotContainerLocked::Look(Build b) {
    node.rect.SetSize({discSize, discSize});
    Build lock = b.Named("Locked").Box();
    locked = lock;
    lock.Pin({0.5f, 0.5f}, {pulseSize, pulseSize}).Add<AnimatedProofOfProgressPulse>();
    lock.Disc(Colours::track);
    lock.Icon(Icons::locked, Colours::rest, 16);
    // The label hangs on the view and not on the lock's box, so it stays when the lock is hidden
    // and can fade by itself.
    bottomText = LabelBelowDot(b);
    bottomText->SetAlpha(weakLabel);
    SetLabelBelowDot(*bottomText, localizationContext->GetString("Week {0}", 2));
    tickmark = b.Add<SmallTick>(tickSize);
}

Tween ProgressDotContainerLocked::AnimateCompletionTickmarkIn() {
    Sequence all;
    all.Append(tickmark->Appear([this] { audioEffectController->PlayLevelCompleted(); }));
    // The lock goes last, when the tick of 32 already covers its disc of 28. Hidden earlier, it
    // would leave a gap.
    return all.Call([this] { locked->SetActive(false); });
}

void ProgressDotContainerLocked::SetTickmarkInstantly() {
    locked->SetActive(false);
    // The label goes here too, whereas the animated way leaves it to FadeText.
    bottomText->SetAlpha(0);
    tickmark->ShowAtOnce();
}

Tween ProgressDotContainerLocked::FadeText(bool fadeIn, float duration) {
    return DOFade(*bottomText, fadeIn ? 1.f : 0.f, duration);
}

} // namespace Tavro::UI
