/*
 * Drives the questionnaire's screen on a simulated stage: what a page shows, when its button can
 * be used, and what it reports. Show() builds a page from JSON, hands it to the one screen and
 * runs the steps of its entrance. Answers come back through callbacks into told, and normally make
 * the screen leave. Later parts cover signing up with a delayed response, the keyboard, a sheet,
 * and pages too high for the display.
 */
#include "core/log/LogCapture.h"
#include "engine/input/InputField.h"
#include "engine/layout/ScrollBar.h"
#include "media/testing/MediaStage.h"
#include "model/record/Record.h"
#include "onboarding/account/SignupHandler.h"
#include "onboarding/account/SignupState.h"
#include "onboarding/testing/SamplePage.h"
#include "onboarding/widgets/PopoverQuestionnaire.h"
#include "ui/controls/ButtonText.h"
#include "ui/controls/IconBadges.h"
#include "ui/widgets/Header.h"

#include <gmock/gmock.h>

namespace Tavro::UI {
namespace {

using testing::Contains;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;
using testing::SizeIs;

// The plans' ids differ from their follow-up questions, so a report such as "plan 2 to 15" shows
// that neither was taken for the other.
constexpr auto plans = R"({"type":"studySchedule","studySchedules":[
    {"id":1,"followUpQuestion":14,"monthsTextBottom":"Con calma"},
    {"id":2,"followUpQuestion":15,"monthsTextBottom":"Más rápido"}]})";
constexpr auto twoDays =
    R"({"type":"daySelection","daySelectionOptions":{"days":2,"textInProgress":"Elige","textDone":"Listo"}})";

/// One screen that shows page after page. What it tells is kept, and an answer makes it leave.
struct QuestionPage : testing::Test {
    QuestionPage() {
        // The bindings come first, since the handler, the screen and the sample pages are taken
        // from this container.
        BindOnboardingForSamples(stage.container);
        stage.Get<SignupHandler>().SetData({.overlay = stage.Root()});
        screen = Build(stage.Root()).Add<ScreenQuestionV2>();
        header = Build(stage.Root()).Add<Header>();
        header->ShowWholeHeader(true);
    }

    /// Contents, and what else the page has besides the button "Seguir".
    void Show(const std::string& contents, const std::string& more = "",
              const std::string& options = R"({"id":1,"description":"Seguir"})") {
        // Contents and options are the inner parts of arrays, and more holds further members of
        // the page, without a comma in front.
        auto data = SamplePage(stage.container, R"({"id":5,"contents":[)" + contents + R"(],"options":[)" +
                                                    options + "]" + (more.empty() ? "" : "," + more) + "}");
        data.header = header;
        data.onOptionSelected = [this](int option) { Tell("option " + std::to_string(option)); };
        data.onOptionStudyScheduleSelected = [this](int plan, int next) {
            Tell("plan " + std::to_string(plan) + " to " + std::to_string(next));
        };
        // Shared with the screen, so the tests can read the days it stores and set some
        // beforehand.
        state = data.questionnaireState;
        screen->SetData(data);
        // The entrance has two steps, and half a second has passed when Show() returns. Tests with
        // delays have to add that to their own times.
        screen->OnAnimatingIn();
        stage.Advance(0.3f);
        screen->OnAnimatedIn();
        stage.Advance(0.2f);
    }
    void Tell(std::string what) {
        told.push_back(std::move(what));
        // Leaving from within the callback is what an answer does when another page follows.
        if (answersLead) screen->OnAnimatingOut();
    }
    // A text that isn't there fails the test by itself. Returning false alone would let an
    // EXPECT_FALSE pass for a button that doesn't exist.
    bool Works(std::string_view text) {
        for (auto& thing : stage.Things())
            if (thing.text == text) return thing.node->GetInParents<ButtonBase>()->Interactable();
        ADD_FAILURE() << "There is no " << text << "\n" << stage.Describe();
        return false;
    }
    // The lower edge in the root's coordinates, where y grows upwards from the middle of the
    // display.
    float BottomOf(std::string_view text) {
        for (auto& thing : stage.Things())
            if (thing.text == text)
                return thing.node->GetInParents<ButtonBase>()->node.rect.BoundsIn(stage.Root().rect).y;
        ADD_FAILURE() << "There is no " << text << "\n" << stage.Describe();
        return 0;
    }
    InputField& Field() { return *screen->node.GetInChildren<InputField>().at(0); }
    // Counts down only at day badges, as the right side of && isn't reached for other things. A
    // number beyond the last badge taps nothing.
    void TapDay(int day) {
        for (auto& thing : stage.Things())
            if (thing.node->Get<IconBadgeToggle>() && day-- == 0) return stage.TapAt(thing.box.Centre());
    }

    MediaStage stage;
    Handle<ScreenQuestionV2> screen;
    Handle<Header> header;
    Model::Ref<Model::QuestionnaireState> state;
    std::vector<std::string> told;
    // When false, the screen stays after an answer and can be tapped again.
    bool answersLead = true;
};

TEST_F(QuestionPage, ContentsStandInTheirOrderAndTheButtonBelow) {
    Show(R"({"type":"title","text":"Uno"},{"type":"paragraphs","paragraphs":[{"label":"Dos","text":"Tres"}]},
            {"type":"list","listType":"none","listItems":[{"title":"Cuatro","text":"Cinco"}]},
            {"type":"footnote","text":"Seis"})");
    // Starts above the first content. As y grows upwards, each centre has to lie lower than the
    // one before.
    float above = 1000;
    for (auto text : {"Uno", "Dos", "Tres", "Cuatro", "Cinco", "Seis", "Seguir"}) {
        // Kept in a variable because found points into it.
        auto things = stage.Things();
        auto found = std::ranges::find(things, text, &TestStage::Thing::text);
        ASSERT_NE(found, things.end()) << text;
        EXPECT_LT(found->box.Centre().y, above) << text;
        above = found->box.Centre().y;
    }
    // The event names the screen and the page's id, the 5 from Show().
    EXPECT_THAT(stage.analytics->events, Contains(HasSubstr("ScreenQuestionV2 5")));
}

TEST_F(QuestionPage, AHeadingStandsCloseToItsText) {
    Show(R"({"type":"paragraphs","paragraphs":[{"label":"Uno","text":"Esto"}]},
            {"type":"list","listType":"normal","listHeading":"Dos","listItems":[{"text":"Eso"}]},
            {"type":"list","listType":"none","listItems":[{"title":"Tres","text":"Aquello"}]})");
    auto box = [&](const char* text) {
        auto things = stage.Things();
        return std::ranges::find(things, text, &TestStage::Thing::text)->box;
    };
    // From the lower edge of the heading to the top of its text it is 8, whichever content they
    // belong to.
    for (auto& [heading, text] : {std::pair{"Uno", "Esto"}, {"Dos", "Eso"}, {"Tres", "Aquello"}})
        EXPECT_NEAR(box(heading).y - box(text).Top(), 8, 0.5f) << heading;
}

TEST_F(QuestionPage, WhatCantBeBuiltIsLeftOutAndTheWayOnStays) {
    answersLead = false;
    using enum Model::QuestionnaireContentsType;
    // Each type comes as a bare number without the options it needs, and 99 is cast in as one more
    // number. The content is dropped with a single warning, and the page with its description and
    // button is still built.
    for (auto type : {Title, StudySchedule, DaySelection, ProgramPromise, Slideshow, PreparingProgramSimple,
                      Guarantee, AppRating, StartHereImage, Testimonial, Table, Bubble, Wait,
                      Model::QuestionnaireContentsType(99)}) {
        LogCapture log(LogLevel::Warning);
        Show(R"({"type":"description","text":"Hola"},{"type":)" + std::to_string(int(type)) + "}");
        EXPECT_THAT(log.Events(), SizeIs(1)) << int(type);
        stage.Tap("Seguir");
        EXPECT_EQ(told.size(), 1u) << int(type);
        told.clear();
    }
    // A slideshow without slides must not keep the button waiting on a page of type ProgramView
    // either.
    Show(R"({"type":"slideshow"})", R"("type":"ProgramView")");
    EXPECT_TRUE(Works("Seguir"));
}

TEST_F(QuestionPage, OnlyAnAnswerThatLeadsOnIsTheLast) {
    Show("");
    answersLead = false; // such as one to a page that is missing
    stage.Tap("Seguir");
    answersLead = true;
    // The first tap didn't make the screen leave, so this one counts again. It does lead on, and
    // the third tap is ignored: three taps, two answers.
    stage.Tap("Seguir");
    stage.Tap("Seguir");
    EXPECT_THAT(told, ElementsAre("option 1", "option 1"));
}

TEST_F(QuestionPage, MovesOnByItselfWithTheFirstAnswerThereIs) {
    // The first option is null and has to be passed over. No tap follows, the page answers by
    // itself within the three seconds.
    Show(R"({"type":"preparingProgramSimple","preparingProgramSimpleOptions":{}})", "", R"(null,{"id":4})");
    stage.Advance(3);
    EXPECT_THAT(told, ElementsAre("option 4"));
}

// ---- What the button waits for

TEST_F(QuestionPage, APlanHasToBeChosen) {
    Show(plans);
    // Days from an earlier choice. Tapping a plan empties them, as they needn't fit the new one.
    state->days = {1, 2};
    EXPECT_FALSE(Works("Seguir"));
    stage.Tap("Más rápido");
    EXPECT_THAT(state->days, IsEmpty());
    stage.Tap("Seguir");
    EXPECT_THAT(told, ElementsAre("plan 2 to 15"));
}

TEST_F(QuestionPage, AllDaysHaveToBeChosen) {
    Show(twoDays);
    // The second tap on day 1 takes it back. Before the four taps 0, 1, 2 and 1 days are chosen,
    // so the button works only at the third check, and days 0 and 4 remain.
    for (int day : {0, 1, 1, 4}) {
        EXPECT_EQ(Works("Seguir"), state->days.size() == 2);
        TapDay(day);
        stage.Advance(0.1f);
    }
    EXPECT_THAT(state->days, ElementsAre(0, 4));
    stage.Tap("Seguir");
    EXPECT_THAT(told, ElementsAre("option 1"));
}

TEST_F(QuestionPage, NobodyHasToChooseMoreDaysThanThereAre) {
    // Nine days are asked for, but the week has seven, so choosing them all is enough.
    Show(R"({"type":"daySelection","daySelectionOptions":{"days":9}})");
    for (int day = 0; day < 7; ++day)
        TapDay(day);
    EXPECT_TRUE(Works("Seguir"));
}

TEST_F(QuestionPage, AfterItsDelayThePageStillWaitsForTheLearner) {
    constexpr auto afterDelay = R"("scroll":"afterDelay")";
    // With the half second in Show() the button is still off after 0.5 seconds and on after 1.5.
    Show("", afterDelay);
    EXPECT_FALSE(Works("Seguir"));
    stage.Advance(1);
    EXPECT_TRUE(Works("Seguir"));

    // The delay alone isn't enough: with no day chosen the button stays off.
    Show(twoDays, afterDelay);
    stage.Advance(2);
    EXPECT_FALSE(Works("Seguir"));

    // The progress has its own time. Counted from the start of Show() it still stands at 0% after
    // 3 seconds, and the button is off at 13 and on at 14. The number it ends with isn't 100%.
    Show(R"({"type":"proofProgress"},{"type":"description","text":"Nueve de diez"})", afterDelay);
    stage.Advance(2.5f);
    EXPECT_TRUE(stage.Sees("0%"));
    stage.Advance(10);
    EXPECT_FALSE(Works("Seguir"));
    stage.Advance(1);
    EXPECT_TRUE(Works("Seguir"));
    EXPECT_FALSE(stage.Sees("100%"));
}

// ---- Signing up

struct SignupPage : QuestionPage {
    SignupPage() {
        stage.Get<SignupState>().SetSignupName("Lucía");
        stage.Get<SignupState>().SetSignupEmail("lucia@example.com");
        // The response is prepared before anything is sent and takes 2 seconds, which leaves the
        // tests time to act while the request is under way.
        stage.device.http.Next("/signup", {.status = 200, .body = R"({"token":"a","refreshToken":"b"})"}, 2);
        Show(R"({"type":"signupPassword"})", R"("onLeaveInterceptors":["signup"])");
        // The constructor ends with the password submitted and the request still open.
        Submit("una-clave-larga");
    }
    void Submit(const char* typed) {
        Field().Select();
        stage.Type(typed);
        stage.Press(Key::Enter);
        stage.Advance(0.1f);
    }
};

TEST_F(SignupPage, SubmittedTwiceMakesOneAccount) {
    // Types nothing and presses Enter again, with the password still in the field. The open
    // request must not be followed by a second, and the page answers once, after the response.
    Submit("");
    EXPECT_EQ(stage.RequestsFor("/signup"), 1u);
    EXPECT_THAT(told, IsEmpty());
    stage.Advance(2);
    EXPECT_THAT(told, ElementsAre("option 1"));
}

TEST_F(SignupPage, ALateAnswerLeavesTheNextPageAlone) {
    // The screen itself lives on and shows the next page. The response for the page it left must
    // not press that page's button.
    screen->OnAnimatingOut();
    Show(R"({"type":"title","text":"Otra"})");
    stage.Advance(2);
    EXPECT_THAT(told, IsEmpty());
}

// ---- The keyboard

TEST_F(QuestionPage, TheButtonStandsAboveTheKeyboard) {
    constexpr float keyboard = 274;
    float display = stage.stage.CanvasSize().y;
    auto raise = [&](float height) {
        // The device gives the keyboard's height as a share of the display, while the test counts
        // in the canvas's units.
        stage.device.keyboard.height.Set(height / display);
        stage.Advance(0.5f);
    };
    Show(R"({"type":"title","text":"Hola"},{"type":"signupName"})");
    float rest = BottomOf("Seguir");
    raise(keyboard);
    // A keyboard of 274 doesn't reach the resting button, so nothing moves.
    EXPECT_EQ(BottomOf("Seguir"), rest); // above it already
    raise(500);
    // The button keeps 20 above the keyboard. Half the display is taken off because heights count
    // from its lower edge and y from its middle.
    EXPECT_NEAR(BottomOf("Seguir"), 500 + 20 - display / 2, 0.1f);
    raise(520);
    EXPECT_NEAR(BottomOf("Seguir"), 520 + 20 - display / 2, 0.1f);
    raise(0);
    EXPECT_NEAR(BottomOf("Seguir"), rest, 0.1f);

    // A touch takes the keyboard away, and the button doesn't move off below it.
    Field().Select();
    stage.Type("Lucía");
    raise(500);
    float lifted = BottomOf("Seguir");
    // The finger lands on the button and stays down. After 0.8 seconds the button hasn't moved, so
    // lifting the finger would still hit it, and after 1.4 it is back at rest.
    stage.stage.input.Down(1, {0, lifted + 20});
    stage.Advance(0.8f);
    EXPECT_EQ(BottomOf("Seguir"), lifted);
    stage.Advance(0.6f);
    EXPECT_NEAR(BottomOf("Seguir"), rest, 0.1f);
}

// ---- The sheet

TEST_F(QuestionPage, ASheetShowsWhatNeedsNoPageAndGoesWithIt) {
    // The sheet has a description and a field for a name. A field needs a page around it, so it is
    // left out and its "Nombre" never appears.
    Show(R"({"type":"guarantee","guaranteeOptions":{"label":"Seguro","text":"Lee #HANDLE#","modal":{
             "handle":"esto","title":"Así es","contents":[
                {"type":"description","text":"Te lo devolvemos"},{"type":"signupName"}]}}})");
    // Opened directly, without a tap on the handle in the text.
    screen->node.GetInChildren<PopoverQuestionnaire>().at(0)->Show();
    stage.Advance(0.5f);
    EXPECT_TRUE(stage.Sees("Te lo devolvemos"));
    EXPECT_FALSE(stage.Sees("Nombre"));
    // The sheet is still open when the next page comes, and has to vanish without covering its
    // button.
    Show(R"({"type":"title","text":"Otra"})");
    EXPECT_FALSE(stage.Sees("Te lo devolvemos"));
    EXPECT_TRUE(Works("Seguir"));
}

// ---- More than fits

TEST_F(QuestionPage, OneThatIsALittleTooHighShowsThatItHasAButton) {
    std::string contents = R"({"type":"title","text":"Arriba"})";
    // Adds a line at a time and counts only pages with a scroll bar, so the two checked are the
    // first that don't fit, whatever the exact heights are.
    for (int tooHigh = 0; tooHigh < 2;) {
        contents += R"(,{"type":"description","text":"Uno más"})";
        Show(contents);
        if (screen->node.GetInChildren<Engine::ScrollBar>().empty()) continue;
        ++tooHigh;
        constexpr float height = 54;
        // The button is 54 high and its top lies at least 39 above the lower edge, so most of it
        // shows before anybody scrolls.
        EXPECT_GE(BottomOf("Seguir") + height, stage.Root().rect.Box().y + 39);
    }
}

TEST_F(QuestionPage, ALongPageBeginsAtItsTopAndEndsWithItsButton) {
    std::string many = R"({"type":"title","text":"Arriba"})";
    for (int i = 0; i < 20; ++i)
        many += R"(,{"type":"description","text":"Uno más"})";
    // The same page twice: the second time it has to begin at its top again, although the first
    // was left scrolled to its end.
    for (int page = 0; page < 2; ++page) {
        Show(many);
        EXPECT_TRUE(stage.Sees("Arriba"));
        EXPECT_FALSE(stage.Sees("Seguir"));
        for (int i = 0; i < 4; ++i)
            stage.DragFrom({0, -200}, {0, 400});
        stage.Advance(1);
        stage.Tap("Seguir");
    }
    EXPECT_THAT(told, SizeIs(2));
}

} // namespace
} // namespace Tavro::UI
