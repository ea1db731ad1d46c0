/*
 * Builds one row of a dialogue: a plate whose content a derived class fills in through
 * LookOfPlate, and a loudspeaker next to it. The derived class then sets side, margins and sound
 * for each line it shows.
 */
#include "exercises/dialogue/SpokenLine.h"

#include "engine/draw/Picture.h"
#include "engine/draw/Shape.h"
#include "engine/layout/LayoutElement.h"
#include "engine/layout/LinearGroup.h"

namespace Tavro::UI {

constexpr float besideBubble = 18;

void SpokenLine::Look(Build b) {
    node.Add<LayoutElement>().SetFlexible({1, -1});
    row = node.Add<HorizontalGroup>();
    button = node.Add<ButtonNoLinkedGraphic>(false);

    Build column = b.Column({.width = width, .plate = Plate::Speech(Colours::pale, false), .gap = 2});
    column.Target().Get<LayoutElement>()->SetFlexible({0, -1});
    bubble = column.Target().Get<Shape>();
    LookOfPlate(column);

    Build beside = column.Sized(20, 20).Box();
    // A child of the plate, but left out of its column, so that SetSide can place it outside.
    beside.Target().Get<LayoutElement>()->SetIgnored(true);
    loudspeaker = beside.Icon(Icons::listen, Colours::rest, 20).node;
    audioState = beside.Add<AudioStateIcon>();
}

// The loudspeaker stands on the inner side. For the learner it hangs on the plate's left edge with
// its own right edge, 18 further left; for the partner it is mirrored.
void SpokenLine::SetSide(bool isUser) {
    float side = isUser ? 1 : 0;
    row->SetChildAlign(isUser ? Align::UpperRight : Align::UpperLeft);
    bubble->SetRounding(Plate::Speech(Colours::pale, isUser).corners);
    Rectangle& beside = loudspeaker->Parent()->rect;
    beside.SetAnchors({1 - side, 0.5f});
    beside.SetPivot({side, 0.5f});
    beside.SetPosition({isUser ? -besideBubble : besideBubble, 0});
}

void SpokenLine::OfferSound(const std::shared_ptr<AudioHandle>& sound) {
    loudspeaker->SetActive(sound && sound->HasSound());
}

void SpokenLine::SetMargins(Edges margins) {
    bubble->node.Get<VerticalGroup>()->SetPadding(margins);
}

} // namespace Tavro::UI
