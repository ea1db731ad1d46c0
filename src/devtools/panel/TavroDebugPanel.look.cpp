/*
 * Builds the panel's node tree: a content plate with the row of tabs and the pages below it, and
 * beside it the area that is held to open and close the panel. The table of pages drives both tabs
 * and panels, so one entry there makes a button and its page. Buttons and panels are filled in the
 * same order, and this shared index is what OnClickTab and ShowTab work with.
 */
#include "devtools/panel/TavroDebugPanel.h"
#include "devtools/panel/DebugRows.h"
#include "devtools/panel/DebugTable.h"
#include "devtools/panel/TavroDebugPanelAutoplay.h"
#include "devtools/panel/TavroDebugPanelEditor.h"
#include "devtools/panel/TavroDebugPanelProxy.h"
#include "devtools/panel/TavroDebugSkipQuestionnaire.h"
#include "engine/draw/Group.h"
#include "engine/layout/LayoutElement.h"
#include "engine/layout/ScrollArea.h"
#include "ui/UIExtensions.h"
#include "ui/controls/EventLongPress.h"

namespace Tavro::UI {
namespace {

constexpr float tabsTop = 88;
constexpr float toggleWidth = 100;

// Two overloads, one for a page with a class of its own and one for a method of DebugTable. Both
// become a plain function taking a Build, so that one table can hold them.
template<class Page>
void Make(Build b) {
    b.Add<Page>();
}
template<DebugTable::Page page>
void Make(Build b) {
    b.Add<DebugTable>(page);
}

// The order here is the tab number, which is also stored as the last open tab and used by
// firstOpenTab.
constexpr struct {
    const char* name;
    void (*make)(Build);
} pages[] = {
    {"Actions", Make<&DebugTable::Actions>},   {"Autoplay", Make<TavroDebugPanelAutoplay>},
    {"Editor", Make<TavroDebugPanelEditor>},   {"ExerciseState", Make<&DebugTable::ExerciseState>},
    {"Log", Make<&DebugTable::Log>},           {"PD", Make<&DebugTable::PD>},
    {"Proxy", Make<TavroDebugPanelProxy>},     {"Requests", Make<&DebugTable::Requests>},
    {"Settings", Make<&DebugTable::Settings>}, {"Signup", Make<&DebugTable::Signup>},
    {"SLT", Make<&DebugTable::SLT>},           {"User", Make<&DebugTable::User>},
};

} // namespace

void TavroDebugPanel::LookOfPanel(Build b) {
    Build page = b.Named("Content").Plate(Plate::page);
    content = page;
    content->SetActive(false); // its pages look at what is true once they are seen
    page.At(100, 58, 175, 16, Hold::Top)
        .Text(Type::caption.In(Colours::slate).Centred(), "Hold here to close");

    Build window = page.Named("Tabs").At(0, tabsTop, 375, Space::touch, Hold::Top).Box();
    // Cuts off the tabs that reach beyond the window while the row scrolls sideways.
    window.Target().Add<Mask>();
    Build row = window.Row({.height = Space::touch, .padding = Edges::Sides(Space::cardMargin, 0), .gap = 8});
    tabs = ScrollSideways(window, row);

    Build below =
        page.At(0, tabsTop + Space::touch, 375, 812 - tabsTop - Space::touch, Hold::TopBottom).Column();
    below.Add<TavroDebugSkipQuestionnaire>();
    Build place = below.Named("Pages").Box();
    // Lets the pages take the height that the skip button above them leaves, or all of it while
    // that is hidden.
    place.Target().Add<LayoutElement>().SetFlexible({1, 1});

    for (int tab = 0; auto& [name, make] : pages) {
        auto& button = row.Named(std::string("Tab-") + name).Add<DebugChip>();
        // The number is captured by value, so each button keeps its own while the counter runs on.
        button.SetData({.text = name, .onPointerClicked = [this, tab] { OnClickTab(tab); }});
        buttons.push_back(button);
        Build panel = place.Named(std::string("Panel") + name).Box();
        make(panel);
        panels.push_back(panel);
        ++tab;
    }

    // A child of b and not of the content, or it would vanish with the closed panel and couldn't
    // open it again. It spans 137.5 to 237.5 across and ends where the tabs begin, so it covers
    // none of them.
    Node& toggle = b.Named("Toggle").At((375 - toggleWidth) / 2, 0, toggleWidth, tabsTop, Hold::Top).Box();
    auto& hold = toggle.Add<EventLongPress>();
    hold.SetData({.onLongPress = [this] { ExpandCollapse(); }});
    hold.SetEnabled(true); // in a Stage build, too
}

} // namespace Tavro::UI
