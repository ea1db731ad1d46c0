#include "placement/screens/ScreenStartingLevelProgress.h"

#include "ui/controls/ButtonText.h"

#include <algorithm>

namespace Tavro::UI {

static constexpr float seconds = 2.5f;

bool ScreenStartingLevelProgress::UpdateData(const Data& next) {
    if (next.question.type != data.question.type) return false;
    SetData(next);
    OnAnimatedIn();
    return true;
}

void ScreenStartingLevelProgress::BuildFoot(Build foot) {
    if (HasHiddenContinuation() || data.question.options.empty()) return;
    AddButton(foot, data.question.options.front(), ButtonType::Primary, [this] { OnClick(); });
}

void ScreenStartingLevelProgress::OnAnimatedIn() {
    ScreenStartingLevelBase::OnAnimatedIn();
    if (HasHiddenContinuation())
        Animate();
    else if (progress)
        progress->SetProgress(1);
}

void ScreenStartingLevelProgress::Animate() {
    Sequence fill;
    if (progress)
        fill.Append(To(*progress, &ProgressBase::Progress, &ProgressBase::SetProgress, 1.f, seconds)
                        .Ease(Easing::OutQuad));
    else
        fill.Interval(seconds);
    progressSequence = Play(fill.OnComplete([this] { OnCompleteProgress(); }));
}

void ScreenStartingLevelProgress::OnCompleteProgress() {
    if (HasHiddenContinuation()) Choose(data.question.hiddenContinuation.front());
}

bool ScreenStartingLevelProgress::SkipsProgramme() const {
    return data.sltState && data.sltState->IsAboveIntermediate();
}

void ScreenStartingLevelRadial::Look(Build b) {
    ScreenStartingLevelProgress::Look(b);
    progress = b.At(87.5f, 300, 200, 200, Hold::Centre).Add<ProgressPrimaryCircular>();
}

void ScreenStartingLevelRadial::OnClick() {
    if (data.question.options.front().specialAction == "upperIntermediateProgramSkip" && SkipsProgramme())
        data.nextQuestion(data.sltState->GetUpperIntermediateProgramSkipId(), -1);
    else
        ScreenStartingLevelProgress::OnClick();
}

void ScreenStartingLevelProgramme::OnClick() {
    if (data.question.HasSpecialActionOfType(SpecialActionType::UpperIntermediateProgramSkip) &&
        SkipsProgramme())
        data.nextQuestion(data.sltState->GetUpperIntermediateProgramSkipId(), -1);
    else
        ScreenStartingLevelProgress::OnClick();
}

} // namespace Tavro::UI
