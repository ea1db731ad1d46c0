/*
 * Plays slide shows on a stage with scripted pictures and hand-driven time, and checks which
 * slides show, how full the bar is and when the end is reported. Start() builds a show, gives it
 * its slides and starts it; tests then advance the stage and read Layers(). The expected times
 * follow one schedule: 3.5 seconds for the first slide, then a one-second fade and 3.5 seconds for
 * each further one, so 3.5, 8 and 12.5 seconds in all. The end callback destroys the show, so its
 * layers must be read before that.
 */
#include "onboarding/widgets/SlideShow.h"

#include "core/preferences/UserPreferences.h"
#include "engine/draw/Group.h"
#include "engine/text/Label.h"
#include "media/testing/MediaStage.h"
#include "model/record/Record.h"
#include "ui/testing/Flaws.h"
#include "ui/widgets/Progress.h"

#include <gmock/gmock.h>

namespace Tavro::UI {
namespace {

using testing::AllOf;
using testing::ElementsAre;
using testing::FloatNear;
using testing::Gt;
using testing::IsEmpty;
using testing::Lt;
using testing::Pair;

struct SlideShowTest : testing::Test {
    SlideShowTest() {
        // Pictures are looked up by address. One for each name that Start() uses is put in here,
        // so a test that wants a slow or failing picture has to erase its entry before Start().
        stage.container.Bind<ImageLoaderPrioritized, ScriptedPictures>().One<ScriptedPictures>();
        for (auto name : {"Uno", "Dos", "Tres"})
            stage.Pictures().local[Address(name)] = Engine::Image::Decode(PictureFile(4, 4));
    }
    static std::string Address(const std::string& name) {
        return "https://content/questionnaire/v2/" + name + "@3x.jpg";
    }
    void Start(int count) {
        std::vector<Model::Ref<Model::QuestionnaireSlideShowItem>> items;
        for (auto name : {"Uno", "Dos", "Tres"})
            if (count-- > 0)
                items.push_back(Make(Model::QuestionnaireSlideShowItem{.image = name, .text = name}));
        slides = Build(stage.Root()).At(32, 100, Space::textWidth, 0).Add<SlideShow>();
        slides->SetData({.options = Make(Model::QuestionnaireContentsSlideshowOptions{.items = items}),
                         .onSlideShowFinished = [this] {
                             ++finished;
                             slides->node.Destroy(); // as a page that leaves
                         }});
        slides->StartCarousel();
    }
    /// The slide before and the newest above it, with how far they have faded in.
    std::vector<std::pair<std::string, float>> Layers() {
        std::vector<std::pair<std::string, float>> layers;
        for (auto* layer : slides->node.GetInChildren<Engine::Group>())
            layers.emplace_back(layer->node.GetInChildren<Label>().front()->ShownText(), layer->Alpha());
        return layers;
    }

    MediaStage stage;
    Handle<SlideShow> slides;
    int finished = 0;
};

TEST_F(SlideShowTest, SlidesFadeIntoEachOtherWhileTheBarFills) {
    Start(3);
    stage.Advance(3.4f);
    EXPECT_THAT(Layers(), ElementsAre(Pair("Uno", 1), Pair("Dos", 0)));
    // 4.0 seconds in all, half way through the fade from 3.5 to 4.5. The bounds are wide, so the
    // exact curve of the fade doesn't matter.
    stage.Advance(0.6f);
    EXPECT_THAT(Layers(), ElementsAre(Pair("Uno", 1), Pair("Dos", AllOf(Gt(0.1f), Lt(0.9f)))));
    stage.Advance(0.6f);
    EXPECT_THAT(Layers(), ElementsAre(Pair("Dos", 1), Pair("Tres", 0)));
    stage.Advance(4.6f);
    EXPECT_THAT(Layers(), ElementsAre(Pair("Dos", 1), Pair("Tres", 1)));
    // 12.3 of 12.5 seconds are over, which is 0.984 of the bar. The next step passes the end, at
    // 12.7.
    stage.Advance(3.1f);
    EXPECT_THAT(slides->node.GetInChildren<ProgressBase>().front()->Progress(), FloatNear(0.985f, 0.01f));
    EXPECT_EQ(finished, 0);
    stage.Advance(0.4f);
    EXPECT_EQ(finished, 1);
}

TEST_F(SlideShowTest, WaitsForAPictureButNotForOneThatCantBeHad) {
    stage.Pictures().local.erase(Address("Dos"));
    Start(3);
    stage.Advance(8);
    EXPECT_THAT(Layers(), ElementsAre(Pair("Uno", 1), Pair("Dos", 0)));
    // The show has been held since 3.5 seconds. The failure releases it at 8, and the fade is over
    // by 9.1.
    stage.Pictures().Fail(Address("Dos"));
    stage.Advance(1.1f);
    EXPECT_THAT(Layers(), ElementsAre(Pair("Dos", 1), Pair("Tres", 0)));
}

TEST_F(SlideShowTest, WaitsForNoPictureLongerThanFiveSeconds) {
    stage.Pictures().local.erase(Address("Dos"));
    Start(3);
    // The wait begins when the fade is due, at 3.5, and ends at 8.5: nothing has moved at 8.4, and
    // at 9.7 the fade is complete.
    stage.Advance(8.4f);
    EXPECT_THAT(Layers(), ElementsAre(Pair("Uno", 1), Pair("Dos", 0)));
    stage.Advance(1.3f);
    EXPECT_THAT(Layers(), ElementsAre(Pair("Dos", 1), Pair("Tres", 0)));
}

TEST_F(SlideShowTest, WithoutPicturesItGoesOnAllTheSame) {
    stage.Get<UserPreferences>().disabledExerciseImages.Set(true);
    Start(3);
    stage.Advance(12.8f);
    EXPECT_EQ(finished, 1);
}

TEST_F(SlideShowTest, FinishesOnceWhateverItsLength) {
    struct {
        int slides;
        bool spedUp;
        float seconds;
    } cases[] = {{0, false, 0}, {1, false, 3.5f}, {2, false, 8}, {3, true, 0.25f}};
    for (auto& [count, spedUp, seconds] : cases) {
        stage.Get<UserPreferences>().shouldSpeedupAnimations.Set(spedUp);
        // Reset before Start(), so that an end reported while the show is being started still
        // counts.
        finished = 0;
        Start(count);
        if (seconds > 0) {
            // Looks 0.05 seconds before the expected end and 0.2 after it, for two slides at 7.95
            // and 8.2. The 5 seconds that follow would reveal a second report.
            stage.Advance(seconds - 0.05f);
            EXPECT_EQ(finished, 0) << count;
        }
        stage.Advance(0.25f);
        EXPECT_EQ(finished, 1) << count;
        stage.Advance(5);
        EXPECT_EQ(finished, 1) << count;
    }
}

TEST_F(SlideShowTest, LongCaptionsHaveRoomAboveTheBar) {
    slides = Build(stage.Root()).At(32, 100, Space::textWidth, 0).Add<SlideShow>();
    slides->SetData({.options = Model::FromJson<Model::QuestionnaireContentsSlideshowOptions>(R"({"items": [
        {"image": "Uno", "text": "Escuchas."},
        {"image": "Dos", "text": "Escuchas a gente que habla como en la calle, con sus pausas y sus prisas, y la entiendes cada vez mejor."}
    ]})")});
    slides->StartCarousel();
    // At 5 seconds the fade has brought up the long second caption, and the show, 8 seconds long,
    // is still running.
    stage.Advance(5);
    EXPECT_THAT(Flaws(stage.Root()), IsEmpty());
    stage.Shot("slides-long.png");
}

} // namespace
} // namespace Tavro::UI
