/*
 * Builds an interactive tip whose lines have gaps in braces and whose options name the gaps they
 * fill. Invitation puts the pieces from TipLine and TipWord together.
 */
#pragma once

#include "Sentences.h"
#include "model/content/ReactionItems.h"

namespace Tavro::UI {

inline Model::Ref<Model::SessionItemInteractiveTipOption> TipWord(const char* text,
                                                                  Model::List<int> gaps = {}) {
    return Make(Model::SessionItemInteractiveTipOption{.indices = std::move(gaps), .text = text});
}

/// `sound` is also the name of its file.
inline Model::Ref<Model::SessionItemInteractiveTipStep>
TipLine(const char* placeholder, const char* translation, const char* sound = "line") {
    return Make(Model::SessionItemInteractiveTipStep{
        .answer = Answer("", translation), .answerAudio = Sound(sound), .placeholder = placeholder});
}

/// Grace invites somebody.
inline Model::SessionItemInteractiveTip Invitation() {
    // Gaps are counted from 0 through all the lines, not per line: "love" is 0, "to" is 1 and
    // "can't" is 2. The first line has none, and "for" fits nowhere. The options stand in another
    // order than the gaps.
    return {.id = "tip",
            .exerciseItemId = 7,
            .title = "Invitar con [casesensitive]would you like[/casesensitive]",
            .steps = {TipLine("Would you like to come?", "¿Quieres venir?", "one"),
                      TipLine("Yes, I'd {love} to!", "¡Sí, me encantaría!", "two"),
                      TipLine("I'd like {to}, but I {can't}.", "Me gustaría, pero no puedo.", "three")},
            .options = {TipWord("to", {1}), TipWord("can't", {2}), TipWord("love", {0}),
                        TipWord("for", std::vector<int>())}};
}

} // namespace Tavro::UI
