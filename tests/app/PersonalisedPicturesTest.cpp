/*
 * Takes pictures of dashboard pages and lesson splashes for several learners on two screen
 * heights, and checks them for flaws and overlaps. The fixture sets the screen and the network
 * before it begins, because the first page is already built from the answers. On the lower screen
 * these pass through OtherWords, which puts longer texts into them. Shoot saves a picture and
 * looks for flaws, while overlaps are checked by the tests themselves.
 */
#include "Looks.h"
#include "ProgrammeLearner.h"
#include "core/text/TextUtilities.h"
#include "dashboard/personalised/ExpandableRow.h"
#include "ui/controls/ButtonBase.h"
#include "ui/testing/Flaws.h"

#include <gmock/gmock.h>

namespace Tavro {
namespace {

using testing::IsEmpty;

/// A network on which the backend says other words.
struct OtherWords : Engine::HttpClient {
    // The request goes on unchanged and only the answer is edited. `done` is copied into the
    // callback, since the answer may arrive after this call has returned.
    Engine::HttpExchange Send(Engine::HttpRequest request, Done done, Thread thread) override {
        auto change = [done](Engine::HttpResponse response) {
            for (auto& [usual, other] : words)
                TextUtilities::ReplaceAll(response.body, usual, other);
            done(std::move(response));
        };
        return network->Send(std::move(request), change, thread);
    }

    // Applied one after the other to the whole body. The names include their JSON quotes, so "Ana"
    // is replaced as a complete value and not inside a longer text.
    static constexpr std::pair<std::string_view, std::string_view> words[]{
        {R"("Lucía")", R"("María de los Ángeles Fernández")"},
        {R"("Ana")", R"("María de los Ángeles Fernández")"},
        {R"("number":17)", R"("number":117)"},
        {"Una receta por teléfono", "Invitar a los compañeros con would you like"},
        {"Un boleto de ida", "Escucha a fondo en la estación"}};
    // Not owned, and used without a check, so it has to be set before the first request.
    HttpClient* network = nullptr;
};

/// Whole pages of learners with a programme, from the top to the end: on a phone with a notch, and with the
/// longest words on a low one. The pictures are in the build folder, under "shots/programme".
struct PersonalisedPictures : testing::TestWithParam<std::tuple<const char*, int>> {
    PersonalisedPictures() {
        auto [key, height] = GetParam();
        TakeScreen(learner, height);
        // Linked up before Begin, so that the first answers are changed too. At height 812 the
        // learner's own network stays in place and the words remain as they are.
        longest.network = &learner.network;
        if (height == 667) learner.device.http.network = &longest;
        learner.Begin(key);
    }
    void Shoot(const std::string& what) {
        auto [key, height] = GetParam();
        auto file = std::to_string(height) + "-" + key + "-" + what + ".png";
        learner.Shot(std::filesystem::path(TAVRO_BUILD_DIR) / "shots/programme" / file);
        EXPECT_THAT(UI::Flaws(learner.Root()), IsEmpty()) << what;
    }

    // The order matters: the learner comes last and is destroyed first, so its device never points
    // to an OtherWords that is gone.
    Sandbox sandbox;
    OtherWords longest;
    ProgrammeLearner learner{sandbox};
};

TEST_P(PersonalisedPictures, NothingIsClippedOrOverlaps) {
    auto& page = *learner.Root().GetInChildren<UI::ScrollViewPdV3>().front();
    // Position 1 is the top and 0 the end. The names count the other way, so place 100 gives
    // page-0 and place 0 gives page-100.
    for (int place : {100, 75, 50, 25, 0}) {
        page.SetScrollPos(float(place) / 100);
        learner.Advance(1);
        Shoot("page-" + std::to_string(100 - place));
        EXPECT_THAT(UI::Overlaps(learner), IsEmpty()) << place;
    }

    if (!learner.Sees("Conoce qué aprendes en cada nivel. Leer más"))
        return; // the first version tells it all
    learner.TapWords("Leer más");
    learner.Advance(1);
    Shoot("levels");
    // Pressed directly rather than tapped, so rows outside the screen open as well.
    for (auto* row : learner.Root().GetInChildren<UI::ExpandableRow>())
        row->node.Get<UI::ButtonBase>()->DoButtonPressed();
    learner.Advance(1);
    Shoot("levels-open");
}

TEST_P(PersonalisedPictures, ASplashHasRoomForItsLesson) {
    if (!learner.NextLesson()) return; // a page to read comes first
    learner.OpenNextLesson();
    learner.Advance(3);
    Shoot("splash");
    EXPECT_THAT(UI::Overlaps(learner), IsEmpty());
}

// Each test runs for every learner at both heights. The height is part of the name, as the key
// alone would occur twice.
INSTANTIATE_TEST_SUITE_P(, PersonalisedPictures,
                         testing::Combine(testing::Values("ana", "v3-programme", "lucia-day-17",
                                                          "v5-week-one", "mateo", "v7-lesson", "v7-week"),
                                          testing::Values(812, 667)),
                         [](auto& info) {
                             return TestName(std::get<0>(info.param)) +
                                    std::to_string(std::get<1>(info.param));
                         });

} // namespace
} // namespace Tavro
