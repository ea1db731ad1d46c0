#pragma once

#include "model/content/ChoiceItems.h"
#include "model/content/ComprehensionItems.h"
#include "model/content/ConversationItems.h"
#include "model/content/ItemResults.h"
#include "model/content/MatchingItem.h"
#include "model/content/ReactBySpeakingItem.h"
#include "model/content/ReactionItems.h"
#include "model/content/RoleplayBotItem.h"
#include "model/content/Shared.h"
#include "model/content/SpeakingItems.h"
#include "model/content/TypingItems.h"
#include "model/content/WritingItem.h"

#include "model/record/Declare.h"
namespace Tavro::Model {
#include "model/content/Envelope.records"
} // namespace Tavro::Model
#include "model/record/Done.h"
