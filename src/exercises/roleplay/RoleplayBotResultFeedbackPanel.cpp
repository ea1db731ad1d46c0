/*
 * Offers feedback behind a button, and swaps that button for the feedback text and a report button
 * once it is pressed. `SetData` fills the labels and wires both buttons. The text arrives
 * separately and only changes a label, not what is visible, so it may come before or after the
 * press.
 */
#include "exercises/roleplay/RoleplayBotResultFeedbackPanel.h"

#include "core/text/MarkdownReplacer.h"
#include "engine/text/Label.h"
#include "engine/text/Markup.h"
#include "ui/controls/ButtonText.h"

namespace Tavro::UI {

void RoleplayBotResultFeedbackPanel::Look(Build b) {
    Build panel = b.Column({.width = 335, .plate = Plate::textPanel, .padding = Edges::All(20), .gap = 8});
    title = panel.Text(Type::h2);
    description = panel.Text(Type::body.In(Colours::slate));
    getFeedbackButton = panel.Add<ButtonText>(ButtonType::Basic);
    feedbackReceivedText = panel.Text(Type::body);
    inaccurateButton = panel.Add<ButtonText>(ButtonType::LinkDark);
}

void RoleplayBotResultFeedbackPanel::SetData(Data next) {
    // Stored before the buttons are wired: the first one's handler reads `data` at the time of the
    // press, and the second takes its callback from it below.
    data = std::move(next);
    title->SetText(localizationContext->GetString("AI feedback"));
    description->SetText(localizationContext->GetString(
        "See how you did in the conversation. Click the button to see the complete AI feedback."));
    feedbackReceivedText->node.SetActive(false);
    inaccurateButton->node.SetActive(false);
    getFeedbackButton->SetData(
        {.text = localizationContext->GetString("Get feedback"), .onPointerClicked = [this] {
             // Has to be set by then, since calling an empty `std::function` throws, and the swap
             // below wouldn't happen.
             data.onClickFeedback();
             getFeedbackButton->node.SetActive(false);
             feedbackReceivedText->node.SetActive(true);
             inaccurateButton->node.SetActive(true);
         }});
    inaccurateButton->SetData({.text = localizationContext->GetString("Report inaccurate feedback"),
                               .onPointerClicked = data.onClickInaccurateFeedback});
}

void RoleplayBotResultFeedbackPanel::SetFeedbackReceived(const std::string& text) {
    // Escaping comes first, so that markup characters in the feedback are shown as text. The other
    // way round it would also hit the markup that the replacement puts in.
    feedbackReceivedText->SetText(MarkdownReplacer::ReplaceMarkdown(Engine::EscapeMarkup(text)));
}

} // namespace Tavro::UI
