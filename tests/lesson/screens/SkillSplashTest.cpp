/*
 * Checks the splash and end screens of skill-based lessons: which texts and buttons an area gets,
 * and what is reported to analytics. DataOf fills in all callbacks, each writing a word to one
 * list, so a test sees which of them a tap called and in which order. The area, the splash and the
 * completed flag together decide which variant is shown.
 */
#include "lesson/screens/ScreenLessonSkillBased.h"
#include "lesson/screens/ScreensStage.h"

#include <gmock/gmock.h>

namespace Tavro::UI {
namespace {

using Model::SkillArea;
using testing::ElementsAre;

struct SkillSplash : testing::Test {
    ScreensStage stage;
    PersonalizedDashboardState& dashboard = stage.Get<PersonalizedDashboardState>();
    std::vector<std::string> told;

    ScreenLessonSkillBased::Data DataOf(SkillArea area, Model::Ref<Model::SessionSplash> splash) {
        return {.title = "En la cocina",
                .skillArea = area,
                .onClickedNext = [this] { told.push_back("next"); },
                .onClickedBack = [this] { told.push_back("back"); },
                .onCantListenOrSpeakNow = [this] { told.push_back("can't"); },
                .sessionSplash = std::move(splash)};
    }
    void Show(ScreenLessonSkillBased::Data data) { stage.Show<ScreenLessonSkillBased>(std::move(data)); }
};

TEST_F(SkillSplash, WhoCantListenGoesBack) {
    Show(DataOf(SkillArea::Listening, CookingSplash()));
    EXPECT_TRUE(stage.Sees("Ingredientes: flour, garlic"));
    stage.Tap("No puedo escuchar ahora");
    stage.Tap("¡Vamos!");
    // One tap on "No puedo escuchar ahora" calls two callbacks, first the specific one and then
    // the one for going back. "next" comes from the second button.
    EXPECT_THAT(told, ElementsAre("can't", "back", "next"));
}

TEST_F(SkillSplash, ARolePlayWithoutContentGoesOn) {
    // A missing splash and one without news must be treated alike: both lead to the notice, and
    // its button goes on to the next lesson.
    for (auto& splash : {Model::Ref<Model::SessionSplash>(), Model::Make(Model::SessionSplash{.news = {}})}) {
        Show(DataOf(SkillArea::RoleplayBot, splash));
        EXPECT_TRUE(stage.Sees(
            "Por ahora el juego de roles no está disponible. Tu programa sigue en la próxima lección."));
        EXPECT_FALSE(stage.Sees("No puedo hablar ahora"));
        stage.Tap("Continuar");
    }
    EXPECT_THAT(told, ElementsAre("next", "next"));
}

TEST_F(SkillSplash, ARevisionNamesTheAreas) {
    auto splash = Model::Make(Model::SessionSplash());
    // Just the part before the first colon is looked up, so "Grammar: a few: all" keeps its second
    // colon. A name that isn't known and a point without a colon are shown as they are.
    splash->review = {"Grammar: a few: all", "Verbos: to be", "Without a colon"};
    Show(DataOf(SkillArea::NotDefined, splash));
    for (auto text : {"Lección de repaso", "Gramática: a few: all", "Verbos: to be", "Without a colon"})
        EXPECT_TRUE(stage.Sees(text)) << text;
}

TEST_F(SkillSplash, TheEndHasTheTitleOfTheStart) {
    // The start has to be shown first, because the end takes over its title and ignores the one in
    // its own data.
    Show(DataOf(SkillArea::Grammar, CookingSplash()));
    auto end = DataOf(SkillArea::Grammar, CookingSplash());
    end.title = "Ingredientes";
    end.isCompleted = true;
    Show(end);
    // Leaves time for the sound of completion, which is expected exactly once.
    stage.Advance(2);
    EXPECT_TRUE(stage.Sees("En la cocina"));
    EXPECT_FALSE(stage.Sees("Ingredientes"));
    EXPECT_THAT(stage.Sounds().Take(), ElementsAre("LessonComplete"));
    stage.Tap("Continuar");
    EXPECT_THAT(told, ElementsAre("next"));
}

TEST_F(SkillSplash, ViewsHaveTheNamesOfWhatTheyShow) {
    auto revision = Model::Make(Model::SessionSplash());
    revision->review = {"Grammar: a few"};
    struct Case {
        SkillArea area;
        Model::Ref<Model::SessionSplash> splash;
        bool completed;
        const char* view;
    };
    // The splash matters for an undefined area: without one, the name changes from Revision to
    // NoRevision. No name here is contained in another, so a search for part of the event text
    // still tells the five apart.
    for (auto& c : std::initializer_list<Case>{
             {SkillArea::Grammar, revision, false, "ScreenLessonIntroSkillBased"},
             {SkillArea::Grammar, revision, true, "ScreenLessonEndSkillBased"},
             {SkillArea::NotDefined, revision, true, "ScreenLessonEndRevisionSkillBased"},
             {SkillArea::NotDefined, revision, false, "ScreenLessonRevisionSkillBased"},
             {SkillArea::NotDefined, {}, false, "ScreenLessonNoRevisionSkillBased"},
         }) {
        auto data = DataOf(c.area, c.splash);
        data.isCompleted = c.completed;
        Show(data);
        // The stage is shared by the cases and older events stay in the list, so just the latest
        // one belongs to the screen shown here.
        EXPECT_THAT(stage.analytics->events.back(), testing::HasSubstr(c.view));
    }
}

} // namespace
} // namespace Tavro::UI
