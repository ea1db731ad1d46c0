#pragma once

#include "engine/text/TextLayout.h"
#include "media/audio/AudioHandle.h"
#include "model/content/SpeechResponse.h"

#include <optional>
#include <string>
#include <vector>

namespace Tavro::UI {

/// What was said in a spoken dialogue, line by line, and how the learner's lines were judged.
class ReactBySpeakingHistory {
public:
    /// A piece of a learner's line on its way to the model answer: kept, struck out or put in. What is put in
    /// is part of the text, too.
    struct Correction {
        Model::TextOperationType type;
        Engine::TextRange characters;

        bool operator==(const Correction&) const = default;
    };
    struct HistoryStep {
        std::string text;
        std::shared_ptr<AudioHandle> audio;
        bool isUser = false;
        std::optional<Model::SpeechResultType> correctness; ///< of the learner's lines
        std::vector<Correction> corrections;                ///< in the text's order
    };
    using Operations = Model::List<Model::Ref<Model::TextOperation>>;

    void AddInterlocutorLine(std::string text, std::shared_ptr<AudioHandle> audio);
    void AddUserLine(std::string text, Model::SpeechResultType resultType, std::shared_ptr<AudioHandle> audio,
                     const Operations& operationsToReachModelAnswer);

    const std::vector<HistoryStep>& HistoryEntries() const { return entries; }
    /// Null before the partner has said anything.
    std::shared_ptr<AudioHandle> LatestInterlocutorAudio() const;

    int UserAnswers() const;
    int CorrectAnswers() const;
    bool AreAllEntriesExactMatch() const;
    bool IsAnyEntryIncorrect() const;
    bool IsAnyEntryCloseCorrect() const;

private:
    std::vector<HistoryStep> entries;
};

/// Whether the backend takes an answer for a right one.
constexpr bool IsPass(Model::SpeechResultType result) {
    return result == Model::SpeechResultType::PassExact || result == Model::SpeechResultType::PassClose;
}

} // namespace Tavro::UI
