#pragma once

#include "ui/theme/Build.h"

#include <span>

namespace Engine {
class Input;
}

namespace Tavro::UI::Playground {

/// Shows components in all their states, with real texts. States come from real data and presses: a sample
/// is to be touched.
struct Page {
    const char* name;
    /// Builds into a screen of its own.
    void (*build)(Build page);
    /// What fingers hold while the picture is taken.
    void (*hold)(Input& input) = nullptr;
    /// How long they hold it, or until all stands still.
    float seconds = 1;
};

/// All pages, in their order. A new component adds its line here.
std::span<const Page> Pages();

// ---- One function for each page

void Buttons(Build page);
void Parts(Build page);
void PopupWithText(Build page);
void PopupWithTwoButtons(Build page);
void PopupWithError(Build page);
void PopupToDelete(Build page);
void PopupToLogIn(Build page);
void PopupWithList(Build page);
void PopupForTime(Build page);
void SheetWithTip(Build page);
void SheetWithError(Build page);
void SheetForFirstTime(Build page);
void SheetWithLanguages(Build page);
void Tooltips(Build page);
void ProgressAndMessages(Build page);
void TwoSections(Build page);
void Lists(Build page);
void Pickers(Build page);
void Loading(Build page);
void Chips(Build page);
void Gaps(Build page);
void TypeIntoGaps(Input& input);
void MatchingCards(Build page);
void Sentences(Build page);
void SentencesToSay(Build page);
void SoundsToSay(Build page);
void LinesToRead(Build page);
void WordChips(Build page);
void GrammarText(Build page);
void Dialogue(Build page);
void HeardLines(Build page);
void Corrections(Build page);
void ChatLines(Build page);
void PartnerSpeaks(Build page);
void RoleplayResults(Build page);
void RoleplayFeedback(Build page);
void TakeRoleplayFeedback(Input& input);
void FormForFeedback(Build page);
void LogoCurtain(Build page);
void Recording(Build page);
void HoldRecordButtons(Input& input);
void RecordingLimit(Build page);
void HoldToTheLimit(Input& input);
void Sound(Build page);
void TextToRead(Build page);
void GradedText(Build page);
void TouchMistake(Input& input);
void RoleplayHints(Build page);
void AskForHints(Input& input);
void UsefulWords(Build page);
void TouchWord(Input& input);
void QuestionnairePage(Build page);
void ProgrammePromise(Build page);
void Slides(Build page);
void PreparingProgramme(Build page);
void Comparisons(Build page);
void QuestionnaireFields(Build page);
void QuestionnairePlans(Build page);
void QuestionnaireSheet(Build page);
void LevelTestDashboard(Build page);
void LevelTestCards(Build page);
void Reminders(Build page);
void ReminderInTest(Build page);
void SkillLevels(Build page);
void LogoProgress(Build page);
void TestedSkills(Build page);
void LevelQuestion(Build page);
void SectionDone(Build page);
void FlowPage(Build page);
void ProgrammeFirst(Build page);
void SheetWithLevels(Build page);
void PracticeWeekCard(Build page);
void DayThird(Build page);
void ProgrammeThird(Build page);
void FirstWeek(Build page);

} // namespace Tavro::UI::Playground
