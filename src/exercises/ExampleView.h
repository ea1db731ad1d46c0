#pragma once

#include "lesson/ListenButton.h"
#include "lesson/TipSheet.h"
#include "model/content/Shared.h"
#include "ui/controls/ButtonText.h"

namespace Engine {
class Group;
}

namespace Tavro::UI {

/// What an item ends with: its answer in a sentence, below the exercise's picture, and its grammar tip.
class ExampleView : public View {
public:
    /// Where things stand on the drawn screen.
    struct Places {
        Vec2 listen; ///< over the picture's right corner
        Vec2 hint;
        float texts; ///< below it
    };
    explicit ExampleView(const Places& places) : places(places) {}

    struct Data {
        Model::Ref<Model::TranslatedString> example; ///< may be missing
        std::shared_ptr<AudioHandle> audio;
        Model::Ref<Model::Tip> tip;
        Handle<Node> popupParent;
        Handle<ButtonText> continueButton; ///< the screen's; leads on from here
        Handle<Engine::Group> exercise;    ///< gives way to the example
        std::function<void()> onListen;
        std::function<void()> onTip; ///< the learner opens it
        std::function<void()> onContinue;
    };
    /// Hides it, until the item is done.
    void SetData(Data next);
    /// When the learner must see the tip, the only way on leads through it.
    void Show(bool tipIsForced);

    /// Without a sentence and a tip there is no use in showing it.
    bool HasContent() const;
    bool HasTip() const { return tip.HasTip(); }
    bool IsTipForced() const { return tip.IsForced(); }
    void HideTip() { tip.ForceHide(); }

private:
    void Look(Build b) override;
    void ShowTip();

    Inject<AnimationParams> animationParams;
    Inject<LocalizationContext> localizationContext;

    Places places;
    Handle<Engine::Group> news; ///< what the exercise didn't have in its place
    Handle<Label> title;
    Handle<Label> description;
    Handle<ListenButton> listenButton;
    Handle<IconButtonBase> hintButton;
    TipSheet tip;
    Data data;
    TweenSlot fade;
};

} // namespace Tavro::UI
