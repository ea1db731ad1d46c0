/*
 * Checks how HoleText splits a text into plain parts and holes, found by braces or given as
 * ranges. Inner returns what a hole held, and Fill rebuilds the text by asking a function for each
 * hole's replacement by number, counted from the left.
 */
#include "core/text/HoleText.h"

#include <gmock/gmock.h>

namespace Tavro {
namespace {

TEST(HoleText, IsCutByPosition) {
    struct Case {
        const char* text;
        std::vector<std::string> holes;
        const char* filled; // each hole with its number
    };
    // A hole runs from its opening brace to the next closing one, so "{a{b} c}" holds "a{b" and
    // leaves " c}" plain. Empty braces stay as text and take no number.
    for (auto& [text, holes, filled] : {
             Case{"Yes, {please}. We {have} a table.", {"please", "have"}, "Yes, <0>. We <1> a table."},
             Case{"{1}{0} {1}", {"1", "0", "1"}, "<0><1> <2>"},
             Case{"¿{wash the dishes}?", {"wash the dishes"}, "¿<0>?"},
             Case{"{} {a}", {"a"}, "{} <0>"},
             Case{"{a{b} c}", {"a{b"}, "<0> c}"},
             Case{"a} b{c", {}, "a} b{c"},
             Case{"", {}, ""},
         }) {
        auto cut = HoleText::FromBraces(text);
        std::vector<std::string> found;
        for (size_t i = 0; i < cut.Count(); ++i)
            found.push_back(cut.Inner(i));
        EXPECT_EQ(found, holes) << text;
        EXPECT_EQ(cut.Fill([](size_t hole) { return "<" + std::to_string(hole) + ">"; }), filled);
    }
}

TEST(HoleText, HolesCanBeGivenByTheirCharacters) {
    // Ranges are start and length in characters, not bytes: the tomato is character 4 and "rojo"
    // starts at 6. The empty range at 6 is a hole too, so 1 and 2 end up side by side.
    auto cut = HoleText::FromRanges("¿Un 🍅 rojo?", {{4, 1}, {6, 0}, {6, 4}});
    EXPECT_EQ(cut.Inner(0), "🍅");
    EXPECT_EQ(cut.Inner(2), "rojo");
    EXPECT_EQ(cut.Fill([](size_t hole) { return std::to_string(hole); }), "¿Un 0 12?");
}

TEST(HoleText, WhatFillsAHoleIsPlain) {
    auto cut = HoleText::FromBraces("{a} and {b}");
    EXPECT_EQ(cut.Fill([](size_t hole) { return hole == 0 ? "{b}" : "{0}"; }), "{b} and {0}");
}

} // namespace
} // namespace Tavro
