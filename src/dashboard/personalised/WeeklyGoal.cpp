/*
 * Shows a weekly goal as a card with a title, a count, a description, a progress bar and a line
 * for success. Look creates all parts once; SetData only changes their contents, taking count, bar
 * and success line from the same fraction.
 */
#include "dashboard/personalised/WeeklyGoal.h"

#include "core/localisation/LocalizationContext.h"
#include "core/text/TextUtilities.h"
#include "engine/layout/LayoutElement.h"
#include "engine/layout/LinearGroup.h"
#include "engine/text/Label.h"
#include "model/content/ExerciseExtensions.h"
#include "ui/widgets/Progress.h"

namespace Tavro::UI {
namespace {

constexpr float margin = 20;
constexpr float textToBar = 16;
constexpr float barHeight = 6;
constexpr float barToEnd = 22;
constexpr auto numberBegin = "<line-height=26><size=24><font-weight=800><color=#007AFF>";
constexpr auto numberEnd = "</color></font-weight></size> ";

} // namespace

void WeeklyGoal::Look(Build b) {
    node.Add<VerticalGroup>(LinearStyle{.padding = Edges::Sides(Space::cardMargin, 0)});
    Build card = b.Column({.plate = Plate::largeCard, .padding = {margin, margin, margin, barToEnd}});
    Build head = card.Row({.gap = 12, .align = Align::UpperLeft});
    title = head.Column().Text(Type::h2);
    count = head.Text(Type::small.In(Colours::slate).Right());
    description = card.Column({.padding = {0, 2, 0, textToBar}}).Text(Type::small.In(Colours::slate));
    progressBar = card.Sized(Space::cardWidth - 2 * margin, barHeight).Add<ProgressPrimaryHorizontal>();
    goalComplete = card.Column({.padding = {0, 10, 0, 0}}).Text(Type::smallBold.In(Colours::leaf));
}

void WeeklyGoal::SetData(const Model::Ref<Model::WeeklyGoal>& goal) {
    auto text = [this](const Model::Text& source, auto... arguments) {
        return localizationContext->GetString(source.OrEmpty(), arguments...);
    };
    auto [done, wanted] = std::pair(goal->progress->numerator, goal->progress->denominator);
    title->SetText(text(goal->title));
    // The number stands before its text, larger.
    auto rest = text(goal->progressionText, "", wanted);
    // The translation gets an empty text in place of the number, and the blank left there is
    // trimmed. With 3 of 5 and the text "{0} of {1} days", " of 5 days" becomes "of 5 days" and
    // the label reads "3 of 5 days".
    count->SetText(numberBegin + std::to_string(done) + numberEnd +
                   std::string(TextUtilities::TrimBlanks(rest)));
    // Has to follow SetText, as the width depends on the new text.
    count->node.GetOrAdd<LayoutElement>().SetMinWidth(count->PreferredWidth()); // the title gives way
    description->SetText(text(goal->description, wanted));
    progressBar->SetColor(Colours::blue);
    progressBar->SetProgress(Model::AsFloat(goal->progress));
    goalComplete->SetText(localizationContext->GetString("You reached your weekly goal!"));
    // Switches the column around the label, so that its padding disappears too. 4 of 5 hides it; 5
    // of 5 or more shows it.
    goalComplete->node.Parent()->SetActive(done >= wanted);
}

} // namespace Tavro::UI
