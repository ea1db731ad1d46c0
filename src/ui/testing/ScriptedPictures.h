/*
 * Stands in for the picture loader and leaves it to a test when and how a request ends.
 * `LoadImagePrioritized` answers at once from `local` or else parks the request in `waiting`, from
 * where `Answer` and `Fail` take all requests for an address together. `users` counts along with
 * every load and release, whatever became of the request.
 */
#pragma once

#include "ui/ImageLoaderPrioritized.h"

#include <map>
#include <stdexcept>
#include <vector>

namespace Tavro::UI {

/// Keeps the questions for pictures until a test answers them.
class ScriptedPictures : public ImageLoaderPrioritized {
public:
    struct Request {
        std::string url;
        bool isPriority;
        OnImageLoaded loaded;
        OnError failed;
    };
    std::vector<Request> waiting;
    /// Pictures that are on the device already.
    std::map<std::string, DisposableSprite> local;
    /// How many use each address. One that goes below zero was given back too often.
    std::map<std::string, int> users;

    void Answer(const std::string& url, const DisposableSprite& picture) {
        // `Take` has removed the requests before the first callback runs, so a callback may ask
        // for the same address again: that request waits for the next answer.
        for (auto& request : Take(url))
            request.loaded(url, picture);
    }
    void Fail(const std::string& url, const std::string& reason = "No such picture") {
        for (auto& request : Take(url))
            request.failed(std::make_exception_ptr(std::runtime_error(reason)));
    }

    bool LoadImagePrioritized(const std::string& url, bool isPriority, OnImageLoaded loaded,
                              OnError failed) override {
        ++users[url];
        if (auto found = local.find(url); found != local.end()) {
            // The callback runs before this method returns true, so the caller must be ready for
            // the picture by then.
            loaded(url, found->second);
            return true;
        }
        waiting.push_back({url, isPriority, std::move(loaded), std::move(failed)});
        return false;
    }
    void Prioritize(const std::string& url, bool isPriority) override {
        for (auto& request : waiting) {
            // Only ever raises the priority: false leaves an urgent request urgent.
            if (request.url == url) request.isPriority |= isPriority;
        }
    }
    void ReduceUrlRefCount(const std::string& url) override { --users[url]; }
    bool UrlContainsNoSubscriptions(const std::string& url) const override {
        auto found = users.find(url);
        // An address nobody asked for counts as unused. `find` keeps the question from adding an
        // entry.
        return found == users.end() || found->second <= 0;
    }

private:
    std::vector<Request> Take(const std::string& url) {
        std::vector<Request> taken;
        std::erase_if(waiting, [&](Request& request) {
            // Compared before the move, which may leave `request.url` empty. The taken requests
            // keep the order in which they were asked.
            bool matches = request.url == url;
            if (matches) taken.push_back(std::move(request));
            return matches;
        });
        return taken;
    }
};

} // namespace Tavro::UI
