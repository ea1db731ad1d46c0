#include "placement/flow/TestTags.h"
#include "core/localisation/LocalizationContext.h"
#include "engine/text/Markup.h"
#include "placement/flow/FlowWorld.h"

namespace Tavro::UI {
namespace {

using Model::UserLevel;
using Texts = std::vector<std::pair<const char*, const char*>>;

void ExpectFilled(FlowWorld& world, const Texts& texts) {
    auto tags = world.container.New<TestTags>();
    for (auto& [text, filled] : texts)
        EXPECT_EQ(tags->Replace(text), filled);
}

/// As the backend tells it after the test.
void GiveResult(Model::StartingLevelState& state) {
    state.userLevel = UserLevel::Upperintermediate;
    state.guaranteeDate = {2027, 5, 5};
    state.weeklyPracticeDays = 3;
    state.totalPracticeWeekCount = 24;
    state.resultGoals = {{Make(Model::StartingLevelResultGoal{.level = "Basic", .name = "Viajar"})}};
    for (auto level : {UserLevel::Intermediate, UserLevel::Advanced})
        state.resultLevels.Add(Make(Model::StartingLevelResultLevel{.level = level}));
}

TEST(TestTags, TellTheResult) {
    FlowWorld world(8, {});
    GiveResult(*world.answer->startingLevelState);
    world.Enter();
    ExpectFilled(
        world,
        {
            {"ENCOURAGEMENT_WITH_GOAL_LEVEL_AFTER_TEST",
             "Tu inglés ya es sólido. Ahora toca pulir los detalles y hablar con soltura."},
            {"«GOAL_AFTER_TEST», nivel GOAL_LEVEL_AFTER_TEST: GOAL_NUMBER", "«Viajar», nivel Básico: 1"},
            {"#NUMBER_OF_LEVELS_IN_SLT_V4# NUMBER_OF_LEVELS",
             "<b><color=#050505>2</color></b> <b><color=#050505>2</color></b>"},
            {"de LEVEL_AFTER_TEST a #FIRST_TARGET_AFTER_TEST#", "de intermedio alto a intermedio"},
            {"#END_DATE_LONG#", "<b><color=#050505>05 mayo 2027</color></b>"},
            {"END_DATE_LONG", "<b><color=#050505>5 de mayo de 2027</color></b>"},
            {"#DAYS_PER_WEEK# [strong]días[/strong]",
             "<b><color=#050505>3</color></b> <b><color=#050505>días</color></b>"},
            {"#PROGRAM_WEEK_COUNT# semanas", "24 semanas"},
            {"#SPEAKING_STARTING_LEVEL#", "Básico"},
            {"#SHORT_SECTION_FAMILIAR_TITLE_RULE#", "Buen comienzo"},
        });
    world.Get<LocalizationContext>().uiLanguage.Set("en");
    ExpectFilled(world, {{"END_DATE_LONG", "<b><color=#050505>May 5, 2027</color></b>"}});
}

/// The save with the result may have failed.
TEST(TestTags, LeaveOutWhatNobodyKnows) {
    for (int version : {1, 8}) {
        FlowWorld world(version, {});
        world.Enter();
        ExpectFilled(world, {{"Hasta el END_DATE_LONG.", "Hasta el ."},
                             {"(#NUMBER_OF_LEVELS#GOAL_AFTER_TEST#DAYS_PER_WEEK#)", "()"}});
    }
    FlowWorld world(1, {});
    world.Enter();
    ExpectFilled(world, {{"(#GRAMMAR_STARTING_LEVEL##OVERALL_STARTING_LEVEL#)", "()"}});
}

TEST(TestTags, ShowTheNameAsItWasTyped) {
    FlowWorld world(8, {});
    world.Enter();
    std::string name = "<b>Hola</b>, " + EscapeMarkup("Ana [b]<3");
    ExpectFilled(world, {{"[b]Hola[/b], #FIRST_NAME#", name.c_str()}});
}

TEST(TestTags, RemindHalfAnHourEarlierAcrossMidnight) {
    FlowWorld world(8, {});
    for (auto& [now, reminder] : {std::pair{Engine::DateTime{2027, 1, 2, 0, 10}, "23:40"},
                                  std::pair{Engine::DateTime{2027, 1, 2, 9, 35}, "09:05"}}) {
        world.device.clock.SetUtc(world.device.clock.FromLocal(now));
        ExpectFilled(world, {{"#REMINDER_TIME_IN_23.5_HOURS#", reminder}});
    }
}

} // namespace
} // namespace Tavro::UI
