#pragma once

#include "core/log/Logger.h"
#include "dashboard/classic/CourseCardState.h"
#include "engine/inject/Inject.h"
#include "ui/View.h"
#include "ui/theme/AnimationParams.h"

namespace Tavro::UI {

class ImageContainerFetched;

/// The card of a goal in the selector.
class GoalSelectorItem : public View {
public:
    static constexpr float pitch = 300; ///< from card to card

    struct Data {
        int id = 0;
        std::string title;
        CountedText progressText;
        bool completed = false;
        bool activeNow = false;
        std::string imageUrl; ///< may be empty
        std::function<void(int goalId)> onImageClicked;
    };
    void SetData(Data next);

    void GoalImageClicked();
    /// Reminds the learner that this is their goal already.
    void StartActiveNowAnimation();

private:
    static constexpr Logger log = LogFactory::Create<GoalSelectorItem>();

    void Look(Build b) override;

    Inject<AnimationParams> animationParams;
    Handle<ImageContainerFetched> imageContainerFetched;
    Handle<Label> goalTitle;
    Handle<Label> goalProgressText;
    Handle<Node> goalActiveBadge;
    Handle<Node> goalCompletedIconBadge;
    Data data;
    TweenSlot wiggle;
};

} // namespace Tavro::UI
