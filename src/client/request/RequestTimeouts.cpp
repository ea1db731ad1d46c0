/*
 * Looks up a request's timeout by its kind and puts a default in place of a missing, zero or
 * negative time; the bot kinds fall back to their own defaults, not to the generic time.
 */
#include "client/request/RequestTimeouts.h"

#include "model/service/ClientConfig.h"

namespace Tavro {

int TimeoutOf(RequestKind kind, const Model::Ref<Model::ConfigResponse>& configuration) {
    auto orElse = [](int configured, int usual) { return configured > 0 ? configured : usual; };
    int generic = configuration ? configuration->timeoutMillis : 0;
    auto bot = configuration ? configuration->rpbTimeoutMillis : nullptr;

    switch (kind) {
    case RequestKind::Generic: return orElse(generic, 5000);
    case RequestKind::Speech: {
        // A shorter time than this was never meant for recordings.
        int speech = configuration ? configuration->vokonTimeoutMillis : 0;
        // With 4000 configured for speech and 7000 as the generic time, the result is 7000;
        // without a positive generic time it is 10,000.
        return speech >= 5000 ? speech : orElse(generic, 10'000);
    }
    case RequestKind::BotFeedback: return orElse(bot ? bot->feedback : 0, 40'000);
    case RequestKind::BotHints: return orElse(bot ? bot->hints : 0, 30'000);
    case RequestKind::BotTranslation: return orElse(bot ? bot->translation : 0, 30'000);
    case RequestKind::BotTranscription: return orElse(bot ? bot->transcription : 0, 30'000);
    case RequestKind::BotInterlocutorLine: return orElse(bot ? bot->interlocutorLine : 0, 30'000);
    }
    return orElse(generic, 5000);
}

} // namespace Tavro
