/*
 * Lays out a picture above a column with a title and a description and fills them from the
 * content, showing missing texts as empty.
 */
#include "exercises/comprehension/ComprehensionIntroView.h"

#include "engine/text/Label.h"
#include "lesson/ShrinkToFit.h"

namespace Tavro::UI {

void ComprehensionIntroView::Look(Build b) {
    picture = b.At(107.5f, 140.5f, 160, 160, Hold::Centre)
                  .Add<ImageContainerFetchedWithPlaceholder>(Fit::Cover, Corners::All(Radius::sheet));
    Build column = b.At(32, 315.5f, 311, roomForTexts, Hold::Centre).Box().Column({.gap = 8});
    column.Target().Add<ShrinkToFit>();
    // Kept for derived views, which can add lines to the column. These share the height of
    // roomForTexts with the title and description.
    texts = column;
    introTitle = column.Text(Type::h1.Centred());
    introDescription = column.Text(Type::body.In(Colours::slate).Centred());
}

void ComprehensionIntroView::SetIntroduction(const Model::Ref<Model::Image>& image, const Model::Text& title,
                                             const Model::Text& description) {
    picture->LoadFromUrl(imageUrlResolver->UrlForImage(image));
    introTitle->SetPlainText(title.OrEmpty());
    introDescription->SetPlainText(description.OrEmpty());
}

} // namespace Tavro::UI
