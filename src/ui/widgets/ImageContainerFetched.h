#pragma once

#include "core/log/Logger.h"
#include "engine/draw/BoxStyle.h"
#include "engine/draw/Painter.h"
#include "engine/inject/Inject.h"
#include "ui/ImageLoaderPrioritized.h"
#include "ui/View.h"
#include "ui/theme/AnimationParams.h"

#include <optional>

namespace Tavro {
class UserPreferences;
}

namespace Tavro::UI {

/// Shows a picture by its address: fetches it, earlier than others while the learner looks at this place, and
/// fades it in. What fails is asked for again after some pauses: the network may be back.
class ImageContainerFetched : public View {
public:
    explicit ImageContainerFetched(Fit fit = Fit::Cover, Corners corners = {});

    /// Takes the place of any picture before it.
    virtual void LoadFromUrl(const std::string& url);
    /// Nobody needs to wait any more: it is there, or has failed before.
    bool IsLoaded() const { return !loading || missing; }
    std::string Url() const { return url.value_or(""); }
    Picture& GetImageRef() const { return *image; }
    virtual void SetRounding(Corners next);

    /// Gives the container `SizeFor` its picture.
    bool resizeOnLoad = false;
    float endAlpha = 1;

protected:
    void Look(Build b) override;
    void OnEnabled() override;
    void OnDestroyed() override;
    /// As wide as the canvas, and as high as the picture then is.
    virtual Vec2 SizeFor(Vec2 picture) const;
    /// Gives `image` another box than the container's, for a picture that came.
    virtual void Arrange(Vec2 /*picture*/) {}
    /// The picture has faded in.
    virtual void OnShown() {}

    Inject<AnimationParams> animationParams;
    Handle<Picture> image;
    Corners corners;

private:
    static constexpr Logger log = LogFactory::Create<ImageContainerFetched>();

    void Ask(const std::string& address);
    void OnImageLoaded(const DisposableSprite& sprite);
    void OnImageLoadingError(const std::exception_ptr& error);
    /// Whether an answer for this address is of any use.
    bool IsWaitingFor(const std::string& address) const { return loading && url == address; }
    Routine PrioritizeOnceVisible();
    /// As long as somebody shows this place.
    Routine AskAgain();
    void Resize(Vec2 size);
    /// Brings the picture to its size on a worker: its first frame would be a slow one.
    void Prepare(const DisposableSprite& sprite);
    void FadeIn(DisposableSprite sprite);

    Inject<ImageLoaderPrioritized> imageLoader;
    Inject<UserPreferences> userPreferences;
    Fit fit;
    std::optional<std::string> url; ///< shown or loading; the loader counts this container for it alone
    bool loading = false;
    bool missing = false; ///< the last attempt failed; another may be under way
    Subscription showing;
    RoutineSlot visibility;
    RoutineSlot askingAgain;
    TweenSlot fade;
};

/// The same with a quiet plate in the picture's place until it is there.
class ImageContainerFetchedWithPlaceholder : public ImageContainerFetched {
public:
    using ImageContainerFetched::ImageContainerFetched;

    void LoadFromUrl(const std::string& url) override;
    void SetRounding(Corners next) override;
    /// Of the picture and of its placeholder.
    void SetAlpha(float alpha);

private:
    void Look(Build b) override;
    void OnShown() override;

    Handle<Shape> placeholderImage;
};

} // namespace Tavro::UI
