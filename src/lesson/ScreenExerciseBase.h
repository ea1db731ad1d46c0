#pragma once

#include "lesson/FlowTutorialController.h"
#include "lesson/PlayAndWait.h"
#include "lesson/StudyItemEvents.h"
#include "media/audio/AudioHandle.h"
#include "media/audio/SessionItemAudioController.h"
#include "model/content/ModeSessionItem.h"
#include "ui/screens/Screen.h"
#include "ui/screens/ScreenRun.h"

namespace Tavro {
class ExerciseState;
class LocalizationContext;
class TutorialTracker;
class UserPreferences;
struct BuildSettings;
} // namespace Tavro

namespace Tavro::Model {
struct UserLevelsInSkillBasedSlt;
struct VokonResponse;
} // namespace Tavro::Model

namespace Tavro::UI {

class ButtonText;
class ImageContainerFetched;

/// How an item ends or is given up: what that leaves in its result. The code stays as it is without one.
struct Ending {
    enum class Log { Nothing, Stop, Skipped };
    Log log = Log::Nothing;
    bool endsExercising = false; ///< the time of answering ends now, too
    std::optional<Model::SessionItemResultCode> resultCode;
};

namespace Endings {
constexpr Ending continued{.log = Ending::Log::Stop};
constexpr Ending skipped{.endsExercising = true};
constexpr Ending cannotNow{Ending::Log::Stop, true, Model::SessionItemResultCode::Incorrect};
constexpr Ending cannotSpeakNow{Ending::Log::Nothing, true, Model::SessionItemResultCode::Incorrect};
/// Skipped where the log ends with a stop all the same.
constexpr Ending stopped{.log = Ending::Log::Stop, .endsExercising = true};
constexpr Ending talkSkipped{.log = Ending::Log::Skipped, .endsExercising = true};
constexpr Ending gaveUp = cannotNow;
} // namespace Endings

/// The base of all screens that show an item. It judges nothing; a mode's screen does that and shows it.
///
/// Screens are used again for later items of their mode. `OnQuestion` sets everything anew, and what is
/// started for an item belongs to its `run`.
class ScreenExerciseBase : public Screen {
public:
    struct Data {
        Model::IModeSessionItem item;
        std::function<void(const Model::Ref<Model::SessionItemResult>&)> nextQuestion;
        /// How it goes so far, and the share of the item that is done.
        std::function<void(Model::Opt<Model::SessionItemResultCode>, float)> onProgress;
        std::function<void()> returnToDashboard;
        /// For the starting-level test: what the backend found in the item's last recording.
        std::function<void(const Model::Ref<Model::VokonResponse>&)> addVokonResult;
        /// For the starting-level test: the learner's present levels, and questions that come while a text is
        /// graded. These call back when they are answered.
        Model::Ref<Model::UserLevelsInSkillBasedSlt> userLevels;
        std::function<void(std::function<void()>)> showMiddleQuestionnaire;
        Handle<Node> popupParent; ///< for sheets; they cover the top bar

        // ---- The top bar and its buttons
        std::function<void(bool)> changeSkipInteractability;
        std::function<void(bool)> changeSkipVisibility;
        std::function<void(bool)> changeBackInteractability;
        std::function<void(bool)> showTopBar; ///< all of it; it goes at once

        bool hideCannotButtons = false;
        // The variants of the starting-level test.
        bool useSltV4Variant = false;
        bool useSltV5Variant = false;
    };

    ScreenExerciseBase();

    /// Begins an item: clocks, result and start event, then `OnQuestion`.
    void SetData(Data next);

    Model::ExerciseModeType ExerciseModeType() const { return data.item.ModeType(); }
    const Model::Ref<Model::SessionItemResult>& Results() const { return results; }

    // ---- For the top bar. An item that was handed in can't be skipped any more.
    bool CanBeSkipped() const { return run.Running(); }
    void SkipIncorrect();
    void SkipCorrect();

    /// For the starting-level test, from 0 to 1.
    virtual float CalculateScore() const;

    void OnAnimatingOut() override;
    void OnAnimatedIn() override;
    void OnAnimatedOut() override;

protected:
    void OnCreated() override;

    // ---- For the modes to fill
    virtual void OnItem() = 0;
    /// Ends the item early with the code it has.
    virtual void Skip() { Finish(Endings::skipped); }
    virtual float GetSkipButtonTooltipWaitTime() const {
        return FlowTutorialController::WaitUntilSkipItemTip;
    }

    // ---- The steps of an item
    void Log(const StudyItemEvents::Event& event) { results->events.Add(event); }
    void Tag(Model::SessionItemResultTag tag) { results->tags.Add(tag); }
    /// The answer is final: logs it, stops the clock of answering and moves the lesson's bar.
    void Judge(Model::SessionItemResultCode code, const Model::Text& userAnswer = {});
    /// The same for modes that move the bar later, with what they reveal.
    void JudgeQuietly(Model::SessionItemResultCode code, const Model::Text& userAnswer);
    /// One of several answers: its event, and the time of answering so far. The item's code stays.
    /// `startTime` is for the turns of a talk.
    void LogAnswer(Model::SessionItemResultCode code, const Model::Text& userAnswer = {},
                   const Model::List<Model::Text>& userChoices = {}, int index = 0, int startTime = 0);
    void Progress(float done) const { Progress(done, results->resultCode); }
    /// For modes that judge at their end, as if the answers so far had this code.
    void Progress(float done, Model::Opt<Model::SessionItemResultCode> code) const;
    /// Enters an ending into the result without handing it in.
    void Note(const Ending& ending);
    /// Enters it and hands the result in. The first call counts; the next item is on its way then.
    void Finish(const Ending& ending = Endings::continued);

    /// Offers a way on: the button appears with an English text, marked with `Tr`.
    void ShowWayOn(ButtonText& button, const char* text, std::function<void()> onClicked);

    // ---- Sound. Each logs that the learner listens.
    /// The learner asked for it: also tags the result and takes away the hints that are shown. One that is
    /// still to come is about what to do, and listening doesn't do it.
    void LogListened() { LogListened(showingResults); }
    /// For modes in which a replay counts as listening before the answer, whenever it is.
    void LogListened(bool resultsState);
    /// Plays by itself.
    void Autoplay(AudioHandle& audio, Model::ListeningType type = Model::ListeningType::ListenedModel);

    /// The learner can't listen at the moment: the item is a wrong one, and no others come that have to be
    /// heard for an hour. A hint at the target tells of it. From here on the learner can only go on.
    void PostponeListening(Node& hintTarget, Vec2 hintOffset = {});
    /// The same for speaking.
    void PostponeSpeaking(Node& hintTarget, Vec2 hintOffset = {});

    /// Tells who plays every answer before giving it that this costs them the full mark. False for others.
    bool WarnOfListening(Node& target, float delay = 0);

    /// Points at a right option, for who doesn't know what to do.
    void ShowTryThis(Node& option, float rise = 10);

    /// Ends when the picture is there. After 2 s it ends, too, and the analysts hear of the picture.
    Routine AwaitPicture(Handle<ImageContainerFetched> picture, std::string failureEvent);

    // ---- Hints
    /// One for who hesitates: it waits, then shows itself. There is one at a time, until the learner does
    /// what it is about: then somebody calls `HideTooltips`.
    void HintLater(Routine hint) { hintToCome = run.Keep(std::move(hint)); }
    /// Takes all hints away, and none that was to come does.
    void HideTooltips();
    /// The same, and the wait for the skip hint begins anew; whenever the learner does something.
    void ResetTooltips();

    // ---- The hint at the skip button. Only the starting-level test has it.
    void StartSkipButtonTipRoutine();
    void StartSkipButtonTipRoutineIfNotSltV4();
    void StopSkipButtonTipRoutine();
    bool IsSkipItemRoutineStarted() const { return skipItemRoutine->Running(); }

    void EnableSkip() const;
    void DisableSkip() const;
    void ChangeSkipVisibility(bool visible) const;

    /// Whether the screen's content takes touches.
    void EnableExerciseInput();
    void DisableExerciseInput();
    /// Something new to tap comes under the finger: a second tap wasn't meant for it.
    void IgnoreDoubleTap();
    void ActivateButtonDependingOnSltState(Component& button) const;

    ScreenRun run;
    Data data;
    Model::Ref<Model::SessionItemResult> results;
    StudyItemEvents studyItemEvents;
    ExerciseDuration exerciseDuration;
    int eventStartTime = 0; ///< when the interaction under way began; events carry it
    bool showingResults = false;

    Inject<FlowTutorialController> tutorialController;
    Inject<TavroEventSystem> tavroEventSystem;
    Inject<SessionItemAudioController> sessionItemAudioController;
    Inject<TutorialTracker> tutorialTracker;
    Inject<AnimationParams> animationParams;
    Inject<LocalizationContext> localizationContext;
    Inject<ExerciseState> exerciseState;
    Inject<UserPreferences> userPreferences;
    Inject<const BuildSettings> buildSettings;

private:
    static constexpr Logger log = LogFactory::Create<ScreenExerciseBase>();

    void Postpone(const Ending& ending, const char* text, Node& hintTarget, Vec2 hintOffset);
    Routine ShowSkipTipLater();

    Handle<Node> skipTipPlace; ///< beside the exercise, which a keyboard may lift
    RoutineSlot skipItemRoutine;
    RoutineSlot hintToCome;
};

/// The screen of a mode whose items are `Item` records: `question` is there when `OnQuestion` runs. Modes
/// that share more than the base derive from a `Base` of their own.
template<class Item, class Base = ScreenExerciseBase>
class ScreenExercise : public Base {
protected:
    virtual void OnQuestion() = 0;
    Model::Ref<Item> question;

private:
    void OnItem() final {
        question = this->data.item.template As<Item>();
        OnQuestion();
    }
};

} // namespace Tavro::UI
