#pragma once

#include "ui/View.h"

namespace Tavro::UI {

class ButtonNoLinkedGraphic;

/// A message at a touched word: above it or, where there is no room, below. It belongs to no text, so that
/// several can share it, and is a button itself.
class NlpWritingCorrectionTooltip : public View {
public:
    struct Style {
        Type text = Type::bodyBold;
        float roomBelow = 3; ///< between the arrow and the plate of the word
    };
    NlpWritingCorrectionTooltip() : NlpWritingCorrectionTooltip(Style()) {}
    explicit NlpWritingCorrectionTooltip(const Style& style) : style(style) {}

    /// It keeps within `bounds`, wherever these stand. It starts hidden.
    void SetData(Node& bounds);
    void SetOnClickCallback(std::function<void()> onMessageBoxClicked);

    /// At a point in the space of its parent. The message is plain text.
    void Show(Vec2 point, const std::string& message);
    /// The same for a tooltip that stands at another word: it leaves there first.
    void MoveTo(Vec2 point, const std::string& message);
    void Hide();

private:
    void Look(Build b) override;
    void SetMessage(const std::string& message);
    /// Moved by a little in the direction that leads away from the word.
    Vec2 Aside(Vec2 place, float distance) const;
    Sequence Leave();

    Style style;
    Handle<Node> bounds;
    Handle<Engine::Group> canvasGroup;
    Handle<ButtonNoLinkedGraphic> button;
    Handle<Label> textBox;
    Handle<Node> arrowBelow;
    Handle<Node> arrowAbove;
    TweenSlot currentAnimation;
    bool isAbove = true;
};

} // namespace Tavro::UI
