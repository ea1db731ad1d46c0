/*
 * Builds role-play items about cooking soup and drives the role-play bot screen against scripted
 * server answers. A test shows an item with Begin, which taps through the intro, and then takes
 * turns with Say or SayInVain. Answers are queued in `device.http` and so have to be there before
 * the request they belong to is sent. The screen reports back through callbacks that write
 * `offersSkip`, `showsTopBar` and `returns`, while Lines and Sent read the logged events and the
 * recorded requests.
 */
#pragma once

#include "Items.h"
#include "exercises/roleplay/ScreenExerciseRoleplayBot.h"
#include "lesson/testing/ExerciseStage.h"
#include "model/content/RoleplayBotItem.h"
#include "model/service/ClientConfig.h"
#include "model/service/RoleplayBot.h"
#include "model/service/RoleplayBotTranscription.h"

namespace Tavro::UI {

// Gives each line the same sound, "line", so tests can tell lines apart by their text but not by
// their audio. A left-out translation becomes an empty string, not a missing one.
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
    // Designated initialisers have to follow the order in which the model declares its fields, so
    // a new field goes in at its declared place and not simply at the end.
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
    // SoupForTwo builds a new item on each call, so what is added here doesn't show up in the
    // short version.
    Model::SessionItemRoleplayBot item = SoupForTwo();
    // Eleven words join the four of SoupForTwo, which makes 15. The list type is spelled out
    // because a loop can't deduce pairs from nested braces.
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
    // Three long sentences join the three short phrases, which makes six, so short and long ones
    // stand in the same list.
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

/// A learner who talks with the bot. What `rpb/...` answers can be said by `device.http.Next`.
struct RoleplayStage : ExerciseStage {
    // Static, because the constructor hands it to the base class, which is built before any
    // ordinary member of this struct exists.
    inline static const ExerciseMode mode = RoleplayBotMode();
    // AwaitTurn takes it as the learner's turn when the thing with this name can be touched.
    static constexpr auto microphone = "IconButtonDragableRedMicrophone";

    // The callbacks capture `this`, so a stage has to stay where it was built: a copy would still
    // report to the first one.
    RoleplayStage() : ExerciseStage(mode) {
        data.changeSkipVisibility = [this](bool shown) { offersSkip = shown; };
        data.returnToDashboard = [this] { ++returns; };
        data.showTopBar = [this](bool shown) { showsTopBar = shown; };
        session->configuration = Make(Model::ConfigResponse{.retryCount = 1, .country = "CO"});
    }
    /// Goes through the intro.
    void Begin(const Model::SessionItemRoleplayBot& item = SoupForTwo()) {
        // The intro is passed by tapping its two buttons by their Spanish labels, so a changed
        // label breaks every test that begins here. An answer queued after Begin returns is too
        // late for a request sent during the intro.
        Show({.roleplayBot = Make(item)});
        Advance(0.5f);
        Tap("Ver palabras útiles");
        Advance(2);
        Tap("Empezar a conversar");
        Advance(0.5f);
    }
    /// False when there is no turn any more.
    bool AwaitTurn(float seconds = 20) {
        // Returns as soon as the microphone can be touched and doesn't throw when the time runs
        // out, so a test can also use it to check that a conversation has ended.
        return AdvanceUntil([this] { return CanTouch(microphone); }, seconds);
    }
    /// The next recording is written down as this, after some seconds.
    void Hear(const char* text, double delay = 0) {
        // Only queues the answer and takes no turn; Say does both. The same text is given as the
        // one before the autofix, so the answer looks as if nothing had been corrected.
        device.http.Next("rpb/transcription",
                         {.status = 200,
                          .body = ToJson(Model::RpbTranscriptionResponse{
                              .transcription = text, .transcriptionBeforeAutofix = text})},
                         delay);
    }
    /// Takes the next turn.
    void Say(const char* text = "Yes, please.", double delay = 0) {
        // The answer is queued first, because the recording made in TakeTurn may ask for it at
        // once.
        Hear(text, delay);
        TakeTurn();
    }
    /// Takes the next turn, and nobody can write it down.
    void SayInVain() {
        // The failure is queued ahead of the turn for the same reason as in Say. It replaces the
        // transcription with a status of 400 and no body.
        Fail("rpb/transcription");
        TakeTurn();
    }
    /// The next request for this.
    void Fail(const char* part) { device.http.Next(part, {.status = 400}); }
    // Queues what the bot says next, so it has to be called before the request for that line goes
    // out, usually ahead of the turn that leads to it.
    void BotSays(const Model::RpbInterlocutorLineResponse& line, double delay = 0) {
        device.http.Next("rpb/interlocutor-line", {.status = 200, .body = ToJson(line)}, delay);
    }
    // Waits up to 40 seconds and then looks for the button once more. It throws instead of
    // returning false, so a stuck conversation stops the test here with a description of the
    // screen.
    void AwaitContinue() {
        AdvanceUntil([this] { return CanTouch("Continuar"); }, 40);
        if (!CanTouch("Continuar")) throw std::runtime_error("There is no way on\n" + Describe());
    }
    // Matches either the name of a thing or its visible text and takes the first hit, so `what`
    // should be unique on the screen. Nothing found throws.
    Vec2 PlaceOf(std::string_view what) {
        for (auto& thing : Things())
            if (thing.Name() == what || thing.text == what) return thing.box.Centre();
        throw std::runtime_error(Describe());
    }
    // Leaves 0.3 seconds between the start and the end of the way out, so that whatever still runs
    // in the screen gets time to act while it is leaving.
    void Leave() {
        Screen().OnAnimatingOut();
        Advance(0.3f);
        Screen().OnAnimatedOut();
    }
    // Asks the screen itself rather than the collected results, so it also works in the middle of
    // an item.
    std::vector<std::string> Lines() { return EventLines(Screen().Results()); }
    template<class Request>
    std::vector<Model::Ref<Request>> Sent(std::string_view part) {
        // The request type can't be deduced and has to be named by the caller, who must pick the
        // one that fits the address. Addresses are compared by their end, and a matching request
        // needs a body because it is read without a check. The order is that of the recorded
        // requests.
        std::vector<Model::Ref<Request>> bodies;
        for (auto& request : device.http.Requests())
            if (request.address.ends_with(part)) bodies.push_back(Model::FromJson<Request>(*request.body));
        return bodies;
    }

    // Both flags start as true, so a false one proves that the screen has called back.
    bool offersSkip = true;
    bool showsTopBar = true;
    int returns = 0;

private:
    // Throws when no turn comes within the default 20 seconds, so a test doesn't speak into a
    // finished conversation and fail later for a less clear reason.
    void TakeTurn() {
        if (!AwaitTurn()) throw std::runtime_error("It is nobody's turn\n" + Describe());
        Speak();
    }
};

} // namespace Tavro::UI
