#pragma once

#include "Json.h"

#include <chrono>
#include <cstdint>
#include <filesystem>
#include <map>
#include <optional>
#include <string>
#include <vector>

namespace Tavro::SandboxParts {

/// The machine's clock, unless a test has one of its own.
struct Clock {
    using Time = std::chrono::system_clock::time_point;

    Time Now() const { return start.value_or(std::chrono::system_clock::now()) + passed; }

    std::optional<Time> start;
    Time::duration passed{0}; ///< besides
};

/// What opens an account, and until when, in seconds since 1970.
using Tokens = std::map<std::string, std::int64_t>;

struct Account {
    std::string key;
    std::string about;
    std::string uuid;
    std::string email;
    std::string password;
    std::string firstName;
    Json features;
    Json reminders;
    Json exerciseSchedule;
    std::map<std::string, std::string> lessons; ///< lesson id to status; absent: not started
    /// Of the personalised dashboards; one past the last when all days are done.
    int practiceDay = 1;
    std::map<std::string, std::string> dayLessons; ///< as `lessons`, for this day or the first week alone
    bool hasNothingToReview = false;               ///< revisions don't even begin
    bool hasNoRoleplaysLeft = false;               ///< their quota is used up
    int selectedGoalId = 0;
    int selectedCourseId = 0;
    Json kept = Json::object(); ///< states that the app saves here: questionnaire, level test, week one
    Tokens accessTokens;
    Tokens refreshTokens;                 ///< of all phones; each is exchanged by itself
    std::vector<std::string> resetTokens; ///< of the mails for a forgotten password, until they are used
};

/// Learners, their tokens and their progress; kept in a file when there is one.
class Accounts {
public:
    /// Begins with the learners of the data file; those that the state file knows keep what it says.
    Accounts(const std::filesystem::path& dataFolder, std::filesystem::path stateFile, const Clock& clock);

    const std::vector<Account>& All() const { return accounts; }
    Account* ByEmail(const std::string& email);
    Account* ByBearer(const std::string& authorization);

    /// Finds the owner of a refresh token, which is taken once. As the answer may get lost on its way, it is
    /// taken again for a minute; but not that of a reset mail.
    Account* TakeRefreshToken(const std::string& token);

    Account& Add(const std::string& uuid, const std::string& email, const std::string& password,
                 const std::string& firstName);
    void Remove(const Account& account);

    /// An answer to a login: fresh tokens, the user and the features.
    Json SignIn(Account& account);
    /// A further one, which changes nothing for the others.
    std::string NewAccessToken(Account& account);

    /// Writes the mail of a forgotten password.
    void SendResetMail(Account& account);
    /// The link in the last of them that wasn't used; empty when there is none.
    std::string ResetLink(const std::string& email);

    /// As JSON, without tokens and the place in the level test; empty when there is no such account.
    std::string Describe(const std::string& key, bool withProgress) const;

    void Save() const;

private:
    std::string Issue(Tokens& tokens, std::chrono::seconds lifetime) const;
    std::int64_t Now() const;

    const Clock& clock;
    std::vector<Account> accounts;
    Json newAccountFeatures;
    std::filesystem::path stateFile;
};

std::string RandomToken();
std::string UuidFor(const std::string& text); ///< always the same for the same text

} // namespace Tavro::SandboxParts
