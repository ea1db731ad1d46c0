/*
 * Shows the level test's dashboard with six parts that are done by tapping them. SixParts makes
 * the same data anew for each Show, and the number of the part last done is all that changes
 * between two states. Both pages go through AddTest and differ just in the version they pass on.
 */
#include "core/preferences/TutorialTracker.h"
#include "devtools/playground/Pages.h"
#include "engine/scene/Stage.h"
#include "lesson/FlowTutorialController.h"
#include "placement/dashboard/ScrollViewStartingLevel.h"

namespace Tavro::UI::Playground {

using namespace Model;

namespace {

// Three parts belong to group 1 and three to group 2. The ids come from the list's size before
// each Add, so they run from 1 to 6.
Ref<StartingLevelDashboard> SixParts() {
    auto text = [](const char* title, const char* description) {
        return Make(StartingLevelDashboardText{.title = title, .description = description});
    };
    auto dashboard = Make(StartingLevelDashboard{
        .preInfo = text("Tu prueba de nivel", "Seis partes cortas. Tu avance se guarda."),
        .postInfo = text("Tu resultado", "Termina las seis partes para conocer tu nivel.")});
    struct Part {
        const char *name, *description;
        int day;
    };
    // The first entry names the type Part, from which the bare braces after it are deduced.
    for (auto& [name, description, day] : {Part{"Vocabulario", "Unos 5 minutos", 1},
                                           {"Gramática", "Unos 6 minutos", 1},
                                           {"Lectura", "Unos 5 minutos", 1},
                                           {"Escritura", "Unos 8 minutos", 2},
                                           {"Escucha", "Unos 5 minutos", 2},
                                           {"Habla", "Unos 7 minutos", 2}})
        dashboard->dashboardItems.Add(
            Make(StartingLevelDashboardItem{.id = int(dashboard->dashboardItems.size()) + 1,
                                            .name = name,
                                            .description = description,
                                            .groupId = day}));
    return dashboard;
}

/// A tap on a part does it, and one on the button begins anew.
class QuickTest : public View {
public:
    explicit QuickTest(int version) : version(version) {}

private:
    void Look(Build b) override {
        node.rect.Fill();
        page = b.Inset({}).Add<ScrollViewStartingLevel>();
        // Called once, before the first CreateItems; later calls of Show only replace the items.
        page->OnReady();
        Show(-1);
    }
    // Takes the id of the part just done, or -1 for a fresh start. Part 3 gives step 4 with 3
    // selected, and part 6 gives step 7, past the last id. The fresh start has step 2, as after
    // part 1, but -1 as the selected id.
    void Show(int done) {
        page->CreateItems({.dashboard = SixParts(),
                           .state = Make(StartingLevelState{.step = done < 0 ? 2 : done + 1}),
                           .version = version,
                           .selectedId = done,
                           .onStartExercise = [this](auto& part) { Show(part.id); },
                           .onStartPostFlow = [this] { Show(-1); }});
    }

    int version;
    Handle<ScrollViewStartingLevel> page;
};

// The services are bound before the view is added, so they are there when its parts are made.
void AddTest(Build page, int version) {
    Container& container = page.Target().stage.container;
    container.Bind<TutorialTracker>().One();
    container.Bind<FlowTutorialController>().One();
    page.Add<QuickTest>(version);
}

} // namespace

void LevelTestDashboard(Build page) {
    AddTest(page, 8);
}

void LevelTestCards(Build page) {
    AddTest(page, 4);
}

} // namespace Tavro::UI::Playground
