/*
 * Plays the sentence exercises on a Phone and takes named pictures at chosen moments, once for
 * each parameter of ExercisePictures. The first three tests check nothing themselves: their waits
 * and taps lead to the states worth looking at, so a changed wait can change what a picture shows.
 * The tests with many words and long alternatives also measure, through ExpectClear, that the
 * sentence stays above the buttons. A new Phone shows the first-time hints, so tests that don't
 * want them mark the tutorial as shown before they show the item.
 */
#include "ExercisePictures.h"
#include "Sentences.h"
#include "core/preferences/TutorialTracker.h"
#include "exercises/sentence/ScreenExerciseSentenceEasy.h"
#include "exercises/sentence/ScreenExerciseSentenceMedium.h"

namespace Tavro::UI {
namespace {

using namespace Model;

// Has an example as well as a description with bold parts, so a picture of the sheet shows both.
// The medium sentence uses it too, although it is about other words.
Ref<Tip> TooAndVery() {
    return Make(Tip{.example = "It's too cold.",
                    .description = "[b]Too[/b] es «demasiado». Va antes del adjetivo: [b]too cold[/b]."});
}

} // namespace

TEST_P(ExercisePictures, SentenceEasy) {
    static const ExerciseMode mode = SentenceEasyMode();
    Phone phone(mode);
    // The comma belongs to the word "outside,", both in its gap and on its button, so it has to be
    // tapped with it.
    phone.Show({.sentenceEasy = Make(SessionItemSentenceEasy{
                    .answer = Answer("", "¿Podemos sentarnos afuera o hace demasiado frío hoy?"),
                    .answerAudio = Sound("answer"),
                    .placeholder = "Can we sit {outside,} {or} is it {too} {cold} {today}?",
                    .options = {Word("cold", {3}), Word("outside,", {0}), Word("today", {4}), Word("or", {1}),
                                Word("too", {2})},
                    .tip = TooAndVery()})});
    phone.Advance(1);
    phone.Shoot("sentence-easy-first");
    // The tutorial isn't marked as shown here, so after these further seconds the hint that points
    // to a word can be pictured.
    phone.Advance(5);
    phone.Shoot("sentence-easy-hint");
    phone.TapAndWait("outside,", 0.5f);
    phone.TapAndWait("or", 0.8f);
    phone.Shoot("sentence-easy");
    // Gaps 2 to 4 are left. "cold" lands in gap 2 and "too" in gap 3, both wrong, while "today" is
    // right in gap 4, so the picture has both kinds.
    for (auto word : {"cold", "too", "today"})
        phone.TapAndWait(word, 0.5f);
    phone.Shoot("sentence-easy-wrong");
    phone.TapAndWait("Intentar de nuevo", 0.8f);
    phone.Shoot("sentence-easy-retry");
    // Only gaps 2 and 3 are open again. Swapping the two words completes the sentence, as "today"
    // has kept its place.
    phone.TapAndWait("too", 0.5f);
    phone.TapAndWait("cold", 0.5f);
    phone.Shoot("sentence-easy-end");
    phone.TapAndWait("Ver el consejo", 0.5f);
    phone.Shoot("sentence-easy-tip");
}

TEST_P(ExercisePictures, SentenceMedium) {
    static const ExerciseMode mode = SentenceMediumMode();
    Phone phone(mode);
    phone.Show({.sentenceMedium = Make(SessionItemSentenceMedium{
                    .answer = Answer("", "El mercado está al lado de la estación."),
                    .answerAudio = Sound("answer"),
                    .placeholder = "The market {is} {next to} the station.",
                    .steps = {Step({"are", "+is", "am"}), Step({"+next to", "near of", "between", "among"})},
                    .tip = TooAndVery()})});
    phone.Advance(1.5f);
    phone.Shoot("sentence-medium-first");
    phone.Advance(5);
    phone.Shoot("sentence-medium-hint");
    // This mistake is needed for more than its own picture: it makes the tip open by itself at the
    // end.
    phone.TapAndWait("are", 0.5f);
    phone.Shoot("sentence-medium-wrong");
    // A short wait catches the first gap just filled, before the second step comes up half a
    // second later.
    phone.TapAndWait("is", 0.2f);
    phone.Shoot("sentence-medium-right");
    phone.Advance(0.5f);
    phone.Shoot("sentence-medium-next");
    phone.TapAndWait("next to", 0.35f);
    phone.Advance(0.5f);
    phone.Shoot("sentence-medium-tip");
    // A tap beside the sheet closes it, which uncovers the finished sentence for the last picture.
    phone.TapAt({0, 250});
    phone.Advance(0.5f);
    phone.Shoot("sentence-medium-end");
}

TEST_P(ExercisePictures, LongSentences) {
    static const ExerciseMode mode = SentenceEasyMode();
    Phone phone(mode);
    // Marks the tutorial as shown, so no hint covers the long sentence.
    phone.Get<TutorialTracker>().ShouldShowTutorialMarkAsShown(TutorialType::EasySentenceFirstTimeTutorial);
    auto item = Make(SessionItemSentenceEasy{
        .answer = Answer("", "¿Podría decirme, por favor, dónde puedo encontrar la estación de metro más "
                             "cercana, y a qué hora sale el próximo tren hacia el aeropuerto?"),
        .answerAudio = Sound("answer"),
        .placeholder = "{Could} you {please} {tell me} where I can find the {nearest} {underground} station, "
                       "and {what time} the next {train} to the {airport} leaves?"});
    int gap = 0;
    for (auto word :
         {"Could", "please", "tell me", "nearest", "underground", "what time", "train", "airport"})
        item->options.Add(Word(word, {gap++}));
    phone.Show({.sentenceEasy = item});
    phone.Advance(1);
    phone.Shoot("sentence-long");
    for (auto& option : item->options)
        phone.TapAndWait(option->text->c_str(), 0.5f);
    phone.Shoot("sentence-long-end");
}

/// The sentence ends above the buttons, and no text stands on another one.
static void ExpectClear(ExercisePictures::Phone& phone, const std::string& name) {
    // The picture comes first, so there is one to look at even when the measuring fails.
    phone.Shoot(name);
    const Rectangle& screen = phone.Root().rect;
    // Both boxes are measured within the root, so their heights can be compared. Heights grow
    // upwards: the lower edge of the panel has to be above the top of the buttons. The screen
    // needs a panel and a board, as the first of each is taken without a check.
    Rect panel = phone.Root().GetInChildren<SentencePanel>().front()->node.rect.BoundsIn(screen);
    Rect buttons = phone.Root().GetInChildren<WordBoard>().front()->Buttons().Target().rect.BoundsIn(screen);
    EXPECT_GT(panel.y, buttons.Top()) << name;
}

TEST_P(ExercisePictures, ManyWordsLeaveTheSentenceItsPlace) {
    static const ExerciseMode mode = SentenceEasyMode();
    // Each count gets a new phone, so the tutorial has to be marked as shown inside the loop.
    for (int count : {16, 40}) {
        Phone phone(mode);
        phone.Get<TutorialTracker>().ShouldShowTutorialMarkAsShown(
            TutorialType::EasySentenceFirstTimeTutorial);
        const char* words[] = {"Could",  "you",     "please", "tell", "me",  "where", "the",     "nearest",
                               "subway", "station", "is",     "and",  "how", "much",  "tickets", "cost?"};
        auto item = Make(SessionItemSentenceEasy{
            .answer = Answer("", "¿Podrías decirme dónde está la estación de metro más cercana y cuánto "
                                 "cuestan los boletos?"),
            .answerAudio = Sound("answer")});
        std::string placeholder;
        // With 40 words the list of 16 is used two and a half times: word 16 is "Could" again, but
        // for gap 16, and word 39 is "nearest".
        for (int i = 0; i < count; ++i) {
            placeholder += std::string("{") + words[i % 16] + "} ";
            item->options.Add(Word(words[i % 16], {i}));
        }
        item->placeholder = placeholder;
        phone.Show({.sentenceEasy = item});
        phone.Advance(1);
        ExpectClear(phone, "sentence-words-" + std::to_string(count));
        // Eight words fill half of the short sentence and a fifth of the long one. The layout is
        // measured again then, as placed words change both the sentence and the board.
        for (int i = 0; i < 8; ++i)
            phone.TapAndWait(words[i], 0.5f);
        ExpectClear(phone, "sentence-words-" + std::to_string(count) + "-half");

        // Scrolls the board up to its end. "station" is the tenth word and not among the eight
        // that were placed, so it can still be dragged.
        phone.Drag("station", {0, 800});
        phone.Advance(1);
        // The last button is tapped by its place, because with 40 words its text "nearest" occurs
        // three times. That it can't be used afterwards proves that the tap reached it.
        auto& last = phone.Root().GetInChildren<OptionButtons>().front()->At(size_t(count - 1));
        phone.TapAt(last.node.rect.CanvasCentre());
        phone.Advance(0.5f);
        EXPECT_FALSE(last.Interactable()) << "all words can be reached";
    }
}

TEST_P(ExercisePictures, LongAlternativesLeaveTheSentenceItsPlace) {
    static const ExerciseMode mode = SentenceMediumMode();
    Phone phone(mode);
    phone.Get<TutorialTracker>().ShouldShowTutorialMarkAsShown(TutorialType::MediumSentenceFirstTimeTutorial);
    phone.Show(
        {.sentenceMedium = Make(SessionItemSentenceMedium{
             .answer = Answer("", "Si hubiera sabido que venías, habría preparado la cena para todos."),
             .answerAudio = Sound("answer"),
             .placeholder = "If I had known that you were coming, I {would have made dinner for all "
                            "of us}.",
             .steps = {Step({"+would have made dinner for all of us", "would make dinner for all of us",
                             "will have made dinner for all of us", "had made dinner for all of us"}),
                       Step({"+.", "?"})}})});
    phone.Advance(1);
    // Measured before any choice, while the four long alternatives of the first step are all on
    // the screen and take the most room.
    ExpectClear(phone, "sentence-alternatives");
}

} // namespace Tavro::UI
