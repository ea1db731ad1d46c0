/*
 * Builds a title and one card for each item of a user's programme. SetData fills the title and
 * hands the items in order to AddLevel, which describes each one and picks its form: the item in
 * progress gets an open card with day badge, texts and progress bar, the others an expandable row.
 * Look has to have run before, as it creates the title and the column that receives the cards.
 */
#include "dashboard/personalised/ProgramView.h"

#include "core/localisation/LocalizationContext.h"
#include "dashboard/personalised/ExpandableRow.h"
#include "dashboard/shared/PersonalTexts.h"
#include "engine/draw/Shape.h"
#include "engine/layout/LayoutElement.h"
#include "engine/layout/LinearGroup.h"
#include "engine/text/Label.h"
#include "model/content/ExerciseExtensions.h"

namespace Tavro::UI {
namespace {

constexpr float titleToCards = 16;
constexpr float cardMargin = 20;

// The card of the current level.
constexpr float lowestCard = 330;
constexpr Vec2 badge{72, 28};
constexpr Vec2 bar{259, 6};
constexpr Vec2 dot{20.5f, 20.5f}, insideDot{12.5f, 12.5f};

/// How far the learner is on the way to the tick.
void LookOfProgress(Build card, float progress) {
    Build way = card.Row({.padding = {0, 28, 0, 0}});
    Build line = way.Sized(bar.x, bar.y).Box();
    line.Bar(Colours::blue).SetAmount(progress);
    // The dot is pinned at the same share of the line as the fill: at 0.4 it stands 103.6 along
    // the 259. The centred pivot puts its middle, not an edge, on the end of the fill.
    Build day(line.Pin({progress, 0.5f}, dot).Disc(Colours::blue).node);
    day.Target().rect.SetPivot({0.5f, 0.5f});
    day.Pin({0.5f, 0.5f}, insideDot).Disc(Colours::white);
    // Takes up the spare width, so the tick ends up at the far side of the row.
    way.Spring();
    CompletionTick(way);
}

} // namespace

void ProgramView::Look(Build b) {
    node.Add<VerticalGroup>(LinearStyle{.spacing = titleToCards});
    title = b.Column({.padding = Edges::Sides(Space::headingMargin, 0)}).Text(Type::h1);
    cards = b.Column({.padding = Edges::Sides(Space::cardMargin, 0), .gap = Space::cards});
}

void ProgramView::SetData(const Model::Ref<Model::UserProgram>& userProgram) {
    title->SetText(PersonalText(localizationContext->GetString(userProgram->title.OrEmpty()),
                                signedIn->CurrentLearner().Get()));
    for (auto& item : userProgram->userProgramItems)
        AddLevel(*item);
}

void ProgramView::AddLevel(const Model::UserProgramItem& item) {
    // Whether this is the first level is read from the number of cards, so it must happen before
    // the new card is added below.
    auto level = Describe(item, cards->ChildCount() == 0, *localizationContext);
    bool current = item.status == Model::UserProgramItemStatus::InProgress;
    Build card = Build(*cards).Column({.plate = Plate::largeCard, .padding = Edges::Sides(cardMargin, 0)});
    if (current)
        LookOfCurrentLevel(card, level, item);
    else
        card.Add<ExpandableRow>(Type::h2.At(20, 24)).SetData(level);
}

void ProgramView::LookOfCurrentLevel(Build card, const LevelDescription& level,
                                     const Model::UserProgramItem& item) const {
    // The minimum height gives the spring further down room to work with: when the texts are
    // short, the progress row still sits at the bottom of the card.
    card.Target().GetOrAdd<LayoutElement>().SetMinHeight(lowestCard);
    card.Target().Get<VerticalGroup>()->SetPadding({cardMargin, cardMargin, cardMargin, 26});
    Build head = card.Row({.gap = 12, .align = Align::UpperLeft});
    Build texts = head.Column({.gap = 2});
    texts.Text(Type::h2, level.title);
    texts.Text(Type::small.In(Colours::slate), level.days);
    Build day = head.Sized(badge.x, badge.y).Plate(Plate::Round(Colours::sky));
    // The days done are added to the level's first day: a level that starts on day 29 with 3 days
    // done shows day 32.
    day.Text(Type::smallBold.In(Colours::blue).Centred(),
             localizationContext->GetString("Day {0}", item.firstPracticeDay + item.progress->numerator));

    card.Column({.padding = {0, 16, 0, 10}}).Text(Type::bodyBold, level.preview);
    card.Text(Type::body.In(Colours::slate), level.rest);
    card.Spring();
    LookOfProgress(card, Model::AsFloat(item.progress));
}

} // namespace Tavro::UI
