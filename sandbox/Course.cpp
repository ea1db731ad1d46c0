/*
 * Turns the JSON of the data folder into goals, courses, lessons and items, and gives their spoken
 * texts the addresses of sound clips. The Library constructor starts it; ReadGoal, ReadCourse and
 * ReadItem each go one level down. ReadItem lets SoundMaker walk an item's content, and the
 * addresses come from Library::Speak, which also notes each clip once. Ids follow from places:
 * course id times 100 plus lesson number, and that times 100 plus item number, so FindItem gets
 * the lesson back by division.
 */
#include "Course.h"

#include <algorithm>
#include <cstdint>
#include <cstdio>
#include <fstream>
#include <regex>
#include <set>

namespace Tavro::SandboxParts {

namespace {

// Speaks for items that name no voice, and for nodes marked as the user's.
const std::string narrator = "grace";

/// What a voice says: the text without gap braces and markup tags.
std::string SpokenText(const std::string& text) {
    static const std::regex marks(R"(\[/?[A-Za-z-]+\]|[{}])");
    return std::regex_replace(text, marks, "");
}

// Decides about slow answers alone; a transcription gets its slow clip in any mode.
bool HasSlowClips(const std::string& mode) {
    return mode == "pronunciation" || mode == "recitedConversation" || mode == "reaction" ||
           mode == "listeningComprehension";
}

/// Gives every spoken text inside an item the address of its clip.
class SoundMaker {
public:
    // Keeps references only, so the library and both strings must outlive it; ReadItem uses it
    // within a single expression.
    SoundMaker(Library& library, const std::string& mode, const std::string& partner)
        : library(library), mode(mode), partner(partner) {}

    // Goes through the children before the node itself, so the audio members that AddClips adds
    // are not visited in turn.
    void Visit(Json& node) const {
        if (node.is_array()) {
            for (Json& element : node)
                Visit(element);
        }
        if (!node.is_object()) return;
        for (auto& [name, member] : node.items()) {
            // Titles and expected answers get their clips from the node that holds them, and
            // example conversations from SetUpConversation. A visit would also give a "text"
            // inside them an audio member in the two modes that voice plain texts.
            if (name != "title" && name != "userInstruction" && name != "exampleConversation" &&
                name != "exampleExpectedAnswer")
                Visit(member);
        }
        AddClips(node);
    }

private:
    void AddClips(Json& node) const {
        const std::string voice = node.value("isUser", false) ? narrator : partner;
        AddClip(node, "answer", "answerAudio", voice);
        AddClip(node, "example", "exampleAudio", voice);
        AddClip(node, "title", "titleAudio", voice);
        if (node.contains("answerAudio") && HasSlowClips(mode))
            node["slowAnswerAudio"] = Sound(voice, true, node["answer"]["target"]);
        if (node.contains("transcription")) {
            node["audio"] = Sound(voice, false, node["transcription"]);
            node["slowAudio"] = Sound(voice, true, node["transcription"]);
        }
        // The clip takes the place of the text, so it has to be made before the text is erased.
        if (mode == "matching" && node.value("type", "") == "Audio") {
            node["audio"] = Sound(voice, false, node["text"]);
            node.erase("text");
        }
        if (mode == "reactBySpeaking" || mode == "roleplayBot") {
            if (node.contains("text")) node["audio"] = Sound(voice, false, node["text"]);
        }
        if (node.contains("exampleExpectedAnswer")) { // the learner's side of the talk has a voice of its own
            Json& line = node["exampleExpectedAnswer"];
            // With "grace" as partner the learner speaks as "emma", with any other partner as
            // "grace".
            line["audio"] = Sound(partner == narrator ? "emma" : narrator, false, line["text"]);
        }
    }

    void AddClip(Json& node, const char* spoken, const char* audio, const std::string& voice) const {
        // An answer, example or title that is a plain string, or has no target, gets no audio
        // member.
        if (node.contains(spoken) && node[spoken].is_object() && node[spoken].contains("target"))
            node[audio] = Sound(voice, false, node[spoken]["target"]);
    }

    Json Sound(const std::string& voice, bool slow, const std::string& text) const {
        return {{"url", library.Speak(voice, slow, text)}};
    }

    Library& library;
    const std::string& mode;
    const std::string& partner;
};

/// The app compares every character, but a sign at the end makes no answer wrong. The phrase itself isn't
/// among them: with a full stop it is nearly right, and no synonym of itself.
Json WithEachEnding(const Json& alternatives) {
    Json complete = Json::array();
    for (const Json& alternative : alternatives) {
        std::string words = alternative.at("text");
        const bool isQuestion = words.ends_with('?');
        // The question mark goes first because the loop puts it back: "Really?" gives "Really",
        // "Really." and "Really?", while "Great" gives "Great", "Great." and "Great!".
        if (isQuestion) words.pop_back();
        for (const char* sign : {"", ".", isQuestion ? "?" : "!"})
            complete.push_back({{"text", words + sign}});
    }
    return complete;
}

} // namespace

Json ReadJson(const std::filesystem::path& file) {
    std::ifstream in(file);
    if (!in) throw std::runtime_error("can't read " + file.string());
    try {
        // The last two arguments turn on exceptions, which the handler below needs, and the
        // skipping of comments.
        return Json::parse(in, nullptr, true, true);
    } catch (const Json::exception& error) {
        throw std::runtime_error(file.string() + ": " + error.what());
    }
}

Json ParseSent(const std::string& text) {
    constexpr int deepest = 100;
    return Json::parse(text, [](int depth, Json::parse_event_t, const Json&) {
        // The parser calls this while it reads, so a text that is too deep is refused before the
        // whole tree is built. Malformed text ends in the JSON library's own exception, not in a
        // Refusal.
        if (depth > deepest) throw Refusal(400, "nested too deeply");
        return true;
    });
}

std::string Clip::File() const {
    std::string words;
    std::uint32_t hash = 2166136261u;
    for (unsigned char c : text) {
        // This is 32-bit FNV-1a, whose multiplication is meant to wrap around. It covers every
        // byte of the text, so texts that differ only in case, in punctuation or after the cut
        // below still get different numbers, barring a collision.
        hash = (hash ^ c) * 16777619u;
        // An apostrophe vanishes without parting the word; other signs become one hyphen per run,
        // and none at the start.
        if (std::isalnum(c))
            words += static_cast<char>(std::tolower(c));
        else if (c != '\'' && !words.empty() && words.back() != '-')
            words += '-';
    }
    // Trimming comes after the cut, as the cut can leave a hyphen at the end. A text without
    // letters or digits leaves no words, and the name then begins with a hyphen.
    words.resize(std::min<std::size_t>(words.size(), 32));
    while (!words.empty() && words.back() == '-')
        words.pop_back();
    char number[12];
    std::snprintf(number, sizeof number, "%08x", hash);
    return words + "-" + voice + (slow ? "-slow-" : "-") + number + ".mp3";
}

std::string Clip::Address() const {
    return "/sounds/" + File();
}

// Every entry of the level-test folder is read as a test and filed under its name without the
// extension, so a stray file there makes the construction fail.
Library::Library(const std::filesystem::path& dataFolder) {
    for (const Json& told : ReadJson(dataFolder / "goals.json"))
        goals.push_back(ReadGoal(dataFolder, told));
    for (const auto& file : std::filesystem::directory_iterator(dataFolder / "level-test"))
        levelTests[file.path().stem()] = ReadGoal(dataFolder, ReadJson(file).at("goal"));
}

Goal Library::ReadGoal(const std::filesystem::path& dataFolder, const Json& told) {
    // The values fill the members of Goal in the order of their declaration; a missing one throws.
    Goal goal{told.at("id"),      told.at("name"),  told.at("description"),
              told.at("picture"), told.at("level"), {}};
    for (const std::string file : told.at("courses"))
        goal.courses.push_back(ReadCourse(dataFolder / "courses" / file));
    return goal;
}

static const Lesson* FindIn(const Goal& goal, int lessonId) {
    for (const Course& course : goal.courses) {
        for (const Lesson& lesson : course.lessons) {
            if (lesson.id == lessonId) return &lesson;
        }
    }
    return nullptr;
}

// Null when no lesson has the id. Goals are searched before level tests, so they win if both use
// an id. The pointer stays good as long as the library does, because only the list of clips grows
// after construction; sessions rely on this.
const Lesson* Library::FindLesson(int lessonId) const {
    for (const Goal& goal : goals) {
        if (const Lesson* found = FindIn(goal, lessonId)) return found;
    }
    for (const auto& [name, goal] : levelTests) {
        if (const Lesson* found = FindIn(goal, lessonId)) return found;
    }
    return nullptr;
}

const Item* Library::FindItem(int exerciseItemId) const {
    // Item 10203 is the third of lesson 102, which is the second of course 1. This holds for up to
    // 99 items in a lesson and 99 lessons in a course; a hundredth would run into the next one's
    // ids.
    const Lesson* lesson = FindLesson(exerciseItemId / 100);
    if (!lesson) return nullptr;
    const auto found = std::find_if(lesson->items.begin(), lesson->items.end(),
                                    [&](const Item& item) { return item.Id() == exerciseItemId; });
    return found == lesson->items.end() ? nullptr : &*found;
}

// Markup is removed before the name is formed, so texts that differ only in markup share a clip.
// The address contains voice, speed and hash, which makes it enough to recognise a known clip.
std::string Library::Speak(const std::string& voice, bool slow, const std::string& text) {
    Clip clip{voice, slow, SpokenText(text)};
    const std::string address = clip.Address();
    if (std::none_of(clips.begin(), clips.end(),
                     [&](const Clip& known) { return known.Address() == address; }))
        clips.push_back(std::move(clip));
    return address;
}

Course Library::ReadCourse(const std::filesystem::path& file) {
    // Stays outside the try block, as its errors name the file already.
    const Json told = ReadJson(file);
    try {
        Course course{told.at("id"), told.at("name"), told.at("description"), told.at("picture"), {}};
        for (const Json& entry : told.at("lessons")) {
            Lesson lesson;
            // The number is the place in the file. Moving a lesson, or putting one before it,
            // changes its id, under which accounts record progress.
            lesson.number = static_cast<int>(course.lessons.size()) + 1;
            lesson.id = course.id * 100 + lesson.number;
            lesson.name = entry.at("name");
            lesson.skillArea = entry.value("skillArea", "Vocabulary");
            lesson.review = entry.value("review", Json::array());
            lesson.fresh = entry.value("new", Json::array());
            lesson.endReport = entry.value("endReport", Json());
            // Numbering runs on from the review part: with two review items in lesson 102, the
            // first of the others is 10203.
            for (const char* part : {"reviewItems", "items"}) {
                for (const Json& item : entry.value(part, Json::array())) {
                    const int id = lesson.id * 100 + static_cast<int>(lesson.items.size()) + 1;
                    lesson.items.push_back(ReadItem(item, id, part == std::string("reviewItems")));
                }
            }
            course.lessons.push_back(std::move(lesson));
        }
        return course;
    } catch (const std::exception& error) {
        throw std::runtime_error(file.string() + ": " + error.what());
    }
}

Item Library::ReadItem(const Json& told, int id, bool review) {
    static const std::set<std::string> modes = {"conversation",
                                                "easy",
                                                "easyTyping",
                                                "interactiveTip",
                                                "listening",
                                                "main",
                                                "mediumTyping",
                                                "pronunciation",
                                                "listeningComprehension",
                                                "reaction",
                                                "speaking",
                                                "sentenceEasy",
                                                "sentenceMedium",
                                                "readingComprehension",
                                                "recitedConversation",
                                                "matching",
                                                "nlpWriting",
                                                "reactBySpeaking",
                                                "roleplayBot"};
    Item item;
    item.review = review;
    item.extras = told;
    // Members come in the order of their names; if several are modes, the last one counts and the
    // others stay in the extras.
    for (const auto& [name, content] : told.items()) {
        if (modes.contains(name)) {
            item.mode = name;
            item.content = content;
        }
    }
    if (item.mode.empty())
        throw std::runtime_error("an item without a mode that Course.cpp knows: " +
                                 told.dump().substr(0, 80));
    item.extras.erase(item.mode);
    item.verdicts = told.value("verdicts", Json::array());
    item.voice = told.value("voice", narrator);
    // Needs the mode and the voice set above, since both decide which clips are made.
    SoundMaker(*this, item.mode, item.voice).Visit(item.content);
    if (item.mode == "roleplayBot") SetUpConversation(item);
    if (item.mode == "main") item.content["alternatives"] = WithEachEnding(item.content.at("alternatives"));
    // Item::Id reads the id from here, and FindItem compares with it.
    item.content["exerciseItemId"] = id;
    if (item.mode == "speaking" || item.mode == "recitedConversation" || item.mode == "reactBySpeaking")
        item.content["speakingItemId"] = id;
    return item;
}

/// The example conversation also tells what the bot operations answer: hints and translations. The app gets
/// the bare lines.
void Library::SetUpConversation(Item& item) {
    Json& lines = item.content["exampleConversation"];
    // The full lines must be copied before the loop reduces them to role and text.
    item.extras["conversation"] = lines;
    for (Json& line : lines) {
        // Only notes the clip for Clips; the address isn't put into the line.
        if (line.at("role") == "interlocutor") Speak(item.voice, false, line.at("text"));
        line = {{"role", line["role"]}, {"text", line["text"]}};
    }
}

} // namespace Tavro::SandboxParts
