/*
 * Takes pictures of a writing exercise from the task to the corrections, and of a text that wasn't
 * graded. Each test runs on two screen heights. The backend's answer is queued before the text is
 * submitted, and the waits between the pictures pick the moment that is shown.
 */
#include "ExercisePictures.h"
#include "Writings.h"
#include "exercises/writing/ScreenExerciseNlpWriting.h"

namespace Tavro::UI {
namespace {

using namespace Model;

struct WritingFlowPictures : ExercisePictures {
    // Static, so it outlives the phone of each test.
    inline static const ExerciseMode mode = NlpWritingMode();
};

TEST_P(WritingFlowPictures, FromTheTaskToTheCorrections) {
    Phone phone(mode);
    phone.Show({.nlpWriting = Make(Weekend())});
    phone.Advance(1);
    phone.Shoot("writing-task");
    phone.Tap("Empezar a escribir");
    phone.device.keyboard.height.Set(0.338f);
    phone.Advance(1);
    // Typed in two parts, so that one picture shows an unfinished text.
    phone.Type(std::string(weekendText).substr(0, 105));
    phone.Advance(0.1f);
    phone.Shoot("writing-typing");
    phone.Type(std::string(weekendText).substr(105));
    phone.Advance(0.5f);
    // The answer is held back by 2. The pictures at 0.1 and 1.1 after the tap therefore come
    // before it, and the one at 2.9 falls into the count-up.
    phone.Grade(WeekendGrade(), 2);
    phone.Tap("Corregir mi texto");
    phone.device.keyboard.height.Set(0);
    phone.Advance(0.1f);
    phone.Shoot("writing-leaving");
    phone.Advance(1);
    phone.Shoot("writing-waiting");
    phone.Advance(1.8f);
    phone.Shoot("writing-counting");
    phone.Advance(3);
    phone.TapWords("was go");
    phone.Advance(0.5f);
    phone.Shoot("writing-result");
    phone.TapWords("all family");
    phone.Advance(0.5f);
    phone.Shoot("writing-result-next");
}

TEST_P(WritingFlowPictures, NotGraded) {
    Phone phone(mode);
    phone.Show({.nlpWriting = Make(Weekend())});
    phone.Tap("Empezar a escribir");
    phone.Advance(1);
    phone.Type(weekendText);
    // The request succeeds but its body has no grade, which must lead to the problem message as
    // well.
    phone.device.http.Next("/nlp-writing", {.status = 200, .body = "{}"});
    phone.Tap("Corregir mi texto");
    phone.Advance(1);
    phone.Shoot("writing-problem");
    phone.TapAndWait("Cerrar", 1);
    phone.Shoot("writing-back");
}

INSTANTIATE_TEST_SUITE_P(Heights, WritingFlowPictures, testing::Values(812, 667));

} // namespace
} // namespace Tavro::UI
