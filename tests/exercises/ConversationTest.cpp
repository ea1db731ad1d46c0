#include "exercises/dialogue/ScreenExerciseConversation.h"

#include "Dialogues.h"
#include "engine/draw/Group.h"
#include "engine/draw/Picture.h"
#include "engine/layout/ScrollArea.h"

#include <gmock/gmock.h>

using namespace Tavro;
using namespace Tavro::UI;
using namespace Tavro::Model;
using testing::ElementsAre;
using testing::IsEmpty;

namespace {

struct ConversationStage : SentenceStage {
    inline static const ExerciseMode mode = ConversationMode();
    explicit ConversationStage(bool firstTime = false)
        : SentenceStage(mode, TutorialType::ConversationFirstTimeTutorial, firstTime) {
        if (!firstTime)
            Get<TutorialTracker>().ShouldShowTutorialMarkAsShown(
                TutorialType::ConversationBubbleAudioTutorial);
    }
    void Show(SessionItemConversation item) { ExerciseStage::Show({.conversation = Make(std::move(item))}); }
    /// Until the learner can choose this word.
    void Await(const char* word) {
        EXPECT_TRUE(AdvanceUntil([&] { return CanTouch(word); }, 30)) << word << "\n" << Describe();
    }
    void Answer(const std::vector<const char*>& words) {
        // Only the first word is waited for, since its line may still be on the way; the others
        // are tapped right after it. The list must not be empty.
        Await(words.front());
        TapAll(words);
    }
    std::vector<ConversationBubble*> Bubbles() { return Root().GetInChildren<ConversationBubble>(); }
    // In the strings compared with this, * is the gap to be filled next, _ a later one, and + or -
    // stands before words shown as right or wrong. An index without a bubble throws.
    std::string Line(size_t index) { return UI::Seen(Bubbles().at(index)->AnswerRevealer()); }
    /// The lines as they are heard.
    std::vector<int> HeardFor(float seconds) {
        std::vector<int> heard;
        // Looks at all bubbles every 0.05 s and notes a line only when it differs from the last
        // one noted. A line that sounds for 2 s is thus one entry, not forty, and the same line
        // heard twice in a row is one entry too. The call also moves the stage on by that time.
        for (float at = 0; at < seconds; at += 0.05f) {
            Advance(0.05f);
            auto bubbles = Bubbles();
            for (int i = 0; i < int(bubbles.size()); ++i) {
                bool sounds = bubbles[size_t(i)]->GetData().audio->IsAudioPlaying().Get();
                if (sounds && (heard.empty() || heard.back() != i)) heard.push_back(i);
            }
        }
        return heard;
    }
};

} // namespace

TEST(Conversation, GoesOnWithEachRightLine) {
    ConversationStage stage;
    stage.Show(TableForTwo());
    EXPECT_THAT(stage.Bubbles(), IsEmpty());
    EXPECT_THAT(stage.HeardFor(2.5f), ElementsAre(0));
    EXPECT_EQ(stage.Line(1), "Yes, *. We _ a reservation.");
    stage.Answer({"please", "have"});
    EXPECT_EQ(stage.Line(1), "+Yes, please. We have a reservation.");
    stage.Answer({"of", "Ramos"});
    stage.Await("Continuar");
    stage.Tap("Continuar");

    ASSERT_EQ(stage.results.size(), 1);
    EXPECT_EQ(stage.results[0]->resultCode, SessionItemResultCode::Correct);
    EXPECT_THAT(EventLines(stage.results[0]), ElementsAre("Start", "Result Correct: please | have #1",
                                                          "Result Correct: of | Ramos #3", "Stop"));
    EXPECT_GT(stage.results[0]->events[2].As<ItemEventResult>()->startTime, 0);
    // Two learner lines, so finishing each is worth half.
    EXPECT_THAT(stage.progress, ElementsAre("Correct 0.50", "Correct 1.00"));
}

TEST(Conversation, OnlyTheWrongWordsOfALineComeBack) {
    ConversationStage stage;
    stage.Show(
        {.steps = {LearnerSays("{One} {two} {three}", "Uno, dos, tres", {"one", "two", "three", "four"})}});
    // Undo takes back the last word: one, two becomes one; one, four becomes one again; then four
    // and three fill the last two gaps. The line is judged as one, four, three, and the two Undos
    // are recorded.
    stage.Answer({"one", "two", "Undo", "four", "Undo", "four", "three"});
    EXPECT_EQ(stage.Line(0), "+one -four +three");
    EXPECT_FALSE(stage.Sees("ListenButton") || stage.Sees("Undo"));
    EXPECT_THAT(stage.progress, IsEmpty());

    // The retry keeps the right words in place and opens only the middle gap. Words already used
    // rightly are no longer offered, while the wrong four can be chosen again.
    stage.TapAll({"Intentar de nuevo"});
    EXPECT_EQ(stage.Line(0), "one * three") << "the open gap blinks, alone";
    EXPECT_TRUE(stage.CanTouch("two") && stage.CanTouch("four"));
    EXPECT_FALSE(stage.Sees("one") || stage.Sees("three"));
    stage.Answer({"two"});
    stage.Await("Continuar");
    stage.Tap("Continuar");

    // One wrong attempt before the right one makes the item NearCorrect, at half the score. The
    // wrong attempt itself reported no progress.
    EXPECT_EQ(stage.results.at(0)->resultCode, SessionItemResultCode::NearCorrect);
    EXPECT_EQ(stage.Screen().CalculateScore(), 0.5f);
    EXPECT_THAT(EventLines(stage.results[0]),
                ElementsAre("Start", "Undo", "Undo", "Result Incorrect: one | four | three",
                            "Result Correct: one | two | three", "Stop"));
    EXPECT_THAT(stage.progress, ElementsAre("NearCorrect 1.00"));
}

TEST(Conversation, ATouchedLineEndsTheReplay) {
    ConversationStage stage;
    stage.Show(TableForTwo());
    stage.Answer({"please", "have"});
    stage.Answer({"of", "Ramos"});
    stage.Await("Replay");
    stage.Tap("Replay");
    EXPECT_THAT(stage.HeardFor(2), ElementsAre(0, 1));
    stage.Tap("¡Buenas noches! ¿Mesa para dos?");
    EXPECT_THAT(stage.HeardFor(5), ElementsAre(0));

    stage.Tap("Replay");
    EXPECT_THAT(stage.HeardFor(8), ElementsAre(0, 1, 2, 3));
    EXPECT_TRUE(stage.CanTouch("Replay"));
    stage.Tap("Replay");
    stage.Advance(1.2f); // between two lines
    stage.Tap("Continuar");
    EXPECT_THAT(stage.HeardFor(3), IsEmpty());
    // Each tap on Replay gives one Listened All, even when the replay is cut short. The tapped
    // line has index 0 but is recorded as #4, which equals the number of steps already done.
    EXPECT_THAT(EventLines(stage.results.at(0)),
                ElementsAre("Start", "Result Correct: please | have #1", "Result Correct: of | Ramos #3",
                            "Listened All", "Listened #4", "Listened All", "Listened All", "Stop"));
}

TEST(Conversation, LinesThatNobodyCanAnswerAreSaid) {
    // Five ways to leave a line without a possible answer: no options, two gaps with one option,
    // an option that fits no gap, a text without gaps, and no options with no sound either. The
    // conversation must pass each by itself and show its whole text, without the + of a right
    // answer.
    auto noWords = LearnerSays("I {am} here.", "Aquí estoy.", {});
    auto tooFew = LearnerSays("{I} {am} here.", "Aquí estoy.", {"I"});
    auto noneFits = LearnerSays("I {am} here.", "Aquí estoy.", {"am"});
    noneFits->options[0]->indices = {};
    auto withoutGaps = LearnerSays("I am here.", "Aquí estoy.", {"am"});
    auto silent = LearnerSays("I {am} here.", "Aquí estoy.", {});
    silent->answerAudio = nullptr;

    ConversationStage stage;
    stage.Show({.steps = {noWords, tooFew, noneFits, withoutGaps, silent}});
    stage.Await("Continuar");
    for (size_t i = 0; i < 5; ++i)
        EXPECT_EQ(stage.Line(i), "I am here.");
}

TEST(Conversation, LongLinesAreHeardToTheirEnd) {
    ConversationStage stage;
    stage.Serve("https://content/long.mp3", ToneFile(8));
    auto item = TableForTwo();
    item.steps = {item.steps[0], item.steps[2]};
    item.steps[0]->answerAudio = Sound("long");
    stage.Show(item);
    EXPECT_THAT(stage.HeardFor(8), ElementsAre(0));
    EXPECT_THAT(stage.HeardFor(1.5f), ElementsAre(0, 1));
}

TEST(Conversation, TheNewestOfManyLinesIsAlwaysToBeSeen) {
    SessionItemConversation item;
    for (int i = 0; i < 11; ++i)
        item.steps.Add(PartnerSays(("Line " + std::to_string(i)).c_str(), "Una línea"));
    item.steps.Add(LearnerSays(
        "And {one} more {of} {them} is to {come}, {unfortunately}.", "Y una más.",
        {"one", "of", "them", "come", "unfortunately", "a very long option", "another long one"}));
    ConversationStage stage;
    stage.Show(item);
    // Measures the bubble in the coordinates of its scroll area, where y is the lower edge and Top
    // the upper one; half a unit is allowed for rounding.
    auto isWhole = [&](size_t line) {
        Node& bubble = stage.Bubbles().at(line)->node;
        auto& view = bubble.GetInParents<ScrollArea>()->node.rect;
        Rect window = view.Box(), box = bubble.rect.BoundsIn(view);
        return box.y >= window.y - 0.5f && box.Top() <= window.Top() + 0.5f;
    };
    for (size_t i = 1; i < 11; ++i) {
        ASSERT_TRUE(stage.AdvanceUntil([&] { return stage.Bubbles().size() > i; }));
        stage.Advance(0.6f);
        EXPECT_TRUE(isWhole(i - 1)) << i;
    }
    stage.Await("one");
    EXPECT_TRUE(isWhole(11));
    float bottom = stage.Bubbles()[11]->node.rect.ToCanvas(Vec2{0, stage.Bubbles()[11]->node.rect.Box().y}).y;
    for (auto& thing : stage.Things()) {
        bool isBelow = thing.Name() == "OptionButton" || thing.Name() == "ListenButton";
        EXPECT_TRUE(!isBelow || thing.box.Top() < bottom) << thing.Name();
    }
    // Words go into the gaps in the order of the taps, whatever they are, so unfortunately lands
    // where one belongs. The line ends up wrong, but it has to stay whole in view as it grows and
    // is judged.
    for (auto* word : {"unfortunately", "one", "of", "them", "come"}) {
        stage.Tap(word);
        stage.Advance(0.5f);
        EXPECT_TRUE(isWhole(11)) << "the line grows with " << word;
    }
    EXPECT_FALSE(isWhole(0));
    stage.DragFrom({0, 150}, {0, -800}, 0.1f);
    stage.Advance(2);
    EXPECT_TRUE(isWhole(0));
}

TEST(Conversation, TwoFingersPlaceOneLastWord) {
    ConversationStage stage;
    stage.Show(TableForTwo());
    stage.Answer({"please"});
    TapBoth(stage, "have", "has");
    // One gap is left for two touches: have fills it and completes the line, and has must not be
    // placed or change the verdict.
    stage.Advance(0.3f);
    EXPECT_EQ(stage.Line(1), "+Yes, please. We have a reservation.");
}

TEST(Conversation, NothingOfAnItemIsLeftForTheNext) {
    ConversationStage stage;
    stage.Show(TableForTwo());
    stage.Answer({"please", "has"});
    stage.Screen().SkipIncorrect();
    stage.Show(TableForTwo());
    stage.Answer({"please", "ListenButton"});
    stage.Tap("have"); // the line is said again when all is quiet
    stage.Screen().SkipIncorrect();
    EXPECT_THAT(stage.HeardFor(3), ElementsAre(1));
    stage.Show(TableForTwo()); // and left while the partner speaks
    stage.Advance(1);
    stage.Screen().SkipIncorrect();

    stage.Show({.steps = {LearnerSays("I {am} here.", "Aquí estoy.", {"am"})}});
    EXPECT_THAT(stage.Bubbles(), IsEmpty());
    stage.Await("am");
    EXPECT_EQ(stage.Bubbles().size(), 1);
    EXPECT_EQ(stage.Line(0), "I * here.");
    for (auto gone : {"please", "Undo", "Hint", "Replay", "Continuar", "Intentar de nuevo"})
        EXPECT_FALSE(stage.Sees(gone)) << gone;
    stage.Answer({"am"});
    stage.Await("Continuar");
    stage.Tap("Continuar");
    EXPECT_EQ(stage.results.size(), 4);
    EXPECT_EQ(stage.results[3]->resultCode, SessionItemResultCode::Correct);
}

TEST(Conversation, HelpsTheFirstTime) {
    ConversationStage stage(true);
    stage.Show(TableForTwo());
    stage.Await("please");
    stage.Tap("ListenButton");
    stage.Advance(0.8f);
    EXPECT_TRUE(stage.Sees("También puedes tocar las líneas para escucharlas."));
    stage.Answer({"thanks", "has", "Intentar de nuevo"});
    // Six quiet seconds would bring the hint for a learner who has not chosen anything, as the
    // loop below shows. After a first attempt it has to stay away.
    stage.Advance(6);
    EXPECT_FALSE(stage.Sees("Prueba con esta"));
    stage.Screen().SkipCorrect();
    EXPECT_THAT(EventLines(stage.results[0]),
                ElementsAre("Start", "Listened #1", "Tooltip", "Result Incorrect: thanks | has #1"));

    // Listening does not count as choosing a word, so the hint comes in both rounds and leaves
    // with the first word. Each round has a stage of its own, so nothing shown in one is
    // remembered in the next.
    for (bool listens : {false, true}) {
        ConversationStage slow(true);
        slow.Show(TableForTwo());
        slow.Await("please");
        if (listens) slow.Tap("ListenButton");
        slow.Advance(6);
        EXPECT_TRUE(slow.Sees("Prueba con esta")) << listens;
        slow.TapAll({"please"});
        EXPECT_FALSE(slow.Sees("Prueba con esta")) << listens;
    }
}

TEST(Conversation, TheTipCanBeReadMeanwhile) {
    ConversationStage stage;
    stage.Show(TableForTwo());
    stage.Await("please");
    for (int round = 0; round < 2; ++round) {
        stage.TapAll({"Hint", "Entendido"});
        EXPECT_FALSE(stage.Sees("Entendido"));
    }
    stage.Answer({"please"});
}

TEST(Conversation, RefusesWhatCannotBeShown) {
    // The mode answers with a pointer to the fault, or null if the item can be shown. Refused are
    // an item without steps, a null step, a step without text and a null among the options.
    auto faultIn = [](SessionItemConversation item) {
        return ConversationStage::mode.faultIn(
                   GetCurrentSessionItem({.conversation = Make(std::move(item))})) != nullptr;
    };
    EXPECT_FALSE(faultIn(TableForTwo()));
    EXPECT_TRUE(faultIn({}));
    EXPECT_TRUE(faultIn({.steps = {nullptr}}));
    EXPECT_TRUE(faultIn({.steps = {PartnerSays("", "Sin texto")}}));
    EXPECT_TRUE(faultIn({.steps = {Make(SessionItemConversationStep{})}}));
    auto item = TableForTwo();
    item.steps[1]->options.Add(nullptr);
    EXPECT_TRUE(faultIn(item));
}

// ---- The view

struct DialogueTest : testing::Test {
    static constexpr float frame = TestStage::frameSeconds;
    MediaStage stage;
    DialogueView& dialogue = Build(stage.Root()).At(0, 102, 375, 458, Hold::TopCentre).Add<DialogueView>();

    Node& Add(bool isUser) { return dialogue.AddLine({.correctText = "Hello!", .isUser = isUser}).node; }
    static float Alpha(Node& node) { return node.Get<Engine::Group>()->Alpha(); }
};

TEST_F(DialogueTest, ALineSwingsIntoItsPlaceWithoutAJump) {
    for (bool isUser : {false, true}) {
        Node& line = Add(isUser);
        Routine swing = dialogue.SwingIn(line, isUser);
        std::vector<Vec2> way;
        while (swing.Running()) {
            stage.Advance();
            way.push_back(line.rect.CanvasCentre());
        }
        EXPECT_GT(std::abs(way.front().x - way.back().x), 150);
        // The last five steps must each be shorter than 3 units sideways, so the line slows down
        // instead of jumping to its end. This reads way from six entries before its end, so a
        // swing must take at least six frames.
        for (size_t i = way.size() - 5; i < way.size(); ++i)
            EXPECT_NEAR(way[i].x, way[i - 1].x, 3);
        EXPECT_EQ(Alpha(line), 1);
        Vec2 place = line.rect.CanvasCentre();
        Add(isUser).SetActive(true); // lays all out anew
        stage.Advance();
        // An exact match is meant: the swing has to stop just where the layout puts the line, or
        // it would jump as soon as another line is added.
        EXPECT_EQ(line.rect.CanvasCentre(), place);
        dialogue.Begin(nullptr);
    }
}

TEST_F(DialogueTest, TheLoudspeakerOfALineMovesWhileItIsHeard) {
    auto& controller = stage.Get<SessionItemAudioController>();
    auto& line = dialogue.AddLine(
        {.correctText = "Hello!", .audio = controller.HandleFromClip(DecodeClip(ToneFile(2)))});
    // Say needs a ScreenRun that has begun. This small component only holds one, so that it lives
    // in the stage's tree for as long as the line is spoken.
    struct Item : Component {
        ScreenRun run;
    };
    ScreenRun& run = stage.Root().Add<Item>().run;
    run.Begin();
    Routine said = dialogue.Say(run, 0);
    std::set<ImageRef> shown;
    while (said.Running()) {
        stage.Advance();
        if (!line.Active()) continue;
        auto& icon = *line.node.GetInChildren<AudioStateIcon>()[0];
        auto& picture = *icon.node.GetInChildren<Picture>()[0];
        if (picture.Alpha() > 0) shown.insert(picture.Shown());
    }
    // A still icon would leave a single picture in the set; four different ones show that it was
    // moving.
    EXPECT_EQ(shown.size(), 4u);
}

TEST_F(DialogueTest, ThePartnersPictureLiesOverNoWords) {
    dialogue.Begin(Drawing("person-emma"));
    for (int i = 0; i < 10; ++i)
        dialogue
            .AddLine({.translatedText = "Una línea bastante larga para dos",
                      .correctText = "A line that is long enough to be two lines",
                      .isUser = i % 2 > 0})
            .node.SetActive(true);
    stage.Advance();
    auto& picture = dialogue.node.GetInChildren<ImageContainerFetched>().at(0)->node;
    Rect partner = picture.rect.BoundsIn(stage.Root().rect);
    auto& scroll = *dialogue.node.GetInChildren<ScrollArea>().at(0);
    // Scrolls from one end to the other in steps of 0.02, about fifty places, because a text could
    // slide under the partner's picture at just one of them.
    for (float at = 1; at >= 0; at -= 0.02f) {
        scroll.SetVertical(at);
        stage.Advance();
        for (auto& thing : stage.Things())
            EXPECT_TRUE(thing.text.empty() || thing.box.Intersect(partner).Empty()) << at << thing.text;
    }
}

TEST_F(DialogueTest, OnlyOneLineSwingsAtATime) {
    Node& first = Add(false);
    dialogue.SwingIn(first, false);
    stage.Advance(0.1f);
    dialogue.SwingIn(Add(true), true);
    // No time has passed since the second swing began, so starting it must itself have put the
    // first line upright and fully visible.
    EXPECT_EQ(first.rect.Rotation(), 0);
    EXPECT_EQ(Alpha(first), 1);
    stage.Advance(0.1f);
    // Clears the dialogue in the middle of the second swing. The second that follows has no check
    // of its own; it lets a swing that was not stopped run into the line that is gone.
    dialogue.Begin(nullptr);
    stage.Advance(1);
}
