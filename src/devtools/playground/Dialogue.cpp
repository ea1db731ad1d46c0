/*
 * Fills a dialogue view with a fixed talk whose bubbles show different states: plain, correct,
 * sounding, with gaps, and answered wrongly. The dialogue is begun with null before the lines are
 * added by hand.
 */
#include "devtools/playground/Pages.h"
#include "exercises/dialogue/DialogueView.h"

namespace Tavro::UI::Playground {

void Dialogue(Build page) {
    auto& dialogue = page.At(0, 60, 375, 620).Add<DialogueView>();
    dialogue.Begin(nullptr);
    Inject<SessionItemAudioController> controller;
    auto add = [&](bool isUser, const char* text, const char* translation) -> ConversationBubble& {
        auto& line = dialogue.AddLine({.targetText = text,
                                       .translatedText = translation,
                                       .correctText = text,
                                       .isUser = isUser,
                                       .audio = controller->HandleFromClip(MakeClip({0}))});
        // Each line is made active at once, so the whole talk stands on the page together.
        line.node.SetActive(true);
        return line;
    };
    add(false, "Good evening! Table for two?", "¡Buenas noches! ¿Mesa para dos?");
    add(true, "Yes, please.", "Sí, por favor.").SetCorrectness(ConversationBubble::Correct);
    auto& heard = add(false, "What name is it under?", "¿A nombre de quién?");
    // Just the icon's animation is switched on; no sound is started. Index 0 requires the line to
    // have an audio icon.
    heard.node.GetInChildren<AudioStateIcon>()[0]->ToggleAudioStateAnimation(true);
    add(true, "It's under the {name} Lucía {Ramos}.", "Está a nombre de Lucía Ramos.");
    auto& wrong = add(true, "We {have} a reservation.", "Tenemos una reservación.");
    // Checks "has" against the braced "have", one answer for the one gap, and then the bubble is
    // marked to match.
    wrong.AnswerRevealer().CheckAnswers({SentenceWord{"has"}});
    wrong.SetCorrectness(ConversationBubble::Incorrect);
}

} // namespace Tavro::UI::Playground
