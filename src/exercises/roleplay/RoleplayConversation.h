#pragma once

#include "model/content/RoleplayBotItem.h"
#include "model/content/SpeechRequest.h"
#include "model/service/Levels.h"
#include "model/service/RoleplayBotTranscription.h"

#include <string>
#include <vector>

namespace Tavro::UI {

/// The title or task as this learner reads it: beginners in Spanish, all others in English.
std::string ScenarioText(const Model::Ref<Model::TranslatableText>& text, Model::UserLevel level);

/// Whether a written line, word or phrase is there and says something.
bool HasText(const Model::Ref<Model::TranslatableTextWithAudio>& line);

/// A role-play as far as it has come: its lines, what went wrong, and what the backend is told about it. The
/// backend keeps nothing, so each request takes along the whole conversation.
class RoleplayConversation {
public:
    RoleplayConversation() = default;
    /// `context` goes along with each request, see `ExerciseState::GetItemMetaData`. Without a level, that of
    /// the item is sent.
    RoleplayConversation(Model::Ref<Model::SessionItemRoleplayBot> item,
                         Model::Ref<Model::ItemMetaData> context, Model::GoalLevel level);

    // ---- Lines
    size_t Size() const { return lines.size(); }
    /// Stands in the item, with its translation.
    void AddWrittenLine(const Model::TranslatableTextWithAudio& line);
    /// The bot has thought it up. Earlier errors are forgotten.
    void AddReply(const std::string& text);
    /// What the learner said. Empty when nobody understood it.
    void AddAnswer(const std::string& text);
    /// It couldn't be written down.
    void AddLostAnswer() { Add(Model::RpbConversationLineRole::User, {}); }
    /// Empty where the backend has to be asked.
    const std::string& TranslationOf(size_t line) const { return lines.at(line).translation; }

    // ---- Errors
    int UnheardInARow() const { return emptyTranscriptions; }
    struct LineAfterError {
        Model::Ref<Model::TranslatableTextWithAudio> line;
        bool givesUp = false;
    };
    /// What the bot says after an error, which is counted here. The third one since its last reply is one too
    /// many.
    LineAfterError NextAfterError();

    enum class End { Completed, Unheard, GivenUp };
    End HowItEnds() const;

    /// The share that is done while the two still talk. It never gets to 1.
    float Progress() const;

    // ---- Requests
    const Model::Ref<Model::ItemMetaData>& Context() const { return context; }
    Model::Ref<Model::SpeakingItemData> ItemData() const;
    Model::Ref<Model::SpeechRecognitionMeta> TranscriptionInput() const;
    Model::Ref<Model::RpbInterlocutorLineRequest> InterlocutorLineRequest() const;
    Model::Ref<Model::RpbHintsRequest> HintsRequest() const;
    Model::Ref<Model::RpbTranslationRequest> TranslationRequest(const std::string& line) const;
    Model::Ref<Model::RpbFeedbackRequest> FeedbackRequest() const;

private:
    struct Line {
        Model::Ref<Model::RpbConversationLine> said;
        std::string translation;
    };
    void Add(Model::RpbConversationLineRole role, const std::string& text,
             const std::string& translation = {});
    Model::List<Model::Ref<Model::RpbConversationLine>> SoFar() const;
    /// A request with what all of them have.
    template<class Request>
    Request About() const;
    std::string Instruction() const;
    template<class Material>
    Material MaterialOfItem() const;

    Model::Ref<Model::SessionItemRoleplayBot> item;
    Model::Ref<Model::ItemMetaData> context;
    Model::GoalLevel level{};
    std::vector<Model::Ref<Model::TranslatableTextWithAudio>> errorLines;
    std::vector<Line> lines;
    int emptyTranscriptions = 0; ///< since the learner was last understood
    int errorFlowCount = 0;      ///< since the bot's last reply
    bool gaveUp = false;
};

} // namespace Tavro::UI
