/*
 * Checks the matching exercise through touches on a stage whose clock is moved by hand: which
 * cards react, what counts as right, where pairs settle, when sounds play and what is recorded.
 * The stage builds an item from a list of ids, finds cards by id and side, and taps their centres;
 * the tests then compare card states, places and event lines. Settings, study type and prepared
 * HTTP responses go in before the item they are meant for is shown.
 */
#include "Items.h"
#include "core/preferences/UserPreferences.h"
#include "exercises/matching/ScreenExerciseMatching.h"
#include "session/state/ExerciseState.h"

#include <gmock/gmock.h>

#include <algorithm>

using namespace Tavro;
using namespace Tavro::UI;
using namespace Tavro::Model;
using testing::Contains;
using testing::ElementsAre;
using testing::IsEmpty;
using Kind = SessionItemMatchingOptionType;

static const char* const cannot = "Ahora no puedo escuchar";

struct MatchingStage : ExerciseStage {
    inline static const ExerciseMode mode = MatchingMode();
    MatchingStage() : ExerciseStage(mode) {}

    // Builds one pair per id, with the right column turned by one place: for {1, 2, 3} the left
    // column holds 1, 2, 3 and the right one 2, 3, 1. Partners thus start in different rows,
    // unless there is a single id.
    static SessionItemAlternatives Item(Kind left, Kind right, std::vector<int> ids) {
        auto item = Make(SessionItemMatching{.id = "a", .description = "Une cada palabra con su traducción"});
        // Fills just the field that belongs to the kind and leaves the other two empty or null.
        // The test of refused items relies on this when it changes a type and nothing else.
        auto option = [](Kind kind, const char* word, int id) {
            auto name = word + std::to_string(id);
            return Make(
                SessionItemMatchingOption{.matchId = id,
                                          .type = kind,
                                          .text = kind == Kind::Text ? Text(name) : Text(),
                                          .image = kind == Kind::Image ? Drawing("lesson-train") : nullptr,
                                          .audio = kind == Kind::Audio ? Sound(name.c_str()) : nullptr});
        };
        for (size_t i = 0; i < ids.size(); ++i)
            item->options.Add(Make(SessionItemMatchingOptionsRandomPair{
                .left = option(left, "word", ids[i]),
                .right = option(right, "palabra", ids[(i + 1) % ids.size()])}));
        return {.matching = item};
    }
    void ShowWords(std::vector<int> ids = {1, 2, 3, 4, 5}) { Show(Item(Kind::Text, Kind::Text, ids)); }

    std::vector<MatchingItem*> Cards() { return Root().GetInChildren<MatchingItem>(); }
    // The card has to be on the screen, as the iterator found is dereferenced at once.
    MatchingItem& Card(int id, bool isLeft) {
        auto cards = Cards();
        return **std::ranges::find_if(
            cards, [&](auto* card) { return card->Id() == id && card->IsLeft() == isLeft; });
    }
    MatchingItem& Left(int id) { return Card(id, true); }
    MatchingItem& Right(int id) { return Card(id, false); }
    void Touch(MatchingItem& card) { TapAt(card.node.rect.CanvasCentre()); }
    void Pair(int left, int right) {
        Touch(Left(left));
        Touch(Right(right));
    }
    /// As measured on the drawn pictures.
    std::string Place(MatchingItem& card) {
        // The box is measured from the middle of the root with y upwards. Adding 187.5 and
        // subtracting from 406, the halves of 375 and 812, gives distances from the left and top
        // edges: x -167.5 and top 168.5 become "20 237.5".
        Rect box = card.node.rect.BoundsIn(Root().rect);
        std::ostringstream place;
        place << box.x + 187.5f << ' ' << 406 - box.Top() << ", " << box.width << "×" << box.height;
        return place.str();
    }
    std::vector<std::string> Lines() { return EventLines(Screen().Results()); }
    size_t Snaps() { return size_t(std::ranges::count(Sounds().played, "MatchingExerciseSnap")); }
};

using State = MatchingItem::State;

// ---- Touches

TEST(Matching, CardsActOnTouchNotOnRelease) {
    MatchingStage stage;
    stage.ShowWords();
    // The press alone has to choose the card, so its state is read before the release. Letting go
    // over card 4 must then leave the choice as it is.
    stage.stage.input.Down(1, stage.Left(1).node.rect.CanvasCentre());
    stage.Advance();
    EXPECT_EQ(stage.Left(1).CurrentState(), State::Selected);
    stage.stage.input.Move(1, stage.Left(4).node.rect.CanvasCentre());
    stage.stage.input.Up(1, stage.Left(4).node.rect.CanvasCentre());
    stage.Advance();
    EXPECT_EQ(stage.Left(1).CurrentState(), State::Selected);
    EXPECT_THAT(stage.Lines(), ElementsAre("Start", "AttemptedInteraction"));

    // Touching the chosen card again takes the choice back, and touching another in the same
    // column moves it. Neither adds an event line, so the list below grows by the result alone.
    stage.Touch(stage.Left(1));
    EXPECT_EQ(stage.Left(1).CurrentState(), State::Default);
    stage.Touch(stage.Right(1));
    stage.Touch(stage.Right(2));
    EXPECT_EQ(stage.Right(1).CurrentState(), State::Default);
    EXPECT_EQ(stage.Right(2).CurrentState(), State::Selected);
    stage.Touch(stage.Left(2));
    EXPECT_THAT(stage.Lines(), ElementsAre("Start", "AttemptedInteraction", "Result Correct: 2_2"));
}

TEST(Matching, AFoundCardMayLeaveTheFinger) {
    MatchingStage stage;
    stage.ShowWords();
    stage.Touch(stage.Left(1));
    Vec2 finger = stage.Right(1).node.rect.CanvasCentre();
    stage.stage.input.Down(1, finger);
    stage.Advance(0.3f);
    stage.stage.input.Up(1, finger);
    stage.Advance();
    EXPECT_THAT(stage.Lines(), ElementsAre("Start", "Result Correct: 1_1"));
}

TEST(Matching, AMistakeIsShownForAMoment) {
    MatchingStage stage;
    stage.ShowWords();
    stage.Touch(stage.Right(5));
    stage.Touch(stage.Left(3));
    EXPECT_THAT(stage.Lines(), ElementsAre("Start", "Result Incorrect: 3_5"));
    stage.Touch(stage.Left(3)); // neither of them works meanwhile, the others do
    stage.Touch(stage.Left(4));
    EXPECT_EQ(stage.Left(3).CurrentState(), State::MatchedIncorrect);
    // Ends the mistake. Left card 4, chosen meanwhile, stays chosen, so right card 4 alone
    // completes the pair.
    stage.Advance(0.5f);
    EXPECT_EQ(stage.Left(3).CurrentState(), State::Default);
    EXPECT_EQ(stage.Right(5).CurrentState(), State::Default);
    stage.Touch(stage.Right(4));
    EXPECT_THAT(stage.Lines(), Contains("Result Correct: 4_4"));
}

TEST(Matching, OneMistakeIsForgiven) {
    for (int mistakes : {0, 1, 2}) {
        MatchingStage stage;
        stage.ShowWords({1, 2});
        for (int i = 0; i < mistakes; ++i) {
            stage.Pair(1, 2);
            // Longer than a mistake is shown; otherwise the same two cards wouldn't react to the
            // touches that follow.
            stage.Advance(0.6f);
        }
        stage.Pair(1, 1);
        stage.Pair(2, 2);
        stage.Advance(0.45f);
        EXPECT_FALSE(stage.Sees("Continuar"));
        stage.Advance(0.3f);
        stage.Tap("Continuar");
        ASSERT_EQ(stage.results.size(), 1);
        EXPECT_EQ(stage.results[0]->resultCode,
                  mistakes < 2 ? SessionItemResultCode::Correct : SessionItemResultCode::Incorrect);
        EXPECT_EQ(stage.results[0]->exercisingDurationMs, 0);
        EXPECT_THAT(stage.progress, IsEmpty());
    }
}

// ---- Where the cards stand

TEST(Matching, PairsStandAsDrawn) {
    MatchingStage stage;
    stage.Show(stage.Item(Kind::Text, Kind::Image, {1, 2, 3, 4, 5}));
    // Rows are 87 apart, so the fifth starts at 237.5 + 4 × 87 = 585.5. A column of pictures is
    // 141 wide, one of words 161.
    EXPECT_EQ(stage.Place(stage.Left(1)), "20 237.5, 161×75");
    EXPECT_EQ(stage.Place(stage.Right(2)), "194 237.5, 141×75");
    EXPECT_EQ(stage.Place(stage.Left(5)), "20 585.5, 161×75");

    stage.Pair(4, 4); // in the fourth and in the third row
    stage.Advance(1);
    // The found pair takes the top row, and cards that stood above its old places go down by one:
    // left card 1 moves from row one to row two, while right card 5 was already below row three
    // and stays at 498.5. The left card narrows towards the middle, keeping its right edge: 69 +
    // 112 = 20 + 161 = 181.
    EXPECT_EQ(stage.Place(stage.Left(4)), "69 237.5, 112×75");
    EXPECT_EQ(stage.Place(stage.Right(4)), "194 237.5, 112×75");
    EXPECT_EQ(stage.Place(stage.Left(1)), "20 324.5, 161×75");
    EXPECT_EQ(stage.Place(stage.Left(5)), "20 585.5, 161×75");
    EXPECT_EQ(stage.Place(stage.Right(5)), "194 498.5, 141×75");
}

TEST(Matching, ThreePairsStandInTheRowsOfFive) {
    MatchingStage stage;
    stage.ShowWords({1, 2, 3});
    EXPECT_EQ(stage.Place(stage.Left(1)), "20 237.5, 161×75");
    EXPECT_EQ(stage.Place(stage.Left(3)), "20 411.5, 161×75");
    EXPECT_EQ(stage.Place(stage.Right(1)), "194 411.5, 161×75");
    // Found as 2, 3, 1, the pairs fill the rows from the top: 170.5 for card 2 and 170.5 + 2 × 87
    // = 344.5 for card 1. The top row ends 67 higher than it began.
    for (int id : {2, 3, 1})
        stage.Pair(id, id);
    stage.Advance(2);
    EXPECT_EQ(stage.Place(stage.Left(2)), "38 170.5, 143×75"); // in the order they were found, further up
    EXPECT_EQ(stage.Place(stage.Left(1)), "38 344.5, 143×75");
}

TEST(Matching, TwoPairsFoundAtOnceDoNotMeet) {
    MatchingStage stage;
    stage.ShowWords();
    stage.Pair(2, 2);
    // The second pair is found a tenth of a second after the first; both must still snap and
    // settle, in rows one and two.
    stage.Advance(0.1f);
    stage.Pair(4, 4);
    stage.Advance(1.5f);
    EXPECT_EQ(stage.Snaps(), 2);
    EXPECT_EQ(stage.Place(stage.Left(2)), "38 237.5, 143×75");
    EXPECT_EQ(stage.Place(stage.Right(4)), "194 324.5, 143×75");
    auto cards = stage.Cards();
    for (auto* card : cards) {
        for (auto* other : cards) {
            Rect shared = card->node.rect.BoundsIn(stage.Root().rect)
                              .Intersect(other->node.rect.BoundsIn(stage.Root().rect));
            EXPECT_TRUE(card == other || shared.Empty()) << stage.Place(*card) << stage.Place(*other);
        }
    }
}

// ---- Sounds

struct MatchingSounds : testing::Test {
    // Has to be declared before `audio`: members are initialised in the order of declaration, and
    // the reference is taken from the stage.
    MatchingStage stage;
    SessionItemAudioController& audio = stage.Get<SessionItemAudioController>();

    MatchingSounds() { stage.Show(stage.Item(Kind::Audio, Kind::Text, {1, 2, 3})); }
};

TEST_F(MatchingSounds, AreHeardWhenTheirCardIsChosen) {
    stage.Touch(stage.Left(1));
    stage.Advance(0.1f);
    EXPECT_TRUE(audio.IsPlaying());
    stage.Touch(stage.Left(1)); // taken back
    EXPECT_FALSE(audio.IsPlaying());

    stage.Touch(stage.Left(1));
    stage.Touch(stage.Left(2));
    stage.Advance(0.1f);
    EXPECT_TRUE(audio.IsPlaying()); // the other one's
    stage.Touch(stage.Right(2));
    EXPECT_FALSE(audio.IsPlaying()); // the verdict is louder
}

TEST_F(MatchingSounds, PlayOnWhenTheirCardCameSecond) {
    // The word is touched first, so the card with the sound brings the verdict and its sound goes
    // on past it, unlike in the test above. It lasts between 0.7 and 1.4 s, and by then the
    // mistake of the first round is over as well.
    for (int id : {2, 1}) { // a mistake, then the pair
        stage.Touch(stage.Right(1));
        stage.Touch(stage.Left(id));
        stage.Advance(0.7f);
        EXPECT_TRUE(audio.IsPlaying());
        stage.Advance(0.7f);
        EXPECT_FALSE(audio.IsPlaying());
    }
    stage.Touch(stage.Left(1)); // among the found ones
    stage.Advance(0.1f);
    EXPECT_TRUE(audio.IsPlaying());
    stage.Touch(stage.Right(1)); // a word without a sound
    EXPECT_THAT(stage.Lines(),
                ElementsAre("Start", "Listened results #2", "Result Incorrect: 2_1", "Listened results #1",
                            "Result Correct: 1_1", "Listened results #1", "AttemptedInteraction"));
}

TEST_F(MatchingSounds, CanBePutOff) {
    stage.Pair(1, 2);
    stage.Tap(cannot);
    stage.Advance(0.8f);
    EXPECT_EQ(stage.Left(1).CurrentState(), State::AfterMatched); // the mistake's end changes nothing
    stage.Touch(stage.Left(3));
    EXPECT_FALSE(audio.IsPlaying());
    EXPECT_FALSE(stage.Sees(cannot));
    EXPECT_TRUE(stage.Get<UserPreferences>().ShouldSkipSpeakingAndListening(stage.device.clock.Utc() +
                                                                            std::chrono::minutes(59)));
    stage.Tap("Continuar");
    // Incorrect after a single mistake, which is forgiven when the pairs are all found. "Stop" is
    // recorded twice here, against once for an item finished by its pairs.
    EXPECT_EQ(stage.results.at(0)->resultCode, SessionItemResultCode::Incorrect);
    EXPECT_THAT(EventLines(stage.results[0]),
                ElementsAre("Start", "Listened results #1", "Result Incorrect: 1_2", "Stop", "Stop"));
}

TEST_F(MatchingSounds, CannotBePutOffOnceAllIsFound) {
    for (int id : {1, 2, 3})
        stage.Pair(id, id);
    // The button can still be tapped here, but it changes neither the result nor the number of
    // "Stop" lines.
    stage.Tap(cannot);
    stage.Advance(1);
    stage.Tap("Continuar");
    EXPECT_EQ(stage.results.at(0)->resultCode, SessionItemResultCode::Correct);
    EXPECT_EQ(std::ranges::count(EventLines(stage.results[0]), "Stop"), 1);
}

TEST(Matching, OnlySoundsCanBePutOff) {
    MatchingStage stage;
    stage.ShowWords();
    EXPECT_FALSE(stage.Sees(cannot));
    stage.data.hideCannotButtons = true;
    stage.Show(stage.Item(Kind::Audio, Kind::Text, {1, 2}));
    EXPECT_FALSE(stage.Sees(cannot));
}

// ---- The next item, the level test, unfit items

TEST(Matching, AnItemLeftInTheMiddleLeavesNothing) {
    MatchingStage stage;
    decltype(WhatIsAlive()) afterThird{};
    for (int round = 0; round < 20; ++round) {
        stage.Show(stage.Item(Kind::Audio, Kind::Image, {1, 2, 3}));
        EXPECT_EQ(stage.Cards().size(), 6);
        EXPECT_EQ(stage.Place(stage.Right(3)), "194 324.5, 141×75");
        stage.Pair(1, 1);
        stage.Advance(0.3f);
        stage.Pair(2, 3);
        stage.Touch(stage.Left(3));
        stage.Screen().SkipIncorrect();
        // Taken after the third round, so what the first rounds build and keep isn't held against
        // the exercise; the count after the twentieth has to be the same.
        if (round == 2) afterThird = WhatIsAlive();
    }
    EXPECT_EQ(WhatIsAlive(), afterThird);
    stage.ShowWords({1, 2});
    stage.Touch(stage.Right(1)); // nothing is chosen any more
    stage.Advance(2);
    EXPECT_THAT(stage.Lines(), ElementsAre("Start"));
    // Covers the twenty rounds too: pairs cut off soon after they were found must not snap later.
    EXPECT_EQ(stage.Snaps(), 0);
    EXPECT_FALSE(stage.Sees("Continuar"));
}

TEST(Matching, TheLevelTestWaitsLongerBeforeItsHint) {
    const char* hint = "Puedes saltar este ejercicio";
    MatchingStage stage;
    stage.Get<ExerciseState>().studyType = StudyType::StartingLevelTest;
    stage.data.useSltV4Variant = true;
    stage.ShowWords();
    stage.Advance(15);
    stage.Touch(stage.Left(1));
    stage.Advance(20);
    EXPECT_FALSE(stage.Sees(hint));
    stage.Advance(1.5f);
    EXPECT_TRUE(stage.Sees(hint));
}

TEST(Matching, AMissingPictureIsReportedOnce) {
    MatchingStage stage;
    stage.device.http.Next("lesson-train", {.status = 404});
    stage.Show(stage.Item(Kind::Text, Kind::Image, {1}));
    stage.Advance(4);
    EXPECT_EQ(stage.analytics->Count("tavro_img_loading_fail_matching_mode"), 1);
    stage.Pair(1, 1);
    EXPECT_THAT(stage.Lines(), Contains("Result Correct: 1_1"));
}

TEST(Matching, ItemsThatNobodyCanFinishAreRefused) {
    // Builds a fresh item for each call, so the changes don't add up, and hands back the mode's
    // verdict: null for an item that can be played, non-null otherwise.
    auto fault = [](auto change) {
        auto item = MatchingStage::Item(Kind::Text, Kind::Text, {1, 2});
        change(*item.matching);
        return MatchingStage::mode.faultIn(GetCurrentSessionItem(item));
    };
    EXPECT_EQ(fault([](auto&) {}), nullptr);
    EXPECT_TRUE(fault([](auto& item) { item.options = {}; }));
    EXPECT_TRUE(fault([](auto& item) { item.options[0]->left = nullptr; }));
    // The ids are 1 and 2, so a 3 on the left has no partner on the right.
    EXPECT_TRUE(fault([](auto& item) { item.options[0]->left->matchId = 3; }));
    EXPECT_TRUE(fault([](auto& item) { item.options[0]->left->type = Kind::Image; }));
    EXPECT_TRUE(fault([](auto& item) { item.options[1]->right->type = Kind::Audio; }));
    EXPECT_TRUE(fault([](auto& item) { item.options[1]->right->type = {}; }));
}
