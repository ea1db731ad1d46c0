#pragma once

#include "Items.h"
#include "exercises/BindExercises.h"
#include "ui/testing/Flaws.h"

#include <gmock/gmock.h>

namespace Tavro::UI {

/// The modes with texts as long as they get, on a phone with a notch and on a low one. The pictures are in
/// the build folder, under "shots".
struct ExercisePictures : testing::TestWithParam<int> {
    struct Phone : ExerciseStage {
        explicit Phone(const ExerciseMode& mode) : ExerciseStage(mode) {
            BindExercises(container);
            if (GetParam() == 667) device.display.screen.Set(ScreenShape::Plain({750, 1334}));
        }
        void Save(const std::string& name) {
            Shot(std::filesystem::path(TAVRO_BUILD_DIR) / "shots" /
                 (std::to_string(GetParam()) + "-" + name + ".png"));
        }
        /// For pages that don't scroll: all texts have to fit.
        void Shoot(const std::string& name) {
            Save(name);
            Rect screen = Root().rect.Box();
            screen.height -= GetParam() == 667 ? 47 : 91; // the lesson's bar
            for (auto& thing : Things()) {
                if (thing.text.empty()) continue;
                EXPECT_EQ(thing.box.Intersect(screen).height, thing.box.height) << name << ": " << thing.text;
                auto* label = thing.node->Get<Label>();
                EXPECT_TRUE(!label || label->PreferredHeight() <= thing.node->rect.Height() + 0.5f)
                    << name << ": \"" << thing.text << "\" doesn't fit";
            }
        }
        void TapAndWait(const char* what, float seconds) {
            Tap(what);
            Advance(seconds);
        }
    };
};

} // namespace Tavro::UI
