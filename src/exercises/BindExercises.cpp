/*
 * Puts the exercise modes into the container. AllModes asks each mode's own function for its
 * ExerciseMode, and BindExercises hands the result over as one shared ExerciseModes object. The
 * mode functions therefore run during the binding itself.
 */
#include "exercises/BindExercises.h"

#include "exercises/choice/ScreenExerciseEasy.h"
#include "exercises/choice/ScreenExerciseMain.h"
#include "exercises/comprehension/ScreenExerciseListeningComprehension.h"
#include "exercises/comprehension/ScreenExerciseReadingComprehension.h"
#include "exercises/dialogue/ScreenExerciseConversation.h"
#include "exercises/dialogue/ScreenExerciseInteractiveTip.h"
#include "exercises/dialogue/ScreenExerciseReaction.h"
#include "exercises/listening/ScreenExerciseListening.h"
#include "exercises/matching/ScreenExerciseMatching.h"
#include "exercises/reacting/ScreenExerciseReactBySpeaking.h"
#include "exercises/roleplay/ScreenExerciseRoleplayBot.h"
#include "exercises/sentence/ScreenExerciseSentenceEasy.h"
#include "exercises/sentence/ScreenExerciseSentenceMedium.h"
#include "exercises/speaking/ScreenExercisePronunciationV2.h"
#include "exercises/speaking/ScreenExerciseRecitedConversation.h"
#include "exercises/speaking/ScreenExerciseSpeaking.h"
#include "exercises/typing/ScreenExerciseEasyTyping.h"
#include "exercises/typing/ScreenExerciseMainV2.h"
#include "exercises/typing/ScreenExerciseMediumTyping.h"
#include "exercises/writing/ScreenExerciseNlpWriting.h"

namespace Tavro::UI {

// One line a mode; each is defined beside its screen.

static std::vector<ExerciseMode> AllModes() {
    // EasyMode shows what an entry can hold: its type, a function that makes the screen, and one
    // that returns why an item can't be played, or null. A further mode needs its header above and
    // its call here, or the ExerciseModes bound below won't hold it.
    return {EasyMode(),
            MainModeV2(),
            MainMode(),
            ListeningMode(),
            EasyTypingMode(),
            MatchingMode(),
            ListeningComprehensionMode(),
            ReadingComprehensionMode(),
            SentenceEasyMode(),
            SentenceMediumMode(),
            InteractiveTipMode(),
            MediumTypingMode(),
            ConversationMode(),
            SpeakingMode(),
            PronunciationMode(),
            RecitedConversationMode(),
            ReactionMode(),
            ReactBySpeakingMode(),
            RoleplayBotMode(),
            NlpWritingMode()};
}

void BindExercises(Container& container) {
    container.Bind<KeyboardOffsetControls>().One();
    // The container gets a finished object, not a recipe: AllModes runs once for each call of
    // BindExercises.
    container.Bind<ExerciseModes>().To(std::make_shared<ExerciseModes>(AllModes()));
}

} // namespace Tavro::UI
