#pragma once

#include "core/device/KeyboardHeightHandler.h"
#include "core/localisation/LocalizationContext.h"
#include "core/log/Logger.h"
#include "media/pictures/ImageUrlResolver.h"
#include "model/service/Questionnaire.h"
#include "onboarding/questionnaire/PageButtons.h"
#include "ui/pages/PageColumn.h"
#include "ui/screens/Screen.h"
#include "ui/screens/ScreenRun.h"

namespace Tavro {
class MobileAttribution;
class SignupState;
} // namespace Tavro
namespace Tavro::Model {
struct User;
}

namespace Tavro::UI {

class AnimationSpeedupCheck;
class ButtonText;
class Header;
class KeyboardLift;
class ProgressBarWithPercentages;
class QuestionnaireInputContainer;
class SignupHandler;
class SlideShow;
class SoftScroll;
class StudyScheduleRadioButtonGroup;

/// Any page of the questionnaire: its contents from top to bottom, and below them its answers. Used again for
/// later pages.
class ScreenQuestionV2 : public Screen {
public:
    struct Data {
        Model::Ref<Model::QuestionnaireQuestion> question;
        Model::Ref<Model::QuestionnaireState> questionnaireState; ///< as it is now
        ReplaceTags replaceTags;
        CheckRequirements checkRequirements;
        Model::UserLevel initialLevel = Model::UserLevel::Beginner;
        std::function<std::string()> getCurrentMonth;
        std::function<std::string(int)> getMonthLater;
        bool prefillSignup = false;
        Handle<Header> header;
        Handle<Node> overlay; ///< for sheets, which lie above the header, too

        std::function<void(int)> onOptionSelected;
        std::function<void(int, int)> onOptionStudyScheduleSelected; ///< the plan, and where it leads
        std::function<void(std::vector<int>)> onSaveDaySelection;    ///< at each change
        std::function<void(Model::Ref<Model::User>)> setUser;
        std::function<void(Node& sheets)> createAccountExists; ///< before an account is made here
        std::function<void()> endQuestionnaire;
    };
    ScreenQuestionV2();
    void SetData(Data next);

    void TrackScreenView(const std::string& nameOverride = {}) override;
    void OnAnimatingOut() override;
    void OnAnimatedIn() override;

private:
    using Contents = Model::QuestionnaireContents;
    using ContentList = Model::List<Model::Ref<Contents>>;
    using Builder = void (ScreenQuestionV2::*)(const PageColumn&, const Contents&);
    struct Kind {
        Model::QuestionnaireContentsType type;
        Builder build;
        bool needsQuestion = false; ///< it leads on, so it can't stand in a sheet
    };
    static const std::vector<Kind>& Kinds();

    void Look(Build b) override;
    void OnCreated() override;

    /// Gives back those that stand.
    ContentList BuildContents(const PageColumn& column, const ContentList& contents, bool isPage);
    bool BuildContent(const PageColumn& column, const Contents& content, bool isPage);
    void BuildHeader(const PageColumn& column, const Model::QuestionnaireQuestionHeader& header);

    // ---- One function for each kind
    void BuildTitle(const PageColumn& column, const Contents& content);
    void BuildDescription(const PageColumn& column, const Contents& content);
    void BuildFootnote(const PageColumn& column, const Contents& content);
    void BuildStudySchedule(const PageColumn& column, const Contents& content);
    void BuildField(const PageColumn& column, const Contents& content);
    void BuildDaySelection(const PageColumn& column, const Contents& content);
    void BuildDaySelectionConfirm(const PageColumn& column, const Contents& content);
    void BuildProgramPromise(const PageColumn& column, const Contents& content);
    void BuildParagraphs(const PageColumn& column, const Contents& content);
    void BuildList(const PageColumn& column, const Contents& content);
    void BuildProofProgress(const PageColumn& column, const Contents& content);
    void BuildSlideshow(const PageColumn& column, const Contents& content);
    void BuildPreparingProgram(const PageColumn& column, const Contents& content);
    void BuildPreparingProgramSimple(const PageColumn& column, const Contents& content);
    void BuildGuarantee(const PageColumn& column, const Contents& content);
    void BuildAppRating(const PageColumn& column, const Contents& content);
    void BuildStartHereImage(const PageColumn& column, const Contents& content);
    void BuildTestimonial(const PageColumn& column, const Contents& content);
    void BuildTable(const PageColumn& column, const Contents& content);
    void BuildBubble(const PageColumn& column, const Contents& content);
    void BuildScheduleSummary(const PageColumn& column, const Contents& content);

    // ---- Answers
    void DropSheets();
    void BuildButtons(const PageColumn& column);
    void LetSee(const Node& buttons, const PageColumn& column) const;
    void UpdateButtons();
    void Done();
    void OnClicked(const PageButton& button);
    void ConfirmPlan();
    void Submit(int optionId);
    void Answer(int optionId);
    void AnswerFirst();

    // ---- What moves
    Routine FillProofBar();
    void ScrollToBottom();
    void OnKeyboardHeightChanged(float ratio);
    void RiseAbove(float keyboard);
    Routine DropSoon();

    static constexpr Logger log = LogFactory::Create<ScreenQuestionV2>();
    Inject<LocalizationContext> localizationContext;
    Inject<ImageUrlResolver> imageUrlResolver;
    Inject<SignupState> signupState;
    Inject<SignupHandler> signupHandler;
    Inject<KeyboardHeightHandler> keyboardHeightHandler;
    Inject<AnimationSpeedupCheck> animationSpeedupCheck;
    Inject<MobileAttribution> mobileAttribution;

    Handle<SoftScroll> scroll;
    Handle<KeyboardLift> lift;
    Handle<Node> popoverContent; ///< the sheets of this page, which go with it

    Data data;     ///< its question has only the contents that stand
    ScreenRun run; ///< from `SetData` until the page leaves
    RoutineSlot dropping;

    /// What has a say after it was built.
    struct Parts {
        std::vector<Handle<ButtonText>> waitingButtons;
        Handle<ButtonText> primaryButton;
        Handle<QuestionnaireInputContainer> field;
        Handle<StudyScheduleRadioButtonGroup> plans;
        Handle<SlideShow> slideShow;
        Handle<ProgressBarWithPercentages> proofBar;
        Handle<Node> calculating; ///< that bar and the text above it
        bool hasAllDays = true;
        bool isDone = true; ///< what the page lets the learner wait for
    };
    Parts parts;
};

} // namespace Tavro::UI
