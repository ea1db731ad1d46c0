#pragma once

#include "model/record/Ref.h"

namespace Tavro::Model {
struct ConfigResponse;
}

namespace Tavro {

enum class RequestKind {
    Generic,
    Speech, ///< upload of speech that is to be judged
    BotFeedback,
    BotHints,
    BotTranslation,
    BotTranscription,
    BotInterlocutorLine,
};

/// Milliseconds for one attempt. Without a configuration, or where it names no sensible time, a default
/// holds.
int TimeoutOf(RequestKind kind, const Model::Ref<Model::ConfigResponse>& configuration);

} // namespace Tavro
