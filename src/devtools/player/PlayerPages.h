#pragma once

#include "ui/Engine.h"

#include <span>

namespace Tavro::UI {

class Screen;

/// What the automatic player does on one kind of page.
struct PlayerPage {
    /// Some pages stay for a while after they were answered, and don't want a second answer.
    enum class Answer { Always, EndOnce, OpinionOnce };

    bool (*isShown)(const Screen&);
    void (*press)(Screen&);
    Answer answer = Answer::Always;
};

/// Around the items of a lesson.
std::span<const PlayerPage> LessonPages();
/// Around the lessons of the starting-level test, and those that the first week's cards open.
std::span<const PlayerPage> FlowPages();

/// The first that fits. Null for a page that the player doesn't know: there it stops.
const PlayerPage* FindPage(std::span<const PlayerPage> pages, const Screen& screen);

} // namespace Tavro::UI
