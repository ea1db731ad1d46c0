#pragma once

#include "core/preferences/TutorialTracker.h"
#include "exercises/GapLine.h"
#include "ui/UIExtensions.h"

#include "Items.h"

namespace Tavro::UI {

inline Model::Ref<Model::SessionItemSentenceEasyOption> Word(const char* text, Model::List<int> gaps = {}) {
    return Make(Model::SessionItemSentenceEasyOption{.indices = std::move(gaps), .text = text});
}

/// The right option begins with "+" and fills the gap.
inline Model::Ref<Model::SessionItemSentenceMediumOptionStep> Step(std::vector<const char*> texts) {
    auto step = Make(Model::SessionItemSentenceMediumOptionStep{});
    for (auto& option : Options(std::move(texts))) {
        step->options.Add(
            Make(Model::SessionItemSentenceMediumOption{.correct = option->correct, .text = option->text}));
        if (option->correct) step->reveal = option->text;
    }
    return step;
}

/// With two fingers, in this order.
inline void TapBoth(TestStage& stage, const char* first, const char* second) {
    std::vector<Vec2> places;
    for (auto what : {first, second})
        for (auto& thing : stage.Things())
            if (thing.text == what) places.push_back(thing.box.Centre());
    for (int finger : {0, 1})
        stage.stage.input.Down(finger, places.at(size_t(finger)));
    stage.Advance();
    for (int finger : {0, 1})
        stage.stage.input.Up(finger, places.at(size_t(finger)));
    stage.Advance();
}

/// A sentence as a learner sees it: "Yes, +please. We * a _." Right words have a plus, wrong ones a minus and
/// those of a line that is heard a tilde. Gaps: `*` blinks, `!` is marked, `_` is open.
inline std::string Seen(const GapLine& line) {
    std::string text = line.FullAnswerText().Text();
    auto replace = [&](const std::string& markup, const char* sign) {
        for (size_t at = text.find(markup); at != text.npos; at = text.find(markup, at))
            text.replace(at, markup.size(), sign);
    };
    auto gap = [](Colour colour) { return "<sprite index=0 color=#" + HexOf(colour) + ">"; };
    auto word = [](Colour colour) { return "<color=#" + HexOf(colour) + ">"; };
    replace("<sprite index=0 tint=1>", "*");
    replace(gap(Colours::blue), "!");
    replace(gap(Colours::dot), "_");
    replace(word(Colours::leaf), "+");
    replace(word(Colours::brick), "-");
    replace(word(Colours::blue), "~");
    replace(word(Colours::ink), "");
    replace("</color>", "");
    return text;
}

/// A mode in which words are put into a sentence.
struct SentenceStage : ExerciseStage {
    SentenceStage(const ExerciseMode& mode, TutorialType hints, bool firstTime) : ExerciseStage(mode) {
        if (!firstTime) Get<TutorialTracker>().ShouldShowTutorialMarkAsShown(hints);
    }
    void TapAll(std::vector<const char*> things) {
        for (auto thing : things) {
            Tap(thing);
            Advance(0.7f);
        }
    }
    std::string Seen() { return UI::Seen(*Root().GetInChildren<GapLine>().front()); }
};

} // namespace Tavro::UI
