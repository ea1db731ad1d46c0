/*
 * Builds the conversations that the tests and the pictures share. PartnerSays makes a spoken step,
 * LearnerSays turns such a step into one with gaps and options, and TableForTwo strings four of
 * them together. Steps are made anew on each call, so a test may alter its own.
 */
#pragma once

#include "Sentences.h"
#include "model/content/ConversationItems.h"

namespace Tavro::UI {

using DialogueStep = Model::Ref<Model::SessionItemConversationStep>;

inline DialogueStep PartnerSays(const char* target, const char* translation) {
    return Make(Model::SessionItemConversationStep{.answer = Answer(target, translation),
                                                   .answerAudio = Sound(target)});
}

/// The gaps of the placeholder are filled by the first words, in order.
inline DialogueStep LearnerSays(const char* placeholder, const char* translation,
                                const std::vector<const char*>& words) {
    std::string target = placeholder;
    std::erase_if(target, [](char c) { return c == '{' || c == '}'; });
    auto step = PartnerSays(target.c_str(), translation);
    step->isUser = true;
    step->placeholder = placeholder;
    int gaps = int(std::ranges::count(std::string_view(placeholder), '{'));
    // With two gaps and the words please, have, thanks, has, the first gets index 0, the second
    // index 1 and the other two none, which makes them wrong everywhere. Fewer words than gaps
    // leave the last gaps without an option.
    for (int i = 0; i < int(words.size()); ++i) {
        auto option = Make(
            Model::SessionItemConversationOption{.indices = std::vector<int>(), .text = words[size_t(i)]});
        if (i < gaps) option->indices.Add(i);
        step->options.Add(option);
    }
    return step;
}

inline Model::SessionItemConversation TableForTwo() {
    return {
        .profileImage = Drawing("person-marcus"),
        .tip = Make(Model::Tip{.example = "Could I have the recipe?",
                               .description = "Usa [b]could[/b] para pedir algo con cortesía."}),
        .steps = {PartnerSays("Good evening! Table for two?", "¡Buenas noches! ¿Mesa para dos?"),
                  LearnerSays("Yes, {please}. We {have} a reservation.",
                              "Sí, por favor. Tenemos una reservación.", {"please", "have", "thanks", "has"}),
                  PartnerSays("Great. What name is it under?", "Perfecto. ¿A nombre de quién?"),
                  LearnerSays("It's under the name {of} Lucía {Ramos}.", "Está a nombre de Lucía Ramos.",
                              {"of", "Ramos", "reserve", "with", "named"})}};
}

} // namespace Tavro::UI
