/*
 * Fills a page with a picture, a title, a description and one button per difficulty answer, and
 * hands the chosen answer to the caller as a number. Look builds the empty widgets and SetData
 * fills them, so Look must have run first. Data and control meet in the button handlers, which
 * hold their own copy of the callback.
 */
#include "lesson/screens/ScreenLessonFeedback.h"

#include "engine/text/Label.h"
#include "lesson/OptionButtons.h"
#include "lesson/screens/Celebration.h"
#include "ui/widgets/ImageContainerFetched.h"

namespace Tavro::UI {
namespace {

// The position in this array decides the reported id, so a new order changes what each number
// means to the receiver.
constexpr const char* options[] = {Tr("Too easy"), Tr("A bit too easy"), Tr("Just right"),
                                   Tr("A bit too challenging"), Tr("Too difficult")};

} // namespace

void ScreenLessonFeedback::Look(Build b) {
    SetPage(celebrationPage);
    Build page =
        b.At(0, 100, 375, 712, Hold::TopBottom)
            .Scroll({.padding = {32, 0, 32, 40}, .gap = Space::options, .align = Align::UpperCentre});
    imageFetched = page.Sized(311, 140).Add<ImageContainerFetched>(Fit::Inside);
    Build texts = page.Column({.padding = {0, 0, 0, 12}, .gap = Space::titleToText});
    title = texts.Text(Type::h1.Centred());
    description = texts.Text(Type::body.In(Colours::slate).Centred());
    for (size_t i = 0; i < std::size(options); ++i)
        buttons.push_back(page.Add<ButtonText>(ButtonType::Basic));
}

void ScreenLessonFeedback::SetData(Data next) {
    ShowImage(next);
    title->SetText(next.title);
    description->SetText(next.description);

    std::vector<std::string> texts;
    for (auto option : options)
        texts.push_back(localizationContext->GetString(option, false));
    // Worked out from all the translated answers together, so that the buttons share one
    // alignment.
    TextAlign alignment = OptionButtons::AlignmentFor(texts);
    for (size_t i = 0; i < texts.size(); ++i) {
        buttons[i]->SetData({.text = texts[i],
                             .onPointerClicked =
                                 [select = next.onOptionSelected, id = int(i) + 1] {
                                     if (select) select(id);
                                 },
                             .alignment = alignment});
    }
}

void ScreenLessonFeedback::ShowImage(const Data& data) {
    if (data.reloadImage) imageLoaded = false;
    imageFetched->node.SetActive(!data.imageId.empty());
    // The empty id is tested first, so a call without a picture doesn't count as loaded. After one
    // load, a different id alone fetches nothing; reloadImage must be set too.
    if (data.imageId.empty() || std::exchange(imageLoaded, true)) return;
    imageFetched->LoadFromUrl(imageUrlResolver->UrlForQuestionnaireImageId(data.imageId));
}

} // namespace Tavro::UI
