/*
 * Builds the steps of reaction talks and one complete sample talk for the tests. Partner and
 * learner steps alternate in the sample, and the learner's steps carry the options to pick from.
 */
#pragma once

#include "Items.h"
#include "model/content/ReactionItems.h"

namespace Tavro::UI {

// The line's text also names its sound. The slow sound has one fixed name for these steps, so a
// test can prepare its response without knowing the line.
inline Model::Ref<Model::SessionItemReactionStep> PartnerSaid(const char* target, const char* translation) {
    return Make(Model::SessionItemReactionStep{.answer = Answer(target, translation),
                                               .answerAudio = Sound(target),
                                               .slowAnswerAudio = Sound("slowly")});
}

/// What the learner should say. The right option begins with "+".
inline Model::Ref<Model::SessionItemReactionStep> LearnerPicks(const char* target, const char* translation,
                                                               const std::vector<const char*>& options) {
    // The target should repeat the right option, as it is the text shown after a pick. Such a step
    // has no slow sound.
    return Make(Model::SessionItemReactionStep{.answer = Answer(target, translation),
                                               .answerAudio = Sound(target),
                                               .isUser = true,
                                               .options = Options(options)});
}

/// Emma comes for dinner.
inline Model::SessionItemReaction Dinner() {
    // The learner's steps are 1 and 3, and the right option stands second in one and first in the
    // other.
    return {
        .id = "a",
        .exerciseItemId = 7,
        .profileImage = Drawing("person-emma"),
        .steps = {PartnerSaid("What are you doing tonight?", "¿Qué haces esta noche?"),
                  LearnerPicks("Nothing. Come for dinner!", "Nada. ¡Ven a cenar!",
                               {"I did it last night.", "+Nothing. Come for dinner!", "It's a big kitchen."}),
                  PartnerSaid("I'd love to! What can I bring?", "¡Me encantaría! ¿Qué llevo?"),
                  LearnerPicks("Just some bread, please.", "Solo un poco de pan, por favor.",
                               {"+Just some bread, please.", "At eight o'clock.", "You can't bring it."})}};
}

} // namespace Tavro::UI
