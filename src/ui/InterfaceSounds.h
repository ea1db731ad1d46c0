/*
 * Ties the name of each operation to a clip, an output and a haptic pattern, in a table that
 * exists at compile time. AudioEffectController looks its rows up by a literal name through `Of`
 * and hands them to its own virtual `Play`. The lookup yields a reference into the static table,
 * so a row stays valid for the whole run.
 */
#pragma once

#include <string_view>

namespace Tavro::UI {

/// What is heard of the interface, and what the phone's motor does to it.
struct InterfaceSounds {
    /// A sound stops only the one before it on the same output.
    enum Output { General, Click, Correct, Incorrect, Matching };
    // The rows below are filled by position, so the order of these fields must match their
    // columns. An empty clip or pattern leaves that half out: "SpeakingButtonPress" has a pattern
    // but no clip, "MatchingExerciseSnap" a clip but no pattern. Rows may share a clip and still
    // differ in output, as "Correct" and "MatchingExerciseCorrect" do.
    struct Row {
        std::string_view operation; ///< of AudioEffectController
        std::string_view clip;      ///< in assets/sounds
        Output output;
        std::string_view pattern; ///< in assets/haptics
    };

    // clang-format off
    static constexpr Row rows[] = {
        {"Click",                       "audiosourceClick",                   Click,     "click"},
        {"ClickExercise",               "audiosourceClick",                   Click,     "clickExercise"},
        {"SpeakingButtonPress",         "",                                   General,   "clickRecording"},
        {"Correct",                     "audiosourceCorrect",                 Correct,   "correct"},
        {"Incorrect",                   "audiosourceIncorrect",               Incorrect, "incorrect"},
        {"Excellent",                   "excellent",                          General,   "excellent"},
        {"MatchingExerciseSnap",        "matchingExerciseSnap",               General,   ""},
        {"MatchingExerciseCorrect",     "audiosourceCorrect",                 Matching,  "correct"},
        {"MatchingExerciseIncorrect",   "audiosourceIncorrect",               Matching,  "incorrect"},
        {"TextCorrectionStrikethrough", "textCorrectionStrikethrough",        General,   ""},
        {"TextCorrectionWordAddition",  "textCorrectionWordAddition",         General,   ""},
        {"ThankYou",                    "feedbackComplete",                   General,   "thankYou"},
        {"WeekOrDayCompleted",          "dayOrWeekCompleted",                 General,   ""},
        {"LessonComplete",              "lessonComplete",                     General,   "lessonComplete"},
        {"LevelCompleted",              "levelCompleted",                     General,   ""},
        {"NewLevelReached",             "trophyAchieved",                     General,   ""},
        {"CourseComplete",              "courseComplete",                     General,   "courseComplete"},
        {"GoalComplete",                "courseComplete",                     General,   "courseComplete"},
        {"MasteryInitialHighScore",     "audiosourceInitialMasteryHighscore", General,   ""},
        {"MasteryOverallHighScore",     "audiosourceOverallMasteryHighscore", General,   ""},
        {"Popup",                       "",                                   General,   "popup"},
        {"ErrorPopup",                  "",                                   General,   "errorPopup"},
    };
    // clang-format on

    /// An operation without a row doesn't compile.
    static consteval const Row& Of(std::string_view operation) {
        // The first match wins, so a second row with the same operation would never be found.
        for (auto& row : rows) {
            if (row.operation == operation) return row;
        }
        // A throw can't be part of a constant expression, so reaching it stops the build:
        // `Of("Clik")` passes every row and ends here.
        throw "no such sound";
    }
};

} // namespace Tavro::UI
