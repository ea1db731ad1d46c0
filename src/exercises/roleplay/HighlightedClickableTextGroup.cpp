/*
 * Builds one clickable word widget for each word that has text and keeps at most one selected.
 * Every word gets a callback that deselects the word remembered before it and then takes its place
 * in currentSelection.
 */
#include "exercises/roleplay/HighlightedClickableTextGroup.h"

#include "exercises/clickable/NlpWritingCorrectionTooltip.h"
#include "exercises/roleplay/RoleplayConversation.h"
#include "ui/widgets/FlowLayoutGroup.h"

namespace Tavro::UI {

void HighlightedClickableTextGroup::Look(Build) {
    // Each word pads its sides by 13, so a padding of -13 here cancels that at the row's edges.
    constexpr float outwards = -HighlightedClickableWord::sideRoom; // the letters stand at the group's edge
    node.Add<FlowLayoutGroupBody>(FlowStyle{.padding = Edges::Sides(outwards, 0)});
}

void HighlightedClickableTextGroup::SetData(const Data& data) {
    node.DestroyChildren();
    for (auto& word : data.words)
        if (HasText(word)) CreateWordButton(word, data);
}

void HighlightedClickableTextGroup::CreateWordButton(const HighlightedClickablePhrases::Phrase& word,
                                                     const Data& data) {
    auto& text = Build(node).Add<HighlightedClickableWord>();
    auto select = [this, self = Handle(text), onPressed = data.onPressed] {
        if (onPressed) onPressed();
        // The old word must be cleared before the handle is overwritten, or nothing would lead
        // back to it.
        if (currentSelection) currentSelection->ClearSelection();
        currentSelection = self;
    };
    text.SetData({.phrases = {word}, .tooltip = data.tooltip, .onHighlightedWordPressed = select});
}

} // namespace Tavro::UI
