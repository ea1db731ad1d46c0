/*
 * Runs the sandbox server from the command line until it is told to stop. The arguments become
 * options and a list of flags; then the server is created, the flags are set on it, and its
 * address and learners are printed. After that the main thread sleeps until SIGINT or SIGTERM, and
 * leaving the block destroys the server. The exit code is 0 after a signal, 1 after an exception
 * and 2 for wrong arguments.
 */
#include "Sandbox.h"

#include <charconv>
#include <csignal>
#include <cstdint>
#include <iostream>
#include <string_view>

namespace {

int Usage() {
    std::cerr << "usage: sandbox [--port N] [--state FILE] [--flag NAME]\n"
                 "  --port N       listen on this port of 127.0.0.1 (default: a free one)\n"
                 "  --state FILE   keep accounts and progress there (default: a restart resets them)\n"
                 "  --flag NAME    switch a feature flag on, as disable-questionnaire; may be repeated\n"
                 "       sandbox --clips    list the course's sound clips, for data/make-audio\n";
    return 2;
}

} // namespace

int main(int count, char** words) {
    // Handled before the options, which come in pairs, and accepted just as the sole argument.
    if (count == 2 && std::string(words[1]) == "--clips") {
        for (const std::string& line : Tavro::Sandbox::Clips())
            std::cout << line << "\n";
        return 0;
    }
    Tavro::Sandbox::Options options{.remembersRequests = false};
    std::vector<std::string> flags;
    for (int i = 1; i < count; i += 2) {
        const std::string name = words[i];
        // A name at the end has no value. Without this check the code below would read past the
        // last argument.
        if (i + 1 == count) return Usage();
        if (name == "--port") {
            const std::string_view text = words[i + 1];
            std::uint16_t port = 0;
            const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), port);
            // Both tests are needed: 70000 doesn't fit into 16 bits and sets the error, while
            // "80x" is read as 80 and shows only in where the reading stopped.
            if (error != std::errc() || end != text.data() + text.size()) return Usage();
            options.port = port;
        } else if (name == "--state") {
            options.stateFile = words[i + 1];
        } else if (name == "--flag") {
            flags.push_back(words[i + 1]);
        } else {
            return Usage();
        }
    }

    // Blocked before the server starts its threads, so that the wait below gets the signal.
    sigset_t endings;
    sigemptyset(&endings);
    sigaddset(&endings, SIGINT);
    sigaddset(&endings, SIGTERM);
    pthread_sigmask(SIG_BLOCK, &endings, nullptr);

    try {
        Tavro::Sandbox sandbox(options);
        for (const std::string& flag : flags)
            sandbox.SetFlag(flag, true);
        std::cout << "Sandbox at " << sandbox.Address() << "\n\n";
        for (const auto& learner : sandbox.Learners())
            std::cout << "  " << learner.email << "  " << learner.password << "  (" << learner.about << ")\n";
        // Flushes, since the program now waits: a reader at the other end of a pipe would
        // otherwise see nothing yet.
        std::cout << std::endl;
        int signal = 0;
        // A signal that came during the start is still pending, as it was blocked, and ends the
        // wait at once.
        sigwait(&endings, &signal);
    } catch (const std::exception& error) {
        std::cerr << error.what() << "\n";
        return 1;
    }
}
