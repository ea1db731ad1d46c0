/*
 * Shows the dashboard of the starting-level test with scripted downloads and checks how it looks,
 * what its buttons start and how it hands over from a finished part to the next. TestPage::Show()
 * fills the view; when selected is one below step, the finished part first stays as it was, and
 * the view's OnReady() lets the hand-over run. The callbacks only write to started: the id of a
 * part, or -1 for the way on after the last one. Versions below 4 get five question parts with ids
 * from 0, the others six skill parts with ids from 1.
 */
#include "dashboard/shared/SkillBasedLessonButton.h"
#include "engine/draw/Compositor.h"
#include "engine/draw/Group.h"
#include "engine/layout/LayoutElement.h"
#include "engine/layout/ScrollArea.h"
#include "lesson/LessonWorld.h"
#include "placement/dashboard/ScrollViewStartingLevel.h"
#include "ui/controls/IconButtons.h"
#include "ui/testing/Flaws.h"

namespace Tavro::UI {
namespace {

using namespace Model;
using testing::IsEmpty;

struct TestPage : LessonWorld {
    explicit TestPage(int version, int height = 812) {
        // 750 by 1334 pixels is a screen 667 points high, at two pixels to a point. Any other
        // height keeps the stage's own screen.
        if (height == 667) device.display.screen.Set(ScreenShape::Plain({750, 1334}));
        device.http.otherwise = [this](const HttpRequest& request) {
            // The last piece of the address without its extension names the asset, so a request
            // for lesson-market.png is answered with lesson-market.
            auto name = std::filesystem::path(request.address).stem().string();
            if (name == "StartingLevel") name = "goal-city";
            return HttpResponse{.status = 200, .body = PictureFile(device.assets, name)};
        };
        data.version = version;
        data.dashboard = version < 4 ? Questions() : Skills();
        // These callbacks hold this, so a TestPage must stay where it was made.
        data.onStartExercise = [this](auto& item) { started.push_back(item.id); };
        data.onStartPostFlow = [this] { started.push_back(-1); };
        view = Build(Root()).Inset({}).Add<ScrollViewStartingLevel>();
        Node& menu = Build(view->Page())
                         .At(12, 50, 44, 44, Hold::Top)
                         .Named("Menu")
                         .Add<IconButtonBasicMediumBurger>()
                         .node;
        // Keeps the button at the place given above instead of having it arranged with the page's
        // contents.
        menu.GetOrAdd<LayoutElement>().SetIgnored(true);
    }
    void Show(int step, int selected = -1) {
        // Compares with the last id, not with the number of parts: the skills end with id 6 and
        // are over at step 7, the questions end with id 4 and are over at 5.
        bool over = step > Last();
        data.state =
            Make(StartingLevelState{.step = step, .levelFound = over, .userLevel = UserLevel::Intermediate});
        data.selectedId = selected;
        view->CreateItems(data);
    }
    int Last() const {
        auto& parts = data.dashboard->dashboardItems;
        return parts[parts.size() - 1]->id;
    }

    static Ref<StartingLevelDashboard> Skills() {
        return PageOf({{1, "Vocabulario", "Unos 5 minutos", 1, "lesson-market"},
                       {2, "Gramática", "Unos 6 minutos", 1, "lesson-house"},
                       {3, "Lectura", "Unos 5 minutos", 1, "lesson-book"},
                       {4, "Escritura", "Unos 8 minutos", 2, "lesson-family"},
                       {5, "Escucha", "Unos 5 minutos", 2, "lesson-music"},
                       {6, "Habla", "Unos 7 minutos", 2, "lesson-train"}});
    }
    static Ref<StartingLevelDashboard> Questions() {
        return PageOf({{0, "En el café", "Pide algo y paga la cuenta", 1, "lesson-coffee"},
                       {1, "En casa", "Cuenta cómo vives", 1, "lesson-house"},
                       {2, "En el mercado", "Compra lo que falta", 1, "lesson-market"},
                       {3, "De viaje", "Encuentra tu tren", 2, "lesson-train"},
                       {4, "La familia", "Presenta a los tuyos", 2, "lesson-family"}});
    }
    struct Part {
        int id;
        const char *name, *description;
        int day;
        std::string picture;
    };
    static Ref<StartingLevelDashboard> PageOf(const std::vector<Part>& parts) {
        auto text = [](const char* title, const char* description) {
            return Make(StartingLevelDashboardText{.title = title, .description = description});
        };
        auto dashboard = Make(StartingLevelDashboard{
            .preInfo = text("Tu prueba de nivel", "Seis partes cortas. Tu avance se guarda."),
            .postInfo = text("Tu resultado", "Termina las seis partes para conocer tu nivel."),
            .endInfo = text("¡Terminaste!", "Tu nivel general es {0}.")});
        for (auto& part : parts)
            dashboard->dashboardItems.Add(Make(StartingLevelDashboardItem{
                .id = part.id,
                .name = part.name,
                .description = part.description,
                .groupId = part.day,
                .image = Make(Image{.url = "https://content/" + part.picture + ".png"})}));
        return dashboard;
    }

    ScrollViewStartingLevel::Data data;
    Handle<ScrollViewStartingLevel> view;
    std::vector<int> started;
};

TEST(TestPage, LooksAsDrawn) {
    TestPage page(8);
    page.Show(2);
    page.Advance(1.05f); // the tap indicator is at its strongest
    EXPECT_THAT(Overlaps(page), IsEmpty());
    page.Shot("level-test.png");
}

TEST(TestPage, Pictures) {
    for (int height : {812, 667}) {
        for (int version : {1, 2, 4, 8}) {
            TestPage page(version, height);
            // Start, middle and end: steps 0, 3 and 5 for the questions, 1, 4 and 7 for the
            // skills. With two heights and four versions that makes 24 pictures.
            int first = version < 4 ? 0 : 1;
            for (int step : {first, first + 3, page.Last() + 1}) {
                page.Show(step);
                page.Advance(2.4f);
                EXPECT_THAT(Flaws(page.Root()), IsEmpty());
                page.Shot("level-test-v" + std::to_string(version) + "-" + std::to_string(step) + "-" +
                          std::to_string(height) + ".png");
            }
        }
    }
}

/// Of white to a colour: 4.5 is enough for small texts.
double ContrastOfWhite(uint32_t pixel) {
    // Undoes the sRGB curve of one channel, because luminance is a sum of linear light. Red sits
    // in bits 16 to 23. White gives 1.05 / 1.05 = 1 and black 1.05 / 0.05 = 21.
    auto linear = [pixel](int shift) {
        double value = (pixel >> shift & 0xFF) / 255.;
        return value <= 0.04045 ? value / 12.92 : std::pow((value + 0.055) / 1.055, 2.4);
    };
    return 1.05 / (0.2126 * linear(16) + 0.7152 * linear(8) + 0.0722 * linear(0) + 0.05);
}

TEST(TestPage, WhiteTextsAreReadableOnLightHouses) {
    TestPage page(1);
    page.Show(0);
    page.Advance(2);
    for (auto& thing : page.Things()) {
        auto& header = page.data.dashboard->preInfo;
        if (thing.text != header->title && thing.text != header->description) continue;
        // The text would be measured along with what is behind it, so it is made invisible and a
        // new frame drawn before the pixels are read.
        thing.node->GetOrAdd<Engine::Group>().SetAlpha(0);
        page.Advance();
        Compositor& picture = page.stage.Picture();
        float density = float(picture.Width()) / Stage::canvasWidth;
        // The highest contrast there is, that of black, so the pixels can only lower it.
        double worst = 21;
        for (float y = thing.box.y; y < thing.box.Top(); ++y)
            for (float x = thing.box.x; x < thing.box.Right(); ++x) {
                // The canvas has its origin in the middle with y upwards, the picture starts at
                // the top left. At two pixels to a unit and 750 by 1334 pixels, x = -100 and y =
                // 100 become column 375 - 200 = 175 and row 667 - 200 = 467.
                int column = int(x * density) + picture.Width() / 2;
                int row = picture.Height() / 2 - int(y * density);
                worst = std::min(worst, ContrastOfWhite(picture.Pixels()[row * picture.Width() + column]));
            }
        EXPECT_GE(worst, 4.5) << thing.text;
    }
}

// ---- From one part to the next

float MiddleOf(TestPage& page, std::string_view text) {
    // Throws instead of returning some number, so that a missing text can't pass for a position.
    for (auto& thing : page.Things())
        if (thing.text == text) return thing.box.Centre().y;
    throw std::runtime_error("Nowhere: " + std::string(text));
}

float HeightOf(TestPage& page, int part) {
    for (auto* row : page.view->node.GetInChildren<SkillBasedLessonButton>())
        if (row->Step() == part) return row->node.rect.Height();
    return 0;
}

TEST(TestPage, HandsOverOnceItHasSlidIn) {
    TestPage page(8);
    // Part 4, Escritura with its 8 minutes, has just been done, and part 5, Escucha, is next.
    // Until OnReady() the page must not give that away.
    page.Show(5, 4);
    page.Advance(1);
    EXPECT_TRUE(page.Sees("Unos 8 minutos")) << "as it was before the lesson";
    EXPECT_FALSE(page.Sees("Toca para empezar"));
    float before = MiddleOf(page, "Escucha");

    page.view->OnReady();
    page.Advance(0.5f);
    page.Shot("level-test-hands-over-1.png");
    page.Advance(0.45f);
    page.Shot("level-test-hands-over-2.png");
    EXPECT_FALSE(page.Sees("Unos 8 minutos")) << "ticked off";
    page.Advance(0.8f);
    page.Shot("level-test-hands-over-3.png");
    page.Advance(1);
    // 2.75 seconds after OnReady() the hint is there and the row of Escucha has moved from where
    // it was first measured.
    EXPECT_TRUE(page.Sees("Toca para empezar"));
    EXPECT_NE(MiddleOf(page, "Escucha"), before);
    page.Tap("Escucha");
    EXPECT_EQ(page.started, std::vector{5});
}

TEST(TestPage, NothingKeepsTheNextPartLocked) {
    using Interruption = std::function<void(TestPage&)>;
    // Each case disturbs the hand-over from part 1 to part 2 in another way; 0.6 seconds after
    // OnReady() is in the middle of it. Whatever happens, a tap on part 2 must start it, both
    // shortly afterwards and three seconds later.
    for (auto& [what, interrupt] : std::vector<std::pair<std::string, Interruption>>{
             {"never ready", [](TestPage&) {}},
             {"ready before anything was there",
              [](TestPage& page) {
                  // The new view hears that it is ready before Show() has given it parts, so it
                  // has to remember this for the rows that come later.
                  page.view->node.Destroy();
                  page.view = Build(page.Root()).Inset({}).Add<ScrollViewStartingLevel>();
                  page.view->OnReady();
                  page.Show(2, 1);
              }},
             {"ready twice",
              [](TestPage& page) {
                  page.view->OnReady();
                  page.Advance(0.6f);
                  page.view->OnReady();
              }},
             {"built anew meanwhile",
              [](TestPage& page) {
                  page.view->OnReady();
                  page.Advance(0.6f);
                  page.Show(2, 1);
              }},
             {"out of sight meanwhile",
              [](TestPage& page) {
                  page.view->OnReady();
                  page.Advance(0.6f);
                  page.view->node.SetActive(false);
                  page.Advance(0.6f);
                  page.view->node.SetActive(true);
              }},
             {"in another language", [](TestPage& page) {
                  page.view->OnReady();
                  page.Advance(0.6f);
                  page.Get<LocalizationContext>().uiLanguage.Set("en");
              }}}) {
        TestPage page(8);
        page.Show(2, 1);
        page.Advance();
        interrupt(page);
        for (float seconds : {0.1f, 3.f}) {
            page.started.clear();
            page.Advance(seconds);
            page.Tap("Gramática");
            EXPECT_EQ(page.started, std::vector{2}) << what;
            page.Advance(0.6f);
        }
        // Once the hand-over is done, the current part's row is higher than a locked one. Without
        // OnReady() it stays low, although the part could be started all the same.
        bool awake = HeightOf(page, 2) > HeightOf(page, 3);
        EXPECT_EQ(awake, what != "never ready") << what;
    }
}

TEST(TestPage, StillPointsAtAPartAfterAChangeOfMind) {
    TestPage page(8);
    page.Show(2);
    page.Advance(1);
    page.Tap("Gramática"); // leads to pages with a way back
    page.Advance(1);
    // The callback merely wrote down the id, so the page is still there, as for a learner who came
    // back. The hint must not have gone for good with the tap.
    EXPECT_TRUE(page.Sees("Toca para empezar"));
}

TEST(TestPage, GoesWithItsSceneWhileItHandsOver) {
    TestPage page(8);
    page.Show(2, 1);
    page.view->OnReady();
    page.Advance(0.6f);
    page.view->node.Destroy();
    // Long enough for the rest of the hand-over to fall due, which must not touch the rows
    // destroyed with the view.
    page.Advance(3);
    EXPECT_FALSE(page.Sees("Gramática"));
}

TEST(TestPage, LeadsOnOnceAllIsDone) {
    for (int version : {2, 4, 8}) {
        TestPage page(version);
        int last = page.Last();
        // At first the last part is still to be done and the way on is barred. Then the page is
        // built anew just after the hand-over was set off, now with every part done: for the
        // skills Show(6, 5), then Show(7, 6).
        page.Show(last, last - 1);
        page.Advance(1);
        EXPECT_FALSE(page.view->ContinueButton()->Interactable());
        page.view->OnReady();
        page.Show(last + 1, last);
        page.Advance(4);
        page.Tap("Ver mi programa");
        EXPECT_EQ(page.started, std::vector{-1}) << version;
    }
}

TEST(TestPage, StandsMissingData) {
    for (int version : {1, 2, 4, 8}) {
        TestPage page(version);
        page.view->OnReady();
        // A reference of its own, since the loop below replaces page.data.dashboard. The rounds
        // show parts stripped of texts and pictures, then a dashboard without parts, then none at
        // all.
        auto dashboard = page.data.dashboard;
        for (auto& item : dashboard->dashboardItems)
            item->name = item->description = Text(), item->image = nullptr;
        dashboard->preInfo = dashboard->postInfo = nullptr;
        for (auto& shown : {dashboard, Make(StartingLevelDashboard{}), Ref<StartingLevelDashboard>()}) {
            page.data.dashboard = shown;
            page.data.state = nullptr;
            page.view->CreateItems(page.data);
            page.Advance(1);
            EXPECT_TRUE(page.view->ContinueButton());
        }
    }
}

} // namespace
} // namespace Tavro::UI
