/*
 * Plays texts whose sentences are completed by typing into gaps, and checks verdicts, repeated
 * checks, popups, sounds, layout and what remains after an item. Free functions build the
 * sentences and the item; the stage shows it, waits until an input field has the focus, types an
 * answer per gap and ends with the "Continuar" button. Results are read as event lines, with one
 * line per check of a sentence, and as codes, one for the item and one per gap. The last two tests
 * take pictures and set the keyboard's height by hand.
 */
#include "exercises/typing/ScreenExerciseMediumTyping.h"

#include "ExercisePictures.h"
#include "core/preferences/TutorialTracker.h"
#include "engine/input/InputField.h"
#include "exercises/typing/ClosestAlternative.h"

using testing::ElementsAre;
using testing::HasSubstr;

namespace Tavro::UI {
namespace {

using namespace Model;

using Gap = Ref<SessionItemMediumTypingOption>;

// A gap accepts its target and its alternatives. An accepted alternative also brings up the popup
// that names the target.
Gap GapWord(const char* target, const char* translation, std::vector<const char*> alternatives = {}) {
    auto gap = Make(SessionItemMediumTypingOption{.text = Answer(target, translation)});
    for (auto* text : alternatives)
        gap->alternatives.Add(Make(SessionItemMediumTypingOptionAlternative{.text = text}));
    return gap;
}

// The braces in `placeholder` mark the gaps, and `gaps` holds their answers in the same order.
// What stands within the braces needn't be the answer: "{...}" works as well. Without a
// placeholder the sentence has nothing to type.
Ref<SessionItemMediumTypingStep> TypingStep(const char* target, const char* translation,
                                            const char* placeholder = "", std::vector<Gap> gaps = {}) {
    auto step = Make(SessionItemMediumTypingStep{
        .answer = Answer(target, translation), .answerAudio = Sound("sentence"), .placeholder = placeholder});
    for (auto& gap : gaps)
        step->options.Add(gap);
    return step;
}

// Takes null steps as they are; the test of refused items depends on it.
SessionItemAlternatives TextOf(std::vector<Ref<SessionItemMediumTypingStep>> steps) {
    auto item =
        Make(SessionItemMediumTyping{.id = "a",
                                     .exerciseItemId = 7,
                                     .title = Answer("My grandmother's kitchen", "La cocina de mi abuela"),
                                     .titleAudio = Sound("title"),
                                     .image = Drawing("lesson-family")});
    for (auto& step : steps)
        item->steps.Add(step);
    return {.mediumTyping = item};
}

// Has no gap, so it passes without typing and adds neither a result line nor a code.
Ref<SessionItemMediumTypingStep> Opening() {
    return TypingStep("My grandmother has a small kitchen.", "Mi abuela tiene una cocina pequeña.");
}
Ref<SessionItemMediumTypingStep> Soup() {
    return TypingStep("Every Sunday she makes soup for us.", "Todos los domingos nos hace sopa.",
                      "Every {Sunday} she {makes} soup for us.",
                      {GapWord("Sunday", "domingo"), GapWord("makes", "hace", {"cooks"})});
}
// The capital "She" stands in no other sentence here, so the tests look for it to tell whether
// this one has come yet.
Ref<SessionItemMediumTypingStep> Garlic() {
    return TypingStep("She puts garlic in it.", "Le pone ajo.", "She puts {garlic} in it.",
                      {GapWord("garlic", "ajo")});
}
Ref<SessionItemMediumTypingStep> Dishes() {
    return TypingStep("I always wash the dishes.", "Yo siempre lavo los platos.",
                      "I always {wash the dishes}.",
                      {GapWord("wash the dishes", "lavo los platos", {"do the dishes"})});
}

// Needs a focused input field, as the text goes to whatever has the focus. After the last gap of a
// sentence, Enter leads to the verdict.
void SubmitGap(ExerciseStage& stage, const char* text) {
    stage.Type(text);
    stage.Press(Key::Enter);
    stage.Advance(0.6f); // until the next one, or the verdict
}

struct MediumTypingStage : ExerciseStage {
    inline static const ExerciseMode mode = MediumTypingMode();
    MediumTypingStage() : ExerciseStage(mode) {
        BindExercises(container);
        Get<TutorialTracker>().ShouldShowTutorialMarkAsShown(TutorialType::MediumTypingFirstTimeTutorial);
    }
    // Asks for the focus, not for the device's keyboard, whose height is set separately where a
    // test needs it.
    bool HasKeyboard() { return bool(stage.input.focus.Get()); }
    /// Until the first sentence can be typed.
    void Begin(std::vector<Ref<SessionItemMediumTypingStep>> steps) {
        Show(TextOf(std::move(steps)));
        EXPECT_TRUE(AdvanceUntil([&] { return HasKeyboard(); })) << Describe();
    }
    /// Into the gaps, one after the other.
    void Submit(std::vector<const char*> texts) {
        for (auto* text : texts) {
            EXPECT_TRUE(AdvanceUntil([&] { return HasKeyboard(); })) << text << Describe();
            SubmitGap(*this, text);
        }
    }
    void Retry(const char* text) {
        Tap("Intentar de nuevo");
        Submit({text});
    }
    // Waits for the button, which comes after the last verdict, and returns the newest result. The
    // item has to be played to its end by then, so a test that still owes a retry fails here.
    Ref<SessionItemResult> Finish() {
        EXPECT_TRUE(AdvanceUntil([&] { return Sees("Continuar"); })) << Describe();
        Advance(0.5f);
        Tap("Continuar");
        return results.back();
    }
};

// The item's code comes first, then one per gap, not per sentence: Opening, Soup and Garlic give
// four codes, one for the item, two for Soup and one for Garlic. The codes are dereferenced, so
// they have to be set.
std::vector<std::string> Codes(const Ref<SessionItemResult>& result) {
    std::vector<std::string> codes{Name(*result->resultCode)};
    for (auto& step : result->stepResults)
        codes.push_back(Name(*step->resultCode));
    return codes;
}

TEST(MediumTyping, ATextIsTypedSentenceBySentence) {
    MediumTypingStage stage;
    stage.Begin({Opening(), Soup(), Garlic()});
    EXPECT_TRUE(stage.Sees("Every") && !stage.Sees("She")) << stage.Describe();
    stage.Submit({"Sunday", "makes", "garlic"});
    auto result = stage.Finish();
    EXPECT_THAT(EventLines(result),
                ElementsAre("Start", "Result Correct: Sunday | makes", "Result Correct: garlic", "Stop"));
    EXPECT_THAT(Codes(result), ElementsAre("Correct", "Correct", "Correct", "Correct"));
    EXPECT_EQ(stage.Screen().CalculateScore(), 1);
}

TEST(MediumTyping, OnlyWrongWordsAreTypedAgain) {
    MediumTypingStage stage;
    stage.Begin({Opening(), Soup()});
    stage.Submit({"Sunday", "make"});
    EXPECT_FALSE(stage.HasKeyboard());
    stage.Retry("makes");
    auto result = stage.Finish();
    EXPECT_THAT(EventLines(result), ElementsAre("Start", "Result Incorrect: Sunday | make",
                                                "Result NearCorrect: Sunday | makes", "Stop"));
    // "Sunday" was right at once, yet it gets NearCorrect: the gaps of a sentence share its final
    // verdict.
    EXPECT_THAT(Codes(result), ElementsAre("NearCorrect", "NearCorrect", "NearCorrect"));
    EXPECT_EQ(stage.Screen().CalculateScore(), 0.5f);
}

TEST(MediumTyping, ASynonymIsRightAndThePopupNamesBoth) {
    MediumTypingStage stage;
    stage.Begin({Opening(), Dishes(), Garlic()});
    stage.Submit({"do the dishes"});
    // SubmitGap has already let 0.6 s pass, so the popup is absent at 1.1 s and there at 2.1 s.
    stage.Advance(0.5f);
    EXPECT_FALSE(stage.Sees("Entendido"));
    stage.Advance(1);
    EXPECT_TRUE(stage.Sees("Tu respuesta es correcta")) << stage.Describe();
    EXPECT_TRUE(stage.Sees("Pero también puedes decir:\n\nwash the dishes en lugar de do the dishes"))
        << stage.Describe();
    stage.Advance(5);
    EXPECT_FALSE(stage.Sees("She")); // it waits
    stage.Tap("Entendido");
    stage.Advance(0.5f);
    EXPECT_TRUE(stage.Sees("wash the dishes"));
    stage.Submit({"garlic"});
    EXPECT_THAT(Codes(stage.Finish()), ElementsAre("Correct", "Correct", "Correct"));
}

TEST(MediumTyping, AnswersCountAsTheyAreTyped) {
    MediumTypingStage stage;
    // The answers hold signs that must not matter: a soft hyphen and a trailing space in "garlic",
    // the accent as a separate sign in "café", and an em space, a line break and a zero-width
    // space in "do the dishes". The blank alternative of the first gap must not make an empty
    // answer right.
    stage.Begin({Opening(), TypingStep("", "", "{a} {b} {c}",
                                       {GapWord("gar\u00adlic ", "", {" \u00a0"}), GapWord("cafe\u0301", ""),
                                        GapWord("x", "", {"do\u2003the\n dishes\u200b"})})});
    // The first gap is the one mistake; its empty answer is left out of the event line.
    stage.Submit({"", "café", "do the dishes"});
    EXPECT_THAT(EventLines(stage.Screen().Results()),
                testing::Contains("Result Incorrect: café | do the dishes"));
    stage.Retry("garlic");
    stage.Advance(1.5f);
    stage.Tap("Entendido");
    EXPECT_THAT(Codes(stage.Finish()),
                ElementsAre("NearCorrect", "NearCorrect", "NearCorrect", "NearCorrect"));
}

TEST(MediumTyping, AfterTheLastCheckTheAnswerIsGivenAway) {
    struct Case {
        const char* typed;
        const char* first; // what is shown a second later
        float untilNext;
    };
    // Both answers fail the third check. The first is closest to the target, which is shown
    // straight away; the second is closest to the synonym, which is shown before the target, so
    // the next sentence comes a second later.
    for (auto& [typed, first, untilNext] :
         {Case{"wash a dish", "wash the dishes", 2}, Case{"do dishes", "do the dishes", 3}}) {
        MediumTypingStage stage;
        stage.Begin({Opening(), Dishes(), Garlic()});
        stage.Submit({typed});
        stage.Retry("");
        stage.Tap("Intentar de nuevo");
        stage.Submit({typed});
        stage.Advance(0.8f);
        EXPECT_TRUE(stage.Sees(first)) << stage.Describe();
        // The 1.4 are the 0.6 s in SubmitGap and the 0.8 s above, so this stops 2 or 3 s after
        // Enter, when the next sentence must not have come yet.
        stage.Advance(untilNext - 1.4f);
        EXPECT_FALSE(stage.Sees("She"));
        stage.Advance(1.7f); // with the sentence's sound
        EXPECT_TRUE(stage.Sees("wash the dishes")) << stage.Describe();
        stage.Submit({"garlic"});
        EXPECT_THAT(Codes(stage.Finish()), ElementsAre("Incorrect", "Incorrect", "Correct"));
    }
}

TEST(MediumTyping, AFewWrongWordsLeaveHalfTheScore) {
    // Wrong in both checks, two words of ten leave half the score and three leave nothing.
    for (int wrong : {0, 2, 3}) {
        std::string placeholder;
        std::vector<Gap> gaps;
        for (int i = 0; i < 10; ++i) {
            placeholder += "{yes} ";
            gaps.push_back(GapWord("yes", "sí"));
        }
        MediumTypingStage stage;
        stage.data.useSltV4Variant = true; // two checks
        stage.Begin({Opening(), TypingStep("", "", placeholder.c_str(), gaps)});
        for (int i = 0; i < 10; ++i)
            stage.Submit({i < wrong ? "no" : "yes"});
        if (wrong > 0) stage.Tap("Intentar de nuevo");
        for (int i = 0; i < wrong; ++i)
            stage.Submit({"no"});
        stage.Finish();
        EXPECT_EQ(stage.Screen().CalculateScore(), wrong == 0 ? 1 : wrong == 2 ? 0.5f : 0);
    }
}

TEST(MediumTyping, TheWholeTextCanBeHeardAgain) {
    MediumTypingStage stage;
    stage.Begin({Opening(), Soup()});
    stage.Advance(0.5f);
    stage.Tap("ListenButton");
    stage.Submit({"Sunday", "makes"});
    stage.AdvanceUntil([&] { return stage.Sees("Continuar"); });
    // Collects the texts of the blue labels, blue being the colour of what is spoken at the
    // moment. Each ends with "|", so two at once wouldn't pass for one.
    auto speaking = [&] {
        std::string texts;
        for (auto& thing : stage.Things()) {
            auto* label = thing.node->Get<Label>();
            if (label && label->Tint() == Colours::blue) texts += thing.text + "|";
        }
        return texts;
    };
    std::string title = "My grandmother's kitchen|", opening = "My grandmother has a small kitchen.|",
                soup = "Every Sunday she makes soup for us.|";
    EXPECT_EQ(speaking(), "");
    stage.Advance(0.5f);
    stage.Tap("Todos los domingos nos hace sopa.");
    stage.Advance(0.5f);
    EXPECT_EQ(speaking(), soup);
    stage.Tap("IconButtonBase");
    stage.Advance(0.5f);
    EXPECT_EQ(speaking(), title);
    // Playing the whole text goes title, opening, soup. The title is on at 0.5 s and the opening
    // at 1.6 s; after the restart, soup is on at 2.7 s and nothing at 3.9 s.
    stage.Advance(1.1f);
    EXPECT_EQ(speaking(), opening);
    stage.Tap("IconButtonBase"); // from the beginning
    stage.Advance(0.5f);
    EXPECT_EQ(speaking(), title);
    stage.Advance(2.2f);
    EXPECT_EQ(speaking(), soup);
    stage.Advance(1.2f);
    EXPECT_EQ(speaking(), "");
    EXPECT_THAT(EventLines(stage.Finish()),
                ElementsAre("Start", "Listened", "Result Correct: Sunday | makes", "Listened results",
                            "Listened All results", "Listened All results", "Stop"));
    EXPECT_THAT(*stage.results[0]->stepResults[0]->tags, ElementsAre(SessionItemResultTag::Listened));
}

TEST(MediumTyping, WhatIsTypedStaysAboveTheKeyboard) {
    MediumTypingStage stage;
    stage.device.display.screen.Set(ScreenShape::Plain({750, 1334}));
    std::vector<Ref<SessionItemMediumTypingStep>> steps{Opening()};
    for (int i = 0; i < 5; ++i)
        steps.push_back(Dishes());
    constexpr float keyboard = 260;
    stage.Begin(steps);
    // The device takes the height as a share of the screen, here 260 of 667.
    stage.device.keyboard.height.Set(keyboard / 667);
    for (int i = 0; i < 5; ++i) {
        EXPECT_TRUE(stage.AdvanceUntil([&] { return stage.HasKeyboard(); }));
        stage.Advance(0.5f);
        for (int letter = 0; letter < 30; ++letter) {
            stage.Type("m");
            stage.Advance(0.15f);
            Rectangle& gap = stage.stage.input.focus.Get()->node.rect;
            // The canvas has its origin in the middle, so this is the distance from the keyboard's
            // upper edge to the centre of the gap: y -33.5 gives -33.5 + 333.5 - 260 = 40. It has
            // to stay below 667 - 58 - 260 = 349.
            float above = gap.CanvasCentre().y + 667 / 2.f - keyboard;
            EXPECT_GT(above, 44 + gap.Height() / 2) << i << " " << letter; // and above the listen button
            EXPECT_LT(above, 667 - 58 - keyboard) << i << " " << letter;
        }
        for (int letter = 0; letter < 30; ++letter)
            stage.Press(Key::Backspace);
        stage.Submit({"wash the dishes"});
    }
}

TEST(MediumTyping, ALongAnswerHasItsOwnLines) {
    const char* right = "would have been happy to come with you to the nearest underground station today";
    const char* wrong = "would have been happy to come with him to the nearest underground station yesterday";
    MediumTypingStage stage;
    // Runs a right and a wrong answer on one stage, as both have to fit their place. The screen is
    // told to leave after each, before `Begin` shows the item anew.
    for (auto* typed : {right, wrong}) {
        stage.Begin({Opening(), TypingStep("", "", "I {...}, but my dog was ill.", {GapWord(right, "")})});
        SubmitGap(stage, typed);
        EXPECT_THAT(Flaws(stage.Root()), testing::Not(testing::Contains(HasSubstr("larger than its place"))));
        stage.Screen().SkipCorrect();
        stage.Screen().OnAnimatingOut();
    }
}

TEST(MediumTyping, NothingOfAnItemReachesTheNext) {
    // Skips the item and starts its leaving. The focus must be given up, the score be 0 even after
    // a right answer, and the step results be there.
    auto leave = [](MediumTypingStage& stage) {
        stage.Screen().SkipIncorrect();
        stage.Screen().OnAnimatingOut();
        EXPECT_FALSE(stage.HasKeyboard());
        EXPECT_EQ(stage.Screen().CalculateScore(), 0);
        EXPECT_TRUE(stage.results.back()->stepResults);
    };
    MediumTypingStage stage;
    stage.Show(TextOf({Opening(), Soup()})); // the title sounds
    leave(stage);
    stage.Begin({Opening(), Dishes()});
    stage.Submit({"do the dishes"});
    stage.Advance(1);
    EXPECT_TRUE(stage.Sees("Entendido"));
    leave(stage); // with its popup
    stage.Begin({Opening(), Dishes(), Soup()});
    // Three checks are the limit here, so after the third the answer is about to be given away.
    for (int check = 0; check < 3; ++check) {
        if (check > 0) stage.Tap("Intentar de nuevo");
        stage.Submit({"no"});
    }
    leave(stage); // before the answer is given away

    stage.Begin({Opening(), Garlic()});
    // Gives anything still pending from the three items left early the time to appear: a popup, a
    // retry or the soup sentence.
    stage.Advance(5);
    EXPECT_FALSE(stage.Sees("Entendido") || stage.Sees("Intentar de nuevo") || stage.Sees("Every"));
    stage.Submit({"garlic"});
    EXPECT_THAT(EventLines(stage.Finish()), ElementsAre("Start", "Result Correct: garlic", "Stop"));
    // The second item was left with its popup open, yet keeps the result recorded before that.
    // Four items give four results, skipped ones included.
    EXPECT_THAT(EventLines(stage.results[1]), ElementsAre("Start", "Result Correct: do the dishes", "Stop"));
    EXPECT_EQ(stage.results.size(), 4);
}

TEST(MediumTyping, TwentyItemsLeaveNothingBehind) {
    MediumTypingStage stage;
    decltype(WhatIsAlive()) afterFourth{};
    for (int item = 1; item <= 20; ++item) {
        stage.Begin({Opening(), Soup(), Dishes()});
        stage.Submit({"Sunday", "make"});
        stage.Retry("makes");
        stage.Submit({"do the dishes"});
        stage.Advance(1.5f);
        // Odd items are left with the popup open, even ones go on to the end. The count to compare
        // with is taken after the fourth, when both ways have been gone twice.
        if (item % 2 == 0) {
            stage.Tap("Entendido");
            stage.Finish();
        } else {
            stage.Screen().SkipCorrect();
        }
        stage.Screen().OnAnimatingOut();
        stage.Screen().OnAnimatedOut();
        stage.Advance(1);
        if (item == 4) afterFourth = WhatIsAlive();
    }
    EXPECT_EQ(WhatIsAlive(), afterFourth);
}

TEST(MediumTyping, GoesOnWithoutSoundAndPicture) {
    MediumTypingStage stage;
    // Set before Begin, so that the picture and the sounds fail with 404 from the start.
    stage.device.http.otherwise = [](auto&) { return HttpResponse{.status = 404}; };
    // The middle sentence has neither a gap nor a sound that loads, and must still pass on to the
    // last.
    stage.Begin({Opening(), TypingStep("And now?", "¿Y ahora?"), Garlic()});
    EXPECT_EQ(stage.analytics->Count(TavroAnalytics::EventImageLoadingFailedMediumTyping), 1);
    stage.Submit({"garlic"});
    EXPECT_THAT(EventLines(stage.Finish()), ElementsAre("Start", "Result Correct: garlic", "Stop"));
}

TEST(MediumTyping, RefusesWhatNobodyCouldFinish) {
    // Turns the mode's answer into a string, null becoming empty, because a std::string can't be
    // made from a null pointer.
    auto faultIn = [](std::vector<Ref<SessionItemMediumTypingStep>> steps) {
        auto item = TextOf(std::move(steps));
        const char* fault = MediumTypingStage::mode.faultIn(GetCurrentSessionItem(item));
        return std::string(fault ? fault : "");
    };
    EXPECT_EQ(faultIn({Opening(), Soup()}), "");
    EXPECT_EQ(faultIn({Soup(), Soup()}), "");
    EXPECT_EQ(faultIn({Soup()}), "fewer than two sentences");
    EXPECT_EQ(faultIn({Opening(), Opening()}), "nothing to type");
    EXPECT_EQ(faultIn({Opening(), nullptr}), "an empty sentence");
    // Two gaps are marked but one answer is given.
    EXPECT_EQ(faultIn({Opening(), TypingStep("", "", "{a} {b}", {GapWord("a", "")})}),
              "a gap without an answer");
    EXPECT_EQ(faultIn({Opening(), TypingStep("", "", "{a}", {GapWord("", "")})}), "a gap without an answer");
}

// Expects the index of the alternative closest to the answer, or -1 for the target. With "cook",
// "makes" shares one letter while "cooks" and "cooked" share four, so the first of these wins with
// 0. "GET" isn't taken for "get", as case counts, and the target stays.
TEST(ClosestAlternative, SharesMostCharacters) {
    struct Case {
        std::string answer, target;
        std::vector<std::string> alternatives;
        int closest;
    };
    for (auto& [answer, target, alternatives, closest] :
         std::vector<Case>{{"do dishes", "wash the dishes", {"do the dishes"}, 0},
                           {"wash a dish", "wash the dishes", {"do the dishes"}, -1},
                           {"cook", "makes", {"cooks", "cooked"}, 0}, // the first of equal ones
                           {"ab", "abc", {"abd"}, -1},                // the target before equal ones
                           {"I get", "buy", {"I get it", "get"}, 1},  // the longest word
                           {"aab", "ab", {"aa"}, -1},                 // each character counts once
                           {"GET", "take", {"get"}, -1},
                           {"", "buy", {"get"}, -1},
                           {"buy", "buy", {"buy it"}, -1}})
        EXPECT_EQ(ClosestAlternative(answer, target, alternatives), closest) << answer;
}

SessionItemAlternatives Kitchen() {
    return TextOf({Opening(), Soup(), Garlic(),
                   TypingStep("I cut the onions and she tells me stories.",
                              "Yo corto las cebollas y ella me cuenta historias.",
                              "I {cut} the {onions} and she tells me stories.",
                              {GapWord("cut", "corto"), GapWord("onions", "cebollas")})});
}

TEST_P(ExercisePictures, MediumTyping) {
    static const ExerciseMode mode = MediumTypingMode();
    Phone phone(mode);
    phone.Show(Kitchen());
    phone.Advance(0.5f);
    phone.Shoot("medium-typing-title");
    phone.Advance(1.5f);
    phone.Shoot("medium-typing-opening");
    phone.Advance(1.4f);
    // The height is set by hand as a share of the screen, 274 / 812 being about 0.34. It is raised
    // for typing and put back to 0 for the verdict.
    phone.device.keyboard.height.Set(274.f / 812);
    phone.Advance(1.5f);
    phone.Shoot("medium-typing-first");
    phone.Type("Sund");
    phone.Advance(0.5f);
    phone.Shoot("medium-typing");
    SubmitGap(phone, "ay");
    SubmitGap(phone, "makes");
    phone.device.keyboard.height.Set(0);
    phone.Advance(2);
    phone.device.keyboard.height.Set(274.f / 812);
    SubmitGap(phone, "garlic");
    phone.Advance(2);
    SubmitGap(phone, "cut");
    SubmitGap(phone, "onins");
    phone.device.keyboard.height.Set(0);
    phone.Advance(1.5f);
    phone.Shoot("medium-typing-wrong");
    phone.TapAndWait("Intentar de nuevo", 0.5f);
    phone.device.keyboard.height.Set(274.f / 812);
    phone.Advance(0.5f);
    phone.Shoot("medium-typing-again");
    SubmitGap(phone, "onions");
    phone.device.keyboard.height.Set(0);
    phone.Advance(3);
    phone.Shoot("medium-typing-end");
    phone.TapAndWait("Le pone ajo.", 0.5f);
    phone.Shoot("medium-typing-heard");
}

TEST_P(ExercisePictures, MediumTypingWithLongTexts) {
    static const ExerciseMode mode = MediumTypingMode();
    Phone phone(mode);
    phone.Get<TutorialTracker>().ShouldShowTutorialMarkAsShown(TutorialType::MediumTypingFirstTimeTutorial);
    // One sentence object used twice in the item, first and third; it has no gap.
    auto opening = TypingStep(
        "Could you please tell me where I can find the nearest underground station to the old town?",
        "¿Podría decirme, por favor, dónde puedo encontrar la estación de metro más cercana?");
    auto item = TextOf({opening,
                        TypingStep("", "", "\"{Unfortunately}\", she said, \"I'm {not from here}!\"",
                                   {GapWord("Unfortunately", "desafortunadamente", {"Regrettably"}),
                                    GapWord("not from here", "", {"new here"})}),
                        opening, Dishes()});
    item.mediumTyping->title =
        Answer("The long way from my grandmother's kitchen to the underground station",
               "El largo camino desde la cocina de mi abuela hasta la estación de metro más cercana");
    item.mediumTyping->image = nullptr;
    phone.Show(item);
    phone.Advance(4);
    phone.device.keyboard.height.Set(336.f / 812);
    phone.Advance(0.5f);
    phone.Type("Unfortunately, I don't know anything");
    phone.Advance(0.5f);
    phone.Shoot("medium-typing-long");
    EXPECT_TRUE(phone.Sees("\"")); // what opens a quotation isn't lost at its gap
    // The typed text has 36 characters, so 40 presses empty the field, the last four finding
    // nothing to take.
    for (int i = 0; i < 40; ++i)
        phone.Press(Key::Backspace);
    SubmitGap(phone, "Regrettably");
    SubmitGap(phone, "new here");
    phone.device.keyboard.height.Set(0);
    phone.Advance(2);
    phone.Shoot("medium-typing-synonyms");
    // The 5 s also cover the third sentence, which passes without typing, before the keyboard
    // rises for the last.
    phone.TapAndWait("Entendido", 5);
    phone.device.keyboard.height.Set(336.f / 812);
    phone.Advance(0.5f);
    for (int check = 0; check < 3; ++check) {
        if (check > 0) phone.TapAndWait("Intentar de nuevo", 0.5f);
        // Wrong in each of the three checks, and with tags in it, so the pictures show how typed
        // markup is drawn.
        SubmitGap(phone, "<b>wash</b>");
    }
    phone.device.keyboard.height.Set(0);
    phone.Advance(0.3f);
    phone.Shoot("medium-typing-last-mistakes");
    phone.Advance(1.5f);
    phone.Shoot("medium-typing-given-away");
    phone.Advance(2);
    phone.Shoot("medium-typing-long-end");
}

} // namespace
} // namespace Tavro::UI
