/*
 * Shows a sign with a title and description below it, and leads on either by itself or through one
 * button. A hidden continuation decides which: with one, OnAnimatedIn starts Animate, and the
 * subclass calls OnCompleteProgress when its sign is full; without one, the sign stands finished
 * and BuildFoot may offer the button. UpdateData takes a following item of the same type on the
 * same page, fades its texts and button in and starts the same path again. The ring and the
 * programme differ in their sign, its animation and where they look for the skip.
 */
#include "placement/screens/ScreenStartingLevelProgress.h"

#include "engine/draw/Group.h"
#include "placement/widgets/CalculatingRing.h"
#include "placement/widgets/LogoProgressAnimationController.h"
#include "ui/UIExtensions.h"
#include "ui/controls/ButtonText.h"

namespace Tavro::UI {

static constexpr float progressSeconds = 2.5f;
// Together 1.5 s and that second make the 2.5 s that the ring takes.
static constexpr float logoFillsFor = 1.5f; ///< then it takes a second to become the name
static constexpr float signToTitle = 28;
static constexpr float titleToCount = 12;
static constexpr float arrivalSeconds = 0.3f;
static constexpr std::string_view levelList = "#LEVEL_LIST_IN_SLT_V4#";

// ---- ScreenStartingLevelProgress

bool ScreenStartingLevelProgress::UpdateData(const Data& next) {
    // Refused before anything has changed, so the page stays as it was.
    if (next.question.type != data.question.type) return false;
    SetData(next);
    Sequence arrive;
    // The button is unset as long as BuildFoot has built none. Both fades are inserted at 0, so
    // they run side by side and end together after 0.3 s.
    for (auto& part : {texts, button}) {
        if (!part) continue;
        part->SetAlpha(0);
        arrive.Insert(0, DOFade(*part, 1, arrivalSeconds));
    }
    arrival = Play(arrive);
    // Called by hand because the page itself doesn't animate in again. Without it, a next item
    // with a hidden continuation would wait without leading on.
    OnAnimatedIn();
    return true;
}

void ScreenStartingLevelProgress::BuildTexts(const PageColumn& column) {
    BuildSign(column);
    column.Gap(signToTitle);
    Build below = TextColumn(column.Here().Box());
    // One group around title and description lets them fade as one. The programme also hands it to
    // its logo controller.
    texts = below.Target().Add<Engine::Group>();
    PageColumn parts(below);
    if (!data.question.title.empty())
        parts.Text("Title", ReplaceTags(data.question.title), IsCentred() ? Type::h1.Centred() : Type::title);
    if (data.question.description.empty()) return;
    parts.Gap(titleToCount);
    BuildDescription(parts);
}

/// A description that begins with its list isn't meant to be read.
void ScreenStartingLevelProgress::BuildDescription(const PageColumn& column) {
    if (!data.question.description.starts_with(levelList)) ScreenStartingLevelBase::BuildDescription(column);
}

void ScreenStartingLevelProgress::BuildParagraph(const PageColumn& column, const std::string& text) {
    Type type = Type::body.In(Colours::slate);
    column.Text("Description", ReplaceTags(text), IsCentred() ? type.Centred() : type);
}

void ScreenStartingLevelProgress::BuildFoot(Build foot) {
    // No button where the page moves on by itself, where there is nothing to choose or where
    // nothing can lead on. The check for empty options must come before front().
    if (HasHiddenContinuation() || data.question.options.empty() || !data.nextQuestion) return;
    auto& next = AddButton(foot, data.question.options.front(), ButtonType::Primary, [this] { OnClick(); });
    button = next.node.GetOrAdd<Engine::Group>();
}

void ScreenStartingLevelProgress::OnAnimatedIn() {
    ScreenStartingLevelBase::OnAnimatedIn();
    if (HasHiddenContinuation()) Animate();
}

void ScreenStartingLevelProgress::OnCompleteProgress() {
    // Needs a hidden continuation, which OnAnimatedIn checks before it starts the animation.
    Choose(data.question.hiddenContinuation.front());
}

void ScreenStartingLevelProgress::OnClick() {
    // The state may be null, and then the option is chosen as usual. The skip goes straight to a
    // page from the state, with -1 in place of an option's id.
    if (HasSkip() && data.sltState && data.sltState->IsAboveIntermediate())
        LeadOn(data.sltState->GetUpperIntermediateProgramSkipId(), -1);
    else
        Choose(data.question.options.front());
}

// ---- ScreenStartingLevelRadial

void ScreenStartingLevelRadial::BuildSign(const PageColumn& column) {
    progress = column.Here().Add<CalculatingRing>();
    progress->SetProgress(HasHiddenContinuation() ? 0 : 1);
}

void ScreenStartingLevelRadial::Animate() {
    // From empty, the ring fills quickly and then slows down: after half the time, 1.25 s, it
    // stands at 0.75.
    Tween fill = To(*progress, &ProgressBase::Progress, &ProgressBase::SetProgress, 1, progressSeconds);
    progressSequence = Play(fill.Ease(Easing::OutQuad).OnComplete([this] { OnCompleteProgress(); }));
}

bool ScreenStartingLevelRadial::HasSkip() const {
    // Looks at the first option alone, the one that the button stands for. It must exist, which
    // BuildFoot makes sure of before there is a button to click.
    return data.question.options.front().IsSpecialActionOfType(
        SpecialActionType::UpperIntermediateProgramSkip);
}

// ---- ScreenStartingLevelProgramme

void ScreenStartingLevelProgramme::BuildSign(const PageColumn& column) {
    logoProgressAnimationController = column.Here().Add<LogoProgressAnimationController>(logoFillsFor);
    // Animate doesn't run without a continuation, so the sign has to be put into its final state
    // here.
    if (!HasHiddenContinuation()) logoProgressAnimationController->MarkAsDone();
}

void ScreenStartingLevelProgramme::Animate() {
    logoProgressAnimationController->titleGroup = texts;
    logoProgressAnimationController->SetData([this] { OnCompleteProgress(); });
}

bool ScreenStartingLevelProgramme::HasSkip() const {
    // Unlike the ring, this finds the skip on any option, even a hidden one.
    return data.question.HasSpecialActionOfType(SpecialActionType::UpperIntermediateProgramSkip);
}

} // namespace Tavro::UI
