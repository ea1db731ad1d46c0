#pragma once

#include "media/pictures/ImageUrlResolver.h"
#include "model/service/QuestionnaireContentOptions.h"
#include "ui/View.h"
#include "ui/theme/AnimationSpeedupCheck.h"

#include <array>

namespace Tavro::UI {

class ImageContainerFetched;
class ProgressPrimaryHorizontal;

/// Pictures with captions that take turns, and a bar that fills meanwhile.
class SlideShow : public View {
public:
    struct Data {
        Model::Ref<Model::QuestionnaireContentsSlideshowOptions> options;
        std::function<void()> onSlideShowFinished;
    };
    /// The first slide stands.
    void SetData(Data next);
    void StartCarousel();

private:
    struct Layer {
        Handle<Engine::Group> group;
        Handle<ImageContainerFetched> image;
        Handle<Label> caption;
    };
    void Look(Build b) override;
    Layer& Fill(size_t slide);
    Routine Run();

    Inject<ImageUrlResolver> imageUrlResolver;
    Inject<AnimationSpeedupCheck> animationSpeedupCheck;
    std::array<Layer, 2> layers; ///< slides take turns on them
    Handle<ProgressPrimaryHorizontal> progressBar;
    Data data;
    RoutineSlot running;
    TweenSlot filling;
};

} // namespace Tavro::UI
