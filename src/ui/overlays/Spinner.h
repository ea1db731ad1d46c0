#pragma once

#include "engine/inject/Inject.h"
#include "engine/scene/Factory.h"
#include "ui/View.h"
#include "ui/theme/AnimationParams.h"

namespace Tavro {
class AuthenticateUser;
}

namespace Tavro::UI {

/// Something takes a while, and the learner can only wait: nothing below it can be touched.
class Spinner : public View {
public:
    /// So long learners wait without one, for what is usually quick.
    static constexpr float patience = 1;

    /// Its ring leaves the middle for the room below the top bar.
    void StandAtTop();
    /// In the middle of `parent`, above all that is there.
    void Show(Node& parent);
    void Hide();
    bool IsShown() const;

private:
    void Look(Build b) override;

    Inject<AnimationParams> animationParams;
    Handle<Engine::Group> group;
    Handle<Node> ring;
    TweenSlot tween;
};

/// Where the page that waits has nothing to read.
enum class RingAt { Middle, Top };

/// The one spinner of a screen or service, made when it is first needed. It ends with its owner, wherever it
/// stands.
class OwnSpinner : public Engine::Trackable {
public:
    explicit OwnSpinner(RingAt place = RingAt::Middle) : place(place) {}
    ~OwnSpinner() { End(); }

    void Show(Node& parent);
    /// From now on the sign-in shows and hides it.
    void LendTo(AuthenticateUser& signIn, Handle<Node> parent);
    void Hide();
    /// Takes it away at once.
    void End();
    bool IsShown() const { return spinner && spinner->IsShown(); }

private:
    Inject<Factory<Spinner>, "spinner"> spinners;
    Handle<Spinner> spinner;
    RingAt place;
};

} // namespace Tavro::UI
