#pragma once

#include "Items.h"
#include "model/content/RoleplayBotItem.h"

namespace Tavro::UI {

inline Model::Ref<Model::TranslatableTextWithAudio> Said(const char* text, const char* translation = "") {
    return Make(
        Model::TranslatableTextWithAudio{.text = text, .translation = translation, .audio = Sound("line")});
}

/// Emma and the learner cook.
inline Model::SessionItemRoleplayBot SoupForTwo() {
    using Role = Model::RpbConversationLineRole;
    auto line = [](Role role, const char* text) {
        return Make(Model::RpbConversationLine{.role = role, .text = text});
    };
    return {.id = "a",
            .exerciseItemId = 7,
            .headerImage = Drawing("scene-soup"),
            .title =
                Make(Model::TranslatableText{.text = "Soup for two", .translation = "Una sopa para dos"}),
            .userInstruction = Make(Model::TranslatableText{
                .text = "Your friend Emma wants to cook soup with you. Find out what you need and offer to "
                        "buy something.",
                .translation = "Tu amiga Emma quiere cocinar una sopa contigo. Averigua qué necesitan y "
                               "ofrécete a comprar algo."}),
            .openingLine = Said("Hi! Do you like soup?", "¡Hola! ¿Te gusta la sopa?"),
            .exampleConversation = {line(Role::Interlocutor, "Hi! Do you like soup?"),
                                    line(Role::User, "Yes! What do we need?"),
                                    line(Role::Interlocutor, "Two onions and some garlic."),
                                    line(Role::User, "I can buy the bread."),
                                    line(Role::Interlocutor, "Perfect. See you tonight!")},
            .level = Model::GoalLevel::Basic,
            .interlocutorIdentity = "Emma, a cheerful friend who loves cooking",
            .interlocutorVoiceName = "emma",
            .interlocutorImage = Drawing("person-emma"),
            .words = {Said("onion", "cebolla"), Said("garlic", "ajo"), Said("bread", "pan"),
                      Said("soup", "sopa")},
            .phrases = {Said("What do we need?", "¿Qué necesitamos?"),
                        Said("I can buy the bread.", "Yo puedo comprar el pan."),
                        Said("See you at seven!", "¡Nos vemos a las siete!")},
            .errorCases = {Said("Sorry, could you say that again?", "Perdón, ¿lo puedes repetir?"),
                           Said("One more time, please.", "Una vez más, por favor.")},
            .giveUpLine = Said("Let's talk later!", "¡Hablamos luego!")};
}

/// The same with as many words and as long sentences as there may be.
inline Model::SessionItemRoleplayBot SoupWithLongLists() {
    Model::SessionItemRoleplayBot item = SoupForTwo();
    for (auto [word, translation] : std::initializer_list<std::pair<const char*, const char*>>{
             {"a bunch of parsley", "un manojo de perejil"},
             {"salt", "sal"},
             {"pepper", "pimienta"},
             {"carrot", "zanahoria"},
             {"to stir", "revolver"},
             {"to peel", "pelar"},
             {"pot", "olla"},
             {"ladle", "cucharón"},
             {"wooden spoon", "cuchara de madera"},
             {"oil", "aceite"},
             {"to chop", "picar"}})
        item.words.Add(Said(word, translation));
    for (auto [phrase, translation] : std::initializer_list<std::pair<const char*, const char*>>{
             {"Could you tell me what else we need for the soup, please?",
              "¿Me podrías decir qué más necesitamos para la sopa, por favor?"},
             {"I would rather buy the vegetables at the market than at the supermarket.",
              "Prefiero comprar las verduras en el mercado que en el supermercado."},
             {"Don't worry, I'll bring everything that is still missing.",
              "No te preocupes, yo llevo todo lo que todavía falta."}})
        item.phrases.Add(Said(phrase, translation));
    return item;
}

} // namespace Tavro::UI
