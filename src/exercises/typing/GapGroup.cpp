/*
 * Leads the keyboard through the gaps of a sentence and grades them together. The callbacks set in
 * Add start a routine in `way`, which goes to the next open gap or, if there is none, calls
 * `onAllTyped`. Check shows the marks and starts `correction`, which later puts the corrected
 * texts in their place; TryAgain empties the wrong gaps and leads on. The order is SetData, Add
 * for each gap, then Start.
 */
#include "exercises/typing/GapGroup.h"

#include "engine/text/Markup.h"

#include <algorithm>

namespace Tavro::UI {

static constexpr float untilCorrected = 1;

void GapGroup::SetData(ScreenRun& run, Data next) {
    Close();
    data = std::move(next);
    gaps.clear();
    checks = 0;
    // The run may outlast the group, so the handle is tested before it is used.
    run.life.Add([self = Handle(this)] {
        if (self) self->Close();
    });
}

void GapGroup::Add(ChunkInput& field, ChunkInput::Data typing, std::string answer,
                   std::vector<std::string> alternatives) {
    typing.doOnClicked = [this, &field] { Activate(field); };
    typing.doOnEndEdit = [this, &field] {
        // Moving on to another gap can end the editing of the old one. By then `current` is the
        // new gap, so the old one doesn't call the keyboard back.
        if (current == &field) way = BringBack();
    };
    typing.doOnSubmit = [this, &field, tell = typing.doOnSubmit] {
        way = LeadOn(!field.IsOverfull());
        if (tell) tell();
    };
    field.SetData(std::move(typing));
    gaps.push_back({field, std::move(answer), std::move(alternatives)});
}

// ---- The keyboard's way

void GapGroup::Start() {
    if (auto* first = NextOpen()) Activate(*first);
}

ChunkInput* GapGroup::NextOpen(const ChunkInput* except) const {
    // Searches from the first gap, not from the current one, so a gap that was passed over gets
    // its turn.
    for (auto& gap : gaps) {
        ChunkInput& field = *gap.field;
        if (&field != except && field.IsOpen() && !field.IsTyped()) return &field;
    }
    return nullptr;
}

void GapGroup::Activate(ChunkInput& field) {
    way = Routine();
    if (current) current->SetShouldBlockKeyboardDeselect(false);
    current = field;
    field.SetShouldBlockKeyboardDeselect(true);
    keyboardOffsets->ChangeDownwardsOffsetAllowed(false);
    field.ActivateInput(NextOpen(&field));
}

/// Whoever types on after Enter loses no letter. What is too much for one gap stays out of the next.
Routine GapGroup::LeadOn(bool atOnce) {
    // With nothing left to type the keyboard goes at once, but the check still waits for
    // `untilNext`.
    if (!NextOpen()) Release();
    if (!atOnce || !NextOpen()) co_await Seconds(data.untilNext);
    if (auto* next = NextOpen()) {
        Activate(*next);
        if (atOnce) next->ExpectSecondEnter();
    } else if (auto check = data.onAllTyped) {
        check();
    }
}

Routine GapGroup::BringBack() {
    co_await Seconds(untilKeyboardReturns);
    Activate(*current);
}

/// The keyboard may go, and what it has moved comes down.
void GapGroup::Release() {
    if (current) {
        current->SetShouldBlockKeyboardDeselect(false);
        current->DeactivateField();
    }
    keyboardOffsets->ChangeDownwardsOffsetAllowed(true);
}

void GapGroup::Close() {
    way = Routine();
    correction = Routine();
    if (current) Release();
    current = nullptr;
}

// ---- The check

std::vector<GradedGap> GapGroup::Check(bool listened) {
    // Counted first, so that the grading and IsLastCheck see the number of this check: the third
    // of 3 is the last.
    ++checks;
    std::vector<GradedGap> graded;
    for (auto& gap : gaps) {
        // A closed gap counts as right because TryAgain has opened the wrong ones again. It has to
        // run between two checks.
        bool wasRight = !gap.field->IsOpen();
        std::string typed = wasRight ? gap.graded.answer : gap.field->UserAnswer();
        // Once set, this stays for the gap's later checks.
        if (!wasRight) gap.hasListened |= listened;
        gap.graded = GradeGap(typed, gap.answer, gap.alternatives, checks, gap.hasListened && !wasRight);
        graded.push_back(gap.graded);
        if (gap.graded.IsRight())
            gap.field->ShowCorrectAnswer(gap.graded.marked);
        else if (IsLastCheck() && !data.showsLastMistakes)
            GiveAway(gap);
        else
            gap.field->ShowWrongAnswer(gap.graded.marked);
    }
    correction = ShowCorrected();
    return graded;
}

Routine GapGroup::ShowCorrected() {
    co_await Seconds(data.untilSpeltRight);
    for (auto& gap : gaps)
        if (gap.graded.IsRight()) gap.field->ShowCorrectAnswer(gap.graded.corrected);
    // The two waits add up to `untilCorrected`: 0.6 s and 0.4 s by default. `untilSpeltRight`
    // should therefore not exceed 1.
    co_await Seconds(untilCorrected - data.untilSpeltRight);
    for (auto& gap : gaps) {
        if (gap.graded.IsRight()) continue;
        IsLastCheck() ? GiveAway(gap) : gap.field->ShowWrongAnswer(gap.graded.corrected);
    }
}

void GapGroup::GiveAway(const Gap& gap) {
    gap.field->ShowCorrectAnswer(EscapeMarkup(gap.graded.answer), true);
}

bool GapGroup::IsDone() const {
    return IsLastCheck() ||
           std::ranges::all_of(gaps, [](auto& gap) { return gap.graded.step && gap.graded.IsRight(); });
}

void GapGroup::TryAgain() {
    // Stopped before the gaps are emptied, or its late ShowWrongAnswer would close a gap that is
    // being typed again.
    correction = Routine();
    for (auto& gap : gaps)
        if (!gap.graded.IsRight()) gap.field->Reset();
    way = LeadOn(false);
}

} // namespace Tavro::UI
