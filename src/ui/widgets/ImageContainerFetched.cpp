/*
 * Takes an address through asking the loader, preparing the picture on a worker and fading it in.
 * Loader answers count only while `loading` is set and `url` still matches, so late ones for an
 * earlier address are dropped. Each Ask adds one count for its address at the loader, and the
 * container gives back all but one, the last when it is destroyed or gets another address. A
 * failure starts AskAgain, which repeats the request with growing pauses.
 */
#include "ui/widgets/ImageContainerFetched.h"

#include "core/preferences/UserPreferences.h"
#include "core/util/Errors.h"
#include "engine/draw/Painter.h"
#include "engine/draw/Picture.h"
#include "engine/draw/Shape.h"
#include "engine/layout/LayoutElement.h"
#include "engine/scene/Stage.h"
#include "ui/UIExtensions.h"

namespace Tavro::UI {

constexpr float secondsBetweenLooks = 0.1f;
constexpr float firstPause = 3; // each further one is twice as long
constexpr float longestPause = 48;

ImageContainerFetched::ImageContainerFetched(Fit fit, Corners corners) : corners(corners), fit(fit) {}

void ImageContainerFetched::Look(Build b) {
    image = b.Picture(fit, corners);
    image->SetAlpha(0);
}

void ImageContainerFetched::SetRounding(Corners next) {
    corners = next;
    image->SetRounding(next);
}

void ImageContainerFetched::LoadFromUrl(const std::string& next) {
    auto previous = std::exchange(url, std::nullopt);
    loading = !next.empty();
    missing = false;
    // The old retry reads `url`, which was just emptied, so it must stop here. The next two lines
    // keep an earlier picture from appearing late.
    askingAgain->Stop();
    showing.End();
    fade->Kill();
    image->SetAlpha(0);

    if (loading && !userPreferences->disabledExerciseImages.Get()) {
        url = next;
        Ask(next);
    }
    // Only now: it may be the same address.
    if (previous) imageLoader->ReduceUrlRefCount(*previous);
}

void ImageContainerFetched::Ask(const std::string& address) {
    // The answer may come after this container is gone; the handle then tests false and the
    // callbacks do nothing.
    Handle<ImageContainerFetched> self(*this);
    // Before its layout, all of a new page seems to lie in the middle.
    bool hasPlace = !Layouter::Waiting(node.stage.Root());
    imageLoader->LoadImagePrioritized(
        address, hasPlace && IsVisible(node),
        [self](const std::string& loaded, const DisposableSprite& sprite) {
            if (self && self->IsWaitingFor(loaded)) self->OnImageLoaded(sprite);
        },
        [self, address](const std::exception_ptr& error) {
            if (self && self->IsWaitingFor(address)) self->OnImageLoadingError(error);
        });
    visibility = PrioritizeOnceVisible();
}

Routine ImageContainerFetched::PrioritizeOnceVisible() {
    // Gives the layout a frame to put the node in its place before its visibility is judged.
    co_await EndOfFrame();
    while (loading && url && !IsVisible(node))
        co_await Seconds(secondsBetweenLooks);
    if (loading && url) imageLoader->Prioritize(*url, true);
}

Routine ImageContainerFetched::AskAgain() {
    // Pauses of 3, 6, 12, 24 and 48 seconds, so five more attempts at most. Success clears
    // `missing` and ends the loop.
    for (float pause = firstPause; missing && pause <= longestPause; pause *= 2) {
        co_await Seconds(pause);
        // Must be set before Ask, since answers are ignored while nothing is loading.
        loading = true;
        Ask(*url);
        imageLoader->ReduceUrlRefCount(*url); // it was counted before
        while (loading)
            co_await Seconds(secondsBetweenLooks);
    }
}

void ImageContainerFetched::OnEnabled() {
    // Both routines start afresh here and end by themselves if nothing is loading or missing; the
    // pauses begin again at 3 seconds.
    visibility = PrioritizeOnceVisible();
    askingAgain = AskAgain();
}

void ImageContainerFetched::OnImageLoaded(const DisposableSprite& sprite) {
    loading = missing = false;
    log.Information("Done with {url}", *url);
    // Resize and Arrange come before Prepare, which reads the final size of the image's box.
    if (resizeOnLoad) Resize(SizeFor(sprite->Size()));
    Arrange(sprite->Size());
    Prepare(sprite);
}

void ImageContainerFetched::Prepare(const DisposableSprite& sprite) {
    // Captures copies of all it needs, so the worker never touches the container or its nodes.
    auto prepare = [sprite, fit = fit, size = image->node.rect.Size(), density = node.stage.Density()] {
        Painter::PrepareImage(sprite, size, density, fit);
        return Done();
    };
    showing = Stream<Done>::OnWorker(node.stage.scheduler, prepare)
                  .Subscribe(life, [this, sprite](const Outcome<Done>&) { FadeIn(sprite); });
}

void ImageContainerFetched::FadeIn(DisposableSprite sprite) {
    image->Show(std::move(sprite));
    auto shown = DOFade(*image, endAlpha, animationParams->imageContainerAnimationDuration);
    Change(fade, shown.OnComplete([this] { OnShown(); }));
}

Vec2 ImageContainerFetched::SizeFor(Vec2 picture) const {
    // Keeps the proportions: a picture twice as wide as the canvas is halved in both directions.
    return picture * (Stage::canvasWidth / picture.x);
}

void ImageContainerFetched::Resize(Vec2 size) {
    if (auto* element = node.Get<LayoutElement>()) element->SetPreferred(size);
    node.rect.SetSize(size);
}

void ImageContainerFetched::OnImageLoadingError(const std::exception_ptr& error) {
    loading = false;
    log.Error("Error fetching image {url}, {problem}", *url, MessageOf(error));
    // Only the first failure starts the routine. During a retry it is already running and sees the
    // failure itself; a new start would reset its pauses.
    if (!std::exchange(missing, true)) askingAgain = AskAgain();
}

void ImageContainerFetched::OnDestroyed() {
    if (url) imageLoader->ReduceUrlRefCount(*url);
}

// ---- With a placeholder

void ImageContainerFetchedWithPlaceholder::Look(Build b) {
    // Made before the picture, so that the picture fades in on top of it.
    placeholderImage = b.Fill({.fill = Colours::track, .corners = corners});
    placeholderImage->solid = false;
    ImageContainerFetched::Look(b);
}

void ImageContainerFetchedWithPlaceholder::SetRounding(Corners next) {
    ImageContainerFetched::SetRounding(next);
    placeholderImage->SetRounding(next);
}

void ImageContainerFetchedWithPlaceholder::LoadFromUrl(const std::string& next) {
    placeholderImage->node.SetActive(true);
    // SetAlpha may have left another value from the picture before.
    placeholderImage->SetAlpha(1);
    ImageContainerFetched::LoadFromUrl(next);
}

void ImageContainerFetchedWithPlaceholder::OnShown() {
    // Runs when the fade is complete, so after a failed load the plate stays.
    placeholderImage->node.SetActive(false);
}

void ImageContainerFetchedWithPlaceholder::SetAlpha(float alpha) {
    placeholderImage->SetAlpha(alpha);
    image->SetAlpha(alpha);
}

} // namespace Tavro::UI
