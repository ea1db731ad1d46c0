/*
 * Runs exercise screens against a simulated backend and turns what they report into short strings.
 * The constructor binds the services, installs a default HTTP answer, grants the microphone and
 * fills the exercise state; Show then checks an item and brings it in. Judge and Grade queue an
 * answer that goes before the default, so they are called ahead of the action that sends the
 * request. Results and progress pile up over all items shown, and EventLines renders a result for
 * comparison.
 */
#include "lesson/testing/ExerciseStage.h"

#include "core/preferences/TutorialTracker.h"
#include "engine/testing/Base64Text.h"
#include "lesson/BindLesson.h"
#include "lesson/LessonContext.h"
#include "media/recording/MicrophoneRequest.h"
#include "media/recording/RecordingWidget.h"
#include "model/content/ExerciseExchange.h"
#include "model/content/SpeechResponse.h"
#include "model/service/Dashboard.h"
#include "model/service/RoleplayBot.h"
#include "model/service/RoleplayBotTranscription.h"
#include "session/state/ExerciseState.h"
#include "ui/controls/ButtonBase.h"

#include <algorithm>
#include <stdexcept>

namespace Tavro::UI {

using namespace Model;

// Wraps a grade the way the writing endpoint answers. It works on a copy and replaces null lists
// with empty ones, so a test can give a score alone and the JSON still holds both lists.
static HttpResponse GradedAs(GrammarAndSpellingResponse grade) {
    if (!grade.matches) grade.matches = std::vector<Ref<GrammarAndSpellingMatch>>();
    if (!grade.wallOfTextCharIds) grade.wallOfTextCharIds = std::vector<int>();
    return {.status = 200, .body = ToJson(NlpWritingResponse{.grammarAndSpelling = Make(grade)})};
}

/// The bot of a role-play: it hears all, says a tone and has enough after six lines.
static std::string AnswerOfBot(std::string_view operation, const HttpRequest& request,
                               const std::string& tone) {
    if (operation == "transcription")
        return ToJson(RpbTranscriptionResponse{.transcription = "Yes, please.",
                                               .transcriptionBeforeAutofix = "yes please"});
    if (operation == "hints") return ToJson(RpbHintsResponse{.hints = {"yes, please", "of course"}});
    if (operation == "translation") return ToJson(RpbTranslationResponse{.translation = "Buena idea."});
    if (operation == "feedback") return ToJson(RpbFeedbackResponse{.feedback = "**¡Muy bien!**"});
    // Whatever operation is left counts as a line of the talk, so the request needs a body with
    // the conversation. With 5 lines so far the talk goes on, with 6 it ends.
    size_t lines = FromJson<RpbInterlocutorLineRequest>(*request.body)->conversationSoFar.size();
    return ToJson(RpbInterlocutorLineResponse{.endOfConversation = lines >= 6,
                                              .interlocutorLineAudio = ToBase64(tone),
                                              .interlocutorLineText = "Good idea."});
}

ExerciseStage::ExerciseStage(ExerciseMode mode) : mode(std::move(mode)) {
    container.Bind<ExerciseState>().One();
    container.Bind<TutorialTracker>().One();
    container.Bind<AudioEffectController, RecordedSounds>().One<RecordedSounds>();
    BindLesson(container);
    // Computing them takes longer than most tests.
    static const std::string tone = ToneFile(1);
    static const std::vector<float> voice = DecodeClip(ToneFile(20))->samples;
    // Answers what no queued response covers, trying the special addresses before the plain ones.
    // The lambda uses tone without a capture, as it is static.
    device.http.otherwise = [this](const HttpRequest& request) {
        if (request.address.ends_with("/vokon"))
            return HttpResponse{
                .status = 200,
                .body = ToJson(VokonResponse{.errorClass = ErrorClass::Correct,
                                             .talpenResponse = Make(TalpenResponse()),
                                             .reactBySpeakingResponse = Make(
                                                 RbsResponse{.resultType = SpeechResultType::PassExact})})};
        if (request.address.ends_with("/nlp-writing"))
            return GradedAs({.score = 1, .text = FromJson<NlpWritingRequest>(*request.body)->data->text});
        // Both lookups below go by this bare name: "hints" from ".../rpb/hints", "lesson-market"
        // from ".../lesson-market.png".
        auto name = std::filesystem::path(request.address).stem().string();
        if (request.address.find("/rpb/") != std::string::npos)
            return HttpResponse{.status = 200, .body = AnswerOfBot(name, request, tone)};
        // An empty result means that no drawing has this name, and the address then counts as a
        // sound.
        std::string picture = PictureFile(device.assets, name);
        return HttpResponse{.status = 200, .body = picture.empty() ? tone : picture};
    };
    device.permissions.SetGranted(Permission::Microphone);
    Get<MicrophoneRequest>().RequestMicrophone(nullptr, nullptr);
    device.microphone.sound = voice;
    auto& state = Get<ExerciseState>();
    state.activeGoal.Set(Make(Goal{.id = 1}));
    state.activeCourse.Set(Make(Course{.id = 11}));
    state.activeLesson.Set(Make(Lesson{.lessonId = 1104, .lessonNumber = 4}));
    state.startExerciseResponse.Set(Make(StartExerciseResponse{.sessionId = "session"}));
    // Derived from the state, so the goal, course, lesson and session are set first.
    Get<LessonContext>() = LessonContext::Of(state);

    data.popupParent = Root();
    data.nextQuestion = [this](auto& result) { results.push_back(result); };
    data.onProgress = [this](auto code, float done) {
        // std::to_string writes six decimals and four characters are kept, cut and not rounded:
        // 0.666667 becomes "0.66" and 1 becomes "1.00". Without a code the line reads "none 0.66".
        progress.push_back((code ? Name(*code) : "none") + " " + std::to_string(done).substr(0, 4));
    };
}

// Takes the screen through the steps of coming in: data, start of the animation, 0.3 seconds,
// input, end of the animation. The item must belong to the stage's mode and pass its check, or a
// std::logic_error is thrown before a screen is made or touched. Changes to the public data count
// from the next Show.
ScreenExerciseBase& ExerciseStage::Show(const SessionItemAlternatives& envelope) {
    data.item = GetCurrentSessionItem(envelope);
    if (data.item.ModeType() != mode.type) throw std::logic_error("Not an item of this mode");
    if (const char* fault = mode.faultIn ? mode.faultIn(data.item) : nullptr) throw std::logic_error(fault);

    if (!screen) screen = mode.makeScreen(Root());
    screen->SetData(data);
    screen->OnAnimatingIn();
    Advance(0.3f);
    Get<TavroEventSystem>().EnableInput();
    screen->OnAnimatedIn();
    return *screen;
}

void ExerciseStage::Judge(const VokonResponse& verdict, double delay) {
    device.http.Next("/vokon", {.status = 200, .body = ToJson(verdict)}, delay);
}

void ExerciseStage::Grade(const GrammarAndSpellingResponse& grade, double delay) {
    device.http.Next("/nlp-writing", GradedAs(grade), delay);
}

void ExerciseStage::Speak(float seconds) {
    constexpr auto large = "IconButtonDragableLargeSpeak";
    Hold(CanTouch(large) ? large : "IconButtonDragableRedMicrophone", seconds);
    Advance(0.2f); // it listens on for a moment
}

// The seconds given here are the waiting, not the speaking. With the defaults that is 1.5 seconds
// of speech, 0.2 of listening on and 0.3 of waiting, 2 in all.
void ExerciseStage::SpeakFor(const VokonResponse& verdict, float seconds) {
    // Queued first, because the recording may be sent while Speak still runs.
    Judge(verdict);
    Speak();
    Advance(seconds);
}

// A matching text may be a child of its button, so the button and the recording widget are sought
// among the parents, and each can veto the touch. Without either, the thing's own touchable flag
// decides.
bool ExerciseStage::CanTouch(std::string_view what) {
    return std::ranges::any_of(Things(), [&](auto& thing) {
        auto* button = thing.node->template GetInParents<ButtonBase>();
        auto* recording = thing.node->template GetInParents<RecordingWidget>();
        return (thing.text == what || thing.Name() == what) && thing.touchable &&
               (!button || button->Interactable()) && (!recording || recording->HasBeenSetInteractable());
    });
}

std::vector<HttpRequest> ExerciseStage::Recordings() const {
    // A copy, so erasing below leaves the device's own list complete.
    auto requests = device.http.Requests();
    std::erase_if(requests,
                  [](auto& request) { return request.address.find("/vokon") == std::string::npos; });
    return requests;
}

std::vector<Ref<NlpWritingRequest>> ExerciseStage::Writings() const {
    std::vector<Ref<NlpWritingRequest>> writings;
    for (auto& request : device.http.Requests())
        if (request.address.ends_with("/nlp-writing"))
            writings.push_back(FromJson<NlpWritingRequest>(*request.body));
    return writings;
}

// Words the kind of listening as a suffix to the event's name; the plain model gets none. Kinds
// without a case drop the first eight characters of their name, the length of "Listened", so a
// name shorter than that would throw.
static std::string KindOf(ListeningType type) {
    switch (type) {
    case ListeningType::ListenedModel: return "";
    case ListeningType::ListenedModelSlower: return " slower";
    case ListeningType::ListenedModelPartial: return " part";
    case ListeningType::ListenedOwnRecording: return " own";
    case ListeningType::ListenedOwnRecordingPartial: return " own part";
    default: return " " + Name(type).substr(8);
    }
}

// Index 0 is left out, so "#2" is index 2 and a line without a number has index 0.
static std::string NumberOf(int index) {
    return index ? " #" + std::to_string(index) : "";
}

// A missing answer and an empty one look the same: no colon, no text.
static std::string Heard(const Text& answer) {
    return answer.OrEmpty().empty() ? "" : ": " + answer.OrEmpty();
}

// Writes the line if the event holds this type, and tells whether it did. That drives the chain in
// EventLines: false lets the next type try, true ends it, so a line is written at most once per
// event.
template<class Event, class Tell>
static bool Add(std::string& line, const Any& event, Tell tell) {
    if (!event.Holds<Event>()) return false;
    auto record = event.As<Event>();
    line = Name(record->eventType) + tell(*record);
    return true;
}

std::vector<std::string> EventLines(const Ref<SessionItemResult>& result) {
    std::vector<std::string> lines;
    for (auto& event : result->events) {
        std::string line;
        Add<SessionItemEvent>(line, event, [](auto&) { return ""; }) ||
            Add<ItemEventListened>(line, event,
                                   [](auto& heard) {
                                       bool autoplay = heard.listeningTrigger == ListeningTrigger::Autoplay;
                                       return KindOf(heard.listeningType) + (autoplay ? " autoplay" : "") +
                                              (heard.resultsState ? " results" : "") + NumberOf(heard.index);
                                   }) ||
            Add<ItemEventResult>(line, event,
                                 [](auto& judged) {
                                     // The typed answer comes first, then the choices: "a" with
                                     // the choices "b" and "c" gives "a | b | c", and without a
                                     // typed answer no bar stands before the first choice.
                                     std::string answer = judged.userAnswer.OrEmpty();
                                     for (auto& choice : judged.userChoices)
                                         answer += (answer.empty() ? "" : " | ") + choice.OrEmpty();
                                     return " " + Name(judged.resultCode) +
                                            (answer.empty() ? "" : ": " + answer) + NumberOf(judged.index);
                                 }) ||
            Add<ItemEventKeyboard>(line, event,
                                   [](auto& key) {
                                       return (key.keyValue ? " " + *key.keyValue : "") +
                                              (key.correct ? "" : " wrong");
                                   }) ||
            Add<ItemEventMic>(line, event,
                              [](auto& said) {
                                  // The result code is read after both checks, so a cancelled or
                                  // too short recording needs none, while any other must have one.
                                  if (said.cancelledRecording) return std::string(" cancelled");
                                  if (said.tooShortRecording) return std::string(" too short");
                                  return " " + Name(*said.micResultCode) + Heard(said.userAnswer) +
                                         NumberOf(said.index);
                              }) ||
            Add<ItemEventMicDetailed>(
                line, event,
                [](auto& said) { return " " + Name(*said.detailedResult) + Heard(said.userAnswer); }) ||
            Add<ItemEventGopGreatImprovement>(line, event, [](auto&) { return ""; }) ||
            Add<ItemEventPronunciationTip>(line, event,
                                           [](auto& tip) { return tip.forced ? " forced" : ""; }) ||
            Add<ItemEventToolTip>(line, event, [](auto& tip) { return NumberOf(tip.index); }) ||
            Add<ItemEventLanguageTip>(line, event, [](auto& tip) { return tip.forced ? " forced" : ""; }) ||
            Add<ItemEventExampleScreen>(line, event, [](auto& e) { return " " + Name(e.visibilityState); }) ||
            Add<ItemEventAlternativeAnswerTip>(line, event,
                                               [](auto& e) { return " " + Name(e.visibilityState); }) ||
            Add<ItemEventTranscriptView>(
                line, event,
                [](auto& e) { return " " + Name(e.visibilityState) + " " + Name(e.transcriptTrigger); }) ||
            Add<ItemEventUpdatePlayback>(line, event, [](auto& e) { return " " + Name(e.playbackState); }) ||
            Add<ItemEventViewDismissed>(line, event, [](auto& e) { return " " + e.viewName.OrEmpty(); }) ||
            Add<ItemEventInterlocutorLine>(line, event,
                                           [](auto& said) {
                                               return " " + said.contentType.OrEmpty() + Heard(said.content) +
                                                      NumberOf(said.index);
                                           }) ||
            Add<ItemEventButtonInteraction>(
                line, event, [](auto& e) { return " " + e.buttonType.OrEmpty() + NumberOf(e.index); }) ||
            Add<ItemEventInvalidAnswer>(line, event, [](auto& e) {
                return e.invalidAnswerState ? " " + Name(*e.invalidAnswerState) : "";
            });
        // Keeps one line per event, so that positions in both lists agree even where no type
        // matched.
        lines.push_back(line.empty() ? "another event" : line);
    }
    return lines;
}

} // namespace Tavro::UI
