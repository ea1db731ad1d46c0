/*
 * Tests what follows a roleplay conversation: the panel that prepares and shows the feedback, the
 * form for reporting a mistake in it, and how both look on a phone. The panel waits for two
 * things, the learner's tap and the text from the server, and shows the feedback only when both
 * are there and its three titles have passed. The form thanks at once and returns by itself, while
 * the report travels on its own. The pictures at the end join these parts by playing a talk
 * through to its end.
 */
#include "ExercisePictures.h"
#include "Roleplays.h"
#include "engine/layout/ScrollArea.h"
#include "exercises/roleplay/RoleplayBotFeedbackSubview.h"
#include "exercises/roleplay/RoleplayBotResultFeedbackPanel.h"
#include "exercises/roleplay/ScreenExerciseRoleplayBot.h"
#include "lesson/screens/FeedbackForm.h"
#include "model/service/LessonFeedback.h"

namespace Tavro::UI {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;

constexpr auto apology = "Esta vez no pudimos preparar los comentarios. Disculpa la molestia.";
constexpr auto reportLink = "Reportar un error en los comentarios";

// ---- The feedback

/// The panel as the last part of a long chat.
struct EndOfChat {
    // The box of 700 above the panel is higher than the window of 514, so the panel can only be
    // reached by scrolling.
    EndOfChat() {
        Build chat = Build(stage.Root()).At(0, 100, 375, 514).Scroll({.padding = Edges::Sides(20, 8)});
        chat.Sized(335, 700).Box();
        scroll = chat.Target().GetInParents<ScrollArea>();
        panel = chat.Add<RoleplayBotResultFeedbackPanel>();
        panel->SetData({.scrollRect = scroll, .onClickFeedback = [this] { ++asked; }});
        stage.Advance();
        // Needs the layout of the frame before, as there is no range to scroll in until then. 0 is
        // the lower end of the chat.
        scroll->SetVertical(0);
        stage.Advance();
    }
    // Compares with exactly one, so feedback that was shown twice counts as a failure too.
    bool IsShown() { return stage.analytics->Count("tavro_roleplay_bot_feedback_shown") == 1; }
    /// How far the panel's upper edge stands below the chat's.
    float BelowTop() const {
        const Rectangle& window = scroll->Viewport().rect;
        // Both edges are taken in the window's coordinates. 0 means that the panel begins exactly
        // at the top of the window.
        return window.Box().Top() - panel->node.rect.BoundsIn(window).Top();
    }

    const ExerciseMode mode = RoleplayBotMode();
    ExerciseStage stage{mode};
    Handle<ScrollArea> scroll;
    Handle<RoleplayBotResultFeedbackPanel> panel;
    int asked = 0;
};

struct RoleplayFeedback : testing::Test, EndOfChat {};

TEST_F(RoleplayFeedback, ComesOnceAfterItsThreeTitlesWheneverItArrives) {
    // Arrives before the learner asks, and must neither show itself nor shorten the titles later.
    panel->SetFeedbackReceived("**¡Muy bien!**");
    stage.Advance(7);
    EXPECT_FALSE(IsShown()); // nobody has asked for it
    stage.Tap("Ver comentarios");
    for (auto title :
         {"Revisando tus palabras...", "Revisando tu gramática...", "Resumiendo los comentarios..."}) {
        stage.Advance(1);
        EXPECT_TRUE(stage.Sees(title)) << stage.Describe();
        EXPECT_FALSE(IsShown());
        // Each title stays for 2 s. Steps of 1.98 s look at them after 1, 2.98 and 4.96 s and end
        // at 5.94 s, just before the feedback is due at 6 s.
        stage.Advance(0.98f);
    }
    stage.Advance(0.2f);
    EXPECT_TRUE(IsShown());
    EXPECT_TRUE(stage.Sees("¡Muy bien!")) << stage.Describe();
    stage.Advance(10);
    EXPECT_TRUE(IsShown());
    EXPECT_EQ(asked, 1);
}

TEST_F(RoleplayFeedback, IsWaitedForWhenItIsLate) {
    stage.Tap("Ver comentarios");
    stage.Advance(20);
    // The last title stays for as long as the feedback is missing. The titles don't start over.
    EXPECT_TRUE(stage.Sees("Resumiendo los comentarios..."));
    EXPECT_FALSE(IsShown());
    panel->SetFeedbackReceived("Bien.");
    stage.Advance(0.1f);
    EXPECT_TRUE(IsShown());
}

TEST_F(RoleplayFeedback, ShowsWhatWasWrittenAsItIs) {
    panel->SetFeedbackReceived("Si <b>x</b> < 3 & *y* 🍲 [<i>]\n");
    stage.Tap("Ver comentarios");
    stage.Advance(6.1f);
    // Tags and the other signs stay as they were written, while the asterisks around y are read as
    // emphasis and disappear.
    EXPECT_TRUE(stage.Sees("Si <b>x</b> < 3 & y 🍲 [<i>]")) << stage.Describe();
}

TEST(RoleplayFeedbackInChat, IsScrolledToWithinTheRange) {
    struct Case {
        std::string feedback;
        bool reachesTop;
    };
    std::string longText;
    while (longText.size() < 2000)
        longText += "Pediste todo con calma y claridad. ";
    // The long text can be scrolled until the panel reaches the top. The other two end before
    // that, so the chat stops at the end of its range. The empty text stands for feedback that
    // could not be made.
    for (auto& [feedback, reachesTop] : {Case{longText, true}, Case{"Bien.", false}, Case{"", false}}) {
        EndOfChat chat;
        chat.panel->SetFeedbackReceived(feedback);
        chat.stage.Tap("Ver comentarios");
        chat.stage.Advance(6.1f);
        // At 6.1 s the chat is still scrolling to the panel, and touches are held off until it has
        // arrived.
        EXPECT_FALSE(chat.stage.stage.input.Enabled());
        chat.stage.Advance(1);
        EXPECT_TRUE(chat.stage.stage.input.Enabled());
        if (reachesTop)
            EXPECT_NEAR(chat.BelowTop(), 0, 0.5f);
        else
            EXPECT_NEAR(chat.scroll->Vertical(), 0, 0.001f);
        EXPECT_EQ(chat.stage.Sees(apology), feedback.empty());
        // Only the short text has the link in view. It is seen neither beside the apology nor at
        // the beginning of the long text.
        EXPECT_EQ(chat.stage.Sees(reportLink), feedback == "Bien.") << chat.stage.Describe();
    }
}

// ---- The report

struct RoleplayReport : testing::Test {
    RoleplayReport() {
        form = Build(stage.Root()).Inset({}).Add<RoleplayBotFeedbackSubview>();
        Open();
    }
    // Also called again by a test on the same form, which must then come up empty.
    void Open() {
        form->SetData({.title = "Tomamos nota", .onGiveFeedbackComplete = [this] { ++returned; }});
        form->Activate();
        stage.Advance(0.4f);
    }
    void Write(const char* text) {
        stage.Tap("Field");
        stage.Type(text);
    }
    // Lists the bodies in the order of sending. A report that is sent again appears again.
    std::vector<std::string> Sent() const {
        std::vector<std::string> texts;
        for (auto& request : stage.device.http.Requests())
            if (request.address.ends_with("/feedback-lesson")) texts.push_back(*request.body);
        return texts;
    }

    const ExerciseMode mode = RoleplayBotMode();
    ExerciseStage stage{mode};
    Handle<RoleplayBotFeedbackSubview> form;
    int returned = 0;
};

TEST_F(RoleplayReport, IsSentOnceAndThanksDontWaitForIt) {
    // The answer takes 8 s and is an error, yet the thanks and the return below are over in less
    // than 2 s.
    stage.device.http.Next("/feedback-lesson", {.status = 500}, 8);
    EXPECT_FALSE(stage.CanTouch("Enviar mi opinión"));
    Write("No dije <eso>");
    stage.Tap("Enviar mi opinión");
    EXPECT_FALSE(stage.CanTouch("Enviar mi opinión"));
    EXPECT_FALSE(stage.CanTouch("Volver a la conversación"));
    EXPECT_TRUE(stage.Sees("¡Gracias por contarnos!"));
    auto sounds = [this] { return dynamic_cast<RecordedSounds&>(stage.Get<AudioEffectController>()).Take(); };
    // Take empties the record, so this call throws away the sounds made by the tap and the typing
    // before.
    sounds();
    stage.Advance(0.55f);
    EXPECT_THAT(sounds(), IsEmpty());
    stage.Advance(0.1f);
    EXPECT_THAT(sounds(), ElementsAre("ThankYou"));
    // Adds up to 1.5 s since the tap, still too early for the return, which has happened by 1.7 s.
    stage.Advance(0.85f);
    EXPECT_EQ(returned, 0);
    stage.Advance(0.2f);
    EXPECT_EQ(returned, 1);

    // Has to stop the test when it fails, since the next line reads the first entry.
    ASSERT_EQ(Sent().size(), 1);
    auto sent = Model::FromJson<Model::FeedbackLessonRequest>(Sent()[0]);
    // The form puts a line of its own before the learner's words, which tells this report from
    // other feedback sent to the same address.
    EXPECT_EQ(sent->feedback, "Inaccurate Feedback View\nNo dije <eso>");
    EXPECT_EQ(sent->sessionId, "session");
    EXPECT_EQ(sent->course, 11);
    EXPECT_EQ(sent->lesson, 1104);
    EXPECT_THAT(Sent()[0], testing::Not(testing::HasSubstr("rating")));
}

TEST_F(RoleplayReport, ANewOneDoesntTakeThePlaceOfTheLast) {
    for (auto text : {"Uno", "Dos"}) {
        stage.device.http.Next("/feedback-lesson", {.status = 200, .body = "{}"}, 20);
        Write(text);
        stage.Tap("Enviar mi opinión");
        // Long enough for the form to return by itself, but far from the 20 s after which the
        // answer comes.
        stage.Advance(1.7f);
        Open();
        EXPECT_FALSE(stage.CanTouch("Enviar mi opinión")); // it is empty again
    }
    // Both are still under way, so both are sent anew.
    stage.stage.SetFocus(false);
    // Coming back to the app sends what has not been confirmed. Both reports must have been kept
    // side by side for this, in their order.
    stage.stage.SetFocus(true);
    stage.Advance(0.1f);
    EXPECT_THAT(Sent(), ElementsAre(testing::HasSubstr("Uno"), testing::HasSubstr("Dos"),
                                    testing::HasSubstr("Uno"), testing::HasSubstr("Dos")));
}

TEST_F(RoleplayReport, TheLearnerMayGoBackWithoutAWord) {
    Write("Mejor no");
    stage.Tap("Volver a la conversación");
    // The second tap comes while the form is already leaving and must not report the return twice.
    stage.Tap("Volver a la conversación");
    stage.Advance(2);
    EXPECT_EQ(returned, 1);
    EXPECT_THAT(Sent(), IsEmpty());
}

// ---- As it looks

struct RoleplayEndPictures : ExercisePictures {
    inline static const ExerciseMode mode = RoleplayBotMode();

    /// Each time, however often it is asked.
    static void Answer(Phone& phone, std::string request, const Engine::HttpResponse& response) {
        // Keeps a copy of the handler so far and passes on whatever doesn't match, so the other
        // requests of the talk are answered as before. The values are captured by copy, because
        // the handler outlives this call.
        phone.device.http.otherwise = [=, usual = phone.device.http.otherwise](auto& asked) {
            return asked.address.ends_with(request) ? response : usual(asked);
        };
    }
    /// The text area and the button, in this order above the keyboard.
    static void ExpectFormAbove(float keyboard, Phone& phone) {
        // y is the lower edge and grows upwards. With the keyboard at 0.338 of a height of 812,
        // the button has to stand more than about 274 above the lower edge of the screen.
        const Rectangle& screen = phone.Root().rect;
        Rect area = phone.Root().GetInChildren<TextAreaPrimary>()[0]->node.rect.BoundsIn(screen);
        Rect button = phone.Root()
                          .GetInChildren<FeedbackForm>()[0]
                          ->node.GetInChildren<ButtonText>()[0]
                          ->node.rect.BoundsIn(screen);
        EXPECT_GT(area.y, button.Top());
        EXPECT_GT(button.y, screen.Box().y + keyboard * screen.Height());
    }
    static void TalkToTheEnd(Phone& phone) {
        phone.Show({.roleplayBot = Make(SoupForTwo())});
        phone.Tap("Ver palabras útiles");
        phone.Advance(1);
        phone.Tap("Empezar a conversar");
        auto isOver = [&] { return phone.Sees("Continuar"); };
        auto isTurn = [&] { return phone.CanTouch("IconButtonDragableRedMicrophone"); };
        // Speaks at each turn until Continue shows up. It also ends when neither comes within 30
        // s, so a talk that hangs doesn't loop for ever.
        while (phone.AdvanceUntil([&] { return isOver() || isTurn(); }, 30) && !isOver())
            phone.Speak();
        phone.Advance(7);
    }
};

TEST_P(RoleplayEndPictures, FeedbackAndItsReport) {
    Phone phone(mode);
    phone.device.http.Next(
        "/rpb/feedback",
        {.status = 200,
         .body = ToJson(Model::RpbFeedbackResponse{
             .feedback =
                 "**¡Muy bien!** Preguntaste qué necesitaban y ofreciste comprar el pan. Te entendimos "
                 "cada palabra. \nPara la próxima, recuerda que lo que decides en el momento se dice "
                 "con *will*: **I’ll buy the bread.**"})});
    TalkToTheEnd(phone);
    phone.Shoot("roleplay-end");
    phone.TapAndWait("Ver comentarios", 1);
    phone.Shoot("roleplay-end-waiting");
    // Makes 2.2 s since the tap, just after the first title gives way to the second at 2 s, so the
    // picture catches the change.
    phone.Advance(1.2f);
    phone.Shoot("roleplay-end-rolling");
    phone.Advance(6);
    phone.Shoot("roleplay-end-feedback");
    phone.TapAndWait(reportLink, 1);
    phone.Shoot("roleplay-report");
    auto things = phone.Things();
    auto title = std::ranges::find(things, "Tomamos nota", &TestStage::Thing::text);
    ASSERT_NE(title, things.end());
    // The lesson's bar takes 47 on the low screen and 91 on the high one. The title begins 37
    // below it, so at 84 or 128 from the upper edge.
    float bar = GetParam() == 667 ? 47 : 91;
    EXPECT_NEAR(phone.Root().rect.Box().Top() - title->box.Top(), bar + 37, 0.5f);
    phone.Tap("Field");
    phone.device.keyboard.height.Set(0.338f);
    phone.Type("Dice que no saludé, pero sí dije “hello”.");
    phone.Advance(0.5f);
    ExpectFormAbove(0.338f, phone);
    phone.Shoot("roleplay-report-typing");
    // The thanks stay for a little more than 1.5 s, so this is still in time for them. One second
    // later the talk is back.
    phone.TapAndWait("Enviar mi opinión", 1.5f);
    phone.Shoot("roleplay-thanks");
    phone.Advance(1);
    phone.Shoot("roleplay-end-back");
}

TEST_P(RoleplayEndPictures, WithoutFeedback) {
    Phone phone(mode);
    // Has to hold for each request, so a repeated attempt fails as well.
    Answer(phone, "/rpb/feedback", {.status = 400});
    TalkToTheEnd(phone);
    phone.TapAndWait("Ver comentarios", 8);
    phone.Shoot("roleplay-end-failed");
}

TEST_P(RoleplayEndPictures, EndedTooEarly) {
    // There are two ways to end early: the server turns each recording down, or it answers
    // properly but with an empty text. The pictures keep them apart by name.
    for (bool heard : {false, true}) {
        Phone phone(mode);
        std::string silence = ToJson(Model::RpbTranscriptionResponse{.transcription = ""});
        Answer(phone, "/rpb/transcription", {.status = heard ? 400 : 200, .body = silence});
        TalkToTheEnd(phone);
        phone.Shoot(heard ? "roleplay-end-errors" : "roleplay-end-unheard");
    }
}

INSTANTIATE_TEST_SUITE_P(Heights, RoleplayEndPictures, testing::Values(812, 667));

} // namespace
} // namespace Tavro::UI
