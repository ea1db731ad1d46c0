/*
 * Puts a title and a description on a greeting ground, with a picture if one is given. Look only
 * prepares the vertical group, to which SetData adds everything else.
 */
#include "dashboard/personalised/WeekOneDashboardTextBlock.h"

#include "dashboard/personalised/GreetingGround.h"
#include "dashboard/shared/PersonalTexts.h"
#include "engine/layout/LinearGroup.h"
#include "media/pictures/ImageUrlResolver.h"

namespace Tavro::UI {

void WeekOneDashboardTextBlock::Look(Build) {
    node.Add<VerticalGroup>();
}

void WeekOneDashboardTextBlock::SetData(const Model::Ref<Model::DashboardText>& preInfo,
                                        const Model::Ref<Model::Image>& headerImage) {
    // Only with a picture are the texts moved in, by what the heading margin exceeds the card
    // margin; otherwise they use the full width.
    float toHeadings = headerImage ? Space::headingMargin - Space::cardMargin : 0;
    Build texts = GreetingGround(Build(node), headerImage, *imageUrlResolver)
                      .Column({.padding = Edges::Sides(toHeadings, 0), .gap = Space::titleToText});
    texts.Text(Type::title, localizationContext->GetString(preInfo->title.OrEmpty()));
    texts.Text(Type::small.In(Colours::slate),
               PersonalText(localizationContext->GetString(preInfo->description.OrEmpty()),
                            signedIn->CurrentLearner().Get()));
}

} // namespace Tavro::UI
