/*
 * Puts the first version of the personalised page on a stage and checks it as a learner would, by
 * tapping texts and looking at what is in sight. FirstVersion prepares a day, a weekly goal and a
 * programme, which a test may change until Show hands them to the views. Taps come back through
 * callbacks that write into a list, so a test can compare what was started and in which order. The
 * card tests do without the page and build one card at a time, while Sheet adds the popover with
 * the levels in detail on top of the same stage.
 */
#include "dashboard/personalised/PersonalizedDashboardInfoItem.h"
#include "dashboard/personalised/PersonalizedDashboardItem.h"
#include "dashboard/personalised/PopoverUserProgram.h"
#include "dashboard/personalised/PracticeDay.h"
#include "dashboard/personalised/ProgramView.h"
#include "dashboard/personalised/ScrollViewPdV3.h"
#include "dashboard/personalised/WeeklyGoal.h"
#include "engine/draw/Group.h"
#include "engine/layout/LinearGroup.h"
#include "lesson/FlowTutorialController.h"
#include "media/testing/MediaStage.h"
#include "ui/testing/Flaws.h"
#include "ui/widgets/Divider.h"

#include <gmock/gmock.h>

namespace Tavro::UI {
namespace {

using namespace Model;
using testing::ElementsAre;
using testing::IsEmpty;
using Status = UserProgramItemStatus;

Ref<Fraction> Part(int done, int all) {
    return Make(Fraction{.numerator = done, .denominator = all});
}

/// The page of the first version, with as many of its three lessons done as wanted.
struct FirstVersion : MediaStage {
    explicit FirstVersion(int height = 812) {
        // Only 667 changes the screen, to 750 by 1334 pixels, which is twice 375 by 667. Another
        // height leaves the screen of the stage as it is.
        if (height == 667) device.display.screen.Set(ScreenShape::Plain({750, 1334}));
        container.Bind<FlowTutorialController>().One();
        session->learner.Set(Learner{.firstName = "Lucía"});
        device.http.otherwise = [this](const HttpRequest& request) {
            auto drawing = std::filesystem::path(request.address).stem().string();
            return HttpResponse{.status = 200, .body = PictureFile(device.assets, drawing)};
        };
        page = Build(Root()).Inset({}).Add<ScrollViewPdV3>();
        goal = Make(Model::WeeklyGoal{.title = "Your weekly goal",
                                      .progressionText = "of {1} days",
                                      .description = "Practice {0} days and take your time.",
                                      .progress = Part(2, 3)});
        programme = Make(UserProgram{.title = "Your program, {username}"});
        AddLevel(UserLevel::Basic, 1, 42, Status::InProgress, 16,
                 "You order, pay and ask without help.\n\nYou practice what is used most on a trip: making a "
                 "reservation, finding a place and coping with a change of plans. In the end, you keep up a "
                 "short chat with somebody you have just met.");
        AddLevel(
            UserLevel::Intermediate, 43, 168, Status::NotStarted, 0,
            "You talk about plans and memories.\n\nIn the end you can take part in a long conversation.");
        day.headerImage = Picture("goal-city");
        day.greeting = Make(Greeting{.title = "Good morning, #FIRST_NAME#!",
                                     .description = "Three short lessons and you're done for today."});
        day.practiceDayTitle = "Practice day {0}";
        day.practiceDayNumber = 17;
        // Lessons are noted by their id, which starts at 1, so the 0 of the next callback can only
        // mean the button of the finished day.
        day.onStartExercise = [this](auto& lesson) { started.push_back(lesson->lessonId); };
        day.onClickedDayComplete = [this] { started.push_back(0); };
    }
    static Ref<Image> Picture(const std::string& drawing) {
        return Make(Image{.url = "https://content/" + drawing + ".png"});
    }
    // Both ends count as days of the level: 1 to 42 makes 42 days, 43 to 168 makes 126.
    void AddLevel(UserLevel level, int first, int last, Status status, int done, const char* description) {
        programme->userProgramItems.Add(Make(UserProgramItem{.title = "The {0} level",
                                                             .practiceDays = "Days {0}",
                                                             .description = description,
                                                             .firstPracticeDay = first,
                                                             .lastPracticeDay = last,
                                                             .status = status,
                                                             .progress = Part(done, last - first + 1),
                                                             .userLevel = level}));
    }

    // Fills the page with day, goal and programme, parted by dividers. The first `done` lessons
    // get 4 of 4 steps and the others none. Meant to be called once for each phone: the lessons
    // are added to the day, so a second call would leave six of them, with ids up to 6.
    void Show(int done) {
        struct Lesson {
            const char *title, *drawing;
        };
        for (auto& [title, drawing] : {Lesson{"En la cafetería", "course-coffee"},
                                       {"En la estación", "course-train"},
                                       {"Ir de compras", "course-market"}}) {
            int id = int(day.lessons.size()) + 1;
            day.lessons.Add(Make(PersonalizedDashboardLesson{.title = title,
                                                             .image = Picture(drawing),
                                                             .lessonId = id,
                                                             .progress = Part(id <= done ? 4 : 0, 4)}));
        }
        // The day needs the visible area of the page, so this must be set before the day is handed
        // over below.
        day.scrollRect = page->Area();
        Build block = page->Clear();
        block.Target().Get<VerticalGroup>()->SetSpacing(13.5f);
        block.Add<PracticeDay>().SetData(day);
        block.Add<Divider>();
        block.Add<UI::WeeklyGoal>().SetData(goal);
        block.Add<Divider>();
        block.Add<ProgramView>().SetData(programme);
        Advance();
    }

    Handle<ScrollViewPdV3> page;
    PracticeDay::Data day;
    Ref<Model::WeeklyGoal> goal;
    Ref<UserProgram> programme;
    std::vector<int> started;
};

TEST(ProgrammeFirst, Pictures) {
    for (int height : {812, 667}) {
        for (int done : {0, 2, 3}) {
            FirstVersion phone(height);
            // The day has a flag of its own that does not follow from the lessons, so it is set
            // here to agree with three finished ones.
            phone.day.dayCompleted = done == 3;
            phone.Show(done);
            phone.Advance(2.05f);
            EXPECT_THAT(Flaws(phone.Root()), IsEmpty());
            std::string name = "first-" + std::to_string(done) + "-" + std::to_string(height);
            phone.Shot(name + ".png");
            // Position 1 is the top of the page and 0 its end. The unfinished day with two lessons
            // done is also pictured at the end, the others at the top.
            phone.page->SetScrollPos(done == 2 ? 0 : 1);
            phone.Advance(1);
            phone.Shot(name + "-b.png");
        }
    }
}

TEST(ProgrammeFirst, ADayIsDoneLessonByLesson) {
    FirstVersion phone;
    // With the first lesson done, the second is the one to take. Tapping all three must start only
    // that one: the first is over and the third has to wait its turn.
    phone.Show(1);
    for (auto* lesson : {"En la cafetería", "En la estación", "Ir de compras"}) {
        phone.Tap(lesson);
        phone.Advance(0.6f);
    }
    EXPECT_THAT(phone.started, ElementsAre(2));
}

TEST(ProgrammeFirst, AFinishedDayLeadsToTheNextOne) {
    for (int height : {812, 667}) {
        FirstVersion phone(height);
        // The flag wins over the lessons: two of them are still open, yet none invites and a tap
        // on the last starts nothing. Only the button answers, with 0.
        phone.day.dayCompleted = true;
        phone.Show(1); // whatever the lessons say
        phone.Advance(2);
        EXPECT_FALSE(phone.Sees("Continuar"));
        phone.Tap("Ir de compras");
        phone.Tap("Ir al siguiente día"); // without scrolling
        EXPECT_THAT(phone.started, ElementsAre(0));
    }
}

TEST(ProgrammeFirst, InvitesOnceThePageIsInSight) {
    FirstVersion phone;
    // Hides the page while it already runs. The three seconds behind the curtain are longer than
    // the invitation needs, so if the waiting began at Show, the hint would stand there at once.
    auto& curtain = phone.page->node.Add<Engine::Group>(0.f);
    phone.Show(2);
    phone.Advance(3);
    curtain.SetAlpha(1);
    // Counted from the moment the page can be seen, the hint is still missing after 0.9 seconds
    // and there after 1.4.
    phone.Advance(0.9f);
    EXPECT_FALSE(phone.Sees("¡Vamos!"));
    phone.Advance(0.5f);
    EXPECT_TRUE(phone.Sees("¡Vamos!"));
}

TEST(ProgrammeFirst, LongTextsHaveRoom) {
    FirstVersion phone(667);
    // Besides its length, the name carries a placeholder and a tag, the same signs that the texts
    // around it use for formatting.
    phone.session->learner.Set(Learner{.firstName = "María de los Ángeles Guadalupe {0} [b]"});
    phone.day.headerImage = nullptr;
    phone.goal->progress = Part(5, 5);
    // One text serves both as the title of the goal and as that of the first level, where a few
    // words would normally stand, and it even brings a paragraph break.
    phone.goal->title = phone.programme->userProgramItems[0]->title =
        "Your starting point: you say hello and introduce yourself.\n\nYou already understand short "
        "sentences about everyday things.";
    phone.Show(0);
    phone.Advance(2);
    // Goes from the top through the middle to the end. Doubling the position gives whole numbers
    // for the names of the shots: 2, 1 and 0.
    for (float position : {1.f, 0.5f, 0.f}) {
        phone.page->SetScrollPos(position);
        phone.Advance(0.1f);
        EXPECT_THAT(Flaws(phone.Root()), IsEmpty());
        EXPECT_THAT(Overlaps(phone), IsEmpty());
        phone.Shot("first-long-" + std::to_string(int(position * 2)) + ".png");
    }
}

TEST(ProgrammeFirst, WhatStandsBelowAnOpeningLevelMovesWithIt) {
    FirstVersion phone;
    phone.AddLevel(UserLevel::Advanced, 169, 200, Status::NotStarted, 0,
                   "You talk about plans and memories.");
    phone.Show(2);
    phone.page->SetScrollPos(0);
    phone.Advance();
    // Looks at the stage anew on each call and measures from one title to the next. Heights grow
    // upwards, so the lower title has the smaller y and the distance is positive. It widens as the
    // upper level opens.
    auto distance = [&] {
        std::map<std::string, Engine::Rect> boxes;
        for (auto& thing : phone.Things())
            boxes[thing.text] = thing.box;
        return boxes["Nivel intermedio"].y - boxes["Nivel avanzado"].y;
    };
    float closed = distance(), before = closed;
    phone.Tap("Cuentas planes y recuerdos.");
    // Compares frame by frame, so a level below that jumps at the end instead of moving along
    // would be noticed.
    for (int frame = 0; frame < 10; ++frame) {
        phone.Advance();
        EXPECT_GT(distance(), before) << frame;
        before = distance();
    }
    phone.Advance(0.5f);
    EXPECT_TRUE(phone.Sees("Al final puedes participar en una conversación larga."));
    phone.Tap("Nivel intermedio");
    // Too short for the level to finish closing, so the next tap has to turn the movement round.
    phone.Advance(0.1f);
    phone.Tap("Nivel intermedio"); // open again, half way
    phone.Advance(0.5f);
    EXPECT_TRUE(phone.Sees("Al final puedes participar en una conversación larga."));
    phone.Tap("Nivel intermedio");
    phone.Advance(0.5f);
    // Compared exactly: after opening, turning round and closing, no remainder of the movement may
    // be left in the layout.
    EXPECT_EQ(distance(), closed);
}

// ---- Cards

TEST(PersonalizedCards, SayWhatATapDoes) {
    struct Case {
        int done;
        bool active, completed;
        const char* hint; ///< none: a tap does nothing
    };
    // A hint needs an active card, a day not yet completed and steps still to do. Then 0 of 4 says
    // "¡Vamos!" and 1 of 4 "Continuar", while 4 of 4 says nothing although the card is active.
    for (auto& [done, active, completed, hint] : {Case{0, true, false, "¡Vamos!"},
                                                  {1, true, false, "Continuar"},
                                                  {4, true, false, nullptr},
                                                  {0, false, false, nullptr},
                                                  {1, true, true, nullptr}}) {
        MediaStage stage;
        stage.container.Bind<FlowTutorialController>().One();
        int taps = 0;
        auto& card = Build(stage.Root()).Add<PersonalizedDashboardItem>();
        card.SetData({.lesson = Make(PersonalizedDashboardLesson{
                          .title = "[emphasis]Ir[/emphasis] de compras", .progress = Part(done, 4)}),
                      .activeLesson = active,
                      .completed = completed,
                      .onStartExercise = [&](auto&) { ++taps; }});
        stage.Advance(2);
        // Asks for both hints each time, so the wrong one showing is caught too. The check for
        // null comes first because a text must not be compared with a null pointer.
        for (std::string text : {"¡Vamos!", "Continuar"})
            EXPECT_EQ(stage.Sees(text), hint && text == hint) << done << active;
        // The title is found without its emphasis tags, as the learner reads it.
        stage.Tap("Ir de compras");
        EXPECT_EQ(taps, hint ? 1 : 0);
        EXPECT_EQ(card.IsAvailable(), hint != nullptr);
    }
}

TEST(PersonalizedCards, PagesThatLeadNowhereCanNotBeTapped) {
    MediaStage stage;
    stage.container.Bind<FlowTutorialController>().One();
    std::vector<int> opened;
    for (bool leads : {false, true}) {
        auto& card = Build(stage.Root()).Add<PersonalizedDashboardInfoItem>();
        PersonalizedDashboardInfoItem::Data data{
            .item = Make(InfoFlowDashboardItem{.name = "Así practicas aquí", .flowId = 20}),
            .activeItem = true};
        // Without a handler the page leads nowhere. The card is active in both rounds, so the
        // handler alone decides about the hint and the tap.
        if (leads) data.onStartInfoFlow = [&](int flow) { opened.push_back(flow); };
        card.SetData(data);
        stage.Advance(2);
        EXPECT_EQ(stage.Sees("¡Vamos!"), leads);
        stage.Tap("Así practicas aquí");
        // Clears the stage for the next round, which puts a card with the same name there and taps
        // it by that name.
        card.node.Destroy();
    }
    EXPECT_THAT(opened, ElementsAre(20));
}

// ---- The sheet

struct Sheet : FirstVersion {
    // Hands the sheet its levels once, before it is ever shown. It can then be opened several
    // times with the same data, which lets a test see what the sheet remembers.
    explicit Sheet(int height = 812) : FirstVersion(height) {
        auto detail = Make(UserProgramV3Detail{.title = "Your program in detail"});
        // A last week of 0 marks the level the learner starts from: it gets no weeks text and
        // counts as completed, while the others have not been started.
        auto add = [&](UserLevel level, int first, int last, const char* description) {
            detail->userProgramV3DetailItem.Add(
                Make(UserProgramV3DetailItem{.title = "The {0} level",
                                             .practiceWeeks = last ? "Weeks {0} to {1}" : "",
                                             .description = description,
                                             .firstPracticeWeek = first,
                                             .lastPracticeWeek = last,
                                             .status = last ? Status::NotStarted : Status::Completed,
                                             .userLevel = level}));
        };
        add(UserLevel::Elementary, 0, 0,
            "Your starting point: you say hello and introduce yourself.\n\nYou already understand short "
            "sentences about everyday things.");
        add(UserLevel::Basic, 1, 6,
            "You order and pay without help.\n\nYou ask for prices, understand the answer and get what you "
            "need on a trip: a ticket, a room, a table for two.");
        add(UserLevel::Intermediate, 7, 24,
            "You talk about plans and memories.\n\nIn the end you can take part in a long conversation.");
        sheet = Build(Root()).Inset({}).Add<PopoverUserProgram>();
        sheet->SetData(detail);
    }
    // Waits until the sheet has come in, so that what follows can tap on it at once.
    void Open() {
        sheet->Show();
        Advance(0.5f);
    }
    Handle<PopoverUserProgram> sheet;
};

TEST(LevelsSheet, Pictures) {
    for (int height : {812, 667}) {
        Sheet phone(height);
        phone.Open();
        phone.Tap("Pides y pagas sin ayuda.");
        phone.Advance(0.5f);
        EXPECT_THAT(Flaws(phone.Root()), IsEmpty());
        phone.Shot("levels-sheet-" + std::to_string(height) + ".png");
    }
}

TEST(LevelsSheet, OpensAgainAndAgain) {
    Sheet phone;
    for (int time = 0; time < 3; ++time) {
        phone.Open();
        EXPECT_TRUE(phone.Sees("Tu programa en detalle"));
        // The rounds alternate: the first opens the level, the second finds it open and closes it,
        // the third finds it closed again.
        bool wasOpen = time % 2 == 1; // a level stays as the learner left it
        EXPECT_EQ(phone.Sees("Al final puedes participar en una conversación larga."), wasOpen);
        phone.Tap("Nivel intermedio");
        phone.Advance(0.5f);
        EXPECT_EQ(phone.Sees("Al final puedes participar en una conversación larga."), !wasOpen);
        // Covers both ways out: the button in the first round, then a tap on a bare point away
        // from it.
        if (time == 0)
            phone.Tap("Entendido");
        else
            phone.TapAt({0, 380});
        phone.Advance(0.5f);
        EXPECT_FALSE(phone.Sees("Tu programa en detalle"));
    }
}

TEST(LevelsSheet, OnASmallPhoneAnOpenedLevelComesIntoView) {
    Sheet phone(667);
    phone.Open();
    // Opening this level first makes the content longer and pushes the next one down. Nothing
    // scrolls the sheet here, so the text of the last level can only be in sight if the sheet
    // moves by itself.
    phone.Tap("Nivel básico");
    phone.Advance(0.5f);
    phone.Tap("Nivel intermedio");
    phone.Advance(0.7f);
    EXPECT_TRUE(phone.Sees("Al final puedes participar en una conversación larga."));
    phone.Shot("levels-sheet-end.png");
}

} // namespace
} // namespace Tavro::UI
