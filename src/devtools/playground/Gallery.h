#pragma once

#include "ui/screens/SlidingScreenContainer.h"

namespace Tavro::UI::Playground {

/// The pages in their order, the first one included.
size_t PageCount();
std::string PageName(size_t index);
Screen& OpenPage(Build place, size_t index);
/// Puts down the fingers that belong into the page's picture, which is taken after the seconds returned.
float HoldOnPage(size_t index, Input& input);

/// Leafs through the pages with two buttons at the lower edge.
class Gallery : public View {
private:
    void Look(Build b) override;
    void Turn(int by);
    void ShowName();

    Handle<SlidingScreenContainer> pages;
    Handle<Node> arrows;
    Handle<Label> name;
    size_t current = 0;
};

} // namespace Tavro::UI::Playground
