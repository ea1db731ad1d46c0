/*
 * Keeps a spoken dialogue as one list, in the order its lines were added, and answers questions
 * about it by counting over that list. No totals are stored, so nothing has to be kept in step
 * when a line is added. A partner's line has no correctness, so it drops out of the counts of
 * results.
 */
#include "exercises/reacting/ReactBySpeakingHistory.h"

#include "core/text/TextPieces.h"

#include <algorithm>

namespace Tavro::UI {

using Model::SpeechResultType;

void ReactBySpeakingHistory::AddInterlocutorLine(std::string text, std::shared_ptr<AudioHandle> audio) {
    entries.push_back({.text = std::move(text), .audio = std::move(audio)});
}

void ReactBySpeakingHistory::AddUserLine(std::string text, SpeechResultType resultType,
                                         std::shared_ptr<AudioHandle> audio,
                                         const Operations& operationsToReachModelAnswer) {
    std::vector<SentPiece> sent;
    // A null operation still takes its place as an empty piece, because `piece.sent` serves below
    // as an index into the operations.
    for (auto& operation : operationsToReachModelAnswer)
        sent.push_back(operation ? SentPiece{operation->startIndex, operation->endIndex} : SentPiece{});
    std::vector<Correction> corrections;
    for (auto& piece : PiecesOf(text, sent))
        corrections.push_back({operationsToReachModelAnswer[piece.sent]->operationType, piece.characters});
    // `text` is moved from here, so the corrections have to be worked out before.
    entries.push_back({std::move(text), std::move(audio), true, resultType, std::move(corrections)});
}

std::shared_ptr<AudioHandle> ReactBySpeakingHistory::LatestInterlocutorAudio() const {
    auto latest = std::ranges::find(entries.rbegin(), entries.rend(), false, &HistoryStep::isUser);
    return latest == entries.rend() ? nullptr : latest->audio;
}

int ReactBySpeakingHistory::UserAnswers() const {
    return int(std::ranges::count(entries, true, &HistoryStep::isUser));
}

int ReactBySpeakingHistory::CorrectAnswers() const {
    return int(std::ranges::count_if(
        entries, [](auto& entry) { return entry.correctness && IsPass(*entry.correctness); }));
}

bool ReactBySpeakingHistory::AreAllEntriesExactMatch() const {
    // With three answers, two of them exact, 2 == 3 is false; without answers, 0 == 0 makes it
    // true.
    return std::ranges::count(entries, SpeechResultType::PassExact, &HistoryStep::correctness) ==
           UserAnswers();
}

bool ReactBySpeakingHistory::IsAnyEntryIncorrect() const {
    return CorrectAnswers() < UserAnswers();
}

bool ReactBySpeakingHistory::IsAnyEntryCloseCorrect() const {
    return std::ranges::count(entries, SpeechResultType::PassClose, &HistoryStep::correctness) > 0;
}

} // namespace Tavro::UI
