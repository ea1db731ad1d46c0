/*
 * Lays out the learner's programme from top to bottom: a heading, the card of the starting level,
 * a section for each level and a closing text with a link. Look makes the fixed parts and an empty
 * column, then SetData fills them and adds the sections. The section in progress is remembered,
 * and the scroll target and both completion animations are asked of it. Taps on the card, the link
 * or a section meet in OpenDetails, which tracks their source before it calls the owner.
 */
#include "dashboard/personalised/ProgramViewV3.h"

#include "core/analytics/TavroAnalytics.h"
#include "core/localisation/LocalizationContext.h"
#include "dashboard/personalised/ProgramViewItemV3.h"
#include "dashboard/shared/LevelNames.h"
#include "dashboard/shared/PersonalTexts.h"
#include "engine/draw/Picture.h"
#include "engine/layout/LayoutElement.h"
#include "engine/layout/LinearGroup.h"
#include "engine/text/Label.h"
#include "ui/UIExtensions.h"
#include "ui/controls/ButtonNoLinkedGraphic.h"
#include "ui/theme/Art.h"
#include "ui/widgets/LabelClickableLinks.h"

namespace Tavro::UI {
namespace {

constexpr float betweenParts = 20;
constexpr float betweenLevels = 16;
constexpr float titleToText = 6;

constexpr Edges rowPadding{12, 10, 10, 10};
constexpr float badgeSize = 52;
constexpr float badgeToText = 14;
constexpr float arrow = 24;

} // namespace

// ---- Look

void ProgramViewV3::Look(Build b) {
    node.Add<VerticalGroup>(LinearStyle{.spacing = betweenParts});
    Edges headingSides = Edges::Sides(Space::headingMargin, 0);
    Build heading = b.Column({.padding = headingSides, .gap = titleToText});
    title = heading.Text(Type::h1);
    description = heading.Text(Type::body.In(Colours::slate));

    Build cards = b.Column({.padding = Edges::Sides(Space::cardMargin, 0), .gap = betweenParts});
    LookOfStartingLevel(cards);
    contentTransform = cards.Named("Levels").Column({.gap = betweenLevels});

    Node& below = b.Column({.padding = headingSides}).Text(Type::small.In(Colours::slate)).node;
    below.Add<TouchArea>();
    bottomDescription = below.Add<LabelClickableLinks>(std::vector<LabelClickableLinks::LinkInfo>{
        {.word = Tr("Read more"),
         .wordStyle = Coloured("<font-weight=600>{0}</font-weight>", Colours::blue),
         .linkedAction = [this] { OpenDetails("readmore"); }}});
}

void ProgramViewV3::LookOfStartingLevel(Build b) {
    Build card =
        b.Named("StartingLevel").Row({.plate = Plate::card, .padding = rowPadding, .gap = badgeToText});
    // The button sits on the card itself, so the arrow at its end needs no action of its own.
    card.Target().Add<ButtonNoLinkedGraphic>().SetData(
        {.onPointerClicked = [this] { OpenDetails("startinglevel"); }});
    startingBadge = card.Sized(badgeSize, badgeSize).Picture(Fit::Inside);
    Build texts = card.Column();
    startingLevelText = texts.Text(Type::small.In(Colours::slate));
    startingLevel = texts.Text(Type::bodyBold.Capitals());
    card.Icon(Icons::forward, Colours::steel, arrow);
}

// ---- Data

void ProgramViewV3::SetData(Data next) {
    data = std::move(next);
    auto& program = *data.userProgram;
    auto inSentence = [&](auto& level) { return localizationContext->GetString(LevelInSentence(level)); };
    title->SetText(PersonalText(localizationContext->GetString(program.title.OrEmpty()),
                                signedIn->CurrentLearner().Get()));
    // The levels fill the holes of the translated text in order: {0} is the current level, {1} the
    // goal.
    description->SetText(localizationContext->GetString(program.description.OrEmpty(),
                                                        inSentence(program.currentUserLevel),
                                                        inSentence(program.currentGoalLevel)));
    ShowStartingLevel();
    for (auto& level : program.userProgramItems) {
        auto& section = Build(*contentTransform).Add<ProgramViewItemV3>();
        // The callback keeps its own copy of `level`, because it runs after the loop and its
        // reference are gone. The level's name becomes the source that is tracked.
        section.SetData({.userProgramItem = level,
                         .activePracticeWeek = program.activePracticeWeek,
                         .onOpenPopover = [this, level] {
                             OpenDetails(level->level ? NameOfLevel(*level->level) : "");
                         }});
        // Without a level in progress the handle stays null. With two of them the later one wins.
        if (level->status == Model::UserProgramItemStatus::InProgress) inProgressSection = section;
    }
    // Takes the key itself, where the labels above are given text that is already translated.
    bottomDescription->UseKey(program.bottomDescription->description.OrEmpty());
}

// A programme without a starting level keeps the card, with no name and the badge for that case.
void ProgramViewV3::ShowStartingLevel() {
    auto& program = *data.userProgram;
    startingLevelText->SetText(localizationContext->GetString(program.startingUserLevelText.OrEmpty()));
    auto& level = program.startingUserLevel;
    startingLevel->SetText(level ? localizationContext->GetString(NameOfLevel(*level)) : "");
    startingBadge->Show(art->Get(level ? BadgeOfLevel(*level) : badgeWithoutLevel));
}

// The source goes into the event behind a prefix, so the link is tracked as "source=readmore".
void ProgramViewV3::OpenDetails(const std::string& source) {
    tavroAnalytics->TrackPersonalisedDashboardProgramDetail("source=" + source);
    // Calls a copy, so the function stays alive even if the call leads to new data for this view.
    if (auto open = data.onOpenPopover) open();
}

// ---- What the last lesson has completed

Handle<Node> ProgramViewV3::GetScrollFocusPoint() const {
    return inProgressSection ? inProgressSection->ScrollFocusPoint() : nullptr;
}

// An empty sequence instead of null lets the caller play or await the result without asking
// whether a level is in progress.
Tween ProgramViewV3::PlayWeekCompletion() {
    return inProgressSection ? inProgressSection->PlayWeekCompletion() : Sequence();
}

Tween ProgramViewV3::PlayLevelCompletion() {
    return inProgressSection ? inProgressSection->PlayLevelCompletion() : Sequence();
}

} // namespace Tavro::UI
