#pragma once

#include "exercises/typing/ChunkInput.h"
#include "exercises/typing/GradedGap.h"
#include "exercises/typing/KeyboardOffset.h"
#include "ui/screens/ScreenRun.h"

namespace Tavro::UI {

/// The gaps of a sentence while they are typed: leads from one to the next and back to one whose keyboard was
/// put away. Once all are typed, they are checked together. The screen says when, and what happens then:
///
///     gaps->SetData(run, {.onAllTyped = [this] { ShowVerdict(gaps->Check(listened)); }});
///     gaps->Add(field, {.longestText = 6}, "orange"); // in reading order
///     gaps->Start();
class GapGroup : public Component {
public:
    /// Times are in seconds.
    struct Data {
        int mostChecks = 3;
        float untilNext = 0.2f;         ///< to the check, and to a gap that Enter doesn't lead to
        float untilSpeltRight = 0.6f;   ///< after the check, for letter case and accents of right answers
        bool showsLastMistakes = false; ///< for a second, before the answer is given away
        std::function<void()> onAllTyped;
    };
    /// No gaps yet. When the run is over, the keyboard goes and nothing happens any more.
    void SetData(ScreenRun& run, Data next);
    /// `typing` says what the mode allows and wants to hear; clicks and the end of typing are the group's.
    void Add(ChunkInput& field, ChunkInput::Data typing, std::string answer,
             std::vector<std::string> alternatives = {});

    /// Brings the keyboard to the first gap that is to be typed.
    void Start();
    /// Judges all gaps together and shows it. Those that were right before count as they stand there.
    std::vector<GradedGap> Check(bool listened);
    /// Empties the wrong ones and leads to them.
    void TryAgain();

    int Checks() const { return checks; }
    /// All gaps are right, or there is no other check.
    bool IsDone() const;
    /// Has the keyboard, or had it last. Null before the first.
    ChunkInput* Current() const { return current.Get(); }
    size_t Count() const { return gaps.size(); }
    ChunkInput& Field(size_t gap) const { return *gaps[gap].field; }

private:
    struct Gap {
        Handle<ChunkInput> field;
        std::string answer;
        std::vector<std::string> alternatives;
        GradedGap graded; ///< at the last check
        bool hasListened = false;
    };

    ChunkInput* NextOpen(const ChunkInput* except = nullptr) const;
    void Activate(ChunkInput& field);
    void Release();
    void Close();
    Routine LeadOn(bool atOnce);
    Routine BringBack();
    bool IsLastCheck() const { return checks >= data.mostChecks; }
    Routine ShowCorrected();
    static void GiveAway(const Gap& gap);

    Inject<KeyboardOffsetControls> keyboardOffsets;
    Data data;
    std::vector<Gap> gaps;
    Handle<ChunkInput> current;
    RoutineSlot way; ///< of the keyboard
    RoutineSlot correction;
    int checks = 0;
};

} // namespace Tavro::UI
