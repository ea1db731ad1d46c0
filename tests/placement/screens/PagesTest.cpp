/*
 * Checks how the pages of a flow behave: what an answer leads to, when the tick and its sound
 * come, how a picture is kept and cropped, what the permission questions do, and which texts
 * appear. Most tests show an item on the stage, tap or let time pass, and compare the stage's
 * notes with what they expect. The stage is often used for several rounds, so notes and switches
 * are set anew in each. The picture test reads pixels instead and builds its pages directly.
 */
#include "PageStage.h"

#include "engine/draw/Bitmap.h"
#include "engine/draw/Image.h"
#include "engine/text/Label.h"
#include "ui/controls/IconBadges.h"
#include "ui/widgets/ImageContainerFetched.h"

#include <gmock/gmock.h>

namespace Tavro::UI {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;

// Each option has its own follow-up, so a note such as "52 by 3" tells which one was taken.
const char* const question = R"({
    "id": 41, "type": "LevelQuestion", "title": "¿Qué tal la lección?",
    "image": {"url": "/images/flow-words.png"}, "styleAttributes": ["showCompletionTick"],
    "options": [{"id": 1, "description": "Fácil", "followUpQuestion": 50},
                {"id": 2, "description": "Justo", "followUpQuestion": 51},
                {"id": 3, "description": "Difícil", "followUpQuestion": 52}]})";

// One option with the given action, numbered 4 and leading to 9. When the action lets the flow go
// on, the note is "9 by 4".
FlowItem WithAction(const char* type, const char* action) {
    return Item(std::string(R"({"id": 36, "title": "Hola", "type": ")") + type +
                R"(", "options": [{"id": 4, "description": "Sí", "followUpQuestion": 9, "specialAction": ")" +
                action + R"("}]})");
}

TEST(FlowPages, AnAnswerCountsOnceAndThenLeadsOn) {
    struct Case {
        const char* answer;
        bool isSkillTest;
        int nextFlowId;
        std::vector<std::string> told;
    };
    PageStage stage;
    // The answer is noted first, then the way. In the skill test a nextFlowId other than 0 wins
    // over the option's own follow-up and is told with option -1. Outside it the follow-up counts,
    // and the easy answer is 0 instead of -2.
    for (auto& c : std::initializer_list<Case>{
             {"Fácil", true, 0, {"-2", "50 by 1"}},
             {"Difícil", true, 0, {"2", "52 by 3"}},
             {"Fácil", true, 25, {"-2", "25 by -1"}},
             {"Justo", true, 25, {"2", "25 by -1"}},
             {"Fácil", false, 25, {"0", "50 by 1"}},
             {"Difícil", false, 25, {"2", "52 by 3"}},
         }) {
        stage.isSkillTest = c.isSkillTest;
        // Written in each round, since the state lives as long as the stage and would carry the
        // last case's number over.
        stage.State().State()->nextFlowId = c.nextFlowId;
        stage.told.clear();
        stage.Show(Item(question));
        stage.Advance(1);
        stage.Tap(c.answer);
        stage.Tap("Justo"); // the page is still there while the next lesson is fetched
        // The whole list is compared, so an entry from the second tap would show.
        EXPECT_EQ(stage.told, c.told) << c.answer;
    }
}

TEST(FlowPages, TickAndItsSoundComeOnceAndNotAfterThePageHasLeft) {
    PageStage stage;
    // Looks at the current page with each call, because Show puts a new one in its place.
    auto ticks = [&] { return stage.page->node.GetInChildren<IconBadgeCompleteTick>().size(); };
    stage.Show(Item(question));
    // Counted from the end of the entry: silent at 0.9, and by 2.9 the sound has come exactly
    // once.
    stage.Advance(0.9f);
    EXPECT_THAT(stage.Sounds().Take(), IsEmpty());
    stage.Advance(2);
    EXPECT_THAT(stage.Sounds().Take(), ElementsAre("CourseComplete"));
    EXPECT_EQ(ticks(), 1);

    stage.Show(Item(question));
    stage.Advance(0.5f);
    // Leaves before the sound was due. The page still exists afterwards, so the wait shows that
    // leaving alone cancels it.
    stage.page->OnAnimatingOut();
    stage.Advance(2);
    EXPECT_THAT(stage.Sounds().Take(), IsEmpty());

    auto plain = Item(question);
    plain.styleAttributes = {};
    stage.Show(plain);
    EXPECT_EQ(ticks(), 0);
    stage.isSkillTest = false; // up to version 3 each level question has it
    stage.Show(plain);
    EXPECT_EQ(ticks(), 1);
}

TEST(FlowPages, TheSamePictureStaysForTheNextItem) {
    PageStage stage;
    stage.Show(Item(question));
    stage.Advance(1);
    // The first request is already made here, so any later one would raise the number.
    auto requests = stage.RequestsFor("flow-words");
    auto next = Item(
        R"({"id": 43, "type": "ImagePrimary", "title": "¡Llegaste!", "image": {"url": "/images/flow-words.png"},
                         "options": [{"id": 1, "description": "Continuar", "followUpQuestion": 60}]})");
    auto other = next;
    other.image = Make(Model::Image{.url = "/images/medal.png"});
    // A different picture makes the page refuse the update, and the caller would need a new page.
    // The refusal must leave the page fit for the next update, which is tried on the same one.
    EXPECT_FALSE(stage.page->UpdateData(stage.DataFor(other)));
    // An assertion that stops the test, as the lines below make sense only on the updated page.
    ASSERT_TRUE(stage.page->UpdateData(stage.DataFor(next)));
    stage.Advance(0.5f);
    // No new request means the picture was kept, while the old options are gone and the new one
    // works.
    EXPECT_EQ(stage.RequestsFor("flow-words"), requests);
    EXPECT_FALSE(stage.Sees("Fácil"));
    stage.Tap("Continuar");
    EXPECT_THAT(stage.told, ElementsAre("60 by 1"));
}

/// The picture keeps its ground on a low phone, and its sky where nothing stands on it.
TEST(FlowPages, APictureIsSeenAsDrawn) {
    constexpr uint32_t sky = 0xFFCCE4FF, sea = 0xFF007AFF, white = 0xFFFFFFFF;
    struct Case {
        float height;
        bool showsBack, showsProgress;
        uint32_t besideBack, above;
        int lastRow; ///< of the picture
    };
    // A back button alone changes only the spot beside it. With the progress shown as well, both
    // spots take the same near-white. On the low screen the picture ends 72 units higher, at 259
    // instead of 331.
    for (auto& c :
         {Case{812, false, false, sky, sky, 331}, Case{812, true, false, white, sky, 331},
          Case{812, true, true, 0xFFFCFDFF, 0xFFFCFDFF, 331}, Case{667, false, false, sky, sky, 259}}) {
        PageStage stage(c.height);
        // The page is made without Show, which would build its own data and lose the two switches
        // set below.
        auto data = stage.DataFor(Item(
            R"({"id": 43, "type": "ImagePrimary", "title": "Hola", "image": {"url": "/images/flow-words.png"}})"));
        data.showsBack = c.showsBack;
        data.showsProgress = c.showsProgress;
        MakePage(stage.Root(), data);
        stage.Advance(1);
        // Brought to two pixels per unit whatever the size of the shot, so the places below can be
        // given in units: (26, 60) reads column 52 of row 120.
        auto shot = Engine::Image::Load(stage.Shot("flow-picture.png"))->Scaled(750, int(2 * c.height));
        auto at = [&](int x, int y) { return shot->Row(2 * y)[2 * x]; };
        EXPECT_EQ(at(26, 60), c.besideBack) << c.height;
        EXPECT_EQ(at(300, 20), c.above) << c.height;
        // The sea must reach the last row and already be there 36 units above it, with white 3
        // units below. For 331 that means rows 295, 331 and 334, which pins the lower edge.
        EXPECT_EQ(at(300, c.lastRow), sea) << c.height;
        EXPECT_EQ(at(300, c.lastRow - 36), sea) << c.height;
        EXPECT_EQ(at(300, c.lastRow + 3), white) << c.height;
    }
}

TEST(FlowPages, WithoutMicrophoneThePageStays) {
    PageStage stage;
    stage.Show(WithAction("InfoPrimary", "micPermission"));
    // The permission is not there, so the tap opens a question instead of leading on.
    stage.Tap("Sí");
    stage.Advance(1);
    EXPECT_THAT(stage.told, IsEmpty());
    stage.Tap("Ir a la configuración");
    EXPECT_EQ(stage.device.browser.settingsOpened, 1);
    stage.Advance(0.5f);
    // The question may still be open after the way to the settings. It has to be gone, or the next
    // tap would not reach the page.
    if (stage.Sees("Ahora no")) stage.Tap("Ahora no");
    stage.Advance(1);

    stage.device.permissions.SetGranted(Permission::Microphone);
    // The same option on the same page works now, so the failed attempt must not have used it up.
    stage.Tap("Sí");
    EXPECT_THAT(stage.told, ElementsAre("9 by 4"));
}

TEST(FlowPages, AnAnswerOfTheSystemThatComesTooLateIsNotHeard) {
    PageStage stage;
    // Holds the system's answer back until Answer is called, which leaves time to remove the page
    // in between.
    stage.device.permissions.thinking = true;
    stage.Show(WithAction("InfoPrimary", "micPermission"));
    stage.Tap("Sí");
    stage.page->node.Destroy();
    stage.Advance();
    // The answer arrives with no page left to receive it. It must neither lead on nor open the
    // question about the settings.
    stage.device.permissions.Answer();
    stage.Advance(1);
    EXPECT_THAT(stage.told, IsEmpty());
    EXPECT_FALSE(stage.Sees("Ahora no"));
}

TEST(FlowPages, RemindersOrNotTheFlowGoesOn) {
    PageStage stage;
    auto& notifications = stage.Get<AskedNotifications>();
    // Both answers lead on the same way and differ only in the events they leave.
    for (bool granted : {true, false}) {
        stage.told.clear();
        notifications.events.clear();
        stage.analytics->events.clear();
        stage.Show(WithAction("InfoOption", "pushPermission"));
        stage.Tap("Sí");
        // The flow waits for the answer. Only then is the way noted.
        EXPECT_THAT(stage.told, IsEmpty());
        notifications.Answer(granted);
        EXPECT_THAT(stage.told, ElementsAre("9 by 4"));
        std::vector<std::string> events;
        if (granted) events = {"lx_slt_reminder_ordered 3"};
        EXPECT_EQ(notifications.events, events);
        EXPECT_EQ(stage.analytics->Count("tavro_push_prompt"), 1);
        EXPECT_EQ(stage.analytics->Count("tavro_slt_reminder_ordered"), granted ? 1 : 0);
    }
    // Not reset between the rounds, so it counts one request for each.
    EXPECT_EQ(notifications.asked, 2);
}

TEST(FlowPages, ListsStandAmongTheTexts) {
    PageStage stage;
    // Returns the words of all labels that show any, in the order they are found. The item has no
    // options, so no button adds its own.
    auto show = [&](const char* description) {
        auto item = Item(R"({"id": 1, "type": "InfoPrimary", "title": "Hola"})");
        item.description = description;
        stage.Show(item);
        std::vector<std::string> texts;
        for (auto* label : stage.page->node.GetInChildren<Label>())
            if (!label->ShownText().empty()) texts.push_back(label->ShownText());
        return texts;
    };
    EXPECT_THAT(show("Tus metas:GOAL_LIST"),
                ElementsAre("Hola", "Tus metas:", "Inglés para viajar", "Negocios"));
    EXPECT_THAT(show("Por delante:#LEVEL_LIST_IN_SLT_V4#¡Vamos!"),
                ElementsAre("Hola", "Por delante:", "básico", "intermedio", "¡Vamos!"));
    // The title and one label for each of the six skills. A single sound below brings two labels
    // of its own.
    EXPECT_EQ(show("#SKILL_LIST#").size(), 1 + 6);
    EXPECT_EQ(show("#Z_SOUND_EVALUATION_IN_SLT_V4#").size(), 1 + 2);
}

TEST(FlowPages, MissingPartsLeaveNoTrace) {
    PageStage stage;
    for (const char* type : {"InfoPrimary", "InfoOption", "ImagePrimary", "ImageOption", "LevelQuestion",
                             "IconPrimary", "IconOption"}) {
        auto item = Item(std::string(R"({"id": 1, "type": ")") + type + "\"}");
        for (bool inTest : {true, false}) {
            auto data = stage.DataFor(item);
            if (!inTest) data.sltState = nullptr;
            // Set after the data was made, so it takes effect in the second round. The first round
            // has a state but no description, the second has markers for lists but no state to
            // fill them from.
            item.description = "GOAL_LIST#LEVEL_LIST_IN_SLT_V4##Z_SOUND_EVALUATION_IN_SLT_V4#";
            auto& page = MakePage(stage.Root(), data);
            page.OnAnimatedIn();
            stage.Advance(1);
            page.node.Destroy();
        }
    }
    // No page may lead on by itself when it has nothing to offer.
    EXPECT_THAT(stage.told, IsEmpty());
}

} // namespace
} // namespace Tavro::UI
