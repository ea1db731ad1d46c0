#pragma once

#include "Json.h"

#include <map>
#include <optional>
#include <string>
#include <vector>

namespace Tavro::SandboxParts {

/// One exercise as the data file tells it, completed with what follows from its place and its spoken texts.
struct Item {
    std::string mode; ///< the envelope's member: "easy", "main" ...
    Json content;
    std::string voice; ///< of the partner, or of everything when there is none
    bool review = false;
    Json verdicts; ///< how its recordings are judged, attempt by attempt
    Json extras;   ///< other members beside the mode, for the operations that serve this item

    int Id() const { return content.value("exerciseItemId", 0); }
};

struct Lesson {
    int id = 0;
    int number = 0;
    std::string name;
    std::string skillArea;
    Json review; ///< topics on the splash
    Json fresh;
    Json endReport;
    std::vector<Item> items; ///< the review part first
};

struct Course {
    int id = 0;
    std::string name;
    std::string description;
    std::string picture;
    std::vector<Lesson> lessons;
};

struct Goal {
    int id = 0;
    std::string name;
    std::string description;
    std::string picture;
    std::string level;
    std::vector<Course> courses;
};

/// A text that has a sound clip.
struct Clip {
    std::string voice;
    bool slow = false;
    std::string text;

    std::string File() const;    ///< follows from the other members
    std::string Address() const; ///< as items carry it
};

/// All goals with their courses, read once.
class Library {
public:
    explicit Library(const std::filesystem::path& dataFolder);

    const std::vector<Goal>& Goals() const { return goals; }
    /// The lessons of a starting-level test, by the name of its data file.
    const Goal& LevelTest(const std::string& name) const { return levelTests.at(name); }
    const std::map<std::string, Goal>& LevelTests() const { return levelTests; }
    const Lesson* FindLesson(int lessonId) const;
    const Item* FindItem(int exerciseItemId) const;
    const std::vector<Clip>& Clips() const { return clips; }

    /// The address of a clip, which is remembered for `Clips`.
    std::string Speak(const std::string& voice, bool slow, const std::string& text);

private:
    Goal ReadGoal(const std::filesystem::path& dataFolder, const Json& told);
    Course ReadCourse(const std::filesystem::path& file);
    Item ReadItem(const Json& told, int id, bool review);
    void SetUpConversation(Item& item);

    std::vector<Goal> goals;
    std::map<std::string, Goal> levelTests;
    std::vector<Clip> clips;
};

} // namespace Tavro::SandboxParts
