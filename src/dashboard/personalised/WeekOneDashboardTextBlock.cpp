#include "dashboard/personalised/WeekOneDashboardTextBlock.h"

#include "dashboard/personalised/PersonalTexts.h"
#include "dashboard/shared/HeaderOnTiles.h"
#include "engine/layout/LinearGroup.h"
#include "engine/text/Label.h"

namespace Tavro::UI {

void WeekOneDashboardTextBlock::Look(Build b) {
    node.Add<VerticalGroup>();
    Build header = HeaderOnTiles(b);
    title = header.Text(Type::title);
    paragraph = header.Text(Type::small.In(Colours::slate));
}

void WeekOneDashboardTextBlock::SetData(const Model::Ref<Model::DashboardText>& preInfo) {
    title->SetText(localizationContext->GetString(preInfo->title.OrEmpty()));
    paragraph->SetText(PersonalText(localizationContext->GetString(preInfo->description.OrEmpty()),
                                    signedIn->CurrentLearner().Get()));
}

} // namespace Tavro::UI
