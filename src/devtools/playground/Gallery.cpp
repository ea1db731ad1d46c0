#include "devtools/playground/Gallery.h"

#include "devtools/playground/Pages.h"
#include "devtools/playground/ScreenUiComponents.h"
#include "engine/text/Label.h"
#include "ui/controls/IconButtonBase.h"

namespace Tavro::UI::Playground {
namespace {

class SamplePage : public Screen {
public:
    explicit SamplePage(const Page& page) : page(page) {}
    void OnAnimatedOut() override { node.Destroy(); }

private:
    void Look(Build b) override { page.build(b); }
    const Page& page;
};

IconButtonBase& Arrow(Build b, float x, const char* icon) {
    return b.At(x, 764, 44, 44, Hold::Bottom)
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
    return place.Add<SamplePage>(Pages()[index - 1]);
}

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
    Arrow(edge, 20, Icons::slideToCancel).SetData({.onPointerClicked = [this] { Turn(-1); }});
    Arrow(edge, 311, Icons::forward).SetData({.onPointerClicked = [this] { Turn(1); }});
    name = edge.At(64, 778, 247, 16, Hold::Bottom).Text(Type::caption.In(Colours::slate).Centred());
    ShowName();
}

void Gallery::Turn(int by) {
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
