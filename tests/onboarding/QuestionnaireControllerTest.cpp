/*
 * Walks through the served questionnaire with a real QuestionnaireController and checks which page
 * each answer leads to. The fixtures build on one another: one chooses options and steps back, one
 * signs a user in, and one saves the history and resumes it in a new controller; another tries the
 * roads one by one. Each move has to be followed by Show, which reports the page to the
 * controller, and the helpers do so themselves. Some tests change the questionnaire first, to see
 * what happens with missing pages, missing options or rings.
 */
#include "onboarding/questionnaire/QuestionnaireController.h"
#include "core/localisation/LocalizationContext.h"
#include "core/util/Enumeration.h"
#include "model/record/JsonSerde.h"
#include "onboarding/questionnaire/QuestionContents.h"
#include "session/SessionWorld.h"
#include "session/state/ConfigState.h"

#include <fstream>
#include <map>
#include <set>

namespace Tavro {
namespace {

using namespace Model;
using testing::ElementsAre;

// Reads the file into one string and parses it. Each fixture calls this anew, so a test may change
// its questionnaire without touching that of another.
Ref<Questionnaire> Served() {
    std::ifstream file(TAVRO_SOURCE_DIR "/assets/questionnaire/questionnaire_es-419_v62.json");
    return JsonSerde::FromJson<Questionnaire>(std::string(std::istreambuf_iterator(file), {}));
}

// Drives the controller as a learner would. Pages are named by their ids, which in the places used
// here are ten times the position counted from one: questions[12] is page 130.
struct QuestionnaireWalk : testing::Test {
    QuestionnaireWalk() {
        // Comes before Begin, so that the controller finds the language already set when it is
        // made.
        world.Get<LocalizationContext>().uiLanguage.Set("es");
        Begin();
    }
    // Starts over with a new controller and no answers. The questionnaire stays the same object,
    // so changes a test has made to it still hold.
    void Begin() {
        engine = world.container.New<QuestionnaireController>();
        engine->Load(questionnaire);
        engine->SetInitialQuestion();
        Show();
    }
    // -1 means that no page is open, as after an option that goes to the home page.
    int Page() const { return engine->GetCurrentQuestion() ? engine->GetCurrentQuestion()->id : -1; }
    void Show() {
        if (Page() > 0) engine->QuestionShowed(Page());
    }
    // Answers the open page and returns the page this leads to. The number is the id of an option,
    // except on a page with plans, where it can be the place of a plan.
    int Choose(int option) {
        engine->AnswerQuestion(Page(), option);
        Show();
        return Page();
    }
    // Answers several pages in a row, each option on the page that the one before led to.
    int Choose(std::initializer_list<int> options) {
        for (int option : options)
            Choose(option);
        return Page();
    }
    int Back() {
        engine->Back();
        Show();
        return Page();
    }
    // Ids of the answered pages in the order the state keeps them. The open page isn't among them
    // until it is answered.
    std::vector<int> Answered() const {
        std::vector<int> pages;
        for (auto& answer : engine->QuestionnaireState()->selectedOptions)
            pages.push_back(answer->questionId);
        return pages;
    }

    SessionWorld world;
    Ref<Questionnaire> questionnaire = Served();
    // Declared last, so this hold on the controller is let go before the questionnaire and the
    // world.
    std::shared_ptr<QuestionnaireController> engine;
};

/// Takes every road of the served questionnaire and notes what there is on it.
struct EveryRoad : QuestionnaireWalk {
    // Goes depth first: it replays the answers from the start, notes the page they lead to, and
    // calls itself once for each option there. The replay is needed because the controller still
    // holds the answers of the road tried before. from is the page before this one, and ids have
    // to rise along a road, which also keeps the recursion from running in a ring.
    void Walk(const std::vector<int>& answers, int from = 0) {
        Begin();
        for (int option : answers) {
            // A new controller knows no days, and rules can ask for them, so they are set again on
            // each replay before the page is answered.
            if (Shows(QuestionnaireContentsType::DaySelection)) engine->SetDaySelection({0, 2, 4});
            Choose(option);
        }
        auto question = engine->GetCurrentQuestion();
        ASSERT_GT(question->id, from) << testing::PrintToString(answers);
        Note(*question);
        // Such a page closes the road: it is counted, and its options aren't followed.
        if (HasInterceptor(question->onLeaveInterceptors, "endQuestionnaire")) {
            ++roads;
            return;
        }
        // Collected before the loop, because each inner Walk puts another controller into engine,
        // and requirements have to be checked against the answers of this road.
        auto options = OptionsOn(*question);
        EXPECT_FALSE(options.empty()) << "The road ends on page " << question->id;
        for (int option : options) {
            auto next = answers;
            next.push_back(option);
            Walk(next, question->id);
        }
    }
    // Tells whether the page has such a content at all; requirements aren't looked at.
    bool Shows(QuestionnaireContentsType kind) const {
        return FindContent(*engine->GetCurrentQuestion(), kind) != nullptr;
    }
    /// Those that lead on. Plans are chosen by their place.
    std::vector<int> OptionsOn(const QuestionnaireQuestion& question) {
        if (Shows(QuestionnaireContentsType::StudySchedule)) return {1, 2, 3};
        std::vector<int> options;
        for (auto& option : question.options) {
            // An option to the home page would leave no open page for Walk to read, and one to the
            // previous page would break the rising order of the ids.
            bool leadsOn = option->type != QuestionnaireOptionType::ToHomePage &&
                           option->type != QuestionnaireOptionType::ToPrevious;
            if (leadsOn && engine->CheckRequirements(option->requirements)) options.push_back(option->id);
        }
        return options;
    }
    void Note(const QuestionnaireQuestion& question) {
        // A kind counts once its requirements hold on some road, so a content that nobody gets to
        // see is missing from kinds.
        for (auto& content : question.contents)
            if (engine->CheckRequirements(content->requirements)) kinds.insert(Name(*content->type));
        // Kept by id, so a page reached on many roads is held once.
        pages[question.id] = JsonSerde::ToJson(engine->GetQuestion(question.id));
    }

    int roads = 0;
    std::set<std::string> kinds;      ///< of contents, shown to somebody
    std::map<int, std::string> pages; ///< as they are served
};

TEST_F(EveryRoad, EndsAtThePromiseAndShowsAllThereIs) {
    Walk({});
    EXPECT_GT(roads, 1000);
    EXPECT_EQ(pages.size(), questionnaire->questions.size()) << "a page that no road leads to";
    EXPECT_THAT(kinds, testing::IsSupersetOf({"Title",
                                              "Description",
                                              "Footnote",
                                              "StudySchedule",
                                              "SignupEmail",
                                              "SignupName",
                                              "SignupPassword",
                                              "DaySelection",
                                              "DaySelectionConfirm",
                                              "ProgramPromise",
                                              "Paragraphs",
                                              "List",
                                              "ProofProgress",
                                              "Slideshow",
                                              "PreparingProgram",
                                              "StartHereImage",
                                              "Testimonial",
                                              "Table",
                                              "Bubble",
                                              "PreparingProgramSimple",
                                              "ScheduleSummary"}));
    // The pages are searched as plain JSON text, so the parts below have to be spelled as the
    // writer puts them, without spaces.
    std::string all;
    for (auto& [id, page] : pages)
        all += page;
    for (auto* part :
         {R"("type":"Yes")", R"("type":"Maybe")", R"("type":"No")", R"("type":"UserLevel")",
          R"("type":"ToPrevious")",
          R"("type":"ToHomePage")", // options
          R"("rules":[{"questionId":70}])", R"("rules":[{"questionId":10,"optionId":1}])", R"("days":"on")",
          R"("days":"off")", R"("platformIs":)", R"("platform":)", R"("platformIsNot":)",
          R"("lastLevelQuestion":)", // rules
          R"(["updateName"])", R"(["signup"])", R"(["saveQuestionnaire"])", R"(["endQuestionnaire"])"})
        EXPECT_THAT(all, testing::HasSubstr(part));
}

// ---- Where answers lead

TEST_F(QuestionnaireWalk, LevelQuestionsEndEarlyForBeginners) {
    struct Case {
        std::vector<int> answers; // 1 yes, 2 maybe, 3 no
        int page;
    };
    for (auto& [answers, page] : std::vector<Case>{{{1, 1, 1}, 70},
                                                   {{3, 3}, 80},
                                                   {{2, 3}, 60},
                                                   {{3, 2}, 60},
                                                   {{2, 2, 3}, 80},
                                                   {{3, 2, 2}, 70}, // only a "no" looks at the rules
                                                   {{3, 1, 3}, 80},
                                                   {{1, 2, 3}, 70},
                                                   {{1, 1, 3}, 70}}) {
        Begin();
        // Leads to page 40, so the answers of a case belong to pages 40, 50 and 60. Two times "no"
        // jumps from 50 to 80. In these cases a "no" on 60 leads to 80 too, unless page 40 was
        // answered with "yes": {3, 1, 3} gives 80, but {1, 2, 3} gives 70.
        Choose({1, 1, 1});
        for (int answer : answers)
            Choose(answer);
        EXPECT_EQ(Page(), page) << testing::PrintToString(answers);
    }
}

TEST_F(QuestionnaireWalk, TheLastFollowUpThatAppliesCounts) {
    EXPECT_EQ(Choose({1, 1, 1, 1, 1, 1, 2, 3}), 110); // for work, and all sentences understood
    Begin();
    // One answer shorter than the road above, since "no" on 40 and 50 passes over 60 and 70. The
    // last option is 3 on all three roads; the answers before it make the difference between 110,
    // 100 and 120.
    EXPECT_EQ(Choose({1, 1, 1, 3, 3, 1, 3}), 100);
    Begin();
    EXPECT_EQ(Choose({2, 1, 1, 3, 3, 1, 3}), 120);
}

TEST_F(QuestionnaireWalk, ALevelCanBeChangedOnTheWay) {
    Choose({1, 1, 1, 1, 1, 1, 2});
    EXPECT_EQ(engine->GetInitialUserLevel(), UserLevel::Basic);
    EXPECT_EQ(Choose(4), 70); // "Cambiar mi nivel"
    EXPECT_EQ(Choose(3), 90);
    EXPECT_EQ(engine->GetInitialUserLevel(), UserLevel::Intermediate);
    // Page 70 is there once although it was answered twice, and the answer on 90 that led back to
    // it isn't kept.
    EXPECT_THAT(Answered(), ElementsAre(10, 20, 30, 40, 50, 60, 70));
    EXPECT_EQ(Choose(3), 110);
    EXPECT_EQ(engine->GetTargetUserLevel(), UserLevel::Advanced);

    EXPECT_EQ(Back(), 90);
    EXPECT_EQ(Choose(4), 70); // also after a step back
    // Going back to 70 by an option also shortens the way back: the step before it is 60, not 90.
    EXPECT_EQ(Back(), 60);
}

TEST_F(QuestionnaireWalk, ALinkBesidePlansChoosesNone) {
    auto& plans = *questionnaire->questions[12];
    auto add = [&](QuestionnaireOption option) { plans.options.Add(Make(option)); };
    add({.id = 2, .followUpQuestion = 160, .buttonStyle = "link"});
    add({.id = 3, .followUpQuestion = 160}); // looks like the link above it
    add({.id = 4, .type = QuestionnaireOptionType::ToHomePage});
    // ASSERT_EQ returns from the function it stands in, so it ends this lambda but not the test.
    auto choose = [&](int option) {
        Begin();
        Choose({1, 1, 1, 1, 1, 1, 2, 3, 1, 1});
        ASSERT_EQ(Page(), 130);
        Choose(option);
    };
    // A link with a follow-up of its own and an option to the home page keep their own meaning
    // beside plans, so no plan is stored.
    for (auto& [option, page] : {std::pair{2, 160}, {4, -1}}) {
        choose(option);
        EXPECT_EQ(Page(), page);
        EXPECT_FALSE(engine->QuestionnaireState()->studySchedule);
    }
    // Option 3 is no link of its own, so the answer is taken as the third plan.
    choose(3);
    EXPECT_TRUE(engine->QuestionnaireState()->studySchedule);

    // Nobody can choose a plan that isn't shown.
    plans.contents->back()->requirements = Make(QuestionnaireRequirement());
    // The requirement made by default isn't met here, unlike a null one. The answer still leads to
    // 160, but no plan comes with it.
    choose(3);
    EXPECT_EQ(Page(), 160);
    EXPECT_FALSE(engine->QuestionnaireState()->studySchedule);
}

TEST_F(QuestionnaireWalk, AnAnswerThatLeadsNowhereChangesNothing) {
    // This is the first option of page 20, and there is no page 99. Option 7, tried further down,
    // doesn't exist at all.
    questionnaire->questions[1]->options[0]->followUpQuestion = 99;
    Choose(1);
    // Compared as JSON, so that a change anywhere in the saved state shows, not just another open
    // page.
    auto before = JsonSerde::ToJson(engine->QuestionnaireState());
    EXPECT_THROW(Choose(1), std::invalid_argument);
    EXPECT_THROW(Choose(7), std::invalid_argument);
    EXPECT_EQ(Page(), 20);
    EXPECT_EQ(JsonSerde::ToJson(engine->QuestionnaireState()), before);
    // A follow-up of 0 stands for none, so it must not match the page whose id becomes 0 on the
    // next line.
    questionnaire->questions[1]->options[0]->followUpQuestion = 0;
    questionnaire->questions[4]->id = 0; // nor to a page that has no number
    EXPECT_THROW(Choose(1), std::invalid_argument);
    EXPECT_EQ(Choose(2), -1); // to the home page
    EXPECT_TRUE(engine->ShouldCloseQuestionnaire());
}

// ---- Who is signed in

struct SignedIn : QuestionnaireWalk {
    // Replaces the login in the state, so a test can call it again with another name.
    void SignIn(const std::string& name) {
        auto login = world.Login(3600);
        login->user->firstName = name;
        world.Get<LoginState>().SetResponse(login);
    }
    // The first ten answers lead to page 130, where the next one takes the first plan; the twelfth
    // ends at the summary on 160.
    const std::vector<int> toSummary = {1, 1, 1, 1, 1, 1, 2, 3, 1, 1, 1, 1};
    void GoToSummary() {
        for (int option : toSummary)
            Choose(option);
        ASSERT_EQ(Page(), 160);
    }
};

TEST_F(SignedIn, SeesNoSignupPages) {
    GoToSummary();
    SignIn("Mariana");
    EXPECT_EQ(Choose(1), 200);
    EXPECT_EQ(Back(), 160);
    EXPECT_EQ(Choose(1), 200);
    EXPECT_THAT(engine->QuestionnaireState()->visitedQuestionIds, testing::Each(testing::Gt(0)));
    // The four more are page 160 and the signup pages 170, 180 and 190, which count as answered
    // although they were passed over. Stepping back and answering 160 again must not add them
    // twice.
    EXPECT_EQ(Answered().size(), toSummary.size() + 4);
}

TEST_F(SignedIn, PassesOverOptionsThatAreMissing) {
    // Pages 170 and 180. The null goes in front, so code that takes the first option without a
    // look would meet it.
    for (size_t page : {17, 18}) {
        auto& options = *questionnaire->questions[page - 1]->options;
        options.insert(options.begin(), nullptr);
    }
    GoToSummary();
    SignIn("Mariana");
    EXPECT_EQ(Choose(1), 200);
}

TEST_F(SignedIn, IsAskedForAMissingName) {
    GoToSummary();
    // Signed in, but with an empty name: the way stops at 170, and once there is a name the next
    // answer passes over the rest.
    SignIn("");
    EXPECT_EQ(Choose(1), 170);
    SignIn("Mariana");
    EXPECT_EQ(Choose(1), 200);
}

TEST_F(SignedIn, SignupPagesThatLeadInARingEnd) {
    // Page 190 now leads back to 170, so the pages that a signed-in user passes over form a ring.
    // The controller has to stop on its last page instead of going round.
    questionnaire->questions[18]->options[0]->followUpQuestion = 170;
    GoToSummary();
    SignIn("Mariana");
    EXPECT_EQ(Choose(1), 190);
}

// ---- History

struct Resumed : SignedIn {
    /// As it is after the app was closed.
    int Resume() {
        // Taken from the old controller before it is replaced, and sent through JSON so that
        // nothing survives but what is saved.
        auto history =
            JsonSerde::FromJson<Model::QuestionnaireState>(JsonSerde::ToJson(engine->QuestionnaireState()));
        engine = world.container.New<QuestionnaireController>();
        engine->Load(questionnaire);
        // Takes the place of SetInitialQuestion, and comes after Load because the saved ids have
        // to be looked up among the pages.
        engine->SetHistory(*history);
        Show();
        return Page();
    }
};

TEST_F(Resumed, GoesOnAtTheSamePage) {
    Choose({1, 1, 1, 1, 1, 1, 2});
    EXPECT_EQ(Resume(), 90);
    // Page 90 is the ninth page, and progress is its position divided by the number of pages.
    EXPECT_NEAR(engine->Progress(), 9. / double(questionnaire->questions.size()), 1e-6);
    EXPECT_EQ(Back(), 70);
    EXPECT_EQ(Choose(3), 90);
    EXPECT_THAT(Answered(), ElementsAre(10, 20, 30, 40, 50, 60, 70));
}

TEST_F(Resumed, PassesOverSignupPagesOnce) {
    GoToSummary();
    Choose(1);
    // The login comes while a signup page is open, so the saved history ends on a page that is no
    // longer needed. Resuming goes on to 200, and a step back from there skips the signup pages.
    SignIn("Mariana");
    EXPECT_EQ(Resume(), 200);
    EXPECT_EQ(Back(), 160);
}

TEST_F(Resumed, NeedsTheAccountThatItsPagesNeed) {
    GoToSummary();
    SignIn("Mariana");
    Choose(1);
    EXPECT_EQ(Choose(1), 210);
    world.Get<LoginState>().ClearLoginState();
    // Without the login the history is cut back to 190: the answers given there and on 200 are
    // gone, and 180 is the last that counts.
    EXPECT_EQ(Resume(), 190);
    EXPECT_EQ(Answered().back(), 180);
    EXPECT_EQ(Back(), 180);
}

TEST_F(Resumed, ForgetsPagesThatAreGone) {
    Choose({1, 1, 1, 1, 1, 1, 2});
    auto& questions = *questionnaire->questions;
    // The open page 90 is gone, and so is the answered page 60. Resuming falls back to 70, the
    // last answered page that still exists, which is open again and so drops out of the answers.
    std::erase_if(questions, [](auto& question) { return question->id == 60 || question->id == 90; });
    EXPECT_EQ(Resume(), 70);
    EXPECT_THAT(Answered(), ElementsAre(10, 20, 30, 40, 50));
    questions.erase(questions.begin() + 1, questions.end());
    questionnaire->initialQuestion = 10;
    // Now no saved id fits any page, so resuming starts at the initial question.
    questions[0]->id = 300;
    questionnaire->initialQuestion = 300;
    EXPECT_EQ(Resume(), 300);
}

// ---- Requirements

TEST_F(QuestionnaireWalk, RequirementsLookAtAnswersDaysCountryAndPlatform) {
    world.Get<ConfigState>().SetResponse(Make(ConfigResponse{.country = "MX"}));
    // Option 2 on page 10 and option 1 on page 20. A rule that names a page without an option
    // holds for any answer there, so 20 passes and the unanswered 90 fails.
    Choose({2, 1});
    auto holds = [&](const char* json) {
        return engine->CheckRequirements(JsonSerde::FromJson<QuestionnaireRequirement>(json));
    };
    EXPECT_TRUE(engine->CheckRequirements(nullptr));
    // "and" without rules holds, while "or" without rules doesn't. An empty rule holds, which is
    // enough for "or" but can't help "and" past a rule that fails. Countries are compared with
    // their case, so "mx" is not "MX".
    for (const char* json :
         {R"({"type":"and","rules":[]})", R"({"rules":[{"questionId":10,"optionId":2}]})",
          R"({"rules":[{"questionId":20}]})", R"({"rules":[{"days":"off"}]})",
          R"({"rules":[{"countryIs":"MX"}]})", R"({"rules":[{"countryIsNot":"mx"}]})",
          R"({"rules":[{"platform":"Desktop"}]})", R"({"rules":[{"platformIsNot":"ios"}]})",
          R"({"type":"or","rules":[{"days":"on"},{}]})"})
        EXPECT_TRUE(holds(json)) << json;
    for (const char* json : {R"({"type":"or","rules":[]})", R"({"rules":[{"questionId":10,"optionId":1}]})",
                             R"({"rules":[{"questionId":90}]})", R"({"rules":[{"days":"on"}]})",
                             R"({"type":"and","rules":[{"days":"on"},{}]})"})
        EXPECT_FALSE(holds(json)) << json;
    // The same rule for days failed just above and has to hold as soon as days are chosen.
    engine->SetDaySelection({0, 2});
    EXPECT_TRUE(holds(R"({"rules":[{"days":"on"}]})"));
}

} // namespace
} // namespace Tavro
