#pragma once

#include "lesson/ExerciseModes.h"
#include "lesson/ScreenExerciseBase.h"
#include "media/testing/MediaStage.h"
#include "model/content/ItemResults.h"
#include "model/content/SpeechResponse.h"
#include "model/service/WritingAnalysis.h"

namespace Tavro::UI {

/// What the backend finds in a recording.
inline const Model::VokonResponse heardCorrect{.errorClass = Model::ErrorClass::Correct};
inline const Model::VokonResponse heardUnclear{.errorClass = Model::ErrorClass::NotRecognized};

/// Shows items by the screen of one mode, as a lesson does, and keeps what the screen tells. Pictures of the
/// content are the app's drawings, by name as in "lesson-market.png"; its sounds are tones of a second. The
/// app may record, and hears a tone.
class ExerciseStage : public MediaStage {
public:
    explicit ExerciseStage(ExerciseMode mode);

    /// Gives the item to a screen and brings it in: the same screen each time.
    ScreenExerciseBase& Show(const Model::SessionItemAlternatives& item);
    ScreenExerciseBase& Screen() const { return *screen; }

    /// What the backend finds in the next recording, after some seconds. Otherwise all is right.
    void Judge(const Model::VokonResponse& verdict, double delay = 0);
    /// Holds the large microphone.
    void Speak(float seconds = 1.5f);
    /// Speaks, and waits some seconds for what the screen says to it.
    void SpeakFor(const Model::VokonResponse& verdict, float seconds = 0.3f);
    /// What the backend finds in the next text, after some seconds. Otherwise there are no mistakes.
    void Grade(const Model::GrammarAndSpellingResponse& grade, double delay = 0);
    /// Whether there is a button of this name or with this text that works.
    bool CanTouch(std::string_view what);
    /// The recordings that were sent.
    std::vector<HttpRequest> Recordings() const;
    /// The texts that were sent to be graded.
    std::vector<Model::Ref<Model::NlpWritingRequest>> Writings() const;

    /// What the screen is given besides the item.
    ScreenExerciseBase::Data data;

    std::vector<Model::Ref<Model::SessionItemResult>> results; ///< as handed in
    std::vector<std::string> progress;                         ///< "Correct 1"

private:
    ExerciseMode mode;
    Handle<ScreenExerciseBase> screen;
};

/// A result's events, one a word or two: "Start", "Listened autoplay", "Result Incorrect: hola", "Stop".
std::vector<std::string> EventLines(const Model::Ref<Model::SessionItemResult>& result);

} // namespace Tavro::UI
