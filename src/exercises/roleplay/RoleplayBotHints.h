#pragma once

#include "engine/reactive/Stream.h"
#include "model/record/List.h"
#include "ui/View.h"

namespace Tavro::UI {

class IconButtonBase;

/// Help for a learner who doesn't know what to say: a button, and a bar with words that would fit.
/// Covers its screen, so that its parts keep to the lower edge.
class RoleplayBotHints : public View {
public:
    struct Data {
        std::function<void()> onBarShowing;
        std::function<void()> onBarHiding;
        std::function<void()> hideAndResetTooltips; ///< those of the screen: this one wants to show something
        std::function<Stream<Model::List<Model::Text>>()> getHints;
    };
    /// For a new conversation. There is no button before it is offered.
    void SetData(Data next);

    // ---- The button
    void ShowButtonAndResetShownState(float delay);
    /// Unless the learner has seen hints since it was last offered.
    void ShowButtonIfNotUsed(float delay);
    void FadeOutButton();
    /// The turn is over: the bar goes, and hints that come now are dropped.
    void FadeOutWords();

    // ---- "Need help?", at most once in a conversation
    void StartDelayedTooltipIfNeeded();
    void StopTooltipRoutine();

private:
    void Look(Build b) override;
    void OnHintButtonPressed();
    void ShowWords(const Model::List<Model::Text>& hints);
    void ShowError();

    Handle<IconButtonBase> hintButton;
    Handle<Engine::Group> buttonCanvasGroup;
    Handle<Node> bar;
    Handle<Label> words;

    Data data;
    bool hasBeenUsed = false;
    Subscription request;
};

} // namespace Tavro::UI
