#include "onboarding/widgets/PopoverQuestionnaire.h"

#include "engine/scene/Node.h"
#include "engine/text/Label.h"

namespace Tavro::UI {

void PopoverQuestionnaire::LookOfSheet(Build sheet) {
    Build texts = Texts(sheet, {.padding = {0, 32, 0, 0}, .align = Align::UpperCentre});
    title = texts.Column({.width = Space::textWidth}).Text(Type::h1);
    contentTransform = texts.Column({.align = Align::UpperCentre});
    continueButton = sheet.Column({.padding = {Space::textMargin, 28, Space::textMargin, 0}})
                         .Add<ButtonText>(ButtonType::Primary);
    continueButton->SetText(localizationContext->GetString("Got it"));
}

void PopoverQuestionnaire::SetData(const Data& data) {
    Popover::SetData({.showDimmer = true});
    title->SetPlainText(data.modal->title.OrEmpty());
    contentTransform->DestroyChildren();
    data.createContents(*contentTransform, data.modal->contents);
}

} // namespace Tavro::UI
