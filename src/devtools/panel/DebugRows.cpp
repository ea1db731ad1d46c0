#include "devtools/panel/DebugRows.h"

#include "engine/draw/Shape.h"
#include "engine/layout/LayoutElement.h"
#include "engine/layout/LinearGroup.h"
#include "engine/text/Label.h"
#include "ui/controls/Switch.h"

namespace Tavro::UI {
namespace {

constexpr float chipHeight = 36;
constexpr float chipMargin = 14;
constexpr float gap = 8; // between chips, whose touch areas are higher

/// Takes what the controls beside it leave.
void GiveWay(Node& part) {
    part.GetOrAdd<LayoutElement>().SetPreferredWidth(0).SetFlexible({1, -1});
}

template<class Group>
void MakeRow(Node& row, Align align) {
    row.Add<Group>(LinearStyle{.spacing = gap, .align = align});
    GiveWay(row);
}

Label& Title(Build row) {
    Label& title = row.Text(Type::small);
    GiveWay(title.node);
    return title;
}

} // namespace

// ---- DebugChip

DebugChip::DebugChip() {
    backgroundColor = Colours::sky;
    backgroundPressedColor = Colours::skyDeep;
    backgroundDisabledColor = Colours::blue;
    foregroundColor = Colours::blue;
    foregroundDisabledColor = Colours::white;
}

void DebugChip::Look(Build b) {
    node.Add<TouchArea>();
    background = node.Add<Shape>(Plate::Round(backgroundColor));
    node.Add<HorizontalGroup>(
        LinearStyle{.padding = Edges::Sides(chipMargin, 0), .align = Align::MiddleCentre});
    node.Add<LayoutElement>().SetPreferredHeight(chipHeight);
    label = b.Text(Type::smallBold.In(foregroundColor).Centred());
    labelTint = *label;
}

void DebugChip::DoOnInteractableChanged(bool interactable) {
    TweenGraphicColor(labelTint, interactable ? foregroundColor : foregroundDisabledColor);
}

// ---- TavroDebugTextObject

void TavroDebugTextObject::Look(Build b) {
    MakeRow<VerticalGroup>(node, Align::UpperLeft);
    node.Get<VerticalGroup>()->SetSpacing(0);
    title = b.Text(Type::caption.In(Colours::slate));
    text = b.Text(Type::small);
}

void TavroDebugTextObject::SetText(std::string_view newTitle, std::string_view newText) {
    title->SetPlainText(newTitle);
    text->SetPlainText(newText);
}

// ---- TavroDebugInfoWithInput

void TavroDebugInfoWithInput::Look(Build b) {
    MakeRow<HorizontalGroup>(node, Align::MiddleLeft);
    inputField = b.Add<DebugField>();
    GiveWay(inputField->node);
    button = b.Add<DebugChip>();
}

void TavroDebugInfoWithInput::SetText(std::string_view title, std::string_view buttonText) {
    inputField->SetLabel(title);
    button->SetText(buttonText);
}

// ---- DebugSwitch

void DebugSwitch::Look(Build b) {
    MakeRow<HorizontalGroup>(node, Align::MiddleLeft);
    title = Title(b);
    state = b.Text(Type::small.In(Colours::slate));
    button = b.Add<SwitchBasic>();
    button->SetData({.onToggled = [this](bool on) { OnToggled(on); }});
}

void DebugSwitch::SetData(Data next) {
    title->SetText(next.title);
    onToggled = std::move(next.onToggled);
}

void DebugSwitch::Show(bool on) {
    shown = on;
    state->SetText(on ? "True" : "False");
    button->SetToggledState(on);
}

void DebugSwitch::OnToggled(bool on) {
    if (on == shown) return; // a switch also tells how it stands at first
    Show(on);
    if (auto callback = onToggled) callback(on);
}

// ---- DebugChoice

void DebugChoice::Look(Build b) {
    MakeRow<VerticalGroup>(node, Align::UpperLeft);
    Build row = b.Row({.gap = gap});
    title = Title(row);
    opener = row.Add<DebugChip>();
    opener->SetData({.onPointerClicked = [this] { Open(); }});
    list = b.Column({.gap = gap, .align = Align::UpperRight});
    list->SetActive(false);
}

void DebugChoice::SetData(Data next) {
    data = std::move(next);
    title->SetText(data.title);
}

void DebugChoice::Show(size_t option) {
    chosen = option;
    opener->SetText(data.options[chosen]);
}

void DebugChoice::Open() {
    bool open = !list->ActiveSelf();
    list->DestroyChildren();
    list->SetActive(open);
    for (size_t i = 0; open && i < data.options.size(); ++i) {
        auto& chip = Build(*list).Add<DebugChip>();
        chip.SetData({.text = data.options[i], .onPointerClicked = [this, i] { Choose(i); }});
        chip.SetInteractable(i != chosen);
    }
}

void DebugChoice::Choose(size_t option) {
    list->SetActive(false);
    Show(option);
    if (auto callback = data.onChosen) callback(option);
}

} // namespace Tavro::UI
