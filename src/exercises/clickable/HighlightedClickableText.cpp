/*
 * Shows a text whose holes are filled with tappable links and ties the selected one to a tooltip.
 * Show and changes of the selection go through UpdateText, which rebuilds the whole markup, with
 * MarkupOf colouring the plate of the selected place. A tap comes back as a link id, which
 * OnPointerClick turns into a place index to select or clear. SetData must supply the tooltip
 * before a place is tapped, since it is used unchecked.
 */
#include "exercises/clickable/HighlightedClickableText.h"

#include "engine/layout/LinearGroup.h"
#include "engine/text/Label.h"
#include "engine/text/Markup.h"
#include "exercises/clickable/NlpWritingCorrectionTooltip.h"
#include "ui/TextLinkUtilities.h"

namespace Tavro::UI {

static constexpr float reach = 12; // a place may be a single letter

void HighlightedClickableText::Look(Build b) {
    node.Add<VerticalGroup>(LinearStyle{}); // as high as its text
    textField = b.Text(style.text);
    TextStyle text = textField->Style();
    text.strokeWidth = style.underlineWidth;
    textField->SetStyle(text);
}

void HighlightedClickableText::SetData(Data next) {
    data = std::move(next);
    ClearSelection();
}

void HighlightedClickableText::Show(HoleText newText, std::vector<Place> newPlaces) {
    text = std::move(newText);
    places = std::move(newPlaces);
    // The old index would point into the new places.
    selected.reset();
    UpdateText();
}

void HighlightedClickableText::UpdateText() {
    textField->SetText(text.FillMarkup([this](size_t place) { return MarkupOf(place); }));
}

std::string HighlightedClickableText::MarkupOf(size_t place) const {
    constexpr auto blank = "<size=66%>\u00A0</size>";
    constexpr auto wordJoiner = "\u2060"; // what follows stays on the same line
    constexpr auto font = "OpenSans-SemiBold SDF RenderMarkBehind";
    const Place& shown = places.at(place);
    // Handed on unescaped because it is markup itself, with a link id of its own.
    if (shown.isMarker) return shown.text;
    TextLinkUtilities::LinkStyle link{.LinkTextColor = style.link,
                                      .LinkHighlighColor =
                                          place == selected ? style.selected : Colours::clear,
                                      .UnderlineColor = style.underline,
                                      .LinkHighlightPadding = style.platePadding,
                                      .LinkHighlightRadius = style.plateRadius};
    // The index becomes the link id, so a tap on place 2 comes back as "2". Escaping keeps
    // characters of the text from acting as markup.
    std::string markup =
        TextLinkUtilities::ConvertToLink(Engine::EscapeMarkup(shown.text), std::to_string(place), link, font);
    return style.isRunningText ? blank + markup + blank + wordJoiner : markup;
}

// ---- Taps

const TextLink* HighlightedClickableText::LinkUnder(const Pointer& pointer) const {
    return TextLinkUtilities::FindClickedTextLink(*textField, pointer, reach);
}

void HighlightedClickableText::OnPointerClick(Pointer& pointer) {
    const TextLink* link = LinkUnder(pointer);
    if (!link) return;
    log.Verbose("Link id: {id}", link->id);
    // Comes first because a marker's id need not be a number, and std::stoul throws when it finds
    // no digits to convert.
    if (HandleSpecialClickIds(link->id)) return;

    size_t place = std::stoul(link->id);
    if (place == selected) {
        ClearSelection();
        data.tooltip->Hide();
    } else {
        // The tooltip takes points in its parent's space. This one is worked out before Select
        // redraws the text to which the link belongs.
        Select(place, TextLinkUtilities::GetLinkHorizontalCenterVerticalBaselineInParentRectangle(
                          *link, *textField, *data.tooltip->node.Parent()));
    }
    OnWordClicked(place);
}

void HighlightedClickableText::Select(size_t place, Vec2 point) {
    // Read before the selection changes, as it decides between MoveTo and Show below. The callback
    // also runs first, so if it clears this text, the new selection still stands.
    bool moves = selected.has_value();
    if (auto callback = data.onHighlightedWordPressed) callback();
    selected = place;
    UpdateText();
    // The handle is checked because the tooltip may be shared and can outlive this text.
    data.tooltip->SetOnClickCallback([self = Handle(this)] {
        if (!self) return;
        self->ClearSelection();
        self->data.tooltip->Hide();
    });
    const std::string& message = places[place].message;
    if (message.empty())
        data.tooltip->Hide();
    else if (moves)
        data.tooltip->MoveTo(point, message);
    else
        data.tooltip->Show(point, message);
}

void HighlightedClickableText::ClearSelection() {
    if (!selected) return;
    selected.reset();
    UpdateText();
}

void HighlightedClickableText::OnWordClicked(size_t) {
    audioEffectController->PlayClick();
}

} // namespace Tavro::UI
