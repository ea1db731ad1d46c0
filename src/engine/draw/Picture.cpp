#include "engine/draw/Picture.h"

#include "engine/scene/Node.h"

namespace Engine {

void Picture::Show(ImageRef next) {
    if (next == image) return;
    image = std::move(next);
    Repaint();
}

void Picture::SetFit(Fit next) {
    fit = next;
    Repaint();
}

void Picture::SetTint(Colour next) {
    if (next == tint) return;
    tint = next;
    Repaint();
}

void Picture::SetRounding(Corners next) {
    if (next == corners) return;
    corners = next;
    Repaint();
}

void Picture::Draw(Painter& painter) const {
    if (!image || tint.a <= 0) return;
    painter.PushMask(node.rect.Box(), corners);
    painter.Image(image, node.rect.Box(), fit, tint);
    painter.Pop();
}

bool Picture::CatchesTouch(Vec2 point) const {
    return solid && node.rect.Box().Contains(point);
}

void Picture::CopyLook(Node& copy) const {
    auto& picture = copy.Add<Picture>(image, fit);
    picture.tint = tint;
    picture.corners = corners;
    picture.solid = solid;
}

void Icon::SetName(std::string next) {
    if (next == name) return;
    name = std::move(next);
    Repaint();
}

void Icon::SetTint(Colour next) {
    if (next == colour) return;
    colour = next;
    Repaint();
}

void Icon::SetSize(float next) {
    if (next == size) return;
    size = next;
    Repaint();
}

void Icon::Draw(Painter& painter) const {
    Rect box = node.rect.Box();
    painter.Icon(name, box.Centre(), size > 0 ? size : std::min(box.width, box.height), colour);
}

void Icon::CopyLook(Node& copy) const {
    copy.Add<Icon>(name, colour, size);
}

} // namespace Engine
