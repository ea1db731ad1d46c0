/*
 * Lists the sample pages in one fixed table that the gallery reads by position. A row ties a name
 * to the function that builds the page and, where needed, to one that puts fingers down and to the
 * seconds until the picture is taken.
 */
#include "devtools/playground/Pages.h"

namespace Tavro::UI::Playground {

// The span points into a static table, so it and references to its rows stay valid as long as the
// program runs. The gallery's screens rely on that.
std::span<const Page> Pages() {
    // The order here is the order of leafing, and a row's place plus one is its index in the
    // gallery: "buttons" is 1, "parts" is 2. A new row therefore shifts the index of those after
    // it. Fields go by position, so a page that needs another time but no fingers has to write
    // nullptr between, as "progress" does for its 1.6 seconds; rows that stop early get no fingers
    // and one second.
    static constexpr Page pages[] = {
        {"buttons", Buttons},
        {"parts", Parts},
        {"popup", PopupWithText},
        {"popup-two-buttons", PopupWithTwoButtons},
        {"popup-error", PopupWithError},
        {"popup-delete", PopupToDelete},
        {"popup-login", PopupToLogIn},
        {"popup-list", PopupWithList},
        {"popup-time", PopupForTime},
        {"sheet-tip", SheetWithTip},
        {"sheet-error", SheetWithError},
        {"sheet-first-time", SheetForFirstTime},
        {"sheet-languages", SheetWithLanguages},
        {"tooltips", Tooltips},
        {"progress", ProgressAndMessages, nullptr, 1.6f},
        {"sections", TwoSections},
        {"lists", Lists},
        {"pickers", Pickers},
        {"loading", Loading},
        {"chips", Chips},
        {"gaps", Gaps, TypeIntoGaps},
        {"matching-cards", MatchingCards},
        {"sentences", Sentences},
        {"sentences-to-say", SentencesToSay},
        {"sounds-to-say", SoundsToSay},
        {"lines-to-read", LinesToRead},
        {"word-chips", WordChips},
        {"grammar-text", GrammarText},
        {"dialogue", Dialogue},
        {"heard-lines", HeardLines},
        {"corrections", Corrections, nullptr, 2.15f}, // new words are on their way
        {"chat-lines", ChatLines},
        {"partner-speaks", PartnerSpeaks},
        {"roleplay-results", RoleplayResults},
        {"roleplay-feedback", RoleplayFeedback, TakeRoleplayFeedback, 7.5f},
        {"feedback-form", FormForFeedback},
        {"logo", LogoCurtain},
        {"recording", Recording, HoldRecordButtons},
        {"recording-limit", RecordingLimit, HoldToTheLimit, 31.2f},
        {"sound", Sound},
        {"text-to-read", TextToRead},
        {"graded-text", GradedText, TouchMistake},
        {"role-play-hints", RoleplayHints, AskForHints},
        {"role-play-words", UsefulWords, TouchWord},
        {"questionnaire-page", QuestionnairePage},
        {"programme-promise", ProgrammePromise},
        {"slides", Slides, nullptr, 4.2f}, // between two
        {"preparing", PreparingProgramme, nullptr, 4.36f},
        {"comparisons", Comparisons},
        {"questionnaire-fields", QuestionnaireFields},
        {"questionnaire-plans", QuestionnairePlans},
        {"questionnaire-sheet", QuestionnaireSheet},
        {"level-test", LevelTestDashboard},
        {"level-test-cards", LevelTestCards},
        {"reminders", Reminders},
        {"reminder-in-test", ReminderInTest},
        {"skill-levels", SkillLevels, nullptr, 3},
        {"logo-progress", LogoProgress, nullptr, 0.62f}, // it fills
        {"tested-skills", TestedSkills},
        {"level-question", LevelQuestion, nullptr, 2},
        {"section-done", SectionDone, nullptr, 3},
        {"flow-page", FlowPage},
    };
    // The span takes its length from the array, so PageCount follows when a row is added.
    return pages;
}

} // namespace Tavro::UI::Playground
