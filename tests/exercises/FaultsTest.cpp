/*
 * Checks that a text of nothing but blanks, line breaks, no-break or zero-width spaces counts as
 * missing in answers, options and gaps.
 */
#include "exercises/Faults.h"

#include "Items.h"
#include "exercises/typing/ScreenExerciseEasyTyping.h"
#include "model/content/TypingItems.h"

#include <gtest/gtest.h>

using namespace Tavro::UI;
using namespace Tavro::Model;

TEST(Faults, WhatIsBlankIsMissing) {
    auto inGap = [](const char* text) {
        // The placeholder has exactly one gap for the one option, so only the option's text
        // decides.
        return EasyTypingMode().faultIn(
            {ExerciseModeType::EasyTyping,
             Make(SessionItemEasyTyping{.options = {Make(SessionItemEasyTypingOption{.text = text})},
                                        .placeholder = "{a}"})});
    };
    for (auto* blank : {"", " ", "\n\u00a0", "\u200b"}) {
        EXPECT_TRUE(Faults::InAnswer(Answer(blank, "hola")));
        EXPECT_TRUE(Faults::InOptions(Options({"+hello", blank})));
        EXPECT_TRUE(inGap(blank));
    }
    // A missing translation is no fault.
    EXPECT_FALSE(Faults::InAnswer(Answer("hello", "")));
    EXPECT_FALSE(Faults::InOptions(Options({"+hello", "?"})));
    EXPECT_FALSE(inGap("a"));
}
