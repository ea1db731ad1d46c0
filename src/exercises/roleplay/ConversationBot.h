#pragma once

#include "client/TavroClient.h"
#include "client/request/ObservableRequestFactory.h"
#include "core/analytics/TavroAnalytics.h"
#include "core/log/Logger.h"
#include "exercises/roleplay/RoleplayConversation.h"
#include "lesson/SpeechUpload.h"
#include "ui/Engine.h"

namespace Tavro::UI {

/// The backend's part in a role-play: it writes down, answers, helps and judges. Each question takes along
/// the conversation as it is now. Failures are logged here, and the analysts hear of them.
class ConversationBot {
public:
    /// What the learner said: "" when nobody can understand it. Ends empty after a failure.
    Stream<std::string> Transcribe(const RoleplayConversation& conversation, ClipRef recording);
    /// The next line. Ends empty after a failure.
    Stream<Model::Ref<Model::RpbInterlocutorLineResponse>> Reply(const RoleplayConversation& conversation);
    /// Words for the learner's next line.
    Stream<Model::List<Model::Text>> Hints(const RoleplayConversation& conversation);
    Stream<std::string> Translate(const RoleplayConversation& conversation, const std::string& line);
    /// In markdown; "" after a failure.
    Stream<std::string> Feedback(const RoleplayConversation& conversation);

private:
    template<class Response, class Take>
    auto Hear(const char* name, Stream<Model::Ref<Response>> answer, RoleplayBotError failure, Take take);

    static constexpr Logger log = LogFactory::Create<ConversationBot>();
    Inject<TavroClient> client;
    Inject<ObservableRequestFactory> requests;
    Inject<SpeechUpload> speechUpload;
    Inject<TavroAnalytics> tavroAnalytics;
};

} // namespace Tavro::UI
