#include "core/localisation/MissingTranslationsSink.h"
#include "devtools/playground/Gallery.h"
#include "engine/input/Pointer.h"
#include "engine/scene/Factory.h"
#include "engine/text/Label.h"
#include "media/testing/MediaStage.h"

#include <gmock/gmock.h>

namespace Tavro::UI::Playground {
namespace {

using testing::IsEmpty;

constexpr float tolerance = 0.5f;

struct Walk : testing::Test {
    /// What is wrong with what stands below a node.
    void Check(Node& top, const std::string& where) {
        for (auto* label : top.GetInChildren<Label>())
            CheckFits(*label, where);
        for (auto* component : top.GetInChildren<Component>())
            CheckTouchArea(*component, where);
        auto& missing = *stage.container.Get<MissingTranslationsSinkImpl>();
        EXPECT_THAT(missing.Templates(), IsEmpty()) << where << " has texts without Spanish";
    }

    static void CheckFits(const Label& label, const std::string& where) {
        Vec2 box = label.node.rect.Size();
        for (auto& line : label.Layout().Lines()) {
            EXPECT_LE(line.box.width, box.x + tolerance)
                << where << ": \"" << label.ShownText() << "\" is wider than its place";
        }
        EXPECT_LE(label.PreferredHeight(), box.y + tolerance)
            << where << ": \"" << label.ShownText() << "\" is higher than its place";
    }

    static void CheckTouchArea(const Component& component, const std::string& where) {
        bool touched =
            dynamic_cast<const PressHandler*>(&component) || dynamic_cast<const ClickHandler*>(&component);
        if (!touched || component.node.Get<TouchArea>()) return;
        Vec2 size = component.node.rect.Size();
        EXPECT_GE(std::min(size.x, size.y), Space::touch)
            << where << ": " << component.node.name << " is too small";
    }

    MediaStage stage;
};

TEST_F(Walk, PagesShowEverythingInItsPlace) {
    for (size_t i = 0; i < PageCount(); ++i) {
        Screen& page = OpenPage(Build(stage.Root()), i);
        stage.Advance(1);
        Check(stage.Root(), PageName(i)); // popups stand beside the page
        page.node.Destroy();
    }
}

TEST_F(Walk, EveryTemplateCanBeMade) {
    for (auto& [name, make] : stage.container.Get<Templates>()->make) {
        Node& place = stage.Root().AddChild();
        place.rect.Fill();
        make(place);
        stage.Advance();
        Check(place, name);
        place.Destroy();
    }
}

TEST_F(Walk, TheGalleryLeafsThroughThem) {
    Build(stage.Root()).Add<Gallery>();
    stage.Advance();
    for (size_t i = 0; i <= PageCount(); ++i) {
        EXPECT_TRUE(stage.Sees(PageName(i % PageCount())));
        stage.TapAt({145.5f, -380});
        stage.Advance(0.35f);
    }
}

} // namespace
} // namespace Tavro::UI::Playground
