#pragma once

#include "exercises/reacting/ReactBySpeakingHistory.h"
#include "model/content/ItemResults.h"
#include "model/content/ReactBySpeakingItem.h"

/// How a spoken dialogue goes on. Each of its steps takes a right answer, or a second one that isn't.
namespace Tavro::UI {

enum class TalkPhase {
    Opening,   ///< the partner begins
    Answering, ///< the learner may speak
    Recording,
    Judging,
    Replying,
    Pausing,     ///< after an answer that nobody understood
    OfferingEnd, ///< after the third of these
    Over
};

struct TalkTouches {
    bool record = false;
    bool replay = false;  ///< the partner's last line
    bool help = false;    ///< the task's clues and its example
    bool example = false; ///< to hear it
    bool choice = false;  ///< between another try and the end

    bool operator==(const TalkTouches&) const = default;
};
/// `replaying` is the partner's line, `sounding` anything at all.
TalkTouches TouchesIn(TalkPhase phase, bool replaying, bool sounding);

/// What the partner says to an answer, given how many of this step were judged before it. It may be null.
Model::Ref<Model::SessionItemReactBySpeakingLine> ReplyTo(Model::SpeechResultType result, int answersBefore,
                                                          const Model::SessionItemReactBySpeakingStep& step);

/// After so many judged answers in a step, the last of them being this one.
bool IsStepDone(Model::SpeechResultType result, int answers);
float ProgressOfTalk(Model::SpeechResultType result, int answers, size_t step, size_t steps);

/// Without a history, the learner gave up.
Model::SessionItemResultCode CodeOfTalk(const std::optional<ReactBySpeakingHistory>& history, int helpPresses,
                                        size_t steps);

enum class TalkHint { None, TryListening, NeedHelp };
/// For a learner who has done nothing for a while, or for two. Only what is new to them needs a hint.
TalkHint HintDue(int waits, bool replayIsNew, bool helpIsNew);

} // namespace Tavro::UI
