/*
 * Looks through a scene and puts into words what a reader or a finger would stumble over; an empty
 * list means that nothing was found. `Flaws` asks each label and component below a node, then adds
 * the missing translations noted for the whole container, while `Overlaps` compares the texts of a
 * stage in pairs. The helpers above them judge one case at a time and let through what is meant to
 * be so. Sizes are read as they stand at the call.
 */
#include "ui/testing/Flaws.h"

#include "core/localisation/MissingTranslationsSink.h"
#include "engine/draw/Group.h"
#include "engine/input/Pointer.h"
#include "engine/scene/Stage.h"
#include "engine/testing/TestStage.h"
#include "engine/text/Label.h"
#include "ui/controls/ButtonBase.h"
#include "ui/overlays/Overlay.h"
#include "ui/overlays/TooltipArrow.h"
#include "ui/theme/Plates.h"

namespace Tavro::UI {
namespace {

// Slack for rounding: in a box 100 wide a line of 100.4 still fits, one of 100.6 doesn't.
constexpr float tolerance = 0.5f;

bool Fits(const Label& label) {
    Vec2 box = label.node.rect.Size();
    // Each line is measured by itself, because the height below says nothing about a line that
    // sticks out sideways.
    for (auto& line : label.Layout().Lines())
        if (line.box.width > box.x + tolerance) return false;
    return label.PreferredHeight() <= box.y + tolerance;
}

// Begins with the node itself and climbs to the root. One group that doesn't block is enough, even
// if a nearer one does.
bool LetsTouchesThrough(const Node* node) {
    for (; node; node = node->Parent()) {
        auto* group = node->Get<Engine::Group>();
        if (group && !group->blocksTouches) return true;
    }
    return false;
}

bool IsTooSmall(const Component& component) {
    bool touched =
        dynamic_cast<const PressHandler*>(&component) || dynamic_cast<const ClickHandler*>(&component);
    // A `TouchArea` on the same node exempts it, since the node's own size is then not what
    // counts.
    if (!touched || component.node.Get<TouchArea>() || LetsTouchesThrough(&component.node)) return false;
    auto* button = dynamic_cast<const ButtonBase*>(&component);
    if (button && !button->Interactable()) return false;
    Vec2 size = component.node.rect.Size(); // none while there is nothing to show
    // The shorter side decides, so a wide but low strip is reported for its height.
    return size.x > 0 && size.y > 0 && std::min(size.x, size.y) < Space::touch;
}

/// A tooltip, which has an arrow, or an overlay covers the page on purpose.
bool FloatsAbovePage(const Node& node) {
    auto isArrow = [](const Node* child) { return child->name == TooltipArrow::name; };
    return node.Get<Overlay>() || std::ranges::any_of(node.Children(), isArrow);
}

/// Whatever of this kind the node belongs to; null on the page itself.
const Node* LayerOf(const Node* node) {
    // The nearest such node wins, and the node itself may be the one.
    while (node && !FloatsAbovePage(*node))
        node = node->Parent();
    return node;
}

/// Whether the upper one of two texts that share a place is meant to stand there.
bool BelongsThere(const Node& upper, const Node& lower) {
    // Both nodes must carry a `Label`, which `Overlaps` sees to beforehand. A text within
    // another's node fills a gap there, and equal texts with nearly the same centre are one text
    // drawn twice.
    bool inItsGap = upper.IsWithin(lower);
    bool sameInOtherColour = upper.Get<Label>()->ShownText() == lower.Get<Label>()->ShownText() &&
                             (upper.rect.CanvasCentre() - lower.rect.CanvasCentre()).Length() < tolerance;
    // Two texts on the page itself both have null as their layer, so they count as sharing one and
    // are reported.
    return inItsGap || sameInOtherColour || LayerOf(&upper) != LayerOf(&lower);
}

} // namespace

std::vector<std::string> Flaws(Node& top) {
    std::vector<std::string> flaws;
    for (auto* label : top.GetInChildren<Label>())
        if (!Fits(*label)) flaws.push_back("\"" + label->ShownText() + "\" is larger than its place");
    // Goes by component, so a node with two that take touches can appear twice.
    for (auto* component : top.GetInChildren<Component>())
        if (IsTooSmall(*component)) flaws.push_back(component->node.name + " is too small to touch");
    // Journeys through the whole app write these down for `./test`.
    if (auto missing = top.stage.container.Find<MissingTranslationsSinkImpl>())
        for (auto& text : missing->Take())
            flaws.push_back("\"" + text + "\" has no Spanish");
    return flaws;
}

std::vector<std::string> Overlaps(Engine::TestStage& stage) {
    auto texts = stage.Things();
    std::erase_if(texts,
                  [](auto& thing) { return thing.text.empty() || !thing.node->template Get<Label>(); });
    std::vector<std::string> overlaps;
    for (size_t i = 0; i < texts.size(); ++i) {
        // `j` stays below `i`, so each pair is judged once, and the later text is taken for the
        // upper one.
        for (size_t j = 0; j < i; ++j) {
            Rect shared = texts[i].box.Intersect(texts[j].box);
            // Less than one unit of common width or height is only a touching edge.
            if (shared.width >= 1 && shared.height >= 1 && !BelongsThere(*texts[i].node, *texts[j].node))
                overlaps.push_back("\"" + texts[i].text + "\" stands on \"" + texts[j].text + "\"");
        }
    }
    return overlaps;
}

} // namespace Tavro::UI
