/*
 * Stacks three heard lines, 88 apart: one as it comes, one with its audio buttons disabled and one
 * without the slow button.
 */
#include "devtools/playground/Pages.h"
#include "exercises/dialogue/ReactionBubbleActor.h"
#include "media/audio/SessionItemAudioController.h"

namespace Tavro::UI::Playground {

void HeardLines(Build page) {
    float y = 120;
    auto next = [&]() -> ReactionBubbleActor& {
        auto& line = page.At(20, y, ReactionBubbleActor::size.x, ReactionBubbleActor::size.y)
                         .Add<ReactionBubbleActor>();
        // The capture refers to the component itself, not to a local, so it still holds after
        // next() returns.
        line.SetData({.onClickAudio = [&line] { line.SetAudioButtonsInteractable(true); },
                      .onClickSlowAudio = [&line] { line.SetAudioButtonsInteractable(true); }});
        y += 88;
        return line;
    };
    next();
    next().SetAudioButtonsInteractable(false);
    next().SetSlowButtonVisibility(false);
}

} // namespace Tavro::UI::Playground
