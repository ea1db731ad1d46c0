/*
 * Puts lesson buttons into a column on a stage, moves time forward by hand and checks what the
 * learner sees, whether texts have room and which taps count. The fixture routes the clicks of the
 * buttons made by its Add() into one counter. Further tests follow the hint of the current lesson
 * and the animation that hands the current place from one button to the next.
 */
#include "dashboard/shared/SkillBasedLessonButton.h"
#include "engine/draw/Shape.h"
#include "engine/text/Label.h"
#include "lesson/FlowTutorialController.h"
#include "lesson/screens/SkillAreas.h"
#include "media/testing/MediaStage.h"
#include "ui/testing/Flaws.h"

#include <gmock/gmock.h>

namespace Tavro::UI {
namespace {

using Model::SkillArea;
using testing::IsEmpty;

struct LessonButtons : testing::Test {
    LessonButtons() {
        stage.container.Bind<FlowTutorialController>().One();
        stage.Root().Add<Shape>(Colours::air);
        rows.emplace(Build(stage.Root())
                         .At(20, 210, Space::cardWidth, 0)
                         .Column({.gap = SkillBasedLessonButton::gap}));
    }
    // Replaces an onClick given by the caller with the fixture's counter, and fills in the
    // speaking icon where none is given. The reference holds until the button's node is destroyed.
    SkillBasedLessonButton& Add(SkillBasedLessonButton::Data data) {
        auto& button = rows->Add<SkillBasedLessonButton>();
        if (!data.icon) data.icon = SkillAreaIcon(SkillArea::Speaking);
        data.onClick = [this] { ++taps; };
        button.SetData(std::move(data));
        return button;
    }
    // Adds one button in each state: completed, current and locked. The suffix goes onto titles
    // and descriptions alike, so one call can make the whole day longer.
    void AddDay(const std::string& more = "") {
        Add({.title = "Vocabulario" + more,
             .description = "La cocina" + more,
             .icon = SkillAreaIcon(SkillArea::Vocabulary),
             .completed = true,
             .leadsOn = true});
        Add({.title = "Escucha" + more,
             .description = "Una receta por teléfono" + more,
             .icon = SkillAreaIcon(SkillArea::Listening),
             .activeLesson = true,
             .leadsOn = true});
        Add({.title = "Habla" + more,
             .description = "Invita a alguien a cenar" + more,
             .locked = true});
    }

    MediaStage stage;
    std::optional<Build> rows;
    int taps = 0;
};

TEST_F(LessonButtons, ShowADay) {
    AddDay();
    stage.Advance(3);
    EXPECT_TRUE(stage.Sees("¡Vamos!"));
    EXPECT_THAT(Flaws(stage.Root()), IsEmpty());
    stage.Shot("lesson-buttons.png");
}

TEST_F(LessonButtons, GrowWithTheirTexts) {
    AddDay(", con palabras bastante más largas");
    stage.Advance(3);
    EXPECT_THAT(Flaws(stage.Root()), IsEmpty());
    EXPECT_THAT(Overlaps(stage), IsEmpty()) << "the hint has its place below the texts";
    stage.Shot("lesson-buttons-long.png");
}

TEST_F(LessonButtons, AreTappedWhileTheyAreOpenToTheLearner) {
    for (bool completed : {false, true}) {
        for (bool locked : {false, true}) {
            taps = 0;
            auto& button = Add({.title = "Repaso", .completed = completed, .locked = locked});
            stage.Advance();
            stage.Tap("Repaso");
            stage.Tap("Repaso"); // all input rests for a moment
            stage.Advance(0.6f);
            EXPECT_EQ(taps, completed || locked ? 0 : 1) << completed << locked;
            // The buttons of all rounds share a title, so the old one has to go before the next
            // tap by that title.
            button.node.Destroy();
        }
    }
}

TEST_F(LessonButtons, SayWhatTheCurrentLessonWaitsFor) {
    struct Case {
        SkillBasedLessonButton::Data data;
        const char* hint;
    };
    // Being current brings the hint, and a started lesson changes its words. Being completed or
    // having cancelTooltip set suppresses it even for a current lesson.
    for (auto& [data, hint] : std::vector<Case>{{{.activeLesson = true}, "¡Vamos!"},
                                                {{.activeLesson = true, .lessonStarted = true}, "Continuar"},
                                                {{.activeLesson = true, .cancelTooltip = true}, ""},
                                                {{.completed = true, .activeLesson = true}, ""},
                                                {{}, ""}}) {
        auto& button = Add(data);
        stage.Advance(2);
        // Both hints are looked for in each case. With "Continuar" expected, "¡Vamos!" must be
        // absent; with an empty hint neither text matches it, so both must be absent.
        for (std::string text : {"¡Vamos!", "Continuar"})
            EXPECT_EQ(stage.Sees(text), text == hint) << hint;
        button.node.Destroy();
    }
}

TEST_F(LessonButtons, InviteOnceThePageHasSlidIn) {
    Node& page = Build(stage.Root()).Box();
    // The page waits one canvas width to the side, outside the view, while its button already
    // exists.
    page.rect.SetX(Stage::canvasWidth);
    Build(page).Add<SkillBasedLessonButton>().SetData({.title = "Lectura", .activeLesson = true});
    stage.Advance(3);
    page.rect.SetX(0);
    // The button is 3.7 seconds old here but has been in view for just 0.7. That the hint is still
    // missing shows that its delay doesn't run from the button's creation.
    stage.Advance(0.7f);
    EXPECT_FALSE(stage.Sees("¡Vamos!"));
    stage.Advance(1);
    EXPECT_TRUE(stage.Sees("¡Vamos!"));
}

TEST_F(LessonButtons, HandOverFromOneLessonToTheNext) {
    auto& done =
        Add({.title = "Gramática", .description = "Unos 6 minutos", .completed = true, .takesTime = true});
    auto& next = Add({.title = "Lectura",
                      .description = "Unos 5 minutos",
                      .activeLesson = true,
                      .takesTime = true,
                      .cancelTooltip = true});
    stage.Advance();
    // The heights before the swap serve as the measure for both the immediate change and the
    // animated one. The current lesson has its height even without a hint.
    float low = done.node.rect.Height(), high = next.node.rect.Height();

    // Gives each button the other's look without touching its data: the finished lesson looks
    // current, the current one locked. This is the picture from which the hand-over starts.
    done.SetStateActive();
    next.SetStateLocked();
    stage.Advance();
    EXPECT_EQ(done.node.rect.Height(), high);
    EXPECT_EQ(next.node.rect.Height(), low);
    EXPECT_TRUE(stage.Sees("Unos 6 minutos"));
    stage.Tap("Lectura");
    EXPECT_EQ(taps, 1) << "it only looks locked";

    Sequence all;
    all.Append(done.AnimateOldActiveItem()).Append(done.AnimateClose()).Append(next.AnimateNewActiveItem());
    TweenSlot playing;
    // Makes Play() callable from the test, which has no component of its own to play the sequence
    // on.
    struct Player : Component {
        using Component::Play;
    };
    playing = stage.Root().Add<Player>().Play(all);
    // Looks into the middle of the sequence: the duration has gone and the completed mark has its
    // full size, before the final heights are checked a second later.
    stage.Advance(0.45f);
    EXPECT_FALSE(stage.Sees("Unos 6 minutos"));
    EXPECT_EQ(done.node.FindChild("Completed")->rect.Scale().x, 1);
    stage.Advance(1);
    EXPECT_EQ(done.node.rect.Height(), low);
    EXPECT_EQ(next.node.rect.Height(), high);
}

TEST_F(LessonButtons, KeepTheirTextsClearOfTheLock) {
    auto& next = Add({.title = "Un nombre bastante largo para una lección",
                      .activeLesson = true,
                      .useSparkle = true,
                      .cancelTooltip = true});
    next.SetStateLocked();
    stage.Advance();
    // Relies on the title being the first label within the button.
    Node& title = next.node.GetInChildren<Label>().at(0)->node;
    // Both bounds are taken in the button's own space, so the title's right edge can be compared
    // with the lock's left edge.
    EXPECT_LE(title.rect.BoundsIn(next.node.rect).Right(),
              next.node.FindChild("Locked")->rect.BoundsIn(next.node.rect).x);
    stage.Shot("lesson-button-long-locked.png");
}

} // namespace
} // namespace Tavro::UI
