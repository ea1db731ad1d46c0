/*
 * Fills a popover's sheet: LookOfSheet makes the title, an empty column and the button, and
 * SetData puts in the modal's title and lets the caller's createContents build the rest.
 */
#include "onboarding/widgets/PopoverQuestionnaire.h"

#include "engine/scene/Node.h"
#include "engine/text/Label.h"
#include "ui/pages/PageColumn.h"

namespace Tavro::UI {

void PopoverQuestionnaire::LookOfSheet(Build sheet) {
    Build texts =
        Texts(sheet, {.padding = {Space::cardMargin, 32, Space::cardMargin, 0}, .align = Align::UpperCentre});
    title = PageColumn(texts).Text("Title", "", Type::h1).Text();
    contentTransform = texts.Column({.align = Align::UpperCentre});
    continueButton = sheet.Column({.padding = {Space::textMargin, 28, Space::textMargin, 0}})
                         .Add<ButtonText>(ButtonType::Primary);
    continueButton->SetText(localizationContext->GetString("Got it"));
}

void PopoverQuestionnaire::SetData(const Data& data) {
    auto hide = [this] { Hide(); };
    // Both ways out just hide the sheet, and the caller isn't told which was taken.
    Popover::SetData({.onOk = hide, .onClose = hide, .showDimmer = true});
    title->SetPlainText(data.modal->title.OrEmpty());
    // Takes away what an earlier call built, else the new contents would join it.
    contentTransform->DestroyChildren();
    data.createContents(*contentTransform, data.modal->contents);
}

} // namespace Tavro::UI
