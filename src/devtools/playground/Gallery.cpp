/*
 * Leafs through the sample pages in a ring and gives them to callers by index. Index 0 is the
 * screen of UI components, and the entries of Pages() follow from 1, so the lookups subtract one.
 * Turn moves the index, opens that page and slides it in from the matching side.
 */
#include "devtools/playground/Gallery.h"

#include "devtools/playground/Pages.h"
#include "devtools/playground/ScreenUiComponents.h"
#include "engine/text/Label.h"
#include "ui/controls/IconButtonBase.h"

namespace Tavro::UI::Playground {
namespace {

class GalleryPage : public Screen {
public:
    explicit GalleryPage(const Page& page) : page(page) {}
    // A page that has slid out is destroyed, since Turn builds a new one each time.
    void OnAnimatedOut() override { node.Destroy(); }

private:
    void Look(Build b) override { page.build(b); }
    // A reference is enough, because the table behind Pages() is static.
    const Page& page;
};

/// In the window's lower corner on this side, 0 or 1.
IconButtonBase& Arrow(Build b, std::string name, float side, const char* icon) {
    return b.Named(std::move(name))
        .Pin({side, 0}, {Space::touch, Space::touch}, {side > 0 ? -20.f : 20.f, 0})
        .Add<IconButtonBase>(IconButtonStyle{.icon = icon, .iconColour = Colours::steel, .plate = false});
}

} // namespace

size_t PageCount() {
    return Pages().size() + 1;
}

std::string PageName(size_t index) {
    return index == 0 ? "first" : Pages()[index - 1].name;
}

Screen& OpenPage(Build place, size_t index) {
    if (index == 0) return place.Add<ScreenUiComponents>();
    return place.Add<GalleryPage>(Pages()[index - 1]);
}

// The first screen has no entry in the table, so it gets no fingers and one second.
float HoldOnPage(size_t index, Input& input) {
    if (index == 0) return 1;
    const Page& page = Pages()[index - 1];
    if (page.hold) page.hold(input);
    return page.seconds;
}

void Gallery::Look(Build b) {
    node.rect.Fill();
    pages = b.Add<SlidingScreenContainer>();
    pages->SetInitialScreen(OpenPage(b, current));
    Build edge = Build(*node.Parent()).Named("Arrows").Box();
    arrows = edge;
    Arrow(edge, "Back", 0, Icons::slideToCancel).SetData({.onPointerClicked = [this] { Turn(-1); }});
    Arrow(edge, "Next", 1, Icons::forward).SetData({.onPointerClicked = [this] { Turn(1); }});
    name = edge.Pin({0.5f, 0}, {247, 16}, {0, 6}).Text(Type::caption.In(Colours::slate).Centred());
    // Comes last, as it uses both the label and the arrows set above.
    ShowName();
}

void Gallery::Turn(int by) {
    // Adding the count first makes the step back work in unsigned numbers: from 0 with -1 the sum
    // wraps to count - 1, the last page.
    current = (current + PageCount() + size_t(by)) % PageCount();
    Screen& next = OpenPage(Build(node), current);
    if (by > 0)
        pages->MoveToScreen(next);
    else
        pages->MoveBackToScreen(next);
    ShowName();
}

void Gallery::ShowName() {
    name->SetPlainText(PageName(current));
    arrows->MoveToFront(); // above the page's popups
}

} // namespace Tavro::UI::Playground
