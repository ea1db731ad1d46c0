#pragma once

#include "core/localisation/LocalizationContext.h"
#include "media/pictures/ImageUrlResolver.h"
#include "ui/controls/ButtonText.h"
#include "ui/screens/Screen.h"

namespace Tavro::UI {

class ImageContainerFetched;

/// Asks how hard a lesson was, with five answers from too easy to too difficult.
class ScreenLessonFeedback : public Screen {
public:
    ScreenLessonFeedback() { screenGroup = ScreenGroup::Questionnaire; }

    struct Data {
        std::string title;
        std::string description;
        std::string imageId;                          ///< without one there is no picture
        std::function<void(int id)> onOptionSelected; ///< from 1, too easy, to 5
        bool reloadImage = false;
    };
    void SetData(Data next);

private:
    void Look(Build b) override;
    void ShowImage(const Data& data);

    Inject<LocalizationContext> localizationContext;
    Inject<ImageUrlResolver> imageUrlResolver;
    Handle<ImageContainerFetched> imageFetched;
    Handle<Label> title;
    Handle<Label> description;
    std::vector<Handle<ButtonText>> buttons;
    bool imageLoaded = false;
};

} // namespace Tavro::UI
