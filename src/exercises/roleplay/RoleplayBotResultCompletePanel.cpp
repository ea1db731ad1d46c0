#include "exercises/roleplay/RoleplayBotResultCompletePanel.h"

#include "engine/text/Label.h"

namespace Tavro::UI {

void RoleplayBotResultCompletePanel::Look(Build b) {
    Build panel = b.Column({.width = 335, .plate = Plate::textPanel, .padding = Edges::All(20), .gap = 8});
    title = panel.Text(Type::h2);
    description = panel.Text(Type::body.In(Colours::slate));
}

void RoleplayBotResultCompletePanel::SetData(const std::optional<Data>& data) {
    title->SetText(data ? data->title : localizationContext->GetString("Conversation completed"));
    description->SetText(data ? data->description
                              : localizationContext->GetString(
                                    "Nice job completing this conversation. Keep up the good work!"));
}

} // namespace Tavro::UI
