/*
 * Widens a one-phrase text with padding and a touch area, and makes a tap anywhere in it count for
 * its link.
 */
#include "exercises/roleplay/HighlightedClickableWord.h"

#include "engine/layout/LinearGroup.h"
#include "ui/TextLinkUtilities.h"

namespace Tavro::UI {

static constexpr float roomAbove = 11;

void HighlightedClickableWord::Look(Build b) {
    HighlightedClickablePhrases::Look(b);
    node.Get<VerticalGroup>()->SetPadding(Edges::Sides(sideRoom, roomAbove));
    node.Add<TouchArea>();
}

// The pointer's position is ignored: there is just one phrase, so the first link is the one meant.
const TextLink* HighlightedClickableWord::LinkUnder(const Pointer&) const {
    return TextLinkUtilities::GetFirstLink(*textField);
}

} // namespace Tavro::UI
