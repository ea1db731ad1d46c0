#include "model/content/Envelope.h"
#include "model/content/ExerciseExchange.h"
#include "model/content/ItemEvents.h"
#include "model/content/ItemResults.h"
#include "model/content/Shared.h"
#include "model/content/SpeechRequest.h"
#include "model/content/SpeechResponse.h"
#include "model/service/RoleplayBotTranscription.h"

#include "model/record/Describe.h"
namespace Tavro::Model {
#include "model/content/ExerciseExchange.records"
#include "model/content/ItemEvents.records"
#include "model/content/ItemResults.records"
#include "model/content/Shared.records"
#include "model/content/SpeechRequest.records"
#include "model/content/SpeechResponse.records"
} // namespace Tavro::Model
#include "model/record/Done.h"
