#pragma once

#include "Accounts.h"
#include "Course.h"
#include "LessonRun.h"

#include <functional>
#include <map>
#include <optional>
#include <span>
#include <string>

namespace Tavro::SandboxParts {

/// A started lesson.
struct Session {
    std::string owner; ///< the account's uuid
    const Lesson* lesson;
    LessonRun run;
    std::string nameInRecord;            ///< what its end completes; empty: nothing
    std::map<std::string, Json> answers; ///< by finished item: a repeated result gets the same next item
    std::map<std::string, int> attempts; ///< recordings judged, by item and line
    bool abandoned = false;              ///< the same lesson was begun anew
};

/// Everything that the operations work on. One call at a time uses it.
struct Backend {
    Backend(const std::filesystem::path& dataFolder, const std::filesystem::path& stateFile);

    /// The clip of a line that travels inside an answer.
    std::string ClipAsBase64(const std::string& voice, const std::string& text) const;

    Clock clock;
    std::filesystem::path dataFolder;
    Library library;
    Accounts accounts;
    std::map<std::string, Session> sessions;
    std::map<std::string, bool> flags;
    std::string contentAddress;
};

struct Call {
    std::string path;
    std::string tail;                           ///< what follows an operation's path that ends in "/"
    std::map<std::string, std::string> headers; ///< names in lower case
    std::map<std::string, std::string> query;
    std::map<std::string, std::string> parts; ///< of a multipart body
    Json body;
    Account* account = nullptr; ///< whose bearer token it carries
};

struct Reply {
    Reply(Json body) : body(std::move(body)) {}
    Reply(int status) : status(status) {}

    int status = 200;
    std::optional<Json> body;
};

struct Operation {
    const char* method;
    const char* path;
    bool needsBearer;
    Reply (*run)(Backend&, Call&);
};

std::span<const Operation> AccountOperations();
std::span<const Operation> DashboardOperations();
std::span<const Operation> LessonOperations();
std::span<const Operation> LevelTestOperations();
std::span<const Operation> OnboardingOperations();
std::span<const Operation> PersonalisedOperations();
std::span<const Operation> SpeechOperations();
std::span<const Operation> WritingOperations();

} // namespace Tavro::SandboxParts
