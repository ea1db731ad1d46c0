/*
 * Opens every page and every template of the playground and looks for layout flaws, then leafs
 * through the gallery by its button. Pages and templates are taken from the playground's own
 * lists, so new ones are covered without a change here.
 */
#include "devtools/playground/Gallery.h"
#include "engine/scene/Factory.h"
#include "media/testing/MediaStage.h"
#include "ui/testing/Flaws.h"

#include <gmock/gmock.h>

namespace Tavro::UI::Playground {
namespace {

using testing::IsEmpty;

struct Walk : testing::Test {
    void Check(Node& top, const std::string& where) { EXPECT_THAT(Flaws(top), IsEmpty()) << where; }

    MediaStage stage;
};

TEST_F(Walk, PagesShowEverythingInItsPlace) {
    for (size_t i = 0; i < PageCount(); ++i) {
        Screen& page = OpenPage(Build(stage.Root()), i);
        stage.Advance(1);
        Check(stage.Root(), PageName(i)); // popups stand beside the page
        // Removed before the next page is opened, as the check covers the whole root and would
        // find leftovers too.
        page.node.Destroy();
    }
}

TEST_F(Walk, EveryTemplateCanBeMade) {
    for (auto& [name, make] : stage.container.Get<Templates>()->make) {
        Node& place = stage.Root().AddChild();
        // Gives the template a parent as large as the stage to lay itself out in.
        place.rect.Fill();
        make(place);
        stage.Advance();
        Check(place, name);
        place.Destroy();
    }
}

TEST_F(Walk, TheGalleryLeafsThroughThem) {
    stage.device.display.screen.Set(ScreenShape::Plain({750, 1624})); // as in its window
    Build(stage.Root()).Add<Gallery>();
    stage.Advance();
    // Goes one step further than there are pages: with 5 pages, i = 5 expects page 0 again, so the
    // last Next has to wrap around.
    for (size_t i = 0; i <= PageCount(); ++i) {
        EXPECT_TRUE(stage.Sees(PageName(i % PageCount())));
        stage.Tap("Next");
        stage.Advance(0.35f);
    }
}

} // namespace
} // namespace Tavro::UI::Playground
