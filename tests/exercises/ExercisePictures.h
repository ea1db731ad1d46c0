#pragma once

#include "Items.h"
#include "exercises/BindExercises.h"
#include "ui/testing/Flaws.h"

#include <gmock/gmock.h>

namespace Tavro::UI {

/// A picture for the eye alone, such as of a moment within a movement.
inline void SavePicture(TestStage& stage, const std::string& name) {
    std::string file = std::to_string(testing::TestWithParam<int>::GetParam()) + "-" + name + ".png";
    stage.Shot(std::filesystem::path(TAVRO_BUILD_DIR) / "shots" / file);
}

/// Saves a picture of a page at rest and looks for what a learner would stumble over. No text may stand
/// behind the lesson's bar.
inline void ShootPage(TestStage& stage, const std::string& name) {
    SavePicture(stage, name);
    // Items come in Spanish already.
    EXPECT_THAT(Flaws(stage.Root()), testing::Each(testing::HasSubstr("has no Spanish"))) << name;
    EXPECT_THAT(Overlaps(stage), testing::IsEmpty()) << name;
    Rect belowBar = stage.Root().rect.Box();
    belowBar.height -= testing::TestWithParam<int>::GetParam() == 667 ? 47 : 91;
    for (auto& thing : stage.Things()) {
        if (thing.text.empty()) continue;
        EXPECT_EQ(thing.box.Intersect(belowBar).height, thing.box.height) << name << ": " << thing.text;
    }
}

/// The modes with texts as long as they get, on a phone with a notch and on a low one. The pictures are in
/// the build folder, under "shots".
struct ExercisePictures : testing::TestWithParam<int> {
    struct Phone : ExerciseStage {
        explicit Phone(const ExerciseMode& mode) : ExerciseStage(mode) {
            BindExercises(container);
            if (GetParam() == 667) device.display.screen.Set(ScreenShape::Plain({750, 1334}));
        }
        void Shoot(const std::string& name) { ShootPage(*this, name); }
        void TapAndWait(const char* what, float seconds) {
            Tap(what);
            Advance(seconds);
        }
    };
};

} // namespace Tavro::UI
