#pragma once

#include "lesson/ScreenSubViewBase.h"
#include "media/pictures/ImageUrlResolver.h"
#include "model/content/Shared.h"
#include "ui/widgets/ImageContainerFetched.h"

namespace Tavro::UI {

/// Says what there is to hear or to read: a picture, a title and a description. Modes add the way on below
/// the texts, which begin at y 315.5, and may add more lines to them.
class ComprehensionIntroView : public ScreenSubViewBase {
public:
    explicit ComprehensionIntroView(float roomForTexts = 126) : roomForTexts(roomForTexts) {}

    void SetIntroduction(const Model::Ref<Model::Image>& image, const Model::Text& title,
                         const Model::Text& description);
    ImageContainerFetched& Picture() const { return *picture; }

protected:
    void Look(Build b) override;

    Handle<Node> texts; ///< a column

private:
    float roomForTexts;
    Inject<ImageUrlResolver> imageUrlResolver;
    Handle<ImageContainerFetched> picture;
    Handle<Label> introTitle;
    Handle<Label> introDescription;
};

} // namespace Tavro::UI
