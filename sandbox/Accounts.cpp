#include "Accounts.h"

#include "Text.h"

#include <algorithm>
#include <cstdio>
#include <fstream>
#include <iostream>
#include <random>

namespace Tavro::SandboxParts {

NLOHMANN_DEFINE_TYPE_NON_INTRUSIVE_WITH_DEFAULT(Account, key, about, uuid, email, password, firstName,
                                                features, reminders, exerciseSchedule, lessons, practiceDay,
                                                dayLessons, hasNothingToReview, hasNoRoleplaysLeft,
                                                selectedGoalId, selectedCourseId, kept, accessTokens,
                                                refreshTokens, resetTokens)

namespace {

using namespace std::chrono_literals;

constexpr std::chrono::seconds accessLifetime = 10min, refreshLifetime = 30 * 24h, timeForALostAnswer = 1min;

std::string Base64Url(const std::string& text) {
    std::string encoded = Base64(text);
    std::replace(encoded.begin(), encoded.end(), '+', '-');
    std::replace(encoded.begin(), encoded.end(), '/', '_');
    return encoded.substr(0, encoded.find('='));
}

} // namespace

std::string RandomToken() {
    static const char letters[] = "abcdefghijkmnpqrstuvwxyz23456789";
    std::random_device random;
    std::string token;
    for (int i = 0; i < 16; ++i)
        token += letters[random() % 32];
    return token;
}

std::string UuidFor(const std::string& text) {
    std::uint64_t high = 14695981039346656037u, low = 1099511628211u;
    for (unsigned char c : text) {
        high = (high ^ c) * 1099511628211u;
        low = (low + c) * 6364136223846793005u + high;
    }
    char uuid[40];
    std::snprintf(uuid, sizeof uuid, "%08x-%04x-4%03x-8%03x-%012llx", unsigned(high >> 32),
                  unsigned(high >> 16 & 0xffff), unsigned(high & 0xfff), unsigned(low >> 48 & 0xfff),
                  static_cast<unsigned long long>(low & 0xffffffffffff));
    return uuid;
}

Accounts::Accounts(const std::filesystem::path& dataFolder, std::filesystem::path file, const Clock& clock)
    : clock(clock), stateFile(std::move(file)) {
    const Json told = ReadJson(dataFolder / "learners.json");
    newAccountFeatures = told.at("newAccounts");
    if (!stateFile.empty() && std::filesystem::exists(stateFile))
        accounts = ReadJson(stateFile).get<std::vector<Account>>();
    for (const Json& entry : told.at("learners")) {
        Json complete = told.at("everybody");
        complete.merge_patch(entry);
        Account learner = complete;
        const auto known = std::find_if(accounts.begin(), accounts.end(),
                                        [&](const Account& account) { return account.key == learner.key; });
        if (known != accounts.end()) continue;
        learner.uuid = UuidFor(learner.email);
        if (learner.password.empty()) learner.password = RandomToken();
        accounts.push_back(std::move(learner));
    }
    Save();
}

Account* Accounts::ByEmail(const std::string& email) {
    for (Account& account : accounts) {
        if (Lower(account.email) == Lower(email)) return &account;
    }
    return nullptr;
}

Account* Accounts::ByBearer(const std::string& authorization) {
    const std::size_t signature = authorization.rfind('.');
    if (authorization.rfind("Bearer ", 0) != 0 || signature == std::string::npos) return nullptr;
    for (Account& account : accounts) {
        const auto token = account.accessTokens.find(authorization.substr(signature + 1));
        if (token != account.accessTokens.end()) return token->second > Now() ? &account : nullptr;
    }
    return nullptr;
}

Account* Accounts::TakeRefreshToken(const std::string& sent) {
    for (Account& account : accounts) {
        if (std::erase(account.resetTokens, sent) > 0) return &account;
        const auto token = account.refreshTokens.find(sent);
        if (token == account.refreshTokens.end()) continue;
        if (token->second <= Now()) return nullptr;
        token->second = std::min<std::int64_t>(token->second, Now() + timeForALostAnswer.count());
        return &account;
    }
    return nullptr;
}

Account& Accounts::Add(const std::string& uuid, const std::string& email, const std::string& password,
                       const std::string& firstName) {
    const bool taken = std::any_of(accounts.begin(), accounts.end(),
                                   [&](const Account& account) { return account.uuid == uuid; });
    Account account;
    account.uuid = taken || uuid.empty() ? UuidFor(email + RandomToken()) : uuid;
    account.key = email;
    account.about = "signed up here";
    account.email = email;
    account.password = password;
    account.firstName = firstName;
    account.features = newAccountFeatures;
    accounts.push_back(std::move(account));
    return accounts.back();
}

void Accounts::Remove(const Account& account) {
    std::erase_if(accounts, [uuid = account.uuid](const Account& other) { return other.uuid == uuid; });
}

std::int64_t Accounts::Now() const {
    return std::chrono::floor<std::chrono::seconds>(clock.Now()).time_since_epoch().count();
}

std::string Accounts::Issue(Tokens& tokens, std::chrono::seconds lifetime) const {
    std::erase_if(tokens, [now = Now()](const auto& token) { return token.second <= now; });
    return tokens.emplace(RandomToken(), Now() + lifetime.count()).first->first;
}

/// There is nothing here to guard with cryptography: the last part is what the sandbox knows it by.
std::string Accounts::NewAccessToken(Account& account) {
    const std::string signature = Issue(account.accessTokens, accessLifetime);
    const std::int64_t expiry = account.accessTokens.at(signature);
    const Json payload = {{"sub", account.uuid}, {"iat", expiry - accessLifetime.count()}, {"exp", expiry}};
    Save();
    return Base64Url(R"({"alg":"none","typ":"JWT"})") + "." + Base64Url(payload.dump()) + "." + signature;
}

Json Accounts::SignIn(Account& account) {
    const std::string refreshToken = Issue(account.refreshTokens, refreshLifetime);
    Json user = {{"uuid", account.uuid},
                 {"email", account.email},
                 {"firstName", account.firstName},
                 {"uiLanguage", "es-419"}};
    if (!account.reminders.is_null()) user["reminders"] = account.reminders;
    if (!account.exerciseSchedule.is_null()) user["exerciseSchedule"] = account.exerciseSchedule;
    return {{"token", NewAccessToken(account)},
            {"refreshToken", refreshToken},
            {"user", user},
            {"features", account.features}};
}

void Accounts::SendResetMail(Account& account) {
    account.resetTokens.push_back(RandomToken());
    Save();
    const std::string link = ResetLink(account.email);
    std::cout << "Mail to " << account.email << ": " << link << std::endl;
    if (!stateFile.empty())
        std::ofstream(stateFile.parent_path() / "mails.txt", std::ios::app)
            << account.email << "  " << link << "\n";
}

std::string Accounts::ResetLink(const std::string& email) {
    const Account* account = ByEmail(email);
    if (!account || account->resetTokens.empty()) return {};
    return "tavro://forgot-password?token=" + account->resetTokens.back();
}

std::string Accounts::Describe(const std::string& key, bool withProgress) const {
    const auto found = std::find_if(accounts.begin(), accounts.end(),
                                    [&](const Account& account) { return account.key == key; });
    if (found == accounts.end()) return {};
    Json described = *found;
    for (const char* passing : {"accessTokens", "refreshTokens", "resetTokens"})
        described.erase(passing);
    described["kept"].erase("levelTest");
    if (!withProgress)
        for (const char* progress :
             {"lessons", "practiceDay", "dayLessons", "selectedGoalId", "selectedCourseId"})
            described.erase(progress);
    return described.dump();
}

void Accounts::Save() const {
    if (stateFile.empty()) return;
    if (stateFile.has_parent_path()) std::filesystem::create_directories(stateFile.parent_path());
    const std::filesystem::path written = stateFile.string() + ".new";
    std::ofstream out(written);
    out << Json(accounts).dump(1) << "\n";
    out.close();
    // The old file stays where the new one isn't whole.
    if (!out) throw std::runtime_error("can't write " + written.string());
    std::filesystem::rename(written, stateFile);
}

} // namespace Tavro::SandboxParts
