#pragma once

#include "media/pictures/ImageUrlResolver.h"
#include "model/service/QuestionnaireContentOptions.h"
#include "ui/View.h"
#include "ui/theme/AnimationSpeedupCheck.h"

#include <array>

namespace Tavro::UI {

class ImageContainerFetchedWithPlaceholder;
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
    /// Each slide stands for a while, and longer where the next one's picture isn't there yet.
    void StartCarousel();

private:
    struct Layer {
        Handle<Engine::Group> group;
        Handle<ImageContainerFetchedWithPlaceholder> image;
        Handle<Label> caption;
    };
    void Look(Build b) override;
    Layer& LayerOf(size_t slide) { return layers[slide % layers.size()]; }
    void Fill(size_t slide);
    Routine Run();
    bool IsReady(size_t slide);
    Tween CrossFade(size_t slide, float seconds);

    Inject<ImageUrlResolver> imageUrlResolver;
    Inject<AnimationSpeedupCheck> animationSpeedupCheck;
    std::array<Layer, 2> layers; ///< slides take turns on them
    Handle<ProgressPrimaryHorizontal> progressBar;
    Data data;
    RoutineSlot running;
    TweenSlot filling;
};

} // namespace Tavro::UI
