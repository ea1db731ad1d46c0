/*
 * Builds a spoken dialogue and the verdicts on what a learner says in it, for tests that need a
 * whole talk without a backend. Salad gives the dialogue: an opening line and two steps, each with
 * its replies to a right answer, a first failure and a second one. Heard gives a verdict in the
 * shape the backend sends.
 */
#pragma once

#include "Items.h"
#include "model/content/ReactBySpeakingItem.h"
#include "model/content/SpeechResponse.h"

namespace Tavro::UI {

// The text is also the name of the sound, so a line can be told by what is played as well as by
// what is shown.
inline Model::Ref<Model::SessionItemReactBySpeakingLine> Spoken(const char* text) {
    return Make(Model::SessionItemReactBySpeakingLine{.audio = Sound(text), .text = text});
}

/// Marcus makes a salad.
inline Model::SessionItemReactBySpeaking Salad() {
    // Each call makes new steps and lines, so a test may change its dialogue without touching
    // another's. The first step accepts two answers and the second one only, and each names an
    // answer that is forbidden.
    return {.id = "a",
            .exerciseItemId = 7,
            .InterlocutorImage = Drawing("person-marcus"),
            .speakingItemId = 70,
            .steps = {Make(Model::SessionItemReactBySpeakingStep{
                          .prompt = "Acepta y da las gracias.",
                          .promptAfterIncorrectAnswer = "Di que sí quieres, y agradece.",
                          .clues = "yes, please · thank you",
                          .modelAnswers = {"Yes, please. Thank you!", "I'd love some, thanks."},
                          .forbiddenAnswers = {"No, thank you."},
                          .semanticThreshold = 0.75f,
                          .responseOnPass = Spoken("Great"),
                          .responseOnFirstFailure = Spoken("Sorry"),
                          .responseOnSecondFailure = Spoken("A little, then"),
                          .exampleExpectedAnswer = Spoken("Yes, please. Thank you!")}),
                      Make(Model::SessionItemReactBySpeakingStep{
                          .prompt = "Pregunta si puedes ayudar.",
                          .promptAfterIncorrectAnswer = "Ofrece tu ayuda con una pregunta.",
                          .clues = "can I · help",
                          .modelAnswers = {"Can I help you?"},
                          .forbiddenAnswers = {"Can you help me?"},
                          .semanticThreshold = 0.75f,
                          .responseOnPass = Spoken("Yes"),
                          .responseOnFirstFailure = Spoken("Hmm"),
                          .responseOnSecondFailure = Spoken("Never mind"),
                          .exampleExpectedAnswer = Spoken("Can I help you?")})},
            .openingLine = Spoken("Hi")};
}

// The same text serves as the full result and as the estimate of what was said, so code that reads
// either one finds it.
inline Model::VokonResponse Heard(Model::SpeechResultType result, const char* text = "Yes") {
    return {.reactBySpeakingResponse = Make(Model::RbsResponse{
                .resultType = result,
                .resultText = Make(Model::ReactBySpeakingResultText{.fullResultString = text}),
                .userTextEstimate = text})};
}

} // namespace Tavro::UI
