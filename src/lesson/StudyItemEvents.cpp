/*
 * Builds the event records of an exercise item and the result object that collects them. Each
 * event method fills the fields of its own record type and passes it to Stamped, which adds type
 * and time, logs it and returns it as a general event. Nothing is stored here: the caller appends
 * the event to a result. Since the time is taken when the record is made, the method must be
 * called at the moment the thing happens.
 */
#include "lesson/StudyItemEvents.h"

#include "model/record/Record.h"

namespace Tavro {

using namespace Model;
using Event = StudyItemEvents::Event;

Ref<SessionItemResult> StudyItemEvents::CreateResultsObject(const Text& sessionItemId, int exerciseItemId,
                                                            SessionItemResultCode resultCode) {
    // Both lists start out empty but present, so the caller can append at once.
    return Make(SessionItemResult{.sessionItemId = sessionItemId,
                                  .exerciseItemId = exerciseItemId,
                                  .resultCode = resultCode,
                                  .events = std::vector<Any>(),
                                  .tags = std::vector<SessionItemResultTag>()});
}

// The common last step of the event methods. It works for any record that has `eventType` and
// `time`, and takes the record by value so that it can complete it before sharing it.
template<class Record>
Event StudyItemEvents::Stamped(EventType type, Record event) const {
    // Type and time are set here for every record, so a value that a caller put into them would be
    // overwritten.
    event.eventType = type;
    event.time = timeStamp.Now();
    Ref<Record> made = Make(std::move(event));
    // Logged after stamping, so the log shows the record with its type, its time and all its
    // details.
    log.Information("ItemEvent{type}\n{event}", Name(type), ToString(*made));
    return made;
}

Event StudyItemEvents::Plain(EventType type) const {
    // For events that have nothing to tell beyond their type and time.
    return Stamped(type, SessionItemEvent());
}

Event StudyItemEvents::EventViewDismissed(const std::string& viewName) const {
    // The name is free text, so the compiler doesn't notice a misspelt one.
    return Stamped(EventType::ViewDismissed, ItemEventViewDismissed{.viewName = viewName});
}

Event StudyItemEvents::EventButtonInteraction(const std::string& buttonType, int index) const {
    return Stamped(EventType::ButtonInteraction,
                   ItemEventButtonInteraction{.buttonType = buttonType, .index = index});
}

Event StudyItemEvents::EventListened(ListeningType type, ListeningTrigger trigger, bool resultsState,
                                     int index, int startTime) const {
    // The record holds two times: `startTime` from the caller and the stamp from Stamped. If
    // listening began at 1200 and the event is made at 3500, it took 2300 of the clock's units.
    return Stamped(EventType::Listened, ItemEventListened{.startTime = startTime,
                                                          .index = index,
                                                          .listeningType = type,
                                                          .listeningTrigger = trigger,
                                                          .resultsState = resultsState});
}

Event StudyItemEvents::EventTooltip(TipState tipState, int startTime, int index) const {
    return Stamped(EventType::Tooltip,
                   ItemEventToolTip{.startTime = startTime, .tipState = tipState, .index = index});
}

Event StudyItemEvents::EventLanguageTip(bool forced) const {
    return Stamped(EventType::LanguageTip, ItemEventLanguageTip{.forced = forced});
}

Event StudyItemEvents::EventPronunciationTip(bool forced) const {
    return Stamped(EventType::PronunciationTip, ItemEventPronunciationTip{.forced = forced});
}

Event StudyItemEvents::EventUpdatePlayback(PlaybackState playbackState) const {
    // One event type serves all playback states, so a change of state needs an event of its own.
    return Stamped(EventType::UpdatePlayback, ItemEventUpdatePlayback{.playbackState = playbackState});
}

Event StudyItemEvents::EventTranscriptView(VisibilityState state, TranscriptTrigger trigger) const {
    // Appearing and disappearing share this type; `state` tells them apart, and the trigger says
    // what caused the change.
    return Stamped(EventType::TranscriptView,
                   ItemEventTranscriptView{.visibilityState = state, .transcriptTrigger = trigger});
}

Event StudyItemEvents::EventExampleScreen(VisibilityState state) const {
    return Stamped(EventType::ExampleScreen, ItemEventExampleScreen{.visibilityState = state});
}

Event StudyItemEvents::EventAlternativeAnswerTip(VisibilityState state) const {
    return Stamped(EventType::AlternativeAnswerTip, ItemEventAlternativeAnswerTip{.visibilityState = state});
}

Event StudyItemEvents::EventResult(SessionItemResultCode resultCode, const Text& userAnswer,
                                   const List<Text>& userChoices, int index, int startTime) const {
    // The choices are kept beside the answer and not checked against it or the code. A caller that
    // leaves both out records just the result code.
    return Stamped(EventType::Result, ItemEventResult{.startTime = startTime,
                                                      .index = index,
                                                      .resultCode = resultCode,
                                                      .userAnswer = userAnswer,
                                                      .userChoices = userChoices});
}

Event StudyItemEvents::EventKeyboard(int startTime, const Model::Text& keyValue, bool correct) const {
    // One event for one key value, with the verdict passed in: nothing is compared here.
    return Stamped(EventType::Keyboard,
                   ItemEventKeyboard{.startTime = startTime, .correct = correct, .keyValue = keyValue});
}

Event StudyItemEvents::InvalidAnswer(int index, const std::string& targetText,
                                     InvalidAnswerState state) const {
    // The state tells in which way the answer was invalid. No result code is set, so this doesn't
    // stand in for EventResult.
    return Stamped(
        EventType::InvalidAnswer,
        ItemEventInvalidAnswer{.index = index, .targetText = targetText, .invalidAnswerState = state});
}

Event StudyItemEvents::EventInterlocutorLine(const std::string& contentType, const std::string& content,
                                             int index) const {
    return Stamped(EventType::InterlocutorLine,
                   ItemEventInterlocutorLine{.contentType = contentType, .content = content, .index = index});
}

Event StudyItemEvents::EventMic(SessionItemMicResultCode micResultCode, const Text& target, int startTime,
                                int index, bool tooLongRecording, const Text& userAnswer) const {
    // Designated initialisers must follow the order of the record's fields, which isn't that of
    // the parameters. A new field has to go in at the place where the record declares it.
    return Stamped(EventType::Mic, ItemEventMic{.startTime = startTime,
                                                .index = index,
                                                .micResultCode = micResultCode,
                                                .tooLongRecording = tooLongRecording,
                                                .userAnswer = userAnswer,
                                                .target = target});
}

Event StudyItemEvents::EventMicCancelled() const {
    // A cancelled recording has the same type as a finished one and differs by this flag. The
    // other fields keep the record's defaults, so check the flag before reading a result code or
    // an index.
    return Stamped(EventType::Mic, ItemEventMic{.cancelledRecording = true});
}

Event StudyItemEvents::EventMicRecordingTooShort() const {
    // Like a cancelled recording, but with its own flag; there is no target or answer to go with
    // it.
    return Stamped(EventType::Mic, ItemEventMic{.tooShortRecording = true});
}

Event StudyItemEvents::EventMicDetailed(SpeechResultType resultType, const Text& target, int startTime,
                                        const Text& userAnswer, int index) const {
    // A type of its own, apart from Mic: it holds a speech result type in place of the
    // microphone's result code, and has no flags about the recording.
    return Stamped(EventType::MicDetailed, ItemEventMicDetailed{.startTime = startTime,
                                                                .index = index,
                                                                .detailedResult = resultType,
                                                                .userAnswer = userAnswer,
                                                                .target = target});
}

Event StudyItemEvents::EventGreatImprovement(float responseScore, float previousScore,
                                             float improvementThreshold) const {
    // The threshold is only recorded, not applied. The caller decides whether the step from the
    // previous score to the new one counts, and calls this when it does.
    return Stamped(EventType::GopGreatImprovement,
                   ItemEventGopGreatImprovement{.responseScore = responseScore,
                                                .usersPreviousScore = previousScore,
                                                .improvementThreshold = improvementThreshold});
}

} // namespace Tavro
