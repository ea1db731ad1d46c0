#pragma once

#include "engine/inject/Inject.h"
#include "engine/input/Pointer.h"
#include "media/audio/AudioHandle.h"
#include "model/content/MatchingItem.h"
#include "ui/Tint.h"
#include "ui/View.h"
#include "ui/controls/VerdictDisc.h"

namespace Tavro::UI {

class AudioVisualizer;
class ImageContainerFetched;
class ImageUrlResolver;

/// A card that belongs to another one. It acts as soon as it is touched; what a touch means is for its screen
/// to say.
class MatchingItem : public View, public PressHandler {
public:
    enum class State {
        Default,
        Selected,
        MatchedCorrect, ///< on its way to the found pairs
        MatchedIncorrect,
        AfterMatched, ///< locked: the learner gave up
        Result        ///< one of a found pair
    };
    struct Data {
        Model::Ref<Model::SessionItemMatchingOption> option;
        bool isLeft = false;
        std::function<void(MatchingItem&)> onTouched;
        std::function<void(MatchingItem&)> onDragged; ///< the finger left the card
    };
    virtual void SetData(Data next);

    /// An empty card for this kind of option.
    static MatchingItem& Make(Node& parent, const Model::SessionItemMatchingOption& option);
    /// Words and sounds stand at the left, words and pictures at the right.
    static bool CanShow(const Model::SessionItemMatchingOption& option, bool isLeft);

    int Id() const { return data.option->matchId; }
    bool IsLeft() const { return data.isLeft; }
    const Model::SessionItemMatchingOption& Option() const { return *data.option; }

    void SetState(State next);
    State CurrentState() const { return state; }

    bool HasSound() const { return sound->HasSound(); }
    void PlaySound();
    /// Only its own.
    void StopSound();

    // ---- Movements, each in place of the one before
    void MoveAcross(float x, float seconds, Easing easing);
    void MoveUpOrDown(float y, float seconds, Easing easing);

protected:
    struct Palette {
        Colour plate;
        Colour content;
        Colour frame; ///< around what has colours of its own
    };
    void Look(Build b) override;
    virtual void ShowState(const Palette& palette) = 0;
    void TweenTo(Tint& part, Colour colour);

    Inject<SessionItemAudioController> sessionItemAudioController;
    std::shared_ptr<AudioHandle> sound;

private:
    void OnCreated() override;
    void OnPointerDown(Pointer&) override;
    void OnPointerExit(Pointer&) override;

    Data data;
    State state = State::Default;
    bool sounding = false; ///< or about to
    Handle<Shape> plate;
    Tint plateTint;
    Handle<VerdictDisc> verdictDisc;
    TweenSlot across;
    TweenSlot upOrDown;
};

class MatchingItemText : public MatchingItem {
public:
    void SetData(Data next) override;

private:
    void Look(Build b) override;
    void OnResized() override;
    void ShowState(const Palette& palette) override;

    Handle<Label> label;
    Tint labelTint;
};

class MatchingItemImage : public MatchingItem {
public:
    void SetData(Data next) override;

private:
    void Look(Build b) override;
    void ShowState(const Palette& palette) override;

    Inject<ImageUrlResolver> imageUrlResolver;
    Handle<Engine::Group> fade;
    Handle<ImageContainerFetched> picture;
    Handle<Shape> frame;
};

class MatchingItemAudio : public MatchingItem {
public:
    void SetData(Data next) override;

private:
    void Look(Build b) override;
    void ShowState(const Palette& palette) override;

    Tint icon;
    Handle<AudioVisualizer> audioVisualizer;
};

} // namespace Tavro::UI
