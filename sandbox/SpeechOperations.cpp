#include "Describe.h"
#include "Text.h"

#include <algorithm>
#include <cstring>
#include <sstream>

namespace Tavro::SandboxParts {

namespace {

std::uint32_t Number(const std::string& bytes, std::size_t from, int size) {
    std::uint32_t value = 0;
    for (int i = 0; i < size; ++i)
        value |= std::uint32_t(static_cast<unsigned char>(bytes[from + i])) << 8 * i;
    return value;
}

/// The length of a recording in seconds. Anything but a 16-bit PCM WAV is refused, since the judges need
/// that.
double RecordingLength(const Call& call) {
    const auto found = call.parts.find("audioSample");
    if (found == call.parts.end()) throw Refusal(400, "the part \"audioSample\" is missing");
    const std::string& wave = found->second;
    if (wave.size() < 44 || wave.compare(0, 4, "RIFF") != 0 || wave.compare(8, 8, "WAVEfmt ") != 0)
        throw Refusal(400, "the recording isn't a WAV file");
    const std::uint32_t bytesPerSecond = Number(wave, 28, 4);
    if (Number(wave, 20, 2) != 1 || Number(wave, 34, 2) != 16 || bytesPerSecond == 0)
        throw Refusal(400, "the recording isn't 16-bit PCM");
    return double(wave.size() - 44) / bytesPerSecond;
}

/// What the item's author wants to hear about this recording: its list of verdicts counts the attempts.
Json Verdict(Backend& backend, const Json& context) {
    const auto found = backend.sessions.find(context.at("sessionId"));
    if (found == backend.sessions.end()) throw Refusal(404, "no such session");
    Session& session = found->second;
    const std::string itemId = context.at("sessionItemId");
    for (const Item& item : session.lesson->items) {
        if (itemId.starts_with(session.run.IdOf(item))) {
            const std::size_t attempt = session.attempts[itemId]++;
            return attempt < item.verdicts.size() ? item.verdicts[attempt] : Json("Correct");
        }
    }
    throw Refusal(404, "no such item in this session");
}

std::vector<std::string> Words(const std::string& text) {
    std::istringstream in(text);
    std::vector<std::string> words;
    for (std::string word; in >> word;)
        words.push_back(word);
    return words;
}

std::string Bare(std::string word) {
    std::erase_if(word, [](unsigned char c) { return std::ispunct(c) && c != '\''; });
    return Lower(word);
}

/// The reply's words and those that the model answer adds, with marks that tell which is which.
Json MarkedReply(const std::string& reply, const std::string& model) {
    const std::vector<std::string> said = Words(reply), wanted = Words(model);
    std::vector<std::vector<int>> common(said.size() + 1, std::vector<int>(wanted.size() + 1));
    for (std::size_t i = said.size(); i-- > 0;) {
        for (std::size_t j = wanted.size(); j-- > 0;) {
            common[i][j] = Bare(said[i]) == Bare(wanted[j]) ? common[i + 1][j + 1] + 1
                                                            : std::max(common[i + 1][j], common[i][j + 1]);
        }
    }

    std::string text;
    Json operations = Json::array();
    auto add = [&](const char* type, const std::string& word) {
        if (!text.empty()) text += ' ';
        const std::size_t start = Units(text);
        text += word;
        if (!operations.empty() && operations.back()["operationType"] == type)
            operations.back()["endIndex"] = Units(text);
        else
            operations.push_back({{"operationType", type}, {"startIndex", start}, {"endIndex", Units(text)}});
    };
    std::size_t i = 0, j = 0;
    while (i < said.size() || j < wanted.size()) {
        if (i < said.size() && j < wanted.size() && Bare(said[i]) == Bare(wanted[j])) {
            add("Equals", wanted[j]);
            ++i, ++j;
        } else if (j == wanted.size() || (i < said.size() && common[i + 1][j] >= common[i][j + 1])) {
            add("Delete", said[i++]);
        } else {
            add("Insert", wanted[j++]);
        }
    }
    return {{"fullResultString", text}, {"textOperationsToReachModelAnswer", operations}};
}

// A verdict is "Correct", "NotRecognized" or an object: {"heard": ...} something else was said, {"tagged":
// ..., "score": 0.6} the sentence was said with faults.
Json JudgeSentence(const Json& verdict) {
    if (verdict.is_string()) return {{"errorClass", verdict}};
    if (verdict.contains("heard"))
        return {{"errorClass", "MisRecognized"}, {"asrResultString", verdict["heard"]}};
    const auto percent = static_cast<std::size_t>(verdict.at("score").get<double>() * 100);
    return {{"errorClass", "MisRecognized"},
            {"taggedTargetString", verdict.at("tagged")},
            {"gopResultString", verdict.value("gop", "")},
            {"score", Ratio(percent, 100)}};
}

// A verdict is "Correct", "Unclear", "NotRecognized" or {"faults": [...]} with one label for each target.
Json JudgeSounds(const Json& verdict, const Json& input, double length) {
    const std::size_t targets = input.at("targets").size();
    const bool recognised = verdict != "NotRecognized";
    Json answer = {{"utteranceNotRecognized", !recognised}, {"talpenMeta", input}};
    if (recognised) {
        answer["predictions"] =
            verdict.is_object() ? verdict.at("faults") : Json(std::vector<Json>(targets, verdict));
        answer["correctProbabilities"] = std::vector<double>(targets, verdict == "Correct" ? 0.93 : 0.31);
        answer["firstTargetWordTiming"] = {{"startTime", length * 0.2}, {"endTime", length * 0.6}};
    }
    return {{"errorClass", !recognised            ? "NotRecognized"
                           : verdict == "Correct" ? "Correct"
                                                  : "MisRecognized"},
            {"talpenResponse", answer}};
}

// A verdict is "Correct", "NotRecognized" or {"result": "PassClose", "heard": ...}.
Json JudgeReply(const Json& verdict, const Json& input) {
    const std::string target = input.at("target");
    Json answer = {{"target", target}};
    if (verdict == "NotRecognized") {
        answer["resultType"] = "NotRecognized";
    } else {
        const std::string heard = verdict.is_object() ? verdict.at("heard").get<std::string>() : target;
        answer["resultType"] = verdict.is_object() ? verdict.at("result") : Json("PassExact");
        answer["userTextEstimate"] = heard;
        answer["resultText"] = MarkedReply(heard, target);
    }
    return {{"reactBySpeakingResponse", answer}};
}

Json MetaData(const Call& call) {
    const auto found = call.parts.find("vokonMetaData");
    if (found == call.parts.end()) throw Refusal(400, "the part \"vokonMetaData\" is missing");
    return ParseSent(found->second);
}

Reply JudgeRecording(Backend& backend, Call& call) {
    const double length = RecordingLength(call);
    const Json metaData = MetaData(call);
    const Json& recognition = metaData.at("speechRecognition");
    const std::string service = recognition.at("speechRecognitionService");
    if (service != "asr" && service != "talpen" && service != "rbs")
        throw Refusal(400, "nobody here judges \"" + service + "\"");
    const Json& input = recognition.at(service + "Meta");
    const Json verdict = Verdict(backend, metaData.at("itemMetaData"));
    if (service == "talpen") return JudgeSounds(verdict, input, length);
    return service == "rbs" ? JudgeReply(verdict, input) : JudgeSentence(verdict);
}

/// The role-play follows the item's example conversation, whatever is said.
class Roleplay {
public:
    Roleplay(const Backend& backend, const Json& itemData)
        : item(backend.library.FindItem(itemData.at("speakingItemId"))) {
        if (!item || item->mode != "roleplayBot") throw Refusal(404, "no such role-play");
    }

    /// The line of this speaker after so many lines of the learner; null when the example has ended.
    const Json* Line(const std::string& role, std::size_t learnerLines) const {
        for (const Json& line : Lines()) {
            if (line.at("role") == role && learnerLines-- == 0) return &line;
        }
        return nullptr;
    }

    /// Whether nothing follows this line of the bot.
    bool IsLast(const Json& line) const {
        return &line == &Lines().back() || &line == &item->content.at("giveUpLine");
    }

    const Json& Lines() const { return item->extras.at("conversation"); }
    const Item& Content() const { return *item; }

private:
    const Item* item;
};

/// How often the learner has said something that was understood.
std::size_t LearnerLines(const Json& conversation) {
    return std::count_if(conversation.begin(), conversation.end(),
                         [](const Json& line) { return line.at("role") == "user" && line.at("text") != ""; });
}

Reply Transcribe(Backend& backend, Call& call) {
    RecordingLength(call);
    const Json metaData = MetaData(call);
    const Json& conversation = metaData.at("speechRecognition").at("rpbMeta").at("conversationSoFar");
    const Roleplay roleplay(backend, metaData.at("itemData"));
    std::string text;
    if (Verdict(backend, metaData.at("itemMetaData")) != "NotRecognized") {
        if (const Json* line = roleplay.Line("user", LearnerLines(conversation))) text = line->at("text");
    }
    return Json{{"transcription", text}, {"transcriptionBeforeAutofix", text}};
}

/// How many of the learner's last lines weren't understood.
std::size_t UnheardInARow(const Json& conversation) {
    std::size_t count = 0;
    for (const Json& line : conversation) {
        if (line.at("role") == "user") count = line.at("text") == "" ? count + 1 : 0;
    }
    return count;
}

/// What the bot says next. It asks again for what it didn't hear, and gives up when it has no more to ask.
const Json& NextBotLine(const Roleplay& roleplay, const Json& conversation) {
    const Json& content = roleplay.Content().content;
    const Json& errorLines = content.at("errorCases");
    const std::size_t unheard = UnheardInARow(conversation);
    const Json* line = unheard == 0 ? roleplay.Line("interlocutor", LearnerLines(conversation)) : nullptr;
    if (line) return *line;
    return unheard > 0 && unheard <= errorLines.size() ? errorLines[unheard - 1] : content.at("giveUpLine");
}

Reply BotLine(Backend& backend, Call& call) {
    const Roleplay roleplay(backend, call.body.at("itemData"));
    const Json& line = NextBotLine(roleplay, call.body.at("conversationSoFar"));
    const std::string text = line.at("text");
    return Json{{"endOfConversation", roleplay.IsLast(line)},
                {"interlocutorLineText", text},
                {"interlocutorLineAudio", backend.ClipAsBase64(roleplay.Content().voice, text)}};
}

Reply Hints(Backend& backend, Call& call) {
    const Roleplay roleplay(backend, call.body.at("itemData"));
    const Json* line = roleplay.Line("user", LearnerLines(call.body.at("conversationSoFar")));
    return Json{{"hints", line ? line->value("hints", Json::array()) : Json::array()}};
}

Reply Translate(Backend& backend, Call& call) {
    const Roleplay roleplay(backend, call.body.at("itemData"));
    const Json& wanted = call.body.at("translationData").at("lineToTranslate");
    const Json& content = roleplay.Content().content;
    Json known = roleplay.Lines();
    known.insert(known.end(), content["errorCases"].begin(), content["errorCases"].end());
    known.push_back(content["giveUpLine"]);
    for (const Json& line : known) {
        if (line["text"] == wanted) return Json{{"translation", line.at("translation")}};
    }
    throw Refusal(404, "this line isn't in the role-play");
}

Reply Feedback(Backend& backend, Call& call) {
    const Roleplay roleplay(backend, call.body.at("itemData"));
    return Json{{"feedback", roleplay.Content().extras.at("feedback")}};
}

} // namespace

std::span<const Operation> SpeechOperations() {
    static const Operation operations[] = {
        {"POST", "/vokon", true, JudgeRecording},          {"POST", "/rpb/transcription", true, Transcribe},
        {"POST", "/rpb/interlocutor-line", true, BotLine}, {"POST", "/rpb/hints", true, Hints},
        {"POST", "/rpb/translation", true, Translate},     {"POST", "/rpb/feedback", true, Feedback},
    };
    return operations;
}

} // namespace Tavro::SandboxParts
