/*
 * Takes pictures of the roleplay's introduction as a beginner sees it, closed, opened and
 * scrolled, at two phone heights. Each test shows an item on its own phone, opens the useful
 * words, unfolds one and saves the page.
 */
#include "ExercisePictures.h"
#include "Roleplays.h"
#include "exercises/roleplay/ScreenExerciseRoleplayBot.h"
#include "session/state/ExerciseState.h"

namespace Tavro::UI {
namespace {

struct RoleplayIntroPictures : ExercisePictures {
    // Static because the base class Phone receives it before any member of Beginner exists.
    inline static const ExerciseMode roleplay = RoleplayBotMode();

    struct Beginner : Phone {
        explicit Beginner(const Model::SessionItemRoleplayBot& item) : Phone(roleplay) {
            // Has to be set before Show, as the level decides in which language the title appears.
            Get<ExerciseState>().userLevel = Model::UserLevel::Beginner;
            Show({.roleplayBot = Make(item)});
            Advance(1);
        }
    };
};

TEST_P(RoleplayIntroPictures, ClosedAndOpen) {
    Beginner phone(SoupForTwo());
    phone.Shoot("roleplay-intro");
    phone.TapAndWait("Ver palabras útiles", 1);
    phone.TapAndWait("bread", 0.6f);
    phone.Shoot("roleplay-intro-open");
}

TEST_P(RoleplayIntroPictures, LongLists) {
    Beginner phone(SoupWithLongLists());
    phone.TapAndWait("Ver palabras útiles", 1);
    phone.TapAndWait("onion", 0.6f);
    phone.Shoot("roleplay-intro-long");
    phone.Advance(7.5f);
    phone.Shoot("roleplay-intro-swipe");
    phone.DragFrom({0, 0}, {0, 350}, 1);
    phone.Advance(1);
    phone.TapWords("Could you tell");
    phone.Advance(0.6f);
    SavePicture(phone, "roleplay-intro-long-scrolled");
}

INSTANTIATE_TEST_SUITE_P(Heights, RoleplayIntroPictures, testing::Values(812, 667));

} // namespace
} // namespace Tavro::UI
