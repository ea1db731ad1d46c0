/*
 * Leads the spoken dialogue exercise through its states on a simulated phone and takes a picture
 * of each. One test goes from the partner's line through help, wrong and unrecognised answers to a
 * pass, the other fills the screen with long texts. The order of steps matters, since each picture
 * depends on the taps and waits before it.
 */
#include "ExercisePictures.h"
#include "SpokenDialogues.h"
#include "exercises/reacting/ScreenExerciseReactBySpeaking.h"

using namespace Tavro;
using namespace Tavro::UI;
using namespace Tavro::Model;
using enum SpeechResultType;

namespace {

struct DialoguePhone : ExercisePictures::Phone {
    // Static, because the base class takes it in its constructor, before an ordinary member of
    // this struct would exist.
    inline static const ExerciseMode mode = ReactBySpeakingMode();
    explicit DialoguePhone(const SessionItemReactBySpeaking& item) : Phone(mode) {
        Show({.reactBySpeaking = Make(item)});
    }
    void AwaitTurn() {
        // A touchable microphone marks the learner's turn. The extra half second gives the screen
        // time to settle.
        AdvanceUntil([this] { return CanTouch("IconButtonDragableRedMicrophone"); });
        Advance(0.5f);
    }
};

} // namespace

TEST_P(ExercisePictures, ReactBySpeaking) {
    auto item = Salad();
    std::swap(item.steps[0], item.steps[1]);
    DialoguePhone phone(item);
    phone.Advance(0.5f);
    phone.Shoot("talk-waiting");
    phone.Advance(1.4f);
    phone.Shoot("talk-partner");
    phone.AwaitTurn();
    phone.Shoot("talk-answer");
    // The learner stays silent for 7.2 s and then for 7 s more, which brings up one prompt after
    // the other.
    phone.Advance(7.2f);
    phone.Shoot("talk-try-listening");
    phone.Advance(7);
    phone.Shoot("talk-need-help");
    phone.TapAndWait("Ayuda", 0.5f);
    phone.Shoot("talk-words");

    auto microphone = phone.Root().rect.ToCanvas({0, -216});
    // Presses and releases by hand instead of using SpeakFor, so that there are moments to picture
    // the recording and the judging. Both calls need the same pointer number.
    phone.stage.input.Down(7, microphone);
    phone.Advance(1.5f);
    phone.Shoot("talk-recording");
    phone.stage.input.Up(7, microphone);
    phone.Judge(Heard(FailSemantics), 2);
    phone.Advance(0.8f);
    phone.Shoot("talk-judging");
    phone.Advance(2.2f);
    phone.Shoot("talk-wrong");
    phone.AwaitTurn();
    phone.Shoot("talk-phrase-offered");
    phone.TapAndWait("Frase correcta", 0.5f);
    phone.Shoot("talk-phrase");
    phone.SpeakFor(Heard(FailSemantics), 0.8f);
    phone.Shoot("talk-wrong-again");
    phone.AwaitTurn();
    phone.SpeakFor(Heard(NotRecognized), 0.8f);
    phone.Shoot("talk-unclear");
    phone.AwaitTurn();
    phone.SpeakFor(Heard(NotRecognized), 0.8f);
    phone.AwaitTurn();
    // The third unrecognised answer in a row leads to the offer to try again. Once that is tapped,
    // the learner can speak without another AwaitTurn.
    phone.SpeakFor(Heard(NotRecognized), 0.8f);
    phone.Shoot("talk-offer");
    phone.TapAndWait("Intentar de nuevo", 0.5f);
    phone.SpeakFor(Heard(PassClose), 0.8f);
    phone.Shoot("talk-close");
}

TEST_P(ExercisePictures, ReactBySpeakingLong) {
    auto item = Salad();
    // The step has to be changed before the phone is built, since its constructor shows the item
    // at once.
    auto& step = *item.steps[0];
    step.prompt = step.promptAfterIncorrectAnswer = "Cuéntale a tu amigo que te encantaría ir a la fiesta, "
                                                    "pero que ese día ya tienes planes con tu familia.";
    step.clues =
        "I would love to come · unfortunately · I already have plans · with my family · maybe next time";
    step.exampleExpectedAnswer = Spoken("I would love to come to your party, but unfortunately I already "
                                        "have plans with my family that day.");
    DialoguePhone phone(item);
    phone.AwaitTurn();
    phone.Shoot("talk-long");
    phone.TapAndWait("Ayuda", 0.5f);
    phone.Shoot("talk-long-words");
    phone.SpeakFor(Heard(FailSemantics), 0.8f);
    phone.AwaitTurn();
    phone.TapAndWait("Frase correcta", 0.5f);
    phone.Shoot("talk-long-phrase");
}
