/*
 * Shows the audio widgets on one page: bars that follow the shared audio controller, bars without
 * a source, an animated state icon and a player with two clips. The container supplies both the
 * controller and the assets, so they must be bound before the page is built.
 */
#include "devtools/playground/Pages.h"
#include "engine/device/Files.h"
#include "engine/scene/Stage.h"
#include "engine/text/Label.h"
#include "media/audio/AudioPlayer.h"
#include "media/audio/AudioStateIcon.h"
#include "media/audio/AudioVisualizer.h"
#include "media/audio/SessionItemAudioController.h"

namespace Tavro::UI::Playground {

void Sound(Build page) {
    Container& container = page.Target().stage.container;
    auto& audio = *container.Get<SessionItemAudioController>();
    page.At(20, 48, 335, 35).Text(Type::title, "Sonido");

    Build panel = page.At(20, 100, 335, 196).Plate(Plate::panel);
    using Bars = AudioVisualizer::Bars;
    panel.Box()
        .Add<AudioVisualizer>(Bars{.width = 3, .gap = 4, .minHeight = 4, .maxHeight = 54})
        .SetData(audio);
    panel.Pin({0.5f, 0}, {40, 40}, {0, 20}).Add<AudioStateIcon>().ToggleAudioStateAnimation(true);
    // No SetData here: these bars get no controller and show how the widget looks by itself.
    page.At(20, 340, 335, 20)
        .Box()
        .Add<AudioVisualizer>(
            Bars{.width = 3, .gap = 5, .minHeight = 3, .maxHeight = 62, .colour = Colours::dot});

    auto clip = [&](const char* name) {
        // The name becomes a std::string first because two plain literals cannot be joined with +.
        // "lessonComplete" gives "sounds/lessonComplete.ogg".
        return LoadClip(container.Get<Assets>()->Path("sounds/" + std::string(name) + ".ogg"));
    };
    // 57.5 centres a width of 260 on a page of 375.
    page.At(57.5f, 400, 260, 142)
        .Add<AudioPlayer>()
        .SetData({.clips = {clip("courseComplete"), clip("lessonComplete")}, .autoplay = true});
}

} // namespace Tavro::UI::Playground
