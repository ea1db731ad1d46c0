// The example of docs/architecture.md. The last test keeps the two equal.

// [example]
#include "engine/draw/Shape.h"
#include "engine/input/Pointer.h"
#include "engine/testing/TestStage.h"

#include <gtest/gtest.h>

using namespace Engine;

namespace {

/// Swings when it is touched.
class Bell : public Component, public ClickHandler {
    void OnCreated() override {
        node.rect.SetSize({56, 56});
        node.rect.SetPivot({0.5f, 1}); // hangs from its top
        node.Add<Shape>(BoxStyle{.fill = Colour::Hex(0xFFBA26), .corners = Corners::Round()});
    }
    void OnPointerClick(Pointer&) override { swinging = Swing(); }

    Routine Swing() {
        for (float angle : {24.f, -12.f, 0.f})
            co_await Play(Turn(angle));
    }
    Tween Turn(float angle) { return To(*this, &Bell::Angle, &Bell::SetAngle, angle, 0.1f); }
    float Angle() const { return node.rect.Rotation(); }
    void SetAngle(float angle) { node.rect.SetRotation(angle); }

    RoutineSlot swinging; // a new touch starts the swing anew
};

TEST(Bell, SwingsAndComesToRest) {
    TestStage stage;
    Node& bell = stage.Root().AddChild("Bell");
    bell.Add<Bell>();
    stage.Tap("Bell");
    stage.Advance(0.08f);
    EXPECT_GT(bell.rect.Rotation(), 10);
    stage.Advance(0.5f);
    EXPECT_EQ(bell.rect.Rotation(), 0);
    stage.Shot("bell.png"); // into shots/
}

} // namespace
// [example]

#include <fstream>
#include <sstream>

// Returns what stands after the first `begin` and before the next `end` in a file below the source
// folder. `end` is searched for only behind `begin`, so both may be the same text.
static std::string Between(const std::string& file, const std::string& begin, const std::string& end) {
    std::stringstream text;
    text << std::ifstream(std::string(TAVRO_SOURCE_DIR) + "/" + file).rdbuf();
    std::string all = text.str();
    size_t from = all.find(begin) + begin.size();
    return all.substr(from, all.find(end, from) - from);
}

TEST(Documentation, ShowsTheExampleAsItIsCompiled) {
    // The literals spell the line break as an escape, so in the file's own text only the real
    // marker lines match them.
    std::string compiled = Between("tests/engine/ExampleTest.cpp", "// [example]\n", "// [example]\n");
    // The search text swallows the first `#include` of the document's code block, so the same
    // eight characters are cut from the compiled side.
    EXPECT_EQ(Between("docs/architecture.md", "```cpp\n#include", "```"), compiled.substr(8));
}
