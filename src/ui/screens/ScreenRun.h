#pragma once

#include "engine/motion/Owner.h"
#include "ui/Engine.h"

#include <memory>

namespace Tavro::UI {

/// The time in which a screen shows one thing, such as an item of a lesson or a page of the questionnaire:
/// from `SetData` until its answer is handed in or the screen leaves. Screens are used again for the next
/// one, so whatever is started meanwhile ends with this:
///
///     run.After(0.5f, [this] { ShowHint(); });
///     run.Keep(Reveal()); // a routine of the screen
///     audio->IsAudioPlaying().Subscribe(run.life, ...);
class ScreenRun final : public Owner {
public:
    ~ScreenRun() override { End(); }

    void Begin();
    void End();
    bool Running() const { return token != nullptr; }
    /// For what is only a part of it, such as one try at an item: it ends with the whole at the latest.
    void EndWith(ScreenRun& whole);

    /// Scaled time; 0 is one frame.
    void After(float seconds, std::function<void()> action);
    /// Gives it back for a slot: `hint = run.Keep(ShowHint());`
    Routine Keep(Routine routine);

    /// A callback that does nothing any more once this run is over.
    template<class F>
    auto Guard(F call) const {
        return [token = std::weak_ptr(token), call = std::move(call)](auto&&... args) mutable {
            if (token.lock()) call(std::forward<decltype(args)>(args)...);
        };
    }

    /// True once for each run, which is over then. The answer is handed in behind it and nowhere else.
    bool Finish();

private:
    bool MayRun() const override { return Running(); }
    Routine Wait(float seconds, std::function<void()> action);

    std::shared_ptr<char> token;
    std::vector<Routine> kept;
};

} // namespace Tavro::UI
