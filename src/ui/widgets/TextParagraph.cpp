/*
 * Puts a label on the view's own node, with a fitter that takes the height from the text.
 */
#include "ui/widgets/TextParagraph.h"

#include "engine/layout/ContentFitter.h"
#include "engine/layout/LayoutElement.h"
#include "engine/text/Label.h"
#include "ui/UIExtensions.h"

namespace Tavro::UI {

void TextParagraph::Look(Build) {
    node.rect.SetWidth(Space::textWidth);
    label = node.Add<Label>("", Type::body.In(Colours::slate));
    node.Add<LayoutElement>().SetFlexible({1, -1});
    node.Add<ContentFitter>(FitTo::Nothing, FitTo::Preferred);
}

// Works from the label's present style where none is given. A font size above 0 wins over the one
// in the style; the alignment is replaced on each call, so leaving it out means left.
void TextParagraph::SetData(Data next) {
    label->SetEnabled(true);
    TextStyle style = next.style.value_or(label->Style());
    if (next.fontSize > 0) style = Resized(style, next.fontSize);
    style.align = next.textAlignment;
    label->SetStyle(style);
    if (next.text) label->SetText(*next.text);
    node.RebuildLayout();
}

Rectangle& TextParagraph::RectTransform() const {
    return label->node.rect;
}

} // namespace Tavro::UI
