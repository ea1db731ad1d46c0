#pragma once

#include "engine/draw/BoxStyle.h"
#include "engine/draw/Image.h"
#include "engine/draw/Painter.h"
#include "engine/scene/Component.h"

#include <string>

namespace Engine {

/// Shows an image in its node's box, with round corners if wanted. Without an image it shows nothing.
class Picture : public Component {
public:
    explicit Picture(ImageRef image = nullptr, Fit fit = Fit::Inside) : image(std::move(image)), fit(fit) {}

    const ImageRef& Shown() const { return image; }
    void Show(ImageRef next);
    void SetFit(Fit next);

    /// Multiplies the image's colours; white leaves them.
    Colour Tint() const { return tint; }
    void SetTint(Colour next);
    float Alpha() const { return tint.a; }
    void SetAlpha(float alpha) { SetTint(tint.WithAlpha(alpha)); }
    Corners Rounding() const { return corners; }
    void SetRounding(Corners next);

    /// Nothing below it is touched; else it is only a look.
    bool solid = false;

private:
    void Draw(Painter& painter) const override;
    bool CatchesTouch(Vec2 point) const override;
    void CopyLook(Node& copy) const override;

    ImageRef image;
    Fit fit;
    Colour tint = Colours::white;
    Corners corners;
};

/// A glyph of the icon font in the middle of its node, by its name such as "volume_up".
class Icon : public Component {
public:
    /// Without a size it is as large as its node allows.
    explicit Icon(std::string name, Colour colour = Colours::black, float size = 0)
        : name(std::move(name)), colour(colour), size(size) {}

    const std::string& Name() const { return name; }
    void SetName(std::string next);
    Colour Tint() const { return colour; }
    void SetTint(Colour next);
    float Alpha() const { return colour.a; }
    void SetAlpha(float alpha) { SetTint(colour.WithAlpha(alpha)); }
    void SetSize(float next);

private:
    void Draw(Painter& painter) const override;
    void CopyLook(Node& copy) const override;

    std::string name;
    Colour colour;
    float size;
};

} // namespace Engine
