#include "ui/widgets/BindWidgets.h"

#include "engine/scene/Factory.h"
#include "ui/widgets/AnimatedLogo.h"
#include "ui/widgets/BulletPointList.h"
#include "ui/widgets/DayPicker.h"
#include "ui/widgets/Divider.h"
#include "ui/widgets/Header.h"
#include "ui/widgets/ImageContainerFetched.h"
#include "ui/widgets/ListLabels.h"
#include "ui/widgets/Snackbar.h"
#include "ui/widgets/Sparkle.h"
#include "ui/widgets/SwipeIndicator.h"
#include "ui/widgets/TimePicker.h"
#include "ui/widgets/TopBarProgress.h"

namespace Tavro::UI {
namespace {

void BindLists(Container& container) {
    BindTemplate<LabelBulletpoint>(container);
    BindTemplate<LabelBulletpoint>(container, "bulletpointSlt");
    BindTemplate<LabelBulletpoint>(container, "QuestionnaireBulletPoint", Type::body.In(Colours::slate));
    BindTemplate<LabelBulletpoint>(container, "bulletPointReadingComprehension", Type::lead);
    BindTemplate<LabelNumberedPoint>(container, "", Type::lead);
    BindTemplate<LabelNumberedPoint>(container, "QuestionnaireNumberedPoint", Type::body.In(Colours::slate));
    BindTemplate<TalkingPoint>(container);
    BindTemplate<TalkingPointDone>(container);
    BindTemplate<BulletPointList>(container);
    BindTemplate<BulletPointList>(container, "Card", BulletPointList::Ground::Card);
}

} // namespace

void BindWidgets(Container& container) {
    container.Bind<TopBarSkip>().One();
    BindTemplate<ProgressPrimaryHorizontal>(container);
    BindTemplate<ProgressPrimaryCircular>(container);
    BindTemplate<ProgressBarWithPercentages>(container);
    BindTemplate<TopBarProgress>(container);
    BindTemplate<Header>(container);

    BindTemplate<ImageContainerFetched>(container);
    BindTemplate<ImageContainerFetchedWithPlaceholder>(container);
    BindTemplate<ImageContainerFetchedWithPlaceholder>(container, "QuestionnaireBg");
    BindTemplate<ImageContainerFetchedWithPlaceholder>(container, "QuestionnaireBubble", Fit::Inside);

    BindLists(container);
    BindTemplate<DayPicker>(container);
    BindTemplate<TimePicker>(container);
    BindTemplate<Snackbar>(container);
    BindTemplate<Sparkle>(container);
    BindTemplate<SwipeIndicator>(container);
    BindTemplate<AnimatedLogo>(container);
    BindTemplate<Divider>(container);
    BindTemplate<Divider>(container, "DividerSpacer", false);
}

} // namespace Tavro::UI
