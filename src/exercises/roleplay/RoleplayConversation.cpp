/*
 * Keeps the record of a role-play and derives from it the bot's next error line, the outcome, the
 * progress and the backend requests. Lines come in through the `Add` methods, which also reset or
 * raise the two error counters. `NextAfterError` and `HowItEnds` read those counters. The requests
 * are put together from shared pieces: `SoFar` for the lines, `MaterialOfItem` for the exercise
 * and `About` for the fields that most requests have in common.
 */
#include "exercises/roleplay/RoleplayConversation.h"

#include "exercises/Faults.h"

#include <algorithm>
#include <cmath>

namespace Tavro::UI {

using namespace Model;
using Role = RpbConversationLineRole;

// Both limits are still tolerated; the third in a row is what goes over them.
static constexpr int mostErrors = 2;
static constexpr int mostUnheard = 2;
static constexpr float progressAsExpected = 0.8f;

// Gives an empty string when the text or the chosen field is missing; it doesn't fall back to the
// other language.
std::string ScenarioText(const Ref<TranslatableText>& text, UserLevel level) {
    if (!text) return {};
    bool isBeginner = level == UserLevel::Beginner || level == UserLevel::Elementary;
    return isBeginner ? text->translation.OrEmpty() : text->text.OrEmpty();
}

bool HasText(const Ref<TranslatableTextWithAudio>& line) {
    return line && !Faults::IsBlank(line->text);
}

// `item` in the initialiser of `level` is the member, which is declared and so set before it. The
// parameter is called `newItem` because it has been moved from by then. The item must not be null.
RoleplayConversation::RoleplayConversation(Ref<SessionItemRoleplayBot> newItem, Ref<ItemMetaData> context,
                                           GoalLevel level)
    : item(std::move(newItem)),
      context(std::move(context)),
      level(level == GoalLevel() ? item->level : level) {
    // Drops missing and blank lines here, so `NextAfterError` can pick by index without checking.
    std::ranges::copy_if(item->errorCases, std::back_inserter(errorLines), HasText);
}

// ---- Lines

void RoleplayConversation::Add(Role role, const std::string& text, const std::string& translation) {
    lines.push_back({Make(RpbConversationLine{.role = role, .text = text}), translation});
}

// Leaves `errorFlowCount` alone, so adding an error line this way doesn't forget the error that
// led to it.
void RoleplayConversation::AddWrittenLine(const TranslatableTextWithAudio& line) {
    Add(Role::Interlocutor, line.text.OrEmpty(), line.translation.OrEmpty());
}

void RoleplayConversation::AddReply(const std::string& text) {
    errorFlowCount = 0;
    Add(Role::Interlocutor, text);
}

// An empty answer still becomes a line, and raises the count of unheard ones. Two empty answers
// and then "Hi" give 1, 2 and 0.
void RoleplayConversation::AddAnswer(const std::string& text) {
    emptyTranscriptions = text.empty() ? emptyTranscriptions + 1 : 0;
    Add(Role::User, text);
}

// ---- Errors

RoleplayConversation::LineAfterError RoleplayConversation::NextAfterError() {
    // The count goes up before the list is checked, so it rises even when there are no error
    // lines. That check also keeps the index below from wrapping around at size 0.
    gaveUp = ++errorFlowCount > mostErrors || errorLines.empty();
    if (gaveUp) return {item->giveUpLine, true};
    // The last line is repeated when there are too few. With one line, the first and second error
    // both give index 0; with two, they give 0 and 1.
    return {errorLines[std::min(size_t(errorFlowCount), errorLines.size()) - 1]};
}

RoleplayConversation::End RoleplayConversation::HowItEnds() const {
    // Looked at first, so a conversation with too many unheard answers counts as `Unheard` even if
    // the bot gave up too.
    if (emptyTranscriptions > mostUnheard) return End::Unheard;
    return gaveUp ? End::GivenUp : End::Completed;
}

// ---- Progress

/// Each line more than the example has closes a third of the gap that is left.
float RoleplayConversation::Progress() const {
    // With 4 expected answers, 2 give 0.4 and 4 give 0.8; a fifth gives 1 - 0.2 * 2/3, about 0.87,
    // and a sixth about 0.91. Answers that weren't understood don't count.
    auto said = std::ranges::count_if(lines, [](auto& line) {
        return line.said->role == Role::User && !line.said->text.OrEmpty().empty();
    });
    auto expected = std::ranges::count_if(item->exampleConversation,
                                          [](auto& line) { return line && line->role == Role::User; });
    // The `max` avoids 0 / 0 when the example has no user lines: progress is then 0 at first and
    // about 0.87 after one answer.
    if (said <= expected) return progressAsExpected * float(said) / float(std::max(expected, 1L));
    return 1 - (1 - progressAsExpected) * std::pow(2 / 3.f, float(said - expected));
}

// ---- Requests

Ref<SpeakingItemData> RoleplayConversation::ItemData() const {
    // The index is the number of lines so far, those of both speakers, so it changes with each
    // line added.
    return Make(SpeakingItemData{
        .speakingItemId = item->exerciseItemId, .speakingItemIndex = int(lines.size()), .attempts = 0});
}

// Takes only what was said; the translations kept beside the lines stay out of the requests.
List<Ref<RpbConversationLine>> RoleplayConversation::SoFar() const {
    std::vector<Ref<RpbConversationLine>> said;
    for (auto& line : lines)
        said.push_back(line.said);
    return said;
}

// Works for request types that have these three fields. `itemMaterial` is left to the caller, as
// its type differs from request to request.
template<class Request>
Request RoleplayConversation::About() const {
    Request request;
    request.conversationSoFar = SoFar();
    request.itemData = ItemData();
    request.itemMetaData = context;
    return request;
}

// Skips null entries, but an entry without text still adds an empty string.
static List<Text> TextsOf(const List<Ref<TranslatableTextWithAudio>>& list) {
    std::vector<Text> texts;
    for (auto& entry : list)
        if (entry) texts.push_back(entry->text.OrEmpty());
    return texts;
}

std::string RoleplayConversation::Instruction() const {
    return item->userInstruction ? item->userInstruction->text.OrEmpty() : "";
}

// Fits material types that have these four fields; what only one of them needs is added by the
// caller.
template<class Material>
Material RoleplayConversation::MaterialOfItem() const {
    Material material;
    material.level = level;
    material.userInstructionEn = Instruction();
    material.phrasesEn = TextsOf(item->phrases);
    material.wordsEn = TextsOf(item->words);
    return material;
}

// Doesn't go through `About`, so neither the item data nor the context is in here; a caller that
// needs them has `ItemData` and `Context`.
Ref<SpeechRecognitionMeta> RoleplayConversation::TranscriptionInput() const {
    return Make(SpeechRecognitionMeta{
        .speechRecognitionService = SpeechRecognitionService::Rpb,
        .rpbMeta = Make(RpbTranscriptionMeta{
            .conversationSoFar = SoFar(),
            .itemMaterial = Make(MaterialOfItem<RpbTranscriptionRequestItemMaterial>())})});
}

Ref<RpbInterlocutorLineRequest> RoleplayConversation::InterlocutorLineRequest() const {
    // The only material that also carries the example conversation and the interlocutor's identity
    // and voice.
    auto material = MaterialOfItem<RpbInterlocutorLineRequestItemMaterial>();
    material.exampleConversation =
        std::vector(item->exampleConversation.begin(), item->exampleConversation.end());
    material.interlocutorIdentity = item->interlocutorIdentity.OrEmpty();
    material.interlocutorVoiceName = item->interlocutorVoiceName.OrEmpty();
    auto request = About<RpbInterlocutorLineRequest>();
    request.itemMaterial = Make(material);
    return Make(request);
}

Ref<RpbHintsRequest> RoleplayConversation::HintsRequest() const {
    auto request = About<RpbHintsRequest>();
    request.itemMaterial = Make(MaterialOfItem<RpbHintsRequestItemMaterial>());
    return Make(request);
}

// Takes the line as text, not by its index, and sends just the instruction as material, without
// level, words or phrases.
Ref<RpbTranslationRequest> RoleplayConversation::TranslationRequest(const std::string& line) const {
    auto request = About<RpbTranslationRequest>();
    request.itemMaterial = Make(RpbTranslationRequestItemMaterial{.userInstructionEn = Instruction()});
    request.translationData =
        Make(RpbTranslationRequestData{.translationLanguage = RpbLanguage::Es419, .lineToTranslate = line});
    return Make(request);
}

Ref<RpbFeedbackRequest> RoleplayConversation::FeedbackRequest() const {
    auto request = About<RpbFeedbackRequest>();
    request.itemMaterial = Make(MaterialOfItem<RpbFeedbackRequestItemMaterial>());
    request.feedbackData = Make(RpbFeedbackRequestData{.feedbackLanguage = RpbLanguage::Es419});
    return Make(request);
}

} // namespace Tavro::UI
