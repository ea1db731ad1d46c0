#include "onboarding/widgets/SlideShow.h"

#include "engine/draw/Group.h"
#include "engine/layout/LayoutElement.h"
#include "engine/text/Label.h"
#include "ui/UIExtensions.h"
#include "ui/widgets/ImageContainerFetched.h"
#include "ui/widgets/Progress.h"

#include <algorithm>

namespace Tavro::UI {
namespace {

constexpr float picture = Space::textWidth;
constexpr float caption = picture + 16;
constexpr float bar = 8;
constexpr float aboveBar = 28;
constexpr float shown = 3.5f;
constexpr float fade = 1;
constexpr float patience = 5; // with a picture that isn't there when its time has come
constexpr float betweenLooks = 0.1f;

} // namespace

void SlideShow::Look(Build b) {
    for (auto& layer : layers) {
        Build slide = b.Inset({0, 0, 0, bar + aboveBar}).Plate(Plate::page);
        layer.group = slide.Target().Add<Engine::Group>(0.f);
        layer.image = slide.At(0, 0, picture, picture)
                          .Add<ImageContainerFetchedWithPlaceholder>(Fit::Cover, Corners::All(Radius::card));
        layer.caption = slide.Inset({0, caption, 0, 0}).Text(Type::h2.Centred());
        layer.caption->SetPlace(TextPlace::Top);
    }
    progressBar = b.Pin({0.5f, 0}, {picture, bar}).Add<ProgressPrimaryHorizontal>();
}

void SlideShow::SetData(Data next) {
    data = std::move(next);
    // The bar stands below the longest caption and doesn't move.
    float longest = 0;
    for (auto& item : data.options->items)
        longest =
            std::max(longest, layers[0].caption->PreferredSizeOf(item->text.OrEmpty(), Space::textWidth).y);
    Vec2 size{Space::textWidth, caption + longest + aboveBar + bar};
    node.rect.SetSize(size);
    node.GetOrAdd<LayoutElement>().SetPreferred(size);
    if (data.options->items.empty()) return;
    Fill(0);
    LayerOf(0).group->SetAlpha(1);
}

void SlideShow::Fill(size_t slide) {
    auto& item = *data.options->items[slide];
    Layer& layer = LayerOf(slide);
    layer.caption->SetText(item.text.OrEmpty());
    layer.caption->SetAlpha(1);
    layer.image->LoadFromUrl(imageUrlResolver->UrlForQuestionnaireCarousel(item.image.OrEmpty()));
    layer.group->node.MoveToFront();
    progressBar->node.MoveToFront();
}

void SlideShow::StartCarousel() {
    running = Run();
}

Routine SlideShow::Run() {
    if (size_t count = data.options->items.size(); count > 0) {
        float seconds = float(count) * (shown + fade) - fade;
        float pace = animationSpeedupCheck->UseOrSpeedup(seconds) / seconds;
        filling =
            Play(To(*progressBar, &ProgressBase::Progress, &ProgressBase::SetProgress, 1, seconds * pace)
                     .Ease(Easing::Linear));
        for (size_t slide = 1; slide < count; ++slide) {
            Fill(slide);
            LayerOf(slide).group->SetAlpha(0);
            co_await Seconds(shown * pace);
            for (float waited = 0; !IsReady(slide) && waited < patience; waited += betweenLooks)
                co_await Seconds(betweenLooks);
            co_await Play(CrossFade(slide, fade * pace));
        }
        co_await Seconds(shown * pace);
    }
    if (auto callback = data.onSlideShowFinished) callback();
}

/// A picture that can't be had, or isn't wanted, holds nobody up.
bool SlideShow::IsReady(size_t slide) {
    auto& image = *LayerOf(slide).image;
    return image.IsLoaded() || image.Url().empty();
}

/// One caption goes before the other comes: upon each other they couldn't be read.
Tween SlideShow::CrossFade(size_t slide, float seconds) {
    Layer& next = LayerOf(slide);
    next.caption->SetAlpha(0);
    Sequence fading;
    fading.Append(DOFade(*next.group, 1, seconds));
    fading.Join(DOFade(*LayerOf(slide - 1).caption, 0, seconds / 2));
    fading.Insert(seconds / 2, DOFade(*next.caption, 1, seconds / 2));
    return fading;
}

} // namespace Tavro::UI
