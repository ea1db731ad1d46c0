#pragma once

#include "lesson/PlayAndWait.h"

#include <vector>

namespace Tavro::UI {

/// Plays lines one after the other, such as a talk that has come to its end.
class LineReplay {
public:
    struct Line {
        std::shared_ptr<AudioHandle> audio;
        std::function<void()> onBegin;
    };
    /// What follows a line that can't be heard.
    enum class Unheard { NextLine, End };

    /// `pause` lies between two lines, in seconds. When another sound interrupts a line, nothing more is
    /// played, and `onEnd` isn't called.
    void Play(Owner& owner, std::vector<Line> lines, float pause, std::function<void()> onEnd,
              Unheard unheard = Unheard::NextLine);
    /// Without `onEnd`. The line under way is heard to its end unless another sound begins.
    void Stop() { replay = Routine(); }
    bool IsPlaying() const { return replay->Running(); }

private:
    static Routine PlayLines(Owner& owner, std::vector<Line> lines, float pause, std::function<void()> onEnd,
                             Unheard unheard);

    RoutineSlot replay;
};

} // namespace Tavro::UI
