/*
 * Walks a phone through a short and a long conversation and takes a named picture at each stage
 * worth looking at. The waits choose the moment: short ones catch a movement, long ones let lines
 * be spoken and settle. The pictures depend on the taps before them, so a changed word or wait
 * alters the ones that follow.
 */
#include "Dialogues.h"
#include "ExercisePictures.h"
#include "core/preferences/TutorialTracker.h"
#include "exercises/dialogue/ScreenExerciseConversation.h"

namespace Tavro::UI {
namespace {

using namespace Model;

const ExerciseMode mode = ConversationMode();

} // namespace

TEST_P(ExercisePictures, Conversation) {
    Phone phone(mode);
    // Marked as shown before the item arrives, so that the first-time help does not cover the
    // pictures.
    phone.Get<TutorialTracker>().ShouldShowTutorialMarkAsShown(TutorialType::ConversationFirstTimeTutorial);
    phone.Show({.conversation = Make(TableForTwo())});
    phone.Advance(0.2f);
    phone.Shoot("conversation-begin");
    // Eight pictures 0.08 s apart, from 0.28 s to 0.84 s after Show, follow a line as it swings
    // in.
    for (int i = 0; i < 8; ++i) {
        phone.Advance(0.08f);
        SavePicture(phone, "conversation-swing-" + std::to_string(i));
    }
    phone.Advance(3);
    phone.Shoot("conversation-asked");
    // The first gap wants please, so thanks makes the line wrong although have is right. After the
    // retry only please is missing.
    phone.TapAndWait("thanks", 0.5f);
    phone.Shoot("conversation-word");
    phone.TapAndWait("have", 0.5f);
    phone.Shoot("conversation-wrong");
    phone.TapAndWait("Intentar de nuevo", 0.5f);
    phone.Shoot("conversation-retry");
    phone.TapAndWait("please", 0.5f);
    phone.Shoot("conversation-right");
    phone.Advance(6);
    phone.Shoot("conversation");
    phone.TapAndWait("of", 0.5f);
    phone.TapAndWait("Ramos", 3);
    phone.Shoot("conversation-end");
    phone.TapAndWait("Replay", 0.5f);
    phone.Shoot("conversation-replay");
}

TEST_P(ExercisePictures, LongConversation) {
    Phone phone(mode);
    phone.Get<TutorialTracker>().ShouldShowTutorialMarkAsShown(TutorialType::ConversationFirstTimeTutorial);
    SessionItemConversation item{.profileImage = Drawing("person-emma")};
    for (int i = 0; i < 11; ++i)
        item.steps.Add(PartnerSays("Excuse me, could you tell me where I can find the underground station?",
                                   "Disculpe, ¿podría decirme dónde puedo encontrar la estación de metro?"));
    item.steps.Add(LearnerSays(
        "Of {course}. Go {straight ahead} until you {see} the {supermarket} and {turn left}, {then} ask "
        "{again}.",
        "Por supuesto. Siga derecho hasta ver el supermercado, gire a la izquierda y vuelva a preguntar.",
        {"course", "straight ahead", "see", "supermarket", "turn left", "then", "again", "underground",
         "watch"}));
    phone.Show({.conversation = Make(std::move(item))});
    phone.Advance(12);
    phone.Shoot("conversation-long-partner");
    ASSERT_TRUE(phone.AdvanceUntil([&] { return phone.Sees("watch"); }, 30));
    phone.Advance(1.5f);
    phone.Shoot("conversation-long");
    // The first six words are right and watch takes the seventh gap, where again belongs. The
    // retry then needs that one word to finish the conversation.
    for (auto word : {"course", "straight ahead", "see", "supermarket", "turn left", "then", "watch"})
        phone.TapAndWait(word, 0.5f);
    phone.Shoot("conversation-long-wrong");
    phone.TapAndWait("Intentar de nuevo", 0.5f);
    phone.TapAndWait("again", 4);
    phone.Shoot("conversation-long-end");
    EXPECT_TRUE(phone.Sees("Continuar"));
}

} // namespace Tavro::UI
