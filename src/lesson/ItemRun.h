#pragma once

#include "engine/motion/Owner.h"
#include "ui/Engine.h"

#include <memory>

namespace Tavro::UI {

/// The time in which a screen works on one item: from `SetData` until the item's result is handed in or the
/// screen leaves. Screens are used again for later items, so whatever is started for an item ends with this:
///
///     run.After(0.5f, [this] { ShowHint(); });
///     run.Keep(Reveal()); // a routine of the screen
///     audio->IsAudioPlaying().Subscribe(run.life, ...);
class ItemRun final : public Owner {
public:
    ~ItemRun() override { End(); }

    void Begin();
    void End();
    bool Running() const { return token != nullptr; }
    /// For what is only a part of an item, such as one try: it ends with the item at the latest.
    void EndWith(ItemRun& whole);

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

    /// True once for each run, which is over then. An item's result is handed in behind it and nowhere else.
    bool Finish();

private:
    bool MayRun() const override { return Running(); }
    Routine Wait(float seconds, std::function<void()> action);

    std::shared_ptr<char> token;
    std::vector<Routine> kept;
};

} // namespace Tavro::UI
