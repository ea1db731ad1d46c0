#include "Backend.h"

#include <algorithm>
#include <ctime>

namespace Tavro::SandboxParts {

namespace {

std::string Text(const Call& call, const char* member) {
    const auto found = call.body.find(member);
    if (found == call.body.end() || !found->is_string())
        throw Refusal(400, std::string("\"") + member + "\" is missing");
    return *found;
}

/// Mails to it are shown in a terminal, which mustn't take any of it for a command or a line of its own.
std::string NewAddress(const Call& call) {
    std::string email = Text(call, "email");
    constexpr unsigned char moreControls = 0xC2; // begins them in UTF-8, and nothing that an address has
    const auto isControl = [](unsigned char c) { return c < ' ' || c == 0x7F || c == moreControls; };
    if (std::any_of(email.begin(), email.end(), isControl)) throw Refusal(400, "no address has that");
    return email;
}

Reply Config(Backend& backend, Call& call) {
    return Json{{"uuid", UuidFor("device " + call.headers["x-tavro-deviceid"])},
                {"country", "MX"},
                {"uiLanguage", "es-419"},
                {"timeoutMillis", 5000},
                {"vokonTimeoutMillis", 10000},
                {"rpbTimeoutMillis",
                 {{"feedback", 40000},
                  {"hints", 30000},
                  {"translation", 30000},
                  {"transcription", 30000},
                  {"interlocutorLine", 30000}}},
                {"retryCount", 3},
                {"cdnBaseUrl", backend.contentAddress}};
}

Reply Health(Backend&, Call&) {
    return Json{{"status", "ok"}};
}

Reply Login(Backend& backend, Call& call) {
    Account* account = backend.accounts.ByEmail(Text(call, "email"));
    if (!account || account->password != Text(call, "password"))
        throw Refusal(401, "wrong address or password");
    return backend.accounts.SignIn(*account);
}

Reply Signup(Backend& backend, Call& call) {
    const std::string email = NewAddress(call);
    if (backend.accounts.ByEmail(email)) throw Refusal(409, "this address has an account");
    Account& account = backend.accounts.Add(Text(call, "uuid"), email, Text(call, "password"),
                                            call.body.value("firstname", ""));
    return backend.accounts.SignIn(account);
}

Reply Refresh(Backend& backend, Call& call) {
    Account* account = backend.accounts.TakeRefreshToken(Text(call, "refreshToken"));
    if (!account) throw Refusal(401, "unknown refresh token");
    return backend.accounts.SignIn(*account);
}

Reply ForgotPassword(Backend& backend, Call& call) {
    Account* account = backend.accounts.ByEmail(Text(call, "email"));
    if (!account) throw Refusal(404, "no account has this address");
    backend.accounts.SendResetMail(*account);
    return Json{{"code", 0}};
}

Reply UpdateName(Backend& backend, Call& call) {
    call.account->firstName = Text(call, "firstname");
    backend.accounts.Save();
    return Json::object();
}

Reply UpdateEmail(Backend& backend, Call& call) {
    const std::string email = NewAddress(call);
    const Account* owner = backend.accounts.ByEmail(email);
    if (owner && owner != call.account) throw Refusal(409, "this address has an account");
    call.account->email = email;
    backend.accounts.Save();
    return Json::object();
}

Reply UpdateReminders(Backend& backend, Call& call) {
    if (!call.body.contains("days") || !call.body["days"].is_array())
        throw Refusal(400, "\"days\" is missing");
    call.account->reminders = {
        {"days", call.body["days"]}, {"time", Text(call, "time")}, {"on", call.body.value("on", false)}};
    backend.accounts.Save();
    return Json::object();
}

Reply DeleteUser(Backend& backend, Call& call) {
    backend.accounts.Remove(*call.account);
    backend.accounts.Save();
    return Json::object();
}

Reply RefuseApple(Backend&, Call&) {
    throw Refusal(401, "the sandbox can't check this kind of token");
}

Reply EmailOptIn(Backend& backend, Call& call) {
    const std::time_t now = Clock::Time::clock::to_time_t(backend.clock.Now());
    char timestamp[32];
    std::strftime(timestamp, sizeof timestamp, "%Y-%m-%dT%H:%M:%SZ", std::gmtime(&now));
    return Json{{"emailSubscriptions", call.body.value("emailSubscriptions", Json::array())},
                {"timestamp", timestamp}};
}

Reply FeatureFlag(Backend& backend, Call& call) {
    return Json{{"flag", call.tail}, {"value", backend.flags[call.tail] ? "on" : "off"}};
}

Reply HelpDeskToken(Backend& backend, Call& call) {
    return Json{{"jwt", backend.accounts.NewAccessToken(*call.account)}};
}

} // namespace

std::span<const Operation> AccountOperations() {
    static const Operation operations[] = {
        {"GET", "/config", false, Config},
        {"GET", "/health", false, Health},
        {"POST", "/login", false, Login},
        {"POST", "/signup", false, Signup},
        {"POST", "/refresh", false, Refresh},
        {"POST", "/forgot-password", false, ForgotPassword},
        {"POST", "/update-name", true, UpdateName},
        {"POST", "/update-email", true, UpdateEmail},
        {"POST", "/update-reminders", true, UpdateReminders},
        {"POST", "/delete-user", true, DeleteUser},
        {"POST", "/login-apple", false, RefuseApple},
        {"POST", "/signup-apple", false, RefuseApple},
        {"POST", "/email-opt-in", true, EmailOptIn},
        {"POST", "/feature/", false, FeatureFlag},
        {"GET", "/jwt-zendesk", true, HelpDeskToken},
    };
    return operations;
}

} // namespace Tavro::SandboxParts
