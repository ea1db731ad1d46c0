#include "ui/testing/Flaws.h"

#include "core/localisation/MissingTranslationsSink.h"
#include "engine/draw/Group.h"
#include "engine/input/Pointer.h"
#include "engine/scene/Stage.h"
#include "engine/testing/TestStage.h"
#include "engine/text/Label.h"
#include "ui/theme/Plates.h"

namespace Tavro::UI {
namespace {

constexpr float tolerance = 0.5f;

bool Fits(const Label& label) {
    Vec2 box = label.node.rect.Size();
    for (auto& line : label.Layout().Lines())
        if (line.box.width > box.x + tolerance) return false;
    return label.PreferredHeight() <= box.y + tolerance;
}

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
    if (!touched || component.node.Get<TouchArea>() || LetsTouchesThrough(&component.node)) return false;
    Vec2 size = component.node.rect.Size();
    return std::min(size.x, size.y) < Space::touch;
}

} // namespace

std::vector<std::string> Flaws(Node& top) {
    std::vector<std::string> flaws;
    for (auto* label : top.GetInChildren<Label>())
        if (!Fits(*label)) flaws.push_back("\"" + label->ShownText() + "\" is larger than its place");
    for (auto* component : top.GetInChildren<Component>())
        if (IsTooSmall(*component)) flaws.push_back(component->node.name + " is too small to touch");
    // Journeys through the whole app write these down for `./test`.
    if (auto missing = top.stage.container.Find<MissingTranslationsSinkImpl>())
        for (auto& text : missing->Templates())
            flaws.push_back("\"" + text + "\" has no Spanish");
    return flaws;
}

std::vector<std::string> Overlaps(Engine::TestStage& stage) {
    auto texts = stage.Things();
    std::erase_if(texts,
                  [](auto& thing) { return thing.text.empty() || !thing.node->template Get<Label>(); });
    std::vector<std::string> overlaps;
    for (size_t i = 0; i < texts.size(); ++i) {
        for (size_t j = 0; j < i; ++j) {
            Rect shared = texts[i].box.Intersect(texts[j].box);
            if (shared.width >= 1 && shared.height >= 1)
                overlaps.push_back("\"" + texts[i].text + "\" stands on \"" + texts[j].text + "\"");
        }
    }
    return overlaps;
}

} // namespace Tavro::UI
