/*
 * Checks how placeholders and web tags in the questionnaire's texts are replaced, in Spanish and
 * with a clock that stands at 5 January 2027. Choose() writes a plan into the controller's state,
 * and Replaced() runs a text through QuestionnaireTexts with that same controller, so a later call
 * sees the latest plan. A separate test works out the end of a programme around the nights when
 * clocks change.
 */
#include "onboarding/questionnaire/QuestionnaireTexts.h"
#include "core/localisation/LocalizationContext.h"
#include "engine/device/DesktopDevice.h"
#include "engine/text/Markup.h"
#include "onboarding/account/SignupState.h"
#include "onboarding/questionnaire/QuestionnaireController.h"
#include "onboarding/questionnaire/QuestionnaireDates.h"
#include "session/SessionWorld.h"

namespace Tavro {
namespace {

using namespace Model;

struct QuestionnaireTextsTest : testing::Test {
    QuestionnaireTextsTest() {
        world.container.Bind<SignupState>().One();
        texts = world.container.New<QuestionnaireTexts>();
        world.Get<LocalizationContext>().uiLanguage.Set("es");
        // The month names and dates expected below are counted from this moment.
        world.stage.device.clock.SetUtc(Engine::DateTime{2027, 1, 5, 12}.AsUtc());
        answers->Load(Make(Questionnaire{
            .id = "1", .initialQuestion = 1, .questions = std::vector<Ref<QuestionnaireQuestion>>()}));
    }
    std::string Replaced(const Text& text) { return texts->ReplaceTags(text, *answers); }
    // The order here is months, days, minutes, while the fields below put the minutes before the
    // days.
    void Choose(int months, int days, int minutes) {
        answers->QuestionnaireState()->studySchedule = Make(QuestionnaireStudySchedule{
            .months = months, .minutesPerSession = minutes, .practiseDaysPerWeek = days});
    }

    SessionWorld world;
    std::shared_ptr<QuestionnaireController> answers = world.container.New<QuestionnaireController>();
    std::shared_ptr<QuestionnaireTexts> texts;
};

TEST_F(QuestionnaireTextsTest, PlaceholdersOfAPlanWaitForIt) {
    EXPECT_EQ(Replaced({}), "");
    // The level and the month are known without a plan: January and three months give April.
    // #MONTHS# needs one and stays as it is.
    EXPECT_EQ(Replaced("#TARGET_LEVEL# en #3_MONTHS_LATER#, #MONTHS# meses"),
              "Principiante en abril, #MONTHS# meses");
    Choose(6, 5, 30);
    answers->SetDaySelection({0, 2});
    // Five days of 30 minutes are 150 minutes, so 2 hours and 30 minutes, and the month after six
    // is the seventh.
    EXPECT_EQ(Replaced("#MONTHS#/#LX_MONTHS_PLUS_ONE#: #TOTAL_WEEKLY_TIME#, #TOTAL_WEEKLY_TIME_SHORT#"),
              "6/7: 2 horas y 30 minutos, 2 h 30 min");
    // Six months from 5 January is 5 July, and the programme ends the day before.
    EXPECT_EQ(Replaced("#START_DATE_LONG# - #END_DATE_LONG#, #START_MONTH# - #END_MONTH#"),
              "05 ene 2027 - 04 jul 2027, enero - julio");
    // Day 0 is Monday. #DAYS# comes from the plan, 5, and not from the two days selected, and
    // #BREAK_WEEKS# turns into nothing here.
    EXPECT_EQ(Replaced("#SELECTED_DAYS#; #DAYS# días#BREAK_WEEKS#"), "lunes, miércoles; 5 días");
    // 3 * 40 is 120 minutes: full hours are told without minutes. Below, 2 * 30 gives one hour, in
    // the singular.
    Choose(6, 3, 40);
    EXPECT_EQ(Replaced("#TOTAL_WEEKLY_TIME#"), "2 horas");
    Choose(6, 2, 30);
    EXPECT_EQ(Replaced("#TOTAL_WEEKLY_TIME#"), "1 hora");
}

TEST(QuestionnaireDates, AProgrammeEndsADayEarlyAlsoWhereClocksSwitchThatNight) {
    struct : Engine::SystemClock {
        Engine::WallTime now;
        Engine::WallTime Utc() const override { return now; }
    } clock;
    struct Case {
        Engine::DateTime now;
        Engine::DateTime end;
    };
    ::setenv("TZ", "Europe/Madrid", 1);
    // The end is counted in calendar days, not in steps of 24 hours. From 29 September 0:30 six
    // months lead to 29 March 0:30. As 28 March 2027 has just 23 hours in Madrid, 24 hours earlier
    // would be 23:30 on the 27th. The second case meets the day of 25 hours, 26 October 2025,
    // where 24 hours back would stay on the 26th at 0:30.
    for (auto& [now, end] : {Case{{2026, 9, 29, 0, 30}, {2027, 3, 28, 0, 30}},
                             Case{{2025, 4, 26, 23, 30}, {2025, 10, 25, 23, 30}}}) {
        clock.now = clock.FromLocal(now);
        // A failure doesn't end the test, so the time zone, which holds for the whole process, is
        // still unset after the loop.
        EXPECT_EQ(clock.Local(EndOfProgram(clock, 6)), end) << end.year;
    }
    ::unsetenv("TZ");
}

TEST_F(QuestionnaireTextsTest, NamesAreNoMarkupAndTagsOfTheWebAre) {
    Choose(6, 5, 30);
    // A name is shown letter by letter. "#MONTHS#" stays too, although a plan of 6 months is there
    // to fill it, so what was put in isn't searched for placeholders again. The <br/> of the text
    // itself does become a line break.
    for (auto* name : {"<b>Ana", "Ana</span>", "#MONTHS#", "[b]Ana", "<br/>"}) {
        world.Get<SignupState>().SetSignupName(name);
        EXPECT_EQ(Replaced("#FIRSTNAME#<br/>"), Engine::EscapeMarkup(name) + "<br>");
    }
    // Both kinds of closing tag turn into </style>, and the span's colour selects the named style.
    EXPECT_EQ(Replaced("<strong>a</strong><br/><span style='color: #007AFF;'>b</span>"),
              "<style=SemiBold>a</style><br><style=Text_Paragraph_Blue__Regular>b</style>");
}

} // namespace
} // namespace Tavro
