/*
 * Draws a small badge with a white rim that hangs over a corner and stays hidden until Show gets a
 * verdict other than None.
 */
#include "ui/controls/VerdictDisc.h"

#include "engine/draw/Picture.h"
#include "engine/draw/Shape.h"
#include "engine/layout/LayoutElement.h"

namespace Tavro::UI {

static constexpr float verdictDiscSize = 24;
static constexpr float ring = 3;
static constexpr Vec2 offset{9, 10.5f}; // beyond the corner

VerdictDisc& VerdictDisc::Over(Build judged) {
    return judged.Pin({1, 1}, {verdictDiscSize + 2 * ring, verdictDiscSize + 2 * ring}, offset)
        .Add<VerdictDisc>();
}

void VerdictDisc::Look(Build b) {
    // Keeps a layout group on the judged node from moving the disc out of its corner.
    node.Add<LayoutElement>().SetIgnored(true);
    b.Disc(Colours::white);
    disc = b.Inset(Edges::All(ring)).Disc(Colours::green);
    icon = b.Icon("", Colours::white, verdictDiscSize * 0.7f);
    node.SetActive(false);
}

void VerdictDisc::Show(int verdict) {
    node.SetActive(verdict != None);
    // NearlyCorrect falls through to the sun colour and, below, shares the tick with Correct; only
    // Incorrect gets the cross.
    disc->SetFill(verdict == Correct ? Colours::green : verdict == Incorrect ? Colours::red : Colours::sun);
    icon->SetName(verdict == Incorrect ? Icons::wrong : Icons::right);
}

} // namespace Tavro::UI
