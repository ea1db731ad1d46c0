/*
 * Sends a role-play's requests and turns their answers into streams of plain values. Each request
 * passes through Hear, which takes the value out of the response, logs its length and reports
 * failures to analytics. What follows a failure differs: Transcribe and Reply end without a value,
 * Feedback yields an empty text, while Hints and Translate leave the error to whoever subscribes.
 * The conversation is read only while a request is built and isn't kept.
 */
#include "exercises/roleplay/ConversationBot.h"

#include "model/service/RoleplayBot.h"

#include <stdexcept>

namespace Tavro::UI {

using Model::List;
using Model::Ref;
using Model::Text;

// Logs tell how much came: what people say is theirs.
static size_t LengthOf(const std::string& text) {
    // Counts bytes, so a letter outside ASCII adds more than one in UTF-8.
    return text.size();
}
static size_t LengthOf(const List<Text>& texts) {
    return texts.size();
}
static size_t LengthOf(const Ref<Model::RpbInterlocutorLineResponse>& line) {
    // Needs a line that isn't null, which holds because Hear rejects a null response before it
    // calls this.
    return line->interlocutorLineText.OrEmpty().size();
}

/// An answer without anything in it is a failure, too.
template<class Response, class Take>
auto ConversationBot::Hear(const char* name, Stream<Ref<Response>> answer, RoleplayBotError failure,
                           Take take) {
    return answer
        .Map([name, take](const Ref<Response>& response) {
            // What is thrown here or in take becomes an error of the stream and reaches OnError
            // below, just like a failed request. The log line after take is therefore written only
            // for answers that could be used.
            if (!response) throw std::runtime_error("An empty answer");
            auto heard = take(response);
            log.Information("{request} brought {length}", name, LengthOf(heard));
            return heard;
        })
        .OnError([this, name, failure](const std::exception_ptr& error) {
            // Reports the failure without ending it: the error travels on, and the callers decide
            // whether to recover. Since this comes before their Recover, even a failure the
            // learner never notices is counted.
            tavroAnalytics->TrackRoleplayBotError(failure);
            log.Error("{request} failed: {problem}", name, error);
        });
}

Stream<std::string> ConversationBot::Transcribe(const RoleplayConversation& conversation, ClipRef recording) {
    auto answer = speechUpload->Transcribe({.clip = std::move(recording),
                                            .item = conversation.ItemData(),
                                            .context = conversation.Context(),
                                            .recognition = conversation.TranscriptionInput()});
    return Hear("rpb-transcription", answer, RoleplayBotError::transcript_not_available,
                [](const Ref<Model::RpbTranscriptionResponse>& response) {
                    // Only a missing transcription fails. An empty one is passed on as a valid
                    // answer, so the subscriber has to expect it.
                    if (!response->transcription) throw std::runtime_error("No transcription");
                    return *response->transcription;
                })
        .Recover([](auto) { return Stream<std::string>::Empty(); });
}

Stream<Ref<Model::RpbInterlocutorLineResponse>>
ConversationBot::Reply(const RoleplayConversation& conversation) {
    using Line = Ref<Model::RpbInterlocutorLineResponse>;
    auto call = client->Create().RoleplayBotApi().RpbInterlocutorLineWithHttpInfoAsync(
        conversation.InterlocutorLineRequest());
    auto answer = requests->CreateRoleplayBotRequest("rpb-interlocutorLine", std::move(call),
                                                     RequestKind::BotInterlocutorLine);
    return Hear("rpb-interlocutorLine", answer, RoleplayBotError::interlocutor_not_available,
                [](const Line& line) {
                    // Missing and empty text are treated alike, so a line that reaches the
                    // subscriber has something to say.
                    if (line->interlocutorLineText.OrEmpty().empty()) throw std::runtime_error("No line");
                    return line;
                })
        .Recover([](auto) { return Stream<Line>::Empty(); });
}

Stream<List<Text>> ConversationBot::Hints(const RoleplayConversation& conversation) {
    auto call = client->Create().RoleplayBotApi().RpbHintsWithHttpInfoAsync(conversation.HintsRequest());
    auto answer = requests->CreateRoleplayBotRequest("rpb-hints", std::move(call), RequestKind::BotHints);
    // An empty list of hints is a valid answer and is logged with length 0. There is no Recover
    // here, so the subscriber must handle the error itself.
    return Hear("rpb-hints", answer, RoleplayBotError::hints_not_available,
                [](const Ref<Model::RpbHintsResponse>& response) { return response->hints; });
}

Stream<std::string> ConversationBot::Translate(const RoleplayConversation& conversation,
                                               const std::string& line) {
    auto call = client->Create().RoleplayBotApi().RpbTranslationWithHttpInfoAsync(
        conversation.TranslationRequest(line));
    auto answer =
        requests->CreateRoleplayBotRequest("rpb-translate", std::move(call), RequestKind::BotTranslation);
    // A missing translation becomes an empty string and isn't tracked as an error. ChatBubble
    // shows its error message for an empty translation as well as for a failed one.
    return Hear(
        "rpb-translate", answer, RoleplayBotError::translation_not_available,
        [](const Ref<Model::RpbTranslationResponse>& response) { return response->translation.OrEmpty(); });
}

Stream<std::string> ConversationBot::Feedback(const RoleplayConversation& conversation) {
    auto call =
        client->Create().RoleplayBotApi().RpbFeedbackWithHttpInfoAsync(conversation.FeedbackRequest());
    auto answer =
        requests->CreateRoleplayBotRequest("rpb-feedback", std::move(call), RequestKind::BotFeedback);
    // Missing feedback and a failed request both arrive as one empty string. Whoever waits for the
    // feedback gets a value in either case, unlike with Transcribe and Reply, whose streams then
    // end without one.
    return Hear("rpb-feedback", answer, RoleplayBotError::feedback_not_available,
                [](const Ref<Model::RpbFeedbackResponse>& response) { return response->feedback.OrEmpty(); })
        .Recover([](auto) { return Stream<std::string>::Of(""); });
}

} // namespace Tavro::UI
