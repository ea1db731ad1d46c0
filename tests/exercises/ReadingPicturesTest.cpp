/*
 * Walks through the reading exercise and takes a named picture at each stage worth looking at,
 * once for each value the suite is run with. One test uses the ordinary item, the other stretches
 * its texts to see how the layout copes. Apart from the shape of the introduction's picture
 * nothing is asserted, so the waits decide what each picture shows.
 */
#include "ExercisePictures.h"
#include "ReadingItem.h"
#include "exercises/comprehension/ScreenExerciseReadingComprehension.h"

namespace Tavro::UI {
namespace {

TEST_P(ExercisePictures, Reading) {
    static const ExerciseMode mode = ReadingComprehensionMode();
    Phone phone(mode);
    phone.Show(ReadingItem());
    phone.Advance(1);
    phone.Shoot("reading-intro");
    Vec2 picture = phone.Root().GetInChildren<ImageContainerFetched>().at(0)->node.rect.Size();
    EXPECT_EQ(picture.x, picture.y); // also where there is little room
    phone.TapAndWait("Leer el texto", 1);
    phone.Shoot("reading-top");
    phone.DragFrom({0, -100}, {0, 200}, 1);
    phone.Advance(2);
    phone.Shoot("reading-middle");
    // The text has to be at its end before "Continuar" responds, and the remaining pictures depend
    // on that tap. Five long drags are meant to cover whatever the first one left.
    for (int i = 0; i < 5; ++i)
        phone.DragFrom({0, -100}, {0, 300});
    phone.Advance(2);
    phone.Shoot("reading-end");
    phone.TapAndWait("Continuar", 1);
    phone.Shoot("reading-question");
    phone.TapAndWait("She works there.", 1);
    phone.Shoot("reading-mistake");
    phone.TapAndWait("Volver al texto", 1);
    phone.Shoot("reading-again");
    phone.TapAndWait("Volver a la pregunta", 1);
    phone.TapAndWait("It's quiet.", 0.5f);
    phone.Shoot("reading-right");
    // Together with the half second before it, this gives the next question the 1.5 seconds it
    // needs to arrive.
    phone.Advance(1);
    phone.TapAndWait("The flowers", 0.5f);
    phone.TapAndWait("The cheese", 2);
    phone.Shoot("reading-tip");
    // A tap beside the sheet closes the tip but stays on the question, so the picture shows the
    // state with "Continuar".
    phone.TapAt({0, 300});
    phone.Advance(1);
    phone.Shoot("reading-tip-closed");
}

TEST_P(ExercisePictures, ReadingWithLongTexts) {
    static const ExerciseMode mode = ReadingComprehensionMode();
    Phone phone(mode);
    auto item = ReadingItem();
    auto& reading = *item.readingComprehension;
    reading.title = "Un fin de semana en el mercado con toda la familia de Grace";
    reading.description =
        "Grace cuenta todo lo que compró, a quién encontró en el camino y qué olvidó. Léelo "
        "completo, sin prisa, y luego responde las preguntas.";
    reading.readingTime = "aproximadamente 12 minutos";
    reading.wordCount = "1.500 palabras";
    auto& step = *reading.steps[0];
    step.question = "Why did Grace and her whole family want to go to the market before breakfast?";
    step.options = Options({"+Because it's quiet at that hour, and all of the fruit is still fresh",
                            "Because the market closes at nine", "She works there", "Nobody knows"});
    // Borrows the tip of the second question, so that a mistake in the first one opens a sheet
    // too.
    step.tip = reading.steps[1]->tip;
    phone.Show(item);
    phone.Advance(1);
    phone.Shoot("reading-long-intro");
    phone.TapAndWait("Leer el texto", 1);
    // Skips the text instead of scrolling through it, which leads straight to the first question.
    phone.Screen().SkipIncorrect();
    phone.Advance(1);
    phone.TapAndWait("Nobody knows", 1);
    // Reads the label from the item, because the shown text lacks the "+" written above. The wrong
    // pick before it is what makes the tip appear.
    phone.TapAndWait(step.options[0]->text->c_str(), 2);
    phone.TapAt({0, 300});
    phone.Advance(1);
    phone.Shoot("reading-long-question");
}

} // namespace
} // namespace Tavro::UI
