/*
 * Builds a popup that lists each meant answer with the one typed instead, and ties it to the
 * screen run, whose end destroys it if it is still there.
 */
#include "exercises/typing/SynonymPopup.h"

#include "core/localisation/LocalizationContext.h"
#include "engine/text/Markup.h"

namespace Tavro::UI {

void SynonymPopup::Show(ScreenRun& run, Data data) {
    std::string lines;
    // The tags go around the escaped answer, so markup inside an answer shows as plain text.
    for (auto& answer : data.answers)
        lines += (lines.empty() ? "" : "\n") +
                 localizationContext->GetString(
                     "{0} instead of {1}", "[semi-strong]" + EscapeMarkup(answer.meant) + "[/semi-strong]",
                     EscapeMarkup(answer.typed));
    popup = popupFactory->Create(popupCanvas->Parent());
    // onOk is called without a check, so data has to bring one.
    popup->SetData({.titleText = data.title,
                    .contentText = data.introduction + "\n\n" + lines +
                                   (data.afterwards.empty() ? "" : "\n\n" + data.afterwards),
                    .buttonText = localizationContext->GetString("Got it"),
                    .onOk = [popup = popup, onOk = std::move(data.onOk)] {
                        popup->Hide();
                        onOk();
                    }});
    run.life.Add([popup = popup] {
        if (popup) popup->node.Destroy();
    });
    popup->Show();
}

} // namespace Tavro::UI
