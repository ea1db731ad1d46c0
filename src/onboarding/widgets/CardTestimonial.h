/*
 * Declares the testimonial card, whose SetData turns the image name into a URL through the
 * injected resolver and fills the parts that Look made.
 */
#pragma once

#include "media/pictures/ImageUrlResolver.h"
#include "model/service/QuestionnaireContentOptions.h"
#include "ui/View.h"

namespace Tavro::UI {

// The handle below needs no more than the name; CardTestimonial.cpp includes the full type.
class ImageContainerFetchedWithPlaceholder;

/// What a learner says of the app.
class CardTestimonial : public View {
public:
    struct Data {
        Model::Ref<Model::QuestionnaireContentsTestimonialOptions> testimonialContent;
    };
    void SetData(const Data& data);

private:
    void Look(Build b) override;

    Inject<ImageUrlResolver> imageUrlResolver;
    Handle<ImageContainerFetchedWithPlaceholder> profilePicture;
    Handle<Label> name;
    Handle<Label> countryText;
    Handle<Label> reviewText;
};

} // namespace Tavro::UI
