#include "lesson/LineReplay.h"

namespace Tavro::UI {

void LineReplay::Play(Owner& owner, std::vector<Line> lines, float pause, std::function<void()> onEnd,
                      Unheard unheard) {
    Stop(); // before the next one begins: it may end at once
    replay = PlayLines(owner, std::move(lines), pause, std::move(onEnd), unheard);
}

Routine LineReplay::PlayLines(Owner& owner, std::vector<Line> lines, float pause, std::function<void()> onEnd,
                              Unheard unheard) {
    for (size_t i = 0; i < lines.size(); ++i) {
        if (i > 0) co_await Seconds(pause);
        if (lines[i].onBegin) lines[i].onBegin();
        auto heard = co_await PlayAndWait(owner, lines[i].audio);
        if (heard == Heard::Interrupted) co_return;
        if (heard == Heard::Nothing && unheard == Unheard::End) break;
    }
    if (onEnd) onEnd();
}

} // namespace Tavro::UI
