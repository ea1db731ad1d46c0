#pragma once

#include "core/log/Logger.h"
#include "engine/audio/Clip.h"
#include "engine/inject/Inject.h"
#include "engine/reactive/Scheduler.h"
#include "ui/Engine.h"

#include <deque>

namespace Engine {
class Files;
}

namespace Tavro::UI {

/// Makes clips from the sound texts of the conversation bot.
class AudioUtility {
public:
    using OnSuccess = std::function<void(ClipRef)>;
    using OnError = std::function<void(std::exception_ptr)>;

    /// `audioData` is an MPEG sound in base64. After a failure `onError` is called, then `onSuccess` with a
    /// silent clip, so that a conversation always goes on.
    void GetAudioClipFromString(Lifetime& owner, std::string audioData, OnSuccess onSuccess, OnError onError);

private:
    static constexpr Logger log = LogFactory::Create<AudioUtility>();

    struct Job {
        std::string audioData;
        OnSuccess onSuccess;
        OnError onError;
        Subscription wanted;
    };
    void Next();
    static void Answer(const Job& job, ClipRef clip, const std::exception_ptr& error);

    Inject<Files> files;
    Inject<Scheduler> scheduler;
    std::deque<std::shared_ptr<Job>> jobs; ///< they share a file, so one runs after the other
    bool busy = false;
    Lifetime life;
};

} // namespace Tavro::UI
