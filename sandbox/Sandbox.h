#pragma once

#include <chrono>
#include <filesystem>
#include <map>
#include <memory>
#include <string>
#include <vector>

namespace Tavro {

/// A backend on this machine with a small English course. Tests start it in their own process and command it
/// by calls; `main.cpp` runs it for a learner. It listens on 127.0.0.1 only.
class Sandbox {
public:
    struct Options {
        int port = 0;                    ///< 0 takes a free one
        std::filesystem::path stateFile; ///< keeps accounts and progress; empty: a restart resets them
        bool remembersRequests = true;   ///< for `Requests`
    };

    /// What a scripted answer changes. Without a status and a body the request is served as usual, after the
    /// delay.
    struct Answer {
        int status = 0;
        std::string body;
        std::chrono::milliseconds delay{0};
        int times = 1;
        bool servedFirst = false; ///< only the answer is late
    };

    struct Request {
        std::string method;
        std::string path;
        std::string query; ///< as sent, without the question mark
        std::multimap<std::string, std::string> headers;
        std::string body;
        std::map<std::string, std::string> parts; ///< contents of a multipart body by part name
        std::string learner; ///< key of the account whose access token came along; may be empty

        std::string Header(const std::string& name) const; ///< letter case ignored; empty when absent
    };

    struct Learner {
        std::string key; ///< short name in the data file, as "lucia"
        std::string email;
        std::string password;
        std::string about;
    };

    Sandbox();
    explicit Sandbox(Options options);
    ~Sandbox();

    std::string Address() const; ///< "http://127.0.0.1:" and the port

    /// Replaces or delays the next answers of a path. A path that ends in "/" stands for everything below it.
    void Next(const std::string& path, Answer answer);
    /// Drops what `Next` still has in store. Requests that are being delayed stay without an answer.
    void AnswerAsUsual();

    /// All that arrived, in order; with a path only what was sent there.
    std::vector<Request> Requests(const std::string& path = {}) const;
    void ForgetRequests();

    std::vector<Learner> Learners() const;
    Learner LearnerNamed(const std::string& key) const;
    /// All that a learner would miss, in one text that can be compared; empty once the account is deleted.
    /// Perhaps without what lessons change.
    std::string AccountOf(const std::string& key, bool withProgress = true) const;

    /// The course's exercises as the app gets them, but without ids of a session: `{"easy":{...}}`.
    std::vector<std::string> Exercises() const;
    /// Those of the starting-level test.
    std::vector<std::string> TestExercises() const;

    /// The link in the last reset mail to this address that wasn't used; empty when there is none.
    std::string ResetLink(const std::string& email) const;
    /// The link in a new one, as if the learner had asked for it.
    std::string SendResetMail(const std::string& key);

    void SetFlag(const std::string& flag, bool on);

    using Time = std::chrono::system_clock::time_point;
    Time Now() const;
    /// In place of the machine's time it has a test's from here on: that began at `start`, and goes on by
    /// `PassTime` only.
    void BeginAt(Time start);
    void PassTime(std::chrono::duration<double> time);

    /// One line for each sound clip of the course: file, voice, "slow" or "normal", text; tabs between.
    static std::vector<std::string> Clips();

    /// A network that is gone and comes back: connections are refused until `Start`, on the same port.
    void Stop();
    void Start();

private:
    struct Server;
    std::unique_ptr<Server> server;
};

} // namespace Tavro
