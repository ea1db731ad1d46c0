/*
 * Runs a spoken conversation as one coroutine, Talk, which takes the steps in order: Hear plays a
 * partner's line without its text, Ask waits for the learner's reply and then reveals the text of
 * what was said up to there. A tap on an option reaches the waiting Ask through the event chosen.
 * The index current is the shared place in the talk, and the step, its sound, the log entries and
 * the layout below the lines follow from it. Show switches that layout as the talk moves on. The
 * routines are kept in talk, so CannotListenNow can end them while the screen itself goes on.
 */
#include "exercises/dialogue/ScreenExerciseReaction.h"

#include "engine/draw/Group.h"
#include "engine/layout/LayoutElement.h"
#include "engine/text/Label.h"
#include "exercises/Faults.h"
#include "exercises/dialogue/Turns.h"
#include "ui/UIExtensions.h"

#include <algorithm>

namespace Tavro::UI {

using Model::ListeningTrigger;
using Model::ListeningType;
using Model::SessionItemResultCode;

static constexpr size_t linesWithInstruction = 2;
static constexpr float heightOfOptions = 188; // three short ones
static constexpr float mostForOptions = 322;  // what needs more gets smaller
static constexpr float belowOptions = 20;     // the instruction

// ---- The look

void ScreenExerciseReaction::Look(Build b) {
    dialogue = b.At(0, 102, 375, 458, Hold::TopCentre).Add<DialogueView>();
    heardLine = dialogue->Lines().Add<ReactionBubbleActor>();
    openAnswer = dialogue->Lines().Named("OpenAnswer").Add<ConversationBubble>();

    Build below = b.At(20, 482.5f, 335, heightOfOptions + belowOptions, Hold::Centre).Box().Inset({}).Box();
    choice = below;
    Build empty = below.At(0, 0, 335, heightOfOptions).Column({.gap = Space::options});
    for (size_t i = 0; i < 3; ++i)
        optionsToCome.emplace_back(
            empty.Sized(335, 54).Plate({.fill = Colours::air, .corners = Corners::All(Radius::option)}));
    options = below.Pin({0.5f, 0}, {335, mostForOptions}).Add<OptionButtons>(OptionButtons::Rows::Single);
    instruction = below.At(0, heightOfOptions, 335, belowOptions)
                      .Box()
                      .Inset({})
                      .Translated(Type::small.In(Colours::slate).Centred(), Tr("Tap the reply that fits."));
    cannotListenButton = b.At(32, 690.5f, 311, 44, Hold::Centre).Add<CannotNowButton>();

    replayButton = b.At(165.5f, 567.5f, 44, 44, Hold::Centre)
                       .Named("Replay")
                       .Add<IconButtonBase>(IconButtonStyle{.icon = Icons::replay});
    continueButton = b.At(32, 700, 311, 52, Hold::Bottom).Add<ButtonText>();
}

// Sets each part on or off for the given state, whatever stood there before. It reads current and
// optionCount, so both have to be up to date before the call.
void ScreenExerciseReaction::Show(Below below) {
    constexpr float withGap = 94;          // from the options' upper edge to that of the buttons at the end
    constexpr float aboveInstruction = 12; // where no link is close below it
    constexpr float roomOfLink = 38 - aboveInstruction;
    bool hasLink = !data.useSltV4Variant && !data.hideCannotButtons;
    bool wayOn = below == Below::WayOn;
    // Empty plates promise another turn. After the learner's last turn TurnsDone gives 1, so
    // neither plates nor link come back while the partner finishes.
    bool optionsFollow = below == Below::OptionsToCome && TurnsDone(question->steps, current) < 1;

    options->node.SetActive(below == Below::Options);
    for (size_t i = 0; i < optionsToCome.size(); ++i)
        optionsToCome[i]->SetActive(optionsFollow && i < optionCount);
    instruction->node.SetActive(below == Below::Options && current < linesWithInstruction);
    // Without the link the space below is used: the whole choice goes down by 38 - 12 = 26 and the
    // instruction by 12 more, 38 in all.
    instruction->node.rect.SetY(hasLink ? 0 : -aboveInstruction);
    choice->rect.SetPosition({0, hasLink ? 0 : -roomOfLink});
    cannotListenButton->node.SetActive(hasLink && (optionsFollow || below == Below::Options));
    cannotListenButton->SetInteractable(below == Below::Options);
    replayButton->node.SetActive(wayOn);
    continueButton->node.SetActive(wayOn);

    float height = heightOfOptions;
    if (below == Below::Options) {
        // The options were only just turned on, perhaps with new texts, so the layout has to be
        // brought up to date before Reach is asked for their height.
        options->node.RebuildLayout();
        height = std::max(height, options->Reach());
        // The options' box keeps its height of 322, so it is shifted down by what they leave
        // unused. Three short ones give 20 + 188 - 322 = -114, options that reach 250 give -52.
        options->node.rect.SetPosition({0, belowOptions + height - mostForOptions});
    }
    // The lines end where the options begin. With the link and short options that leaves 94;
    // options that reach 250 without the link need 94 + 62 - 26 = 130.
    dialogue->LeaveRoom(wayOn ? 0 : withGap + height - heightOfOptions - (hasLink ? 0 : roomOfLink));
}

// ---- A new item

void ScreenExerciseReaction::OnQuestion() {
    talk.Begin();
    // The talk may end before the run does, but must not outlive it.
    talk.EndWith(run);
    current = 0;
    optionCount = 2; // as a guess
    sounds.clear();
    // One sound for each step, in the same order, because Hear and RevealLines look them up by the
    // step's index.
    for (auto& step : question->steps)
        sounds.push_back(sessionItemAudioController->Preload(step->answerAudio));

    dialogue->Begin(question->profileImage);
    dialogue->onLineTapped = [this](size_t) {
        HideTooltips();
        Log(studyItemEvents.EventListened(ListeningType::ListenedModel, ListeningTrigger::SecondaryButton,
                                          false, int(current)));
    };
    heardLine->node.SetActive(false);
    // The heard line can be replayed only in silence. The subscription is tied to the run, so it
    // doesn't pile up from item to item.
    sessionItemAudioController->IsAnyAudioPlaying().Subscribe(
        run.life, [this](bool playing) { heardLine->SetAudioButtonsInteractable(!playing); });
    openAnswer->SetData({.targetText = "{0}", .isUser = true, .isMini = true});
    openAnswer->node.SetActive(false);

    cannotListenButton->SetData({.text = localizationContext->GetString("I can't listen now"),
                                 .onPointerClicked = [this] { CannotListenNow(); }});
    dialogue->ReplayBy(*replayButton, run, [this] {
        Log(studyItemEvents.EventListened(ListeningType::ListenedAll, ListeningTrigger::PrimaryButton,
                                          false));
    });
    continueButton->SetData(
        {.text = localizationContext->GetString("Continue"), .onPointerClicked = [this] { Finish(); }});
    Show(Below::OptionsToCome);
}

// All or nothing. Judge sets the code to Incorrect at the first wrong reply, and a later right one
// doesn't set it back.
float ScreenExerciseReaction::CalculateScore() const {
    return results->resultCode == SessionItemResultCode::Correct ? 1 : 0;
}

// ---- The talk

/// After all that was said. It isn't to be seen before it swings in.
static Handle<Node> AtTheEnd(Component& line) {
    // RevealLines takes the bubble out of the column to let it fade. The same bubble serves for
    // every turn of its side, so it has to be put back into the layout before it is shown again.
    line.node.Get<LayoutElement>()->SetIgnored(false);
    line.node.MoveToFront();
    return line.node;
}

void ScreenExerciseReaction::OnAnimatedIn() {
    ScreenExercise::OnAnimatedIn();
    talk.Keep(Talk());
}

// The loop leaves by the break, so current stays on the last step and End can still ask for it. A
// reply is played after Ask has revealed it, since dialogue->Hear needs the line to exist. A last
// reply isn't played here but in End, together with the buttons to go on.
Routine ScreenExerciseReaction::Talk() {
    for (current = 0;; ++current) {
        co_await Seconds(DialogueView::beforeLine);
        Routine line = Step().isUser ? Ask() : Hear();
        co_await talk.Keep(line);
        if (IsLast()) break;
        if (!Step().isUser) continue;
        co_await dialogue->Hear(talk, current);
        co_await Seconds(0.2f);
    }
    // Adds the partner's lines that came after the learner's last turn. If the talk ended with a
    // reply, they are all there already and this only scrolls.
    RevealLines(question->steps.size());
    co_await Seconds(0.4f);
    End();
}

/// What the partner says is only heard.
Routine ScreenExerciseReaction::Hear() {
    DisableExerciseInput();
    auto sound = sounds[current];
    auto slowSound = sessionItemAudioController->Preload(Step().slowAnswerAudio);
    heardLine->SetData({.onClickAudio = [this, sound] { HearAgain(ListeningType::ListenedModel, sound); },
                        .onClickSlowAudio =
                            [this, slowSound] { HearAgain(ListeningType::ListenedModelSlower, slowSound); }});
    heardLine->SetSlowButtonVisibility(slowSound->HasSound() && !data.useSltV4Variant);
    Log(studyItemEvents.EventListened(ListeningType::ListenedModel, ListeningTrigger::Autoplay, false));

    co_await dialogue->SwingIn(AtTheEnd(*heardLine), false);
    co_await PlayAndWait(talk, sound);
    co_await Seconds(DialogueView::afterLine);
}

// Kept in talk like the lines themselves, so that a replay ends too when the learner puts
// listening off.
void ScreenExerciseReaction::HearAgain(ListeningType type, const std::shared_ptr<AudioHandle>& sound) {
    ResetTooltips();
    Log(studyItemEvents.EventListened(type, ListeningTrigger::PrimaryButton, false, int(current)));
    talk.Keep(PlayHeardLine(sound));
}

// The sound is taken by value on purpose: a coroutine keeps its own copy of it while it waits,
// where a reference could outlive its owner.
Routine ScreenExerciseReaction::PlayHeardLine(std::shared_ptr<AudioHandle> sound) {
    auto heard = co_await PlayAndWait(talk, sound);
    // When nothing was played, no end of playing is reported to the subscription in OnQuestion, so
    // the buttons are turned on here.
    if (heard == Heard::Nothing) heardLine->SetAudioButtonsInteractable(true);
}

/// The learner picks a reply, and then sees what was said.
Routine ScreenExerciseReaction::Ask() {
    // A turn without usable options is passed over instead of blocking the talk: its line is
    // revealed as text and Talk goes on as after an answer. It changes neither the score nor the
    // progress.
    if (const char* fault = Faults::InQuestion(Step().options)) {
        log.Warning("Line {index} can't be answered: {fault}", current, fault);
        RevealLines(current + 1);
        co_return;
    }
    DisableExerciseInput();
    co_await dialogue->SwingIn(AtTheEnd(*openAnswer), true);
    ShowOptions();
    // The routine rests here until ShowOptions' callback fires. If the learner can't listen now,
    // talk ends and nothing below is run.
    auto option = co_await First<size_t>(chosen, [](size_t) { return true; });
    bool right = Judge(*option);
    float untilRead = right ? animationParams->exerciseListeningCorrectAnswerDelay + 0.2f
                            : animationParams->exerciseListeningIncorrectAnswerDelay;
    co_await Seconds(untilRead);
    Show(Below::OptionsToCome);
    // The line shows the right reply, not the one that was picked. It is therefore marked only if
    // the learner chose it, and stays neutral after a wrong choice.
    RevealLines(current + 1, right ? ConversationBubble::Correct : ConversationBubble::Neutral);
    EnableExerciseInput(); // to scroll
}

void ScreenExerciseReaction::ShowOptions() {
    ResetTooltips();
    // Kept for the pause after this turn, when Show puts up as many empty plates as there were
    // options, three at most.
    optionCount = Step().options.size();
    options->SetData({Step().options, [this](size_t option) { chosen.Fire(option); }});
    Show(Below::Options);
    EnableExerciseInput();
    // Taken once the options can be tapped, so that the logged time leaves out the listening
    // before.
    eventStartTime = exerciseDuration.Now();
}

bool ScreenExerciseReaction::Judge(size_t option) {
    HideTooltips();
    DisableExerciseInput();
    // With the last reply given, the item can't be skipped any more during the delay before the
    // end.
    if (IsLast()) DisableSkip();
    cannotListenButton->SetInteractable(false);
    sessionItemAudioController->StopAudio();
    dialogue->ScrollTo(openAnswer->node, 0.1f);

    bool right = options->IsRight(option);
    right ? audioEffectController->PlayCorrect() : audioEffectController->PlayIncorrect();
    options->ShowVerdict(option);
    options->BlankOthers(option);

    auto code = right ? SessionItemResultCode::Correct : SessionItemResultCode::Incorrect;
    if (!right) results->resultCode = code;
    Model::List<Model::Text> choices;
    for (auto& choice : Step().options)
        choices.Add(choice->text);
    LogAnswer(code, choices[option], choices, int(current), eventStartTime);
    // A wrong reply doesn't move the bar, but the next right one counts it in, because TurnsDone
    // looks at turns that are over. With three turns and only the second wrong, the bar goes to
    // 1/3 and then to 1.
    if (right) Progress(TurnsDone(question->steps, current));
    return right;
}

void ScreenExerciseReaction::End() {
    showingResults = true;
    DisableSkip();
    EnableExerciseInput();
    Show(Below::WayOn);
    // RevealLines adds the lines with their buttons off, so that they can't cut into the talk. Now
    // they may be played.
    for (size_t i = 0; i < dialogue->Size(); ++i)
        dialogue->Line(i).ButtonInteractable(true);
    if (!Step().isUser) return; // it was heard just now
    Log(studyItemEvents.EventListened(ListeningType::ListenedModel, ListeningTrigger::Autoplay, true));
    dialogue->PlayLine(current);
}

void ScreenExerciseReaction::CannotListenNow() {
    // This has to come first, or Talk would go on with the next line. The link works only while
    // options wait for an answer, so current is a turn of the learner, and the reply is revealed
    // unasked.
    talk.End();
    RevealLines(current + 1);
    Show(Below::WayOn);
    // Show has just turned the replay button on for this state, so it can be hidden only after
    // that call.
    replayButton->node.SetActive(false);
    PostponeListening(continueButton->node, {0, 10});
}

// ---- What was said

void ScreenExerciseReaction::RevealLines(size_t count, ConversationBubble::Verdict last) {
    for (Handle<Node> node : {Handle(heardLine->node), Handle(openAnswer->node)}) {
        if (!node->ActiveSelf()) continue;
        node->Get<LayoutElement>()->SetIgnored(true); // it fades over the lines that take its place
        Play(DOFade(*node->Get<Engine::Group>(), 0, 0.1f).OnComplete([node] {
            if (node) node->SetActive(false);
        }));
    }
    for (size_t i = dialogue->Size(); i < count; ++i) {
        auto& step = *question->steps[i];
        auto& line = dialogue->AddLine({.translatedText = step.answer->translation.OrEmpty(),
                                        .correctText = *step.answer->target,
                                        .isUser = step.isUser,
                                        .audio = sounds[i]});
        line.SetCorrectnessReaction(i + 1 == count ? last : ConversationBubble::Neutral);
        line.ButtonInteractable(false);
        dialogue->Reveal(i);
    }
    // count has to be at least 1. Callers pass current + 1 or the number of steps, and
    // FaultInReaction reports a talk without steps.
    dialogue->ScrollTo(dialogue->Line(count - 1).node, 0.2f);
}

// ---- The mode

static const char* FaultInReaction(const Model::IModeSessionItem& item) {
    auto talk = item.As<Model::SessionItemReaction>();
    for (auto& step : talk->steps)
        if (const char* fault = step ? Faults::InAnswer(step->answer) : "an empty step") return fault;
    return talk->steps.empty() ? "no steps" : nullptr;
}

ExerciseMode ReactionMode() {
    return {.type = Model::ExerciseModeType::Reaction,
            .makeScreen = MakeScreen<ScreenExerciseReaction>,
            .faultIn = FaultInReaction,
            .intro = IntroScreenDataEntry{
                TutorialType::IntroReaction, "lesson-coffee", Tr("React to what you hear"),
                Tr("Listen to each line of a conversation, then tap the reply that fits.")}};
}

} // namespace Tavro::UI
