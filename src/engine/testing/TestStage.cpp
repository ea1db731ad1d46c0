/*
 * Runs a whole stage on a test device, so that a test can act and look as a person would. Gestures
 * feed the input and then advance the clock frame by frame, which handles them. To find a target
 * by name or text, the tree is walked anew into a list of visible things with their canvas boxes.
 * A target that is missing or can't be touched throws with a description of the screen.
 */
#include "engine/testing/TestStage.h"

#include "engine/audio/Clip.h"
#include "engine/draw/Compositor.h"
#include "engine/draw/Group.h"
#include "engine/input/InputField.h"
#include "engine/text/Label.h"

#include <cmath>
#include <sstream>
#include <stdexcept>

namespace Engine {
namespace {

constexpr double longestWork = 60;
constexpr int finger = 1;

/// The nearest node upwards that reacts to a tap.
const Node* Tappable(const Node* node) {
    for (; node; node = node->Parent()) {
        for (auto& component : node->Components()) {
            bool handles =
                dynamic_cast<ClickHandler*>(component.get()) || dynamic_cast<PressHandler*>(component.get());
            // An inactive handler is passed over, and the search goes on upwards.
            if (handles && component->Active()) return node;
        }
    }
    return nullptr;
}

std::string TextOf(const Node& node) {
    // A fully transparent label counts as having no text.
    if (auto* label = node.Get<Label>(); label && label->Active() && label->Alpha() > 0)
        return label->ShownText();
    if (auto* field = node.Get<InputField>(); field && field->Active()) return field->Text();
    return {};
}

} // namespace

TestStage::TestStage(std::vector<std::filesystem::path> assetFolders)
    : device(scheduler, std::move(assetFolders)), stage(scheduler, device.ports, container) {
    ScreenShape phone = ScreenShape::Plain({750, 1624});
    // At density 2 this leaves 34 canvas units free at the bottom and 44 at the top.
    phone.safeArea = {0, 2 * 34, 750, 1624 - 2 * (34 + 44)};
    device.display.screen.Set(phone);
}

// ---- Time

void TestStage::Advance(float seconds) {
    // At least one frame runs, however short the time.
    long frames = std::max(1L, std::lround(seconds / frameSeconds));
    for (long i = 0; i < frames; ++i) {
        // Waiting before each frame keeps the result from depending on how fast the work gets
        // done.
        if (!scheduler.WaitForPending(longestWork)) throw std::runtime_error("Work doesn't come to an end");
        device.clock.Advance(frameSeconds);
        stage.Frame();
    }
}

bool TestStage::AdvanceUntil(const std::function<bool()>& condition, float seconds) {
    // The condition is asked first, so one that already holds costs no frame, and it is asked once
    // more after the last frame before giving up.
    for (float waited = 0; !condition(); waited += frameSeconds) {
        if (waited >= seconds) return false;
        Advance();
    }
    return true;
}

// ---- What a learner does

void TestStage::Tap(std::string_view what) {
    Hold(what, frameSeconds);
}

void TestStage::Hold(std::string_view what, float seconds) {
    Thing thing = Find(what);
    if (!thing.touchable) Fail("\"" + std::string(what) + "\" can't be touched");
    HoldAt(thing.box.Centre(), seconds);
}

void TestStage::TapWords(std::string_view words) {
    for (auto& thing : Things()) {
        auto* label = thing.node->Get<Label>();
        size_t at = thing.text.find(words);
        if (!label || at == std::string::npos) continue;
        auto characters = label->Layout().Characters();
        for (size_t i = 0; i < characters.size(); ++i) {
            // The words are tapped at their first character. If no laid out character starts
            // there, the search goes on with the next thing.
            if (characters[i].offset != at) continue;
            return TapAt(thing.node->rect.ToCanvas(label->CharacterBox(int(i)).Centre()));
        }
    }
    Fail("No text has \"" + std::string(words) + "\"");
}

void TestStage::TapAt(Vec2 point) {
    HoldAt(point, frameSeconds);
}

void TestStage::HoldAt(Vec2 point, float seconds) {
    stage.input.Down(finger, point);
    Advance(seconds);
    stage.input.Up(finger, point);
    // Input is handled within a frame, so the release needs one more to take effect.
    Advance();
}

void TestStage::Drag(std::string_view from, Vec2 by, float seconds) {
    DragFrom(Find(from).box.Centre(), by, seconds);
}

void TestStage::DragFrom(Vec2 point, Vec2 by, float seconds) {
    stage.input.Down(finger, point);
    Advance();
    long steps = std::max(1L, std::lround(seconds / frameSeconds));
    for (long i = 1; i <= steps; ++i) {
        // Each position is computed from the start, so no rounding adds up: 100 units in 4 steps
        // pass 25, 50 and 75 and end at 100.
        stage.input.Move(finger, point + by * (float(i) / float(steps)));
        Advance();
    }
    stage.input.Up(finger, point + by);
    Advance();
}

void TestStage::Type(std::string_view text) {
    if (!stage.input.focus.Get()) throw std::runtime_error("No field has the keyboard");
    // One character after the other, as from a keyboard.
    while (!text.empty()) {
        size_t length = 1;
        // Bytes of the form 10xxxxxx continue a UTF-8 character, so the two bytes of é are typed
        // together.
        while (length < text.size() && (text[length] & 0xC0) == 0x80)
            ++length;
        stage.input.Type(std::string(text.substr(0, length)));
        text.remove_prefix(length);
    }
    Advance();
}

void TestStage::Press(Key key) {
    stage.input.Press({key});
    Advance();
}

void TestStage::PutAway(double seconds) {
    stage.SetFocus(false);
    // SetFocus only queues the news, so this frame tells of the loss before the time passes. The
    // return is told in the next frame that the test runs.
    stage.Frame();
    device.clock.SetFrozen(true);
    device.clock.Advance(seconds);
    device.clock.SetFrozen(false);
    stage.SetFocus(true);
}

// ---- What a learner sees

void TestStage::Collect(Node& node, float alpha, Rect visible, std::vector<Thing>& things) {
    if (!node.ActiveInTree()) return;
    // Alphas of nested groups multiply: 0.5 within 0.5 leaves 0.25. At zero the whole branch is
    // left out.
    if (auto* group = node.Get<Group>(); group && group->Active()) alpha *= group->Alpha();
    if (alpha <= 0) return;
    Rect box = node.rect.BoundsIn(Root().rect);
    // The visible part is passed by value, so a mask cuts this node and what is below it, but not
    // its siblings.
    if (auto* mask = node.Get<Mask>(); mask && mask->Active()) visible = visible.Intersect(box);

    Thing thing{&node, TextOf(node), box.Intersect(visible), false};
    const Node* tappable = Tappable(&node);
    // Listed is what has a text or reacts to taps itself; plain boxes are left out, though their
    // children are still visited.
    if (!thing.box.Empty() && (!thing.text.empty() || tappable == &node)) {
        const Node* hit = stage.input.NodeAt(thing.box.Centre());
        // The hit may be any node within the one that reacts, such as a label on a button.
        // Something else lying over the centre makes the thing untouchable.
        thing.touchable = tappable && hit && hit->IsWithin(*tappable);
        things.push_back(thing);
    }
    // Parents come before children and lower siblings before upper ones, so the list is in drawing
    // order, which Find relies on.
    for (auto* child : node.Children())
        Collect(*child, alpha, visible, things);
}

std::vector<TestStage::Thing> TestStage::Things() {
    std::vector<Thing> things;
    Collect(Root(), 1, Root().rect.Box(), things);
    return things;
}

std::string TestStage::Describe() {
    std::ostringstream lines;
    Vec2 canvas = stage.CanvasSize();
    // Canvas coordinates start in the middle with y upwards: on a canvas 812 high, a box whose top
    // is at 406 is listed at 0.
    for (auto& thing : Things()) {
        // From the top left, as screens are measured on paper.
        lines << (thing.touchable ? "touch " : "      ") << std::lround(thing.box.x + canvas.x / 2) << ' '
              << std::lround(canvas.y / 2 - thing.box.Top()) << ", " << std::lround(thing.box.width) << "×"
              << std::lround(thing.box.height) << "  " << thing.Name() << "  \"" << thing.text << "\"\n";
    }
    return lines.str();
}

void TestStage::Fail(const std::string& problem) {
    throw std::runtime_error(problem + ". On the screen:\n" + Describe());
}

bool TestStage::Sees(std::string_view what) {
    auto things = Things();
    return std::any_of(things.begin(), things.end(),
                       [&](auto& thing) { return thing.Name() == what || thing.text == what; });
}

TestStage::Thing TestStage::Find(std::string_view what) {
    const Thing* best = nullptr;
    auto things = Things();
    // A later match replaces an earlier one, unless that would give up a touchable one for one
    // that isn't.
    for (auto& thing : things) {
        if (thing.Name() != what && thing.text != what) continue;
        // Of equal ones, the topmost that can be touched.
        if (!best || thing.touchable || !best->touchable) best = &thing;
    }
    // Fail throws, so there is a match below.
    if (!best) Fail("There is no \"" + std::string(what) + "\"");
    // Returned as a copy, because the list it points into ends here.
    return *best;
}

std::filesystem::path TestStage::Shot(const std::filesystem::path& file) {
    // A relative path goes below the folder "shots" in the working directory.
    std::filesystem::path target = file.is_absolute() ? file : "shots" / file;
    std::filesystem::create_directories(target.parent_path());
    stage.Picture().SavePng(target);
    return std::filesystem::absolute(target);
}

// Counts nodes, subscriptions and clips, in this order; lists taken before and after a test differ
// if it left some behind.
std::vector<int> WhatIsAlive() {
    return {Alive<Node>::Count(), Alive<Subscription>::Count(), Alive<Clip>::Count()};
}

} // namespace Engine
