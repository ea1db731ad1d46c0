#pragma once

#include "core/log/Logger.h"
#include "media/pictures/ImageLoader.h"

#include <optional>
#include <set>

namespace Engine {
class Files;
}

namespace Tavro::UI {

/// The name under which a picture is kept on the device; nothing for one that isn't kept.
std::optional<std::string> PictureFileName(std::string_view address, std::string_view contentBase);

/// For Android and desktops: keeps pictures as files, and downloads only while the backend has nothing else
/// to do.
class ImageLoaderAndroid : public ImageLoader {
public:
    ImageLoaderAndroid();

    Stream<DisposableSprite> LoadImage(const std::string& url) override;
    bool HasLocal(const std::string& url) const override;

private:
    static constexpr Logger log = LogFactory::Create<ImageLoaderAndroid>();

    std::optional<std::string> NameOf(const std::string& url) const;
    /// Null when there is no usable file.
    Stream<DisposableSprite> ReadFile(const std::string& name);
    Stream<DisposableSprite> FetchWhenIdle(const std::string& url);

    Inject<Files> files;
    std::set<std::string> stored; ///< the names of the files, so that nobody has to look on the disk
    bool listed = false;
};

} // namespace Tavro::UI
