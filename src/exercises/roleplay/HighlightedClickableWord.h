#pragma once

#include "exercises/roleplay/HighlightedClickablePhrases.h"

namespace Tavro::UI {

/// A single word with room for a finger around it: a tap beside its letters counts, too.
class HighlightedClickableWord : public HighlightedClickablePhrases {
public:
    static constexpr float sideRoom = 13;

private:
    void Look(Build b) override;
    const TextLink* LinkUnder(const Pointer& pointer) const override;
};

} // namespace Tavro::UI
