/*
 * Holds the rules of a spoken dialogue as functions without state. The caller keeps the phase and
 * the counts of answers, help presses and waits, and passes them in to learn which controls are
 * open, what the partner replies, how far the talk has come and how it is graded.
 */
#include "exercises/reacting/SpokenTurns.h"

namespace Tavro::UI {

using Model::SessionItemResultCode;
using Model::SpeechResultType;

static constexpr int mostAnswers = 2;

TalkTouches TouchesIn(TalkPhase phase, bool replaying, bool sounding) {
    bool quiet = !replaying && !sounding;
    switch (phase) {
    // Only the partner's line blocks recording; other sounds don't. Replay and example need
    // complete quiet.
    case TalkPhase::Answering: return {.record = !replaying, .replay = quiet, .help = true, .example = quiet};
    case TalkPhase::Recording: return {.record = true};
    case TalkPhase::Judging:
    case TalkPhase::Pausing: return {.replay = quiet};
    case TalkPhase::OfferingEnd: return {.replay = quiet, .choice = true};
    default: return {};
    }
}

Model::Ref<Model::SessionItemReactBySpeakingLine> ReplyTo(SpeechResultType result, int answersBefore,
                                                          const Model::SessionItemReactBySpeakingStep& step) {
    if (IsPass(result)) return step.responseOnPass;
    return answersBefore == 0 ? step.responseOnFirstFailure : step.responseOnSecondFailure;
}

bool IsStepDone(SpeechResultType result, int answers) {
    return IsPass(result) || answers >= mostAnswers;
}

float ProgressOfTalk(SpeechResultType result, int answers, size_t step, size_t steps) {
    // A pass fills the step on either try. One failed answer in the second of four steps gives (1
    // + 0.5) / 4 = 0.375.
    float ofStep = IsPass(result) ? 1 : float(answers) / mostAnswers;
    return (float(step) + ofStep) / float(steps);
}

SessionItemResultCode CodeOfTalk(const std::optional<ReactBySpeakingHistory>& history, int helpPresses,
                                 size_t steps) {
    if (!history) return SessionItemResultCode::Incorrect;
    int answers = history->UserAnswers();
    int right = history->CorrectAnswers();
    if (right == answers && helpPresses == 0) return SessionItemResultCode::Correct;
    // Two right of four answers are just enough, as 2 * 2 >= 4. With three steps, five help
    // presses still pass and the sixth doesn't.
    bool nearly = 2 * right >= answers && helpPresses < 2 * int(steps);
    return nearly ? SessionItemResultCode::NearCorrect : SessionItemResultCode::Incorrect;
}

TalkHint HintDue(int waits, bool replayIsNew, bool helpIsNew) {
    if (waits == 1 && replayIsNew) return TalkHint::TryListening;
    if (waits == 2 && helpIsNew) return TalkHint::NeedHelp;
    return TalkHint::None;
}

} // namespace Tavro::UI
