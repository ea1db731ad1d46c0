/*
 * Adds an icon and a description to the common result panel, and words them for a conversation
 * that was completed or, when data is given, for one that ended early.
 */
#include "exercises/roleplay/RoleplayBotResultCompletePanel.h"

#include "engine/draw/Picture.h"
#include "engine/text/Label.h"

namespace Tavro::UI {

void RoleplayBotResultCompletePanel::Look(Build b) {
    // Has to come first: it makes `iconPlace`, which the next line dereferences, and the column
    // that the description joins.
    RoleplayBotResultPanel::Look(b);
    icon = Build(*iconPlace).Icon(Icons::rightDisc, Colours::green);
    description = b.Text(Type::body.In(Colours::slate));
}

void RoleplayBotResultCompletePanel::SetData(const std::optional<Data>& data) {
    if (data) {
        icon->SetName(Icons::rolePlay); // a tick would say that all is done
        icon->SetTint(Colours::sun);
        // Both texts are shown as they come, with no lookup here, unlike the fixed ones below.
        title->SetText(data->title);
        description->SetText(data->description);
        return;
    }
    title->SetText(localizationContext->GetString("Conversation completed"));
    description->SetText(
        localizationContext->GetString("Nice job completing this conversation. Keep up the good work!"));
}

} // namespace Tavro::UI
