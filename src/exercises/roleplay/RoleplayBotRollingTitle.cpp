/*
 * Rolls a fixed list of titles through a window that is one line high. `Look` parks them all just
 * outside the mask and keeps the group transparent; `Roll` fades it in and moves one title after
 * another into view.
 */
#include "exercises/roleplay/RoleplayBotRollingTitle.h"

#include "core/localisation/LocalizationContext.h"
#include "engine/draw/Group.h"
#include "engine/layout/LayoutElement.h"
#include "engine/text/Label.h"
#include "ui/UIExtensions.h"
#include "ui/widgets/AnimatedTextDots.h"

namespace Tavro::UI {
namespace {

constexpr float duration = 0.4f;
constexpr float interval = 2;
constexpr float height = Type::body.line;

} // namespace

void RoleplayBotRollingTitle::Look(Build b) {
    node.Add<Mask>();
    node.Add<LayoutElement>().SetPreferredHeight(height).SetFlexible({1, -1});
    canvasGroup = node.Add<Engine::Group>(0.f);
    for (const char* step : {Tr("Evaluating your word choices..."), Tr("Checking your grammar..."),
                             Tr("Summarizing your feedback...")}) {
        Node& title = b.Translated(Type::body, step).node;
        title.Add<AnimatedTextDots>();
        title.rect.SetY(height);
        titles.push_back(title);
    }
}

Routine RoleplayBotRollingTitle::Roll() {
    Play(DOFade(*canvasGroup, 1, duration));
    for (size_t i = 0; i < titles.size(); ++i) {
        // The tweens are started and not awaited, so the old title leaves while the new one
        // enters. Only the interval is waited for, and it includes the 0.4 s move: each title
        // rests for about 1.6 s, and three take 6 s.
        if (i > 0) Play(DOMoveY(*titles[i - 1], -height, duration));
        Play(DOMoveY(*titles[i], 0, duration));
        co_await Seconds(interval);
    }
}

} // namespace Tavro::UI
