/*
 * Checks what the questionnaire's events tell the backend: the JSON body and the headers of the
 * HTTP requests that leave a simulated session. The fixture loads a small questionnaire and a
 * phone id from the configuration, an event method is called, and Sent() lets time pass and picks
 * the latest request. One test compares whole bodies, the other follows whose id and token go
 * along before and after signing in.
 */
#include "onboarding/questionnaire/QuestionnaireEvents.h"
#include "core/services/TavroEventAnalytics.h"
#include "core/text/TextUtilities.h"
#include "model/record/JsonSerde.h"
#include "onboarding/account/SignupState.h"
#include "onboarding/questionnaire/QuestionnaireController.h"
#include "session/SessionWorld.h"
#include "session/state/ConfigState.h"

namespace Tavro {
namespace {

using namespace Model;
using testing::HasSubstr;

constexpr auto ofPhone = "11111111-2222-3333-4444-555555555555";

struct QuestionnaireEventsTest : testing::Test {
    QuestionnaireEventsTest() {
        // QuestionnaireEvents is built here in the body, after the bindings, and not by a member
        // initializer as the controller is.
        world.container.Bind<SignupState>().One();
        world.container.Bind<TavroEventAnalytics>().One();
        events = world.container.New<QuestionnaireEvents>();
        world.Get<ConfigState>().SetResponse(
            Make(ConfigResponse{.uuid = *Uuid::Parse(ofPhone), .country = "MX"}));
        // Question 9 isn't among these questions, so the rules that name it stay unmet and their
        // title and description must not be reported. Questions 2 and 3 have no title, the one
        // with a slide and the other without.
        questionnaire->Load(JsonSerde::FromJson<Questionnaire>(R"({"id":"62","initialQuestion":1,"questions":[
            {"id":1,"type":"QuestionView","contents":[
                {"type":"title","text":"Para todos"},
                {"type":"title","text":"Desde #TARGET_LEVEL#"},
                {"type":"title","text":"Otros","requirements":{"rules":[{"questionId":9}]}},
                {"type":"description","text":"Nada","requirements":{"rules":[{"questionId":9}]}}],
             "options":[{"id":2,"type":"Yes","description":"Sí"}]},
            {"id":2,"contents":[{"type":"slideshow","slideshowOptions":{"items":[{"text":"Hola"}]}}]},
            {"id":3,"contents":[{"type":"slideshow"}]}]})"));
        questionnaire->SetInitialQuestion();
    }
    /// What the backend got last.
    Engine::HttpRequest Sent() {
        // Needs an event before it, since it takes the last of the requests made so far.
        world.stage.Advance(0.1f);
        return world.stage.device.http.Requests().back();
    }

    SessionWorld world;
    std::shared_ptr<QuestionnaireEvents> events;
    // Initialized before the constructor's body runs, and after world, which is declared above it
    // and supplies the container.
    std::shared_ptr<QuestionnaireController> questionnaire = world.container.New<QuestionnaireController>();
};

TEST_F(QuestionnaireEventsTest, HoldWhatTheLearnerReadAndChose) {
    // Drops the phone's id and the quotes, which keeps the expected texts readable. The id is cut
    // out only where it equals ofPhone, so this suits a learner who isn't signed in.
    auto told = [&] {
        std::string text = *Sent().body;
        TextUtilities::ReplaceAll(text, R"("uuid":")" + std::string(ofPhone) + R"(",)", "");
        TextUtilities::ReplaceAll(text, "\"", "");
        return text;
    };
    events->QuestionShown(*questionnaire);
    EXPECT_EQ(told(), "{eventType:QuestionnaireQuestionShown,"
                      "questionnaireQuestionShown:{questionnaireVersion:62,questionId:1}}");
    // The title is the last one whose requirements are met: for question 1 that is the second of
    // three, with its level filled in. Without a title the text of the first slide serves, "Hola",
    // and without slides it stays empty. A type that the question lacks is left out of the body.
    for (auto [id, question] : {std::pair(1, "type:QuestionView,id:1,title:Desde Principiante,description:"),
                                {2, "id:2,title:Hola,description:"},
                                {3, "id:3,title:,description:"}}) {
        events->Answered(*questionnaire, *questionnaire->GetQuestion(id), *questionnaire->GetOption(1, 2));
        EXPECT_EQ(told(), "{eventType:QuestionnaireAnswer,questionnaireAnswer:{questionnaireVersion:62,"
                          "question:{" +
                              std::string(question) + "},option:{type:Yes,id:2,description:Sí}}}");
    }
    // The months travel as a text with a unit, 6 as 6M, whereas days and minutes stay numbers.
    events->StudyScheduleSelected({.months = 6, .minutesPerSession = 40, .practiseDaysPerWeek = 3});
    EXPECT_EQ(told(), "{eventType:StudyScheduleSelected,studyScheduleSelected:{programLength:6M,"
                      "practiseDaysPerWeek:3,sessionLength:40}}");
}

TEST_F(QuestionnaireEventsTest, BelongToTheAccountOnceThereIsOne) {
    // A token may be set while nobody is signed in. The event then has to carry the phone's id and
    // no Authorization header.
    world.Get<TavroClient>().SetJwtToken("of somebody else");
    events->Loaded(*questionnaire);
    auto sent = Sent();
    EXPECT_THAT(*sent.body, HasSubstr(ofPhone));
    EXPECT_FALSE(sent.headers.Has("Authorization"));

    // From here on the same call names the user's id instead of the phone's, and the bearer token
    // is the one kept in the preferences.
    world.SignIn();
    events->Loaded(*questionnaire);
    sent = Sent();
    EXPECT_THAT(*sent.body, HasSubstr(world.Get<LoginState>().User().Get()->uuid.ToString()));
    EXPECT_EQ(sent.headers.Get("Authorization"), "Bearer " + world.Preferences().jwtToken.Get());
}

} // namespace
} // namespace Tavro
