#pragma once

#include "client/TavroClient.h"
#include "client/request/ObservableRequestFactory.h"
#include "engine/device/Platform.h"
#include "exercises/writing/NlpWritingResultsView.h"
#include "exercises/writing/NlpWritingTypingView.h"
#include "lesson/ExerciseModes.h"
#include "lesson/RetryPopup.h"
#include "lesson/ScreenExerciseBase.h"
#include "model/service/StartingLevelState.h"

namespace Tavro::UI {

/// The learner writes a text. The backend grades it, and it comes back with a score and its mistakes marked.
class ScreenExerciseNlpWriting : public ScreenExercise<Model::SessionItemNlpWriting> {
public:
    void OnAnimatingIn() override;
    void OnAnimatedIn() override;
    float CalculateScore() const override;

    /// What is sent of a text: all but the signs of markup and of placeholders.
    static std::string CleanText(std::string text);
    /// Whether the learner gets advice on each mistake, and the pages speak English.
    static bool
    DetermineDetailLevelAndLanguageForExercise(const Model::Ref<Model::UserLevelsInSkillBasedSlt>& levels,
                                               bool isDetailedFeedback);

private:
    void Look(Build b) override;
    void OnQuestion() override;

    // ---- Writing
    void OnWritingStarted();
    void OnWritingFinished(const std::string& text);
    Routine Slide(Handle<ScreenSubViewBase> from, Handle<ScreenSubViewBase> to, bool back);

    // ---- The grade
    void NlpRequest(const std::string& text);
    void ProcessNlpWritingResponse(const Model::Ref<Model::NlpWritingResponse>& response);
    void CalculateCorrectness();
    /// Tells how the request went, as soon as the learner can look at it.
    void ShowOutcome();
    void ShowRequestErrorPopup();
    void ReturnToTypingView();
    void ContinueToNextExercise();

    // ---- The questions that the starting-level test asks meanwhile
    bool HasMiddleQuestionnaire() const { return data.useSltV4Variant && data.showMiddleQuestionnaire; }
    void ShowMiddleQuestionnaire();
    void OnMiddleQuestionnaireCallbackReceived();

    void Skip() override;
    void FinishSkipped();

    static constexpr Logger log = LogFactory::Create<ScreenExerciseNlpWriting>();
    Inject<TavroClient> client;
    Inject<ObservableRequestFactory> requests;
    Inject<Platform> platform;

    Handle<NlpWritingTypingView> typingView;
    Handle<NlpWritingResultsView> resultsView;
    RetryPopup retryPopup;
    RoutineSlot slide;

    ScreenRun submission; ///< from the submit button until the learner writes on
    Model::NlpWritingRequestMetaDataClientEvents timings;
    double resultScore = -1; ///< negative without a grade
    /// The item's code once the text is graded or the item skipped: no later skip changes it.
    Model::Opt<Model::SessionItemResultCode> finalCode;
    bool skipped = false;
    bool requestFailed = false;
    bool questionnaireOpen = false;
};

ExerciseMode NlpWritingMode();

} // namespace Tavro::UI
