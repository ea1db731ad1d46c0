#pragma once

#include "ui/View.h"

#include <optional>

namespace Tavro::UI {

/// A plain text as a part of its own.
class TextParagraph : public View {
public:
    struct Data {
        std::optional<std::string> text; ///< without one, the old text stays
        float fontSize = 0;              ///< 0 leaves the size
        std::optional<TextStyle> style;
        TextAlign textAlignment = TextAlign::Left;
    };
    void SetData(Data next);
    Rectangle& RectTransform() const;
    Label& Text() const { return *label; }

private:
    void Look(Build b) override;
    Handle<Label> label;
};

} // namespace Tavro::UI
