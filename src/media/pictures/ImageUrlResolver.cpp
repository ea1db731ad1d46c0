/*
 * Builds full addresses for pictures. The methods that take an id differ only in the folder and
 * ending they hand to UrlForId, which leaves a full https address as it is and passes the rest to
 * ContentAddress with the held configuration.
 */
#include "media/pictures/ImageUrlResolver.h"

#include "media/Content.h"
#include "model/content/Shared.h"

namespace Tavro::UI {

std::string ImageUrlResolver::BaseUrl() const {
    return ContentBase(*config);
}

std::string ImageUrlResolver::UrlForImage(const Model::Ref<Model::Image>& image) const {
    std::string url = image ? image->url.OrEmpty() : "";
    // True for an empty string as well as for one of blanks only. An address with other characters
    // goes on untrimmed.
    if (url.find_first_not_of(" \t\r\n") == url.npos) {
        log.Warning("Image or image url to get url from was either null or empty, returning empty string");
        return "";
    }
    return ContentAddress(*config, url);
}

std::string ImageUrlResolver::UrlForImage(const std::string& id, const std::string& extension) const {
    return UrlForId("/questionnaire/v2/", id, "@3x." + extension);
}

std::string ImageUrlResolver::UrlForQuestionnaireImageId(const std::string& id) const {
    return UrlForId("/questionnaire/", id, "@3x.png");
}

std::string ImageUrlResolver::UrlForQuestionnaireImageId(const std::string& id, int) const {
    return UrlForId("/questionnaire/v2/", id, "@2x.png");
}

std::string ImageUrlResolver::UrlForQuestionnaireCarousel(const std::string& id) const {
    return UrlForId("/questionnaire/v2/", id, "@3x.jpg");
}

std::string ImageUrlResolver::UrlForQuestionnaireTestimonialImage(const std::string& id) const {
    return UrlForId("/questionnaire/v2/", id, ".png");
}

// Adds neither folder nor ending, so the id has to bring its own.
std::string ImageUrlResolver::UrlForStartingLevelTestImageId(const std::string& id) const {
    return UrlForId("", id, "");
}

std::string ImageUrlResolver::UrlForId(const std::string& before, const std::string& id,
                                       const std::string& after) const {
    return id.starts_with("https://") ? id : ContentAddress(*config, before + id + after);
}

} // namespace Tavro::UI
