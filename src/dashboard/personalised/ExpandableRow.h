#pragma once

#include "dashboard/personalised/LevelDescription.h"
#include "ui/View.h"

namespace Tavro::UI {

class ButtonBase;

/// A level of the programme in a few words. A tap shows the rest, another one hides it.
class ExpandableRow : public View {
public:
    explicit ExpandableRow(const Type& titleType = Type::h2.At(18, 24)) : titleType(titleType) {}

    void SetData(const LevelDescription& level);

private:
    void Look(Build b) override;
    void LookOfRest(Build b);
    void Toggle();
    void BringIntoView();
    /// Between closed and open.
    float OpenShare() const { return openShare; }
    void SetOpenShare(float share);

    Type titleType;
    Handle<Label> title;
    Handle<Shape> completionTick;
    Handle<Label> practiceDays;
    Handle<Label> descriptionPreview;
    Handle<Node> expansionArrow;
    Handle<Engine::Group> description; ///< the window in which the rest shows
    Handle<Node> text;                 ///< as high as it is
    Handle<Label> rest;
    Handle<ButtonBase> button;

    bool expanded = false;
    float openShare = 0;
    TweenSlot movement;
};

/// Says by its colour whether a level is done: blue or, as it is made, grey.
Shape& CompletionTick(Build b);

} // namespace Tavro::UI
