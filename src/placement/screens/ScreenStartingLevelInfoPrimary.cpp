/*
 * Builds pages with a single button, taken from the item's first option, in three forms: a list of
 * skill levels, a celebration of something completed, or plain texts with perhaps a picture after
 * them. BuildTexts picks the form, and Page and AboveTexts follow the same two checks, so a change
 * to one form usually touches all three. The button leads on directly or asks for the microphone
 * first.
 */
#include "placement/screens/ScreenStartingLevelInfoPrimary.h"

#include "lesson/screens/Celebration.h"
#include "placement/widgets/AnimatedSkillLevelElements.h"
#include "ui/AudioEffectController.h"
#include "ui/widgets/ImageContainerFetched.h"

namespace Tavro::UI {
namespace {

constexpr float slide = 0.3f; ///< until the page has arrived
constexpr float celebrationDelay = 0.5f;
constexpr float celebrationSound = 0.6f;
struct Drawing {
    const char* name;
    Vec2 size;
    // A point within `size`: {140, 110} is the middle of 280 by 220, while {150, 216} is 4 above
    // the lower edge, hence the 64 to the title there instead of 16.
    Vec2 badge;
    float toTitle;
};
constexpr Drawing testDone{"lesson-complete", {280, 220}, {140, 110}, 16}; ///< or a day of it
constexpr Drawing weekDone{"course-complete", {300, 220}, {150, 216}, 64}; ///< the badge hangs over its edge

constexpr float belowLevel = 4;

constexpr float overallLevelComes = 1.5f;
constexpr float belowTopBar = 4;
constexpr float titleToLine = 6;
constexpr float lineToCard = 24;
constexpr float endOfAir = 360.f / 812;

} // namespace

BoxStyle ScreenStartingLevelInfoPrimary::Page() const {
    if (!IsCompletion() && !IsSkillLevelList()) return ScreenStartingLevelBase::Page();
    // A copy, so that moving the gradient's end for skill levels leaves the shared style as it is.
    // 360 / 812 ends it at about 0.44.
    BoxStyle page = celebrationPage;
    if (IsSkillLevelList()) page.gradient->end = endOfAir;
    return page;
}

float ScreenStartingLevelInfoPrimary::AboveTexts() const {
    bool isClose = HasTopBar() && (IsSkillLevelList() || IsCompletion());
    return isClose ? belowTopBar : ScreenStartingLevelBase::AboveTexts();
}

void ScreenStartingLevelInfoPrimary::BuildTexts(const PageColumn& column) {
    // Checked first, so the skill levels win where both forms apply.
    if (IsSkillLevelList()) return BuildSkillLevels(column);
    if (IsCompletion()) return BuildCompletion(column);
    ScreenStartingLevelBase::BuildTexts(column);
    if (HasStyle(StyleAttributeType::ImageAfterText) && !PictureUrl().empty()) {
        column.Gap(Space::blocks);
        BuildDrawing(column, PictureUrl());
    }
}

void ScreenStartingLevelInfoPrimary::BuildParagraph(const PageColumn& column, const std::string& text) {
    Type type = IsCompletion() ? Type::small.In(Colours::slate).Centred() : Type::body.In(Colours::slate);
    // Split before tags are replaced: ReplaceTags could turn the placeholders into levels, and
    // there would be nothing left to split at.
    auto pieces = SplitAtSkillLevels(text);
    PageColumn lines(TextColumn(column.Here().Box(), Space::titleToText));
    for (auto& piece : pieces) {
        if (piece.kind == DescriptionPiece::Kind::SkillLevel) {
            lines.Text("Level", ReplaceTags(piece.text), Type::answer.Centred());
            if (&piece != &pieces.back()) lines.Gap(belowLevel);
        } else {
            lines.Text("Description", ReplaceTags(piece.text), type);
        }
    }
}

void ScreenStartingLevelInfoPrimary::BuildCompletion(const PageColumn& column) {
    const Drawing& drawing = data.sltState ? testDone : weekDone;
    // This runs while the page is being built, so the slide of 0.3 is added to the delay and the
    // celebration begins after 0.8 seconds. The sound in OnAnimatedIn counts from the arrival and
    // needs no such addition.
    column.Here()
        .Sized(drawing.size.x, drawing.size.y)
        .Add<Celebration>(drawing.name, drawing.badge)
        .Begin(slide + celebrationDelay);
    column.Gap(drawing.toTitle);
    column.Text("Title", ReplaceTags(data.question.title), Type::h1.Centred());
    column.Gap(Space::titleToText);
    BuildDescription(column);
}

void ScreenStartingLevelInfoPrimary::BuildSkillLevels(const PageColumn& column) {
    auto told = SplitSkillLevels(data.question.description);
    // Bound by reference, so the levels are replaced in place before the widget gets them; the
    // skills' names go in as they were written.
    for (auto& [skill, level] : told.skills)
        level = ReplaceTags(level);
    column.Text("Title", ReplaceTags(data.question.title), Type::h1.Centred());
    column.Gap(titleToLine);
    column.Text("Description", ReplaceTags(told.line), Type::small.In(Colours::slate).Centred());
    column.Gap(lineToCard);
    column.Here().Add<AnimatedSkillLevelElements>().SetData(told.skills, ReplaceTags(told.overallLevel),
                                                            ReplaceTags(told.levelsDescription));
    // Counted from the building of the texts, not from the page's arrival. SetData has begun the
    // run by then.
    run.After(overallLevelComes, [this] { audioEffectController->PlayThankYou(); });
}

void ScreenStartingLevelInfoPrimary::OnAnimatedIn() {
    ScreenStartingLevelBase::OnAnimatedIn();
    if (IsCompletion()) run.After(celebrationSound, [this] { audioEffectController->PlayCourseComplete(); });
}

// ---- The button

void ScreenStartingLevelInfoPrimary::BuildFoot(Build foot) {
    // Without an option or somewhere to lead, the foot stays empty and BuildBody switches it off.
    if (data.question.options.empty() || !data.nextQuestion) return;
    auto& option = data.question.options.front();
    // The option is captured as a copy, so the click doesn't depend on a reference into `data`.
    AddButton(foot, option, ButtonType::Primary, [this, option] {
        if (option.specialAction == "micPermission")
            AskForMicrophone();
        else
            Choose(option);
    });
}

/// Without it the learner stays here, and can try again.
void ScreenStartingLevelInfoPrimary::AskForMicrophone() {
    // A refusal doesn't finish the run, which is why the button still works afterwards. Both
    // answers pass through the run's guard.
    microphoneRequest->RequestMicrophone(run.Guard([this] { Choose(data.question.options.front()); }),
                                         run.Guard([this] { microphonePermissions->ShowPermissionPopup(); }));
}

void ScreenStartingLevelIconPrimary::BuildTexts(const PageColumn& column) {
    BuildIcon(column);
    ScreenStartingLevelInfoPrimary::BuildTexts(column);
}

} // namespace Tavro::UI
