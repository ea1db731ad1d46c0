/*
 * Tests the ground that exercise modes stand on: the run that ends an item's pending work, hints,
 * scores, sound, option buttons, the tip sheet and sliding sub-views. Probe is a screen that makes
 * helpers of ScreenExerciseBase public and logs in heard what its routines do; ProbeStage shows
 * it, and SoundStage adds preloaded audio. Many tests start something, advance the stage's clock
 * by a fixed amount and compare what has happened by then, so those amounts and the routines' own
 * delays belong together.
 */
#include "engine/draw/Group.h"
#include "engine/text/Label.h"
#include "lesson/ListenButton.h"
#include "lesson/OptionButtons.h"
#include "lesson/ScreenSubViewBase.h"
#include "lesson/TipSheet.h"
#include "lesson/testing/ExerciseStage.h"
#include "model/content/ChoiceItems.h"
#include "model/record/Record.h"
#include "session/state/ExerciseState.h"
#include "ui/controls/ButtonText.h"

#include <gmock/gmock.h>

using namespace Tavro;
using namespace Tavro::UI;
using namespace Tavro::Model;
using testing::ElementsAre;

/// Lets a test do what a mode does.
class Probe : public ScreenExercise<SessionItemEasy> {
public:
    using ScreenExerciseBase::Finish;
    using ScreenExerciseBase::HideTooltips;
    using ScreenExerciseBase::HintLater;
    using ScreenExerciseBase::ResetTooltips;
    using ScreenExerciseBase::run;
    std::vector<std::string> heard;

    Routine Count() {
        for (int i = 0;; ++i) {
            heard.push_back("count " + std::to_string(i));
            co_await Seconds(0.1f);
        }
    }
    Routine Hint(const char* text) {
        co_await Seconds(1);
        heard.push_back(text);
    }
    // Count never returns by itself, so "went on" would be heard only if the end of the run
    // resumed the routine that waits for it.
    Routine CountThenEnd() {
        co_await NextFrame();
        co_await run.Keep(Count());
        heard.push_back("went on");
    }

private:
    // Clears the log for each question, so whatever is in it afterwards came later than the change
    // of item.
    void OnQuestion() override { heard.clear(); }
};

struct ProbeStage : ExerciseStage {
    // Static because the base class is constructed with it, before a member of ProbeStage itself
    // would exist.
    inline static const ExerciseMode mode{.type = Model::ExerciseModeType::Easy,
                                          .makeScreen = MakeScreen<Probe>};
    ProbeStage() : ExerciseStage(mode) {}
    Probe& Next() { return static_cast<Probe&>(Show({.easy = Make(SessionItemEasy{.id = "a"})})); }
};

TEST(ScreenRun, NothingOfAnItemReachesTheNext) {
    ProbeStage stage;
    Probe& screen = stage.Next();
    // Guard ties the callback to the present item: called at 0.15 s it goes through, called after
    // the next item is shown it does nothing.
    auto late =
        screen.run.Guard([&](int answer) { screen.heard.push_back("answer " + std::to_string(answer)); });
    screen.run.After(0.5f, [&] { screen.heard.push_back("delayed"); });
    screen.run.Keep(screen.Count());
    stage.Advance(0.15f);
    late(1);
    EXPECT_THAT(screen.heard, ElementsAre("count 0", "count 1", "answer 1"));

    // The delayed call was due at 0.5 s and Count would go on for ever; finishing at 0.15 s must
    // drop both. The second Finish must not hand in a second result.
    screen.Finish();
    screen.Finish();
    stage.Next();
    late(2);
    stage.Advance(1);
    EXPECT_THAT(screen.heard, ElementsAre());
    EXPECT_EQ(stage.results.size(), 1);
}

TEST(ScreenRun, WhatWaitsForAnotherRoutineEndsWithIt) {
    ProbeStage stage;
    Probe& screen = stage.Next();
    screen.run.Keep(screen.CountThenEnd());
    stage.Advance(0.05f);
    screen.Finish();
    EXPECT_THAT(screen.heard, ElementsAre("count 0"));
}

TEST(ExerciseBase, AHintComesOnlyWhileItIsWanted) {
    ProbeStage stage;
    Probe& screen = stage.Next();
    // A later hint replaces the waiting one, HideTooltips drops it and so does Finish. Each hint
    // takes 1 s, so 1.5 s is enough for it to be heard if it were still waiting.
    screen.HintLater(screen.Hint("first"));
    screen.HintLater(screen.Hint("second"));
    stage.Advance(1.5f);
    EXPECT_THAT(screen.heard, ElementsAre("second"));

    screen.HintLater(screen.Hint("known"));
    screen.HideTooltips();
    stage.Advance(1.5f);
    screen.HintLater(screen.Hint("late"));
    screen.Finish();
    stage.Advance(1.5f);
    EXPECT_THAT(screen.heard, ElementsAre("second"));
}

TEST(ExerciseBase, OnlyTheLevelTestHintsAtTheSkipButton) {
    const char* hint = "Puedes saltar este ejercicio";
    ProbeStage stage;
    stage.Next();
    stage.Advance(20);
    EXPECT_FALSE(stage.Sees(hint));

    stage.Get<ExerciseState>().studyType = StudyType::StartingLevelTest;
    Probe& screen = stage.Next();
    stage.Advance(10);
    // Starts the wait over. The hint then comes between 14 and 14.5 s later; counted from the
    // question, it would already be seen at the check after 24 s.
    screen.ResetTooltips();
    screen.SafeArea().node.rect.SetY(250); // by a keyboard; the top bar stays
    stage.Advance(14);
    EXPECT_FALSE(stage.Sees(hint));
    stage.Advance(0.5f);
    EXPECT_TRUE(stage.Sees(hint)) << stage.Describe();
    EXPECT_THAT(EventLines(screen.Results()), ElementsAre("Start", "Tooltip"));
}

TEST(ExerciseBase, TheScoreFollowsTheCode) {
    ProbeStage stage;
    Probe& screen = stage.Next();
    for (auto [code, score] : {std::pair(SessionItemResultCode::Correct, 1.f),
                               {SessionItemResultCode::NearCorrect, 0.5f},
                               {SessionItemResultCode::Incorrect, 0.f}}) {
        screen.Results()->resultCode = code;
        EXPECT_EQ(screen.CalculateScore(), score);
    }
    screen.Results()->resultCode = {};
    EXPECT_EQ(screen.CalculateScore(), 0);
}

// ---- Sound

struct SoundStage : ProbeStage {
    std::shared_ptr<AudioHandle> Sound(const char* address) {
        return Get<SessionItemAudioController>().Preload(Make(Audio{.url = address}));
    }
};

struct Listener : Component {
    bool over = false;
    Routine Play(std::shared_ptr<AudioHandle> audio) {
        over = false;
        co_await PlayAndWait(*this, audio);
        over = true;
    }
};

TEST(PlayAndWait, EndsWithTheSoundOrItsFailure) {
    SoundStage stage;
    // A tone of one second: still playing after 0.8 s, over by 1.4 s.
    stage.Serve("https://content/tone.mp3", ToneFile(1));
    auto& listener = stage.Root().Add<Listener>();
    listener.Play(stage.Sound("https://content/tone.mp3"));
    stage.Advance(0.8f);
    EXPECT_FALSE(listener.over);
    stage.Advance(0.6f);
    EXPECT_TRUE(listener.over);

    // Nothing is served at this address, and the routine must still end, within 6 s, or whatever
    // awaits it would hang.
    listener.Play(stage.Sound("https://content/missing.mp3"));
    EXPECT_TRUE(stage.AdvanceUntil([&] { return listener.over; }, 6));

    // No Advance follows, so without audio the routine must run to its end within the call.
    listener.Play(stage.Get<SessionItemAudioController>().Preload(nullptr));
    EXPECT_TRUE(listener.over) << "without a sound";
}

TEST(ListenButton, IsOffWhileItsSoundPlays) {
    SoundStage stage;
    stage.Serve("https://content/tone.mp3", ToneFile(1));
    auto& button = Build(stage.Root()).Add<ListenButton>();
    int listened = 0;
    button.SetData({.audio = stage.Sound("https://content/tone.mp3"), .onListen = [&] { ++listened; }});
    stage.Advance(0.1f);
    stage.Tap("ListenButton");
    stage.Advance(0.3f);
    EXPECT_FALSE(button.Interactable());
    stage.Advance(1.2f);
    EXPECT_TRUE(button.Interactable());
    EXPECT_EQ(listened, 1);
}

// ---- Parts

TEST(OptionButtons, AreUsedAgain) {
    ProbeStage stage;
    auto& options = Build(stage.Root()).Add<OptionButtons>(OptionButtons::Rows::Halves);
    size_t chosen = 0;
    auto show = [&](std::vector<const char*> texts) {
        List<Ref<SessionItemOption>> list;
        // The size is read before the option is added, so the second one, at index 1, is the
        // correct one.
        for (auto* text : texts)
            list.Add(Make(SessionItemOption{.correct = list.size() == 1, .text = text}));
        options.SetData({list, [&](size_t index) { chosen = index; }});
        stage.Advance(0.1f);
    };
    show({"one", "two", "three", "four", "five"});
    // Five options in halves make a row of two and a row of three.
    EXPECT_EQ(options.At(1).node.Parent(), options.At(0).node.Parent());
    EXPECT_NE(options.At(2).node.Parent(), options.At(0).node.Parent());
    EXPECT_EQ(options.At(4).node.Parent(), options.At(2).node.Parent());
    // The chosen option and the correct one stay, the others go blank. The shorter list after it
    // must leave no trace of this: no old texts and no selected mark.
    options.ShowVerdict(0);
    options.BlankOthers(0);
    stage.Advance(0.5f);
    EXPECT_TRUE(stage.Sees("one") && stage.Sees("two"));
    EXPECT_FALSE(stage.Sees("three"));

    show({"red", "blue"});
    stage.Advance(0.5f);
    EXPECT_FALSE(stage.Sees("three") || stage.Sees("one"));
    EXPECT_FALSE(options.At(0).HasBeenSelected());
    stage.Tap("blue");
    EXPECT_EQ(chosen, 1);
}

TEST(OptionButtons, KeepWordsWholeAndLettersReadable) {
    ProbeStage stage;
    using Words = std::vector<const char*>;
    for (auto& words : {Words{"refrigerator", "the responsibilities", "Congratulations!", "cup", "oven",
                              "uncomfortable", "sink", "washing machine"},
                        Words{"congratulations", "thanks", "sorry", "hello", "goodbye"},
                        Words{"\"fast\" (quick)", "quite fast", "slow", "slower", "quicker"}}) {
        for (auto rows : {OptionButtons::Rows::Halves, OptionButtons::Rows::Threes}) {
            auto& options = Build(stage.Root()).Pin({0.5f, 0.5f}, {335, 200}).Add<OptionButtons>(rows);
            // Counts down on the same buttons, so letters made smaller for a long list must grow
            // back: with two left they are at full size again.
            for (size_t count = words.size(); count >= 2; --count) {
                List<Ref<SessionItemOption>> list;
                for (size_t i = 0; i < count; ++i)
                    list.Add(Make(SessionItemOption{.text = words[i]}));
                options.SetData({list, [](size_t) {}});
                stage.Advance();
                for (size_t i = 0; i < count; ++i) {
                    auto& layout = options.At(i).TextLabel().Layout();
                    // A line after the first may start only where the character before it is
                    // invisible, such as a space; a visible one there means a word was cut in two.
                    for (auto& line : layout.Lines().subspan(1))
                        EXPECT_FALSE(layout.Characters()[size_t(line.characters.first - 1)].visible)
                            << words[i] << " among " << count;
                    Engine::Rect box = options.At(i).node.rect.BoundsIn(options.node.rect);
                    Engine::Rect inside = box.Intersect(options.node.rect.Box());
                    EXPECT_FLOAT_EQ(inside.width, box.width) << words[i] << " among " << count;
                    EXPECT_FLOAT_EQ(inside.height, box.height) << words[i] << " among " << count;
                }
                EXPECT_GE(options.At(0).TextLabel().Style().size, Type::small.size) << words[0] << count;
            }
            EXPECT_EQ(options.At(0).TextLabel().Style().size, Type::button.size) << "two have room";
            options.node.Destroy();
        }
    }
}

TEST(OptionButtons, GetLowerBeforeTheirLettersGetSmaller) {
    ProbeStage stage;
    auto& options =
        Build(stage.Root()).Pin({0.5f, 0.5f}, {335, 268}).Add<OptionButtons>(OptionButtons::Rows::Single);
    List<Ref<SessionItemOption>> list;
    // One entry for each length of the list, from one to six: the row keeps its full height scale
    // up to four options, then may go down to 0.95 and 0.75. The button itself stays at least 54
    // high up to four options and at least Space::touch from five.
    for (float least : {1.f, 1.f, 1.f, 1.f, 0.95f, 0.75f}) {
        list.Add(Make(SessionItemOption{.text = "cup"}));
        options.SetData({list, [](size_t) {}});
        stage.Advance();
        Node& button = options.At(0).node;
        EXPECT_GE(button.Parent()->rect.Scale().y, least) << list.size();
        EXPECT_GE(button.rect.Height(), list.size() < 5 ? 54 : Space::touch) << list.size();
    }
}

TEST(TipSheet, ShowsTheTipOfTheItem) {
    ProbeStage stage;
    Container::Scope scope(stage.container);
    TipSheet sheet;
    int closed = 0;
    auto tip = [](const char* text) { return Make(Tip{.title = "t", .description = text, .force = true}); };
    sheet.SetTip(stage.Root(), tip("First"), [&] { ++closed; });
    sheet.SetTip(stage.Root(), tip("Second"), [&] { ++closed; });
    EXPECT_TRUE(sheet.HasTip() && sheet.IsForced());
    stage.Advance(0.1f);
    EXPECT_FALSE(stage.Sees("Second"));
    sheet.Show();
    stage.Advance(1);
    EXPECT_TRUE(stage.Sees("Second")) << stage.Describe();
    EXPECT_FALSE(stage.Sees("First"));

    // A null tip takes the old one away, so Show has nothing to show.
    sheet.SetTip(stage.Root(), nullptr, {});
    sheet.Show();
    stage.Advance(1);
    EXPECT_FALSE(sheet.HasTip());
    EXPECT_FALSE(stage.Sees("Second"));
}

TEST(SubView, SlidesInAndOut) {
    ProbeStage stage;
    auto& view = Build(stage.Root()).Add<ScreenSubViewBase>();
    EXPECT_FALSE(view.IsActive() || view.node.ActiveSelf());
    // The view starts one width of 375 to the right, is in the middle after 0.35 s and later
    // leaves to the left by the same distance. It stays active while it leaves and is turned off
    // at the end.
    view.MoveToView(false);
    EXPECT_EQ(view.node.rect.Position().x, 375);
    stage.Advance(0.35f);
    EXPECT_EQ(view.node.rect.Position().x, 0);
    view.MoveOutOfView(true);
    EXPECT_TRUE(view.IsActive());
    stage.Advance(0.35f);
    EXPECT_EQ(view.node.rect.Position().x, -375);
    EXPECT_FALSE(view.IsActive() || view.node.ActiveSelf());
}

TEST(SubView, IsShownAgainThoughItWasLeaving) {
    ProbeStage stage;
    auto& view = Build(stage.Root()).Add<ScreenSubViewBase>();
    view.MoveToView(false);
    stage.Advance(0.35f);
    view.MoveOutOfView(true);
    stage.Advance(0.1f);
    // Called 0.1 s into the slide, it must also cancel the rest of it; otherwise the view would
    // end at -375 and be turned off.
    view.SetPositionToMiddle();
    stage.Advance(0.35f);
    EXPECT_TRUE(view.IsActive());
    EXPECT_EQ(view.node.rect.Position().x, 0);
}
