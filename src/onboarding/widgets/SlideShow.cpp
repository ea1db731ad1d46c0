#include "onboarding/widgets/SlideShow.h"

#include "engine/draw/Group.h"
#include "engine/layout/LayoutElement.h"
#include "engine/text/Label.h"
#include "engine/text/Markup.h"
#include "ui/UIExtensions.h"
#include "ui/widgets/ImageContainerFetched.h"
#include "ui/widgets/Progress.h"

namespace Tavro::UI {
namespace {

constexpr Vec2 size{311, 430};
constexpr float shown = 3.5f;
constexpr float fade = 1;

} // namespace

void SlideShow::Look(Build b) {
    node.rect.SetSize(size);
    node.Add<LayoutElement>().SetPreferred(size);
    for (auto& layer : layers) {
        Build slide = b.At(0, 0, 311, 400).Plate(Plate::page);
        layer.group = slide.Target().Add<Engine::Group>(0.f);
        layer.image =
            slide.At(0, 0, 311, 311).Add<ImageContainerFetched>(Fit::Cover, Corners::All(Radius::card));
        layer.caption = slide.At(0, 327, 311, 52).Text(Type::h2.Centred());
    }
    progressBar = b.At(0, 414, 311, 8).Add<ProgressPrimaryHorizontal>();
}

void SlideShow::SetData(Data next) {
    data = std::move(next);
    running = Routine();
    filling = Tween();
    progressBar->SetProgress(0);
    for (auto& layer : layers)
        layer.group->SetAlpha(0);
    if (!data.options->items.empty()) Fill(0).group->SetAlpha(1);
}

SlideShow::Layer& SlideShow::Fill(size_t slide) {
    auto& item = *data.options->items[slide];
    Layer& layer = layers[slide % layers.size()];
    layer.caption->SetText(EscapeMarkup(item.text.OrEmpty()));
    layer.image->LoadFromUrl(imageUrlResolver->UrlForQuestionnaireCarousel(item.image.OrEmpty()));
    layer.group->node.MoveToFront();
    progressBar->node.MoveToFront();
    return layer;
}

void SlideShow::StartCarousel() {
    running = Run();
}

Routine SlideShow::Run() {
    size_t count = data.options->items.size();
    if (count > 0) {
        float duration = animationSpeedupCheck->UseOrSpeedup(float(count) * (shown + fade) - fade);
        filling = Play(To(*progressBar, &ProgressBase::Progress, &ProgressBase::SetProgress, 1, duration)
                           .Ease(Easing::Linear));
    }
    for (size_t slide = 1; slide < count; ++slide) {
        Layer& layer = Fill(slide);
        layer.group->SetAlpha(0);
        co_await Seconds(animationSpeedupCheck->UseOrSpeedup(shown));
        while (layer.image && !layer.image->IsLoaded())
            co_await NextFrame();
        co_await Play(DOFade(*layer.group, 1, animationSpeedupCheck->UseOrSpeedup(fade)));
    }
    if (count > 0) co_await Seconds(animationSpeedupCheck->UseOrSpeedup(shown));
    if (auto callback = data.onSlideShowFinished) callback();
}

} // namespace Tavro::UI
