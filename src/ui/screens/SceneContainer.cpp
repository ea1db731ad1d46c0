#include "ui/screens/SceneContainer.h"

#include "engine/scene/Stage.h"

namespace Tavro::UI {
namespace {

constexpr float step = 400;

} // namespace

void SceneContainer::OnCreated() {
    node.SetActive(true);
    node.rect.Fill();
    node.rect.SetX(step);
}

void SceneContainer::SetAsChild(Node& target) {
    target.SetParent(node, Node::Keep::Layout);
    Reorganize();
}

void SceneContainer::Reorganize() {
    for (size_t i = 0; i < node.ChildCount(); ++i)
        node.Child(i).rect.SetX(step * float(i));
}

} // namespace Tavro::UI
