/*
 * Lays out a card with a picture beside name and country and the review below; SetData writes into
 * those parts in place, so it can be called again for another testimonial.
 */
#include "onboarding/widgets/CardTestimonial.h"

#include "engine/layout/LinearGroup.h"
#include "engine/text/Label.h"
#include "ui/widgets/ImageContainerFetched.h"

namespace Tavro::UI {

void CardTestimonial::Look(Build b) {
    node.Add<VerticalGroup>(); // as high as its parts
    Build card =
        b.Column({.width = Space::cardWidth, .plate = Plate::card, .padding = {20, 16, 20, 16}, .gap = 8});
    Build head = card.Row({.gap = 16});
    profilePicture =
        head.Sized(56, 56).Add<ImageContainerFetchedWithPlaceholder>(Fit::Cover, Corners::Round());
    Build who = head.Column();
    name = who.Text(Type::bodyBold);
    countryText = who.Text(Type::small.In(Colours::slate));
    reviewText = card.Text(Type::body);
}

void CardTestimonial::SetData(const Data& data) {
    // The testimonial itself must be set, while a missing field just becomes empty text through
    // OrEmpty.
    auto& told = *data.testimonialContent;
    profilePicture->LoadFromUrl(imageUrlResolver->UrlForQuestionnaireTestimonialImage(told.image.OrEmpty()));
    name->SetText(told.name.OrEmpty());
    countryText->SetText(told.country.OrEmpty());
    reviewText->SetText(told.text.OrEmpty());
}

} // namespace Tavro::UI
