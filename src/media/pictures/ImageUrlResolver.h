#pragma once

#include "client/request/HeldConfiguration.h"
#include "core/log/Logger.h"
#include "engine/inject/Inject.h"
#include "ui/Engine.h"

#include <string>

namespace Tavro::Model {
struct Image;
}

namespace Tavro::UI {

/// Where the pictures of the content lie. What begins with "https://" is an address already.
class ImageUrlResolver {
public:
    /// Of the content server; empty before the configuration came.
    std::string BaseUrl() const;

    /// Empty, with a warning in the log, when the picture or its address is missing.
    std::string UrlForImage(const Model::Ref<Model::Image>& image) const;
    std::string UrlForImage(const std::string& id, const std::string& extension) const;
    std::string UrlForQuestionnaireImageId(const std::string& id) const;
    /// The second version of the questionnaire. The index makes no difference.
    std::string UrlForQuestionnaireImageId(const std::string& id, int index) const;
    std::string UrlForQuestionnaireCarousel(const std::string& id) const;
    std::string UrlForQuestionnaireTestimonialImage(const std::string& id) const;
    std::string UrlForStartingLevelTestImageId(const std::string& id) const;

private:
    static constexpr Logger log = LogFactory::Create<ImageUrlResolver>();

    std::string UrlForId(const std::string& before, const std::string& id, const std::string& after) const;

    Inject<HeldConfiguration> config;
};

} // namespace Tavro::UI
