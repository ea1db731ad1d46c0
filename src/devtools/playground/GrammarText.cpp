/*
 * Shows four lines of a dialogue with gaps, in the states verdict, replay and plain words. The
 * lines share one list of words and one numbering of gaps, so they have to be made in reading
 * order.
 */
#include "devtools/playground/Pages.h"
#include "engine/device/Files.h"
#include "engine/scene/Stage.h"
#include "exercises/dialogue/InteractiveTipStep.h"
#include "media/audio/SessionItemAudioController.h"

namespace Tavro::UI::Playground {

void GrammarText(Build page) {
    Container& container = page.Target().stage.container;
    auto clip = LoadClip(container.Get<Assets>()->Path("sounds/lessonComplete.ogg"));
    Build text = page.At(40, 100, 295, 500).Column();
    // Where the next line's gaps begin. Each line reports its end, so with one gap per line they
    // start at 0, 1, 2 and 3.
    size_t gaps = 0;
    auto line = [&](const char* placeholder, const char* translation) -> InteractiveTipStep& {
        auto& made = text.Add<InteractiveTipStep>();
        auto sound = container.Get<SessionItemAudioController>()->HandleFromClip(clip);
        made.SetData({.step = Make(Model::SessionItemInteractiveTipStep{
                          .answer = Make(Model::TranslatedString{.translation = translation}),
                          .placeholder = placeholder}),
                      .firstGap = gaps,
                      .audio = sound,
                      .onTapped = [sound] { sound->Play(); }});
        gaps = made.EndOfGaps();
        return made;
    };
    // Entries 0 and 2 list their own index, "for" has an empty list, and the last entry has no
    // word.
    SentenceWords words{SentenceWord{"love", {0}}, SentenceWord{"for", {}}, SentenceWord{"about", {2}}, {}};
    line("Yes, I'd {love} to!", "¡Sí, me encantaría!").ShowVerdict(words);
    line("I'd like {to}, but I can't.", "Me gustaría, pero no puedo.").ShowVerdict(words);
    auto& heard = line("How {about} tomorrow?", "¿Qué tal mañana?");
    heard.ShowReplay(words, true);
    heard.Audio()->Play();
    line("{See} you there.", "Nos vemos ahí.").ShowWords(words, 3);
}

} // namespace Tavro::UI::Playground
