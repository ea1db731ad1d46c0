#pragma once

#include "ui/theme/Build.h"
#include "ui/widgets/TextParagraph.h"

namespace Tavro::UI {

class ButtonText;

/// The parts of a page whose contents come from a server, one below the other.
class PageColumn {
public:
    explicit PageColumn(Node& column) : column(column) {}

    void Gap(float height) const;
    /// Takes so much room from the gaps, unless that is more than half of it.
    void Tighten(float by) const;
    /// As wide as the app's texts are.
    TextParagraph& Text(std::string name, std::string markup, const Type& type) const;
    /// Any component with its data.
    template<class W>
    W& Add(typename W::Data data) const {
        W& part = column.Add<W>();
        part.SetData(std::move(data));
        return part;
    }
    Build Here() const { return column; }

private:
    Build column;
};

/// Makes the node of a part a column of its own, as wide as the app's texts are. Pages count its height.
Build TextColumn(Node& part, float gap = 0);

/// Answers may take several lines: makes a button as high as its text needs.
void FitHeight(ButtonText& button);

} // namespace Tavro::UI
