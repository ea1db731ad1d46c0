#pragma once

#include "ui/View.h"

namespace Tavro::UI {

enum class SnackbarType {
    NoImage = 0,
    InfoBlue = 1,
    InfoGreen = 2,
    Warning = 3,
    Error = 4,
};

/// A short message that slides in, stays for three seconds and slides out.
class Snackbar : public View {
public:
    /// The strip is as high as the text needs.
    void SetData(std::string_view markup, SnackbarType type);
    /// Rises to this place in its parent. Showing it again begins anew.
    Sequence ShowAndAnimate(Vec2 targetAnchoredPosition);
    /// In the middle of its parent's width, so far above or below another thing.
    Sequence ShowAndAnimate(const Node& initialPosition, Vec2 anchoredOffset);

private:
    void Look(Build b) override;

    Handle<Engine::Group> canvasGroup;
    Handle<Shape> iconBackground;
    Handle<Icon> icon;
    Handle<Label> snackbarText;
    TweenSlot displaySequence;
};

} // namespace Tavro::UI
