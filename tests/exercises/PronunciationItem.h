/*
 * Builds the pronunciation items and the backend's verdicts on them for the tests of the speaking
 * exercise. The two belong together: predictions go by the position of the item's targets, and a
 * prediction finds its explanation through the key of a feedback.
 */
#pragma once

#include "Items.h"
#include "model/content/SpeakingItems.h"
#include "model/content/SpeechResponse.h"

namespace Tavro::UI {

/// "I'm {v}ery happy to live near the river." with what is said about "berry".
inline Model::SessionItemPronunciation SoundOfV() {
    using namespace Model;
    // The key has to equal the prediction letter for letter. "v Error: b" finds this text, while
    // "v Error: f" finds none.
    auto feedback =
        Make(SessionItemPronunciationFeedback{.key = "v Error: b", .content = "Sonó como [b]berry[/b]"});
    return {.id = "a",
            .exerciseItemId = 7,
            .answer = Answer("I'm {v}ery happy to live near the river.", "Me alegra vivir cerca del río."),
            .answerAudio = Sound("model"),
            .slowAnswerAudio = Sound("slow"),
            .targets = {Make(SessionItemPronunciationTarget{
                .word = "very", .phoneme = "v", .feedbacks = {feedback}, .startTime = 0.2, .endTime = 0.5})},
            .tip =
                Make(HowToTip{.description = "Pon los dientes de arriba sobre el labio de abajo, sin cerrar "
                                             "la boca, y deja vibrar el aire"})};
}

/// Three sounds, of which only the first has a mistake with a name.
inline Model::SessionItemPronunciation ThreeSounds() {
    // The sentence and the targets must change together: three sounds in braces, then "live" and
    // "river" added behind "very" in the order of the sentence.
    auto item = SoundOfV();
    item.answer = Answer("I'm {v}ery happy to li{v}e near the ri{v}er.", "Me alegra vivir cerca del río.");
    item.multipleTargets = true;
    for (auto word : {"live", "river"})
        item.targets.Add(Make(Model::SessionItemPronunciationTarget{.word = word, .phoneme = "v"}));
    return item;
}

/// What the backend found for each sound.
inline Model::VokonResponse SoundsHeard(std::vector<const char*> predictions) {
    // The error class is the same even for {"Correct"}, so what a test expects hangs on the
    // predictions alone.
    auto sounds = Make(Model::TalpenResponse());
    for (auto prediction : predictions)
        sounds->predictions.Add(prediction);
    sounds->firstTargetWordTiming =
        Make(Model::TalpenResponseFirstTargetWordTiming{.startTime = 0.3, .endTime = 0.6});
    return {.errorClass = Model::ErrorClass::MisRecognized, .talpenResponse = sounds};
}

// Has no predictions at all. An empty list from SoundsHeard means something else: it counts as a
// correct answer.
inline Model::VokonResponse NothingHeard() {
    return {.errorClass = Model::ErrorClass::NotRecognized,
            .talpenResponse = Make(Model::TalpenResponse{.utteranceNotRecognized = true})};
}

} // namespace Tavro::UI
