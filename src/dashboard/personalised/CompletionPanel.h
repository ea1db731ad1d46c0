#pragma once

#include "ui/View.h"

namespace Tavro::UI {

class ButtonText;

/// Says within a card that a day or week is completed, and leads on. Takes no room before it opens, then also
/// its distance to what stands above.
class CompletionPanel : public View {
public:
    struct Data {
        std::string text;
        std::string buttonText; ///< without one there is no button
        std::function<void()> onClicked;
    };
    void SetData(Data next);
    /// The card makes room first, then the panel appears.
    Routine Open();
    void ShowAtOnce();

private:
    void Look(Build b) override;
    float Height() const { return height; }
    void SetHeight(float next);
    float FullHeight() const;

    Handle<Node> content;
    Handle<Engine::Group> completed;
    Handle<Label> completedText;
    Handle<ButtonText> completedButton;
    float height = 0;
    TweenSlot growth;
};

} // namespace Tavro::UI
