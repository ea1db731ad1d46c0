/*
 * Declares the maker of item events together with the clock they share. Reset the clock when an
 * item begins, read it when an interaction begins, and pass that reading as `startTime` when the
 * interaction's event is made. The events come back as one general type, so that different records
 * fit into the same list.
 */
#pragma once

#include "core/log/Logger.h"
#include "lesson/ExerciseDuration.h"
#include "model/content/ItemEvents.h"

namespace Tavro {

/// Makes the records of what a learner does in an item. The caller appends them to its result's events in the
/// order in which things happened:
///
///     results->events.Add(studyItemEvents.EventTooltip(TipState::Shown));
///
/// `startTime` is when the interaction began, on the same clock.
class StudyItemEvents {
public:
    using Event = Model::Any;

    // Static, as it needs no clock: a result can be made before or without an instance.
    static Model::Ref<Model::SessionItemResult> CreateResultsObject(const Model::Text& sessionItemId,
                                                                    int exerciseItemId,
                                                                    Model::SessionItemResultCode resultCode);

    // Events made earlier keep their stamps, so a reset halfway through an item would leave its
    // events with times from two different starts.
    void ResetTimestamp() { timeStamp.Reset(); }
    // The same reading that stamps the events, so it can be compared with their time.
    int GetTimeStamp() const { return timeStamp.Now(); }

    // ---- The item's course
    Event EventStart() const { return Plain(Model::EventType::Start); }
    // This records the stop but doesn't halt the clock; later events still get a time.
    Event EventStop() const { return Plain(Model::EventType::Stop); }
    Event EventUndo() const { return Plain(Model::EventType::Undo); }
    Event EventRetry() const { return Plain(Model::EventType::Retry); }
    Event EventSkipped() const { return Plain(Model::EventType::Skipped); }
    Event AttemptedInteraction() const { return Plain(Model::EventType::AttemptedInteraction); }
    Event EventViewDismissed(const std::string& viewName) const;
    // An index left out is recorded as 0, just like the first of several, so pass it wherever
    // there is more than one button.
    Event EventButtonInteraction(const std::string& buttonType, int index = 0) const;

    // ---- Help
    Event EventListened(Model::ListeningType type, Model::ListeningTrigger trigger, bool resultsState,
                        int index = 0, int startTime = 0) const;
    // Mind the order: here `startTime` comes before `index`, in EventListened and EventResult
    // after it. Both are int, so the compiler accepts a swap. For start 1200 and index 2, pass
    // 1200, 2 here and 2, 1200 there.
    Event EventTooltip(Model::TipState tipState, int startTime = 0, int index = 0) const;
    Event EventLanguageTip(bool forced) const;
    Event EventPronunciationTip(bool forced) const;
    Event EventUpdatePlayback(Model::PlaybackState playbackState) const;
    Event EventTranscriptView(Model::VisibilityState state, Model::TranscriptTrigger trigger) const;
    Event EventExampleScreen(Model::VisibilityState state) const;
    Event EventAlternativeAnswerTip(Model::VisibilityState state) const;

    // ---- Answers
    Event EventResult(Model::SessionItemResultCode resultCode, const Model::Text& userAnswer = {},
                      const Model::List<Model::Text>& userChoices = {}, int index = 0,
                      int startTime = 0) const;
    Event EventKeyboard(int startTime, const Model::Text& keyValue, bool correct) const;
    // Carries the target text but not what the learner answered; EventResult has room for that.
    Event InvalidAnswer(int index, const std::string& targetText, Model::InvalidAnswerState state) const;
    Event EventInterlocutorLine(const std::string& contentType, const std::string& content, int index) const;

    // ---- Speech
    Event EventMic(Model::SessionItemMicResultCode micResultCode, const Model::Text& target, int startTime,
                   int index, bool tooLongRecording, const Model::Text& userAnswer = {}) const;
    // Use this and the next one instead of EventMic when there is no result to report.
    Event EventMicCancelled() const;
    Event EventMicRecordingTooShort() const;
    Event EventMicDetailed(Model::SpeechResultType resultType, const Model::Text& target, int startTime,
                           const Model::Text& userAnswer, int index) const;
    Event EventGreatImprovement(float responseScore, float previousScore, float improvementThreshold) const;

private:
    static constexpr Logger log = LogFactory::Create<StudyItemEvents>();

    Event Plain(Model::EventType type) const;
    // Defined in the .cpp, so it can be used only there; an event with new fields needs a method
    // of its own.
    template<class Record>
    Event Stamped(Model::EventType type, Record event) const;

    // Read by the const methods and changed only by ResetTimestamp, so making an event doesn't
    // disturb the times of others.
    ExerciseDuration timeStamp;
};

} // namespace Tavro
