#pragma once

#include "placement/state/LevelScores.h"
#include "placement/state/SectionEvents.h"
#include "placement/state/StartingLevelTestState.h"

namespace Tavro {

struct ActiveScene;
class AuthenticateUser;
class ExerciseState;

/// The test from version 4 on: a section for each of six skills. It begins with short lessons, one level
/// higher each time the learner agrees that they did well, and ends with a long one. Its state's step is the
/// number of the section's `SkillArea`; the step after the last one means that the test is over.
class StartingLevelTestStateV2 : public StartingLevelTestState {
public:
    void Reset() override;

    /// `NotDefined` before the first section and after the last.
    Model::SkillArea CurrentSkillArea() const;
    bool IsShortTest() const { return state->testIndex == 0; }
    bool IsOnLongTestSection() const { return state->testIndex != 0; }
    bool IsSectionDone() const { return state->testIndex > 1; }
    /// The learner writes as in version 5 and later: one long lesson, and its level follows from other
    /// skills.
    bool IsLaterWriting() const;

    // ---- Lessons
    TestLesson ChooseLesson() override;
    Model::UserLevel GetCurrentLessonLevel() const override;
    /// Nothing of the lesson is known here, so the backend begins it anew.
    bool ResetLesson() const { return sessionItemResults.empty(); }

    /// Its first item has come, whether it begins or goes on.
    void LessonStarted();
    void AddResult(const Model::Ref<Model::SessionItemResult>& result, float score);
    void AddVokonResult(const Model::Ref<Model::VokonResponse>& response);
    int skipCount = 0;

    struct LessonEnd {
        int flowId = 0;          ///< the page that follows
        bool startsNext = false; ///< another lesson is fetched while the learner reads it
    };
    /// Judges the lesson that is over. Once for each.
    LessonEnd FinishLesson();

    // ---- Answers
    void HandleUserAnswer(int answer, const std::function<void()>& trackLevelFound) override;
    /// What the learner says of the writing exercise.
    void HandleUserAnswerFromJsonIds(bool wasOk);
    /// The next section begins with its short part.
    void ClearIndices();
    void IncreaseStep() override;
    void DecreaseStep() override;

    // ---- For the developers' panel
    void IncreaseLevel(int index) { MoveLevel(index, 1); }
    void DecreaseLevel(int index) { MoveLevel(index, -1); }
    void ChangeStateIndex();

    // ---- Texts. These are keys: the pages translate them.
    std::string GetLevel(Model::SkillArea skill) const;
    std::string GetOverallLevel() const;
    std::string GetShortTitle() const;
    std::string GetPhonemesEvaluation(std::string_view phoneme) const;
    Model::Ref<Model::UserLevelsInSkillBasedSlt> GetCurrentUserLevels() const;

private:
    static constexpr Logger log = LogFactory::Create<StartingLevelTestStateV2>();

    void TakeState() override;
    void PrepareSave() override;
    void SetResponseState(const Model::SLTStateResponse& answer) override;
    void CreateEndFlow(const std::function<void()>& trackLevelFound) override;

    bool IsTestOver() const;
    Model::Ref<Model::StartingLevelDashboardItem> Section() const;
    int ActiveLessonId() const;
    SectionEvents::Place Place() const;
    Model::UserLevel LevelOf(Model::SkillArea skill) const;
    void SetLevel(Model::SkillArea skill, Model::UserLevel level);
    void LevelsToState();
    /// The learner won't do this lesson again.
    void KeepRecordings();
    void MoveLevel(int index, int by);
    Model::Ref<Model::StartingLevelResultThreshold> Threshold() const;
    bool IsLevelProficiency(float score);
    int NextPage(bool passed);

    Engine::InjectLazy<AuthenticateUser> authenticateUser;
    Engine::Inject<ExerciseState> exerciseState;
    Engine::Inject<ActiveScene> activeScene;
    SectionEvents events;

    LevelScores::SkillLevels userLevels;
    std::vector<Model::Ref<Model::SessionItemResult>> sessionItemResults; ///< of the lesson that runs
    float sessionItemsResultScore = 0;
    Model::List<Model::Ref<Model::VokonResponse>> lessonRecordings; ///< of one that may begin anew
    bool nextCorrect = false;                                       ///< the last lesson was passed
    bool writingQuestionAnswerWasOk = false;
};

} // namespace Tavro
