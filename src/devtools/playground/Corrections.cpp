/*
 * Shows a short talk in speech bubbles, one of which has its corrections played. The local add
 * builds each bubble in a column and returns it, so that the wrong line can get a Corrector once
 * all lines are there.
 */
#include "devtools/playground/Pages.h"
#include "exercises/reacting/ReactBySpeakingConversationBubble.h"
#include "media/audio/SessionItemAudioController.h"

namespace Tavro::UI::Playground {

namespace {

/// Corrects a line when it comes into view.
struct Corrector : Component {
    explicit Corrector(ReactBySpeakingConversationBubble& line) : line(line) {}
    // Waits for the first frame, when the page has been built, and then half a second more, so
    // that the uncorrected line is seen first.
    void OnFirstFrame() override { Play(line->PlayTextCorrections().Delay(0.5f)); }

    Handle<ReactBySpeakingConversationBubble> line;
};

} // namespace

void Corrections(Build page) {
    using enum ReactBySpeakingColorState;
    using enum Model::TextOperationType;
    Build lines = page.At(20, 60, 335, 0).Column({.gap = 10});
    Inject<SessionItemAudioController> controller;
    auto add = [&](ReactBySpeakingConversationBubble::Data line) -> ReactBySpeakingConversationBubble& {
        line.audio = controller->Preload(nullptr);
        auto& bubble = lines.Add<ReactBySpeakingConversationBubble>();
        bubble.SetData(std::move(line));
        return bubble;
    };
    add({.text = "Hi! I'm making a salad. Do you want some?"});
    add({.text = "Yes, please. Thank you!", .colorState = Perfect, .alignRight = true});
    auto& wrong = add({.text = "I can Can I help with the tomato tomatoes?",
                       .corrections = {{Delete, {0, 5}},
                                       {Insert, {6, 5}},
                                       {Equals, {12, 13}},
                                       {Delete, {26, 6}},
                                       {Insert, {33, 8}},
                                       {Equals, {41, 1}}},
                       .alignRight = true});
    add({.text = "Yes! Please wash them."});
    add({.text = "Can I help with the tomatoes?", .colorState = Example, .alignRight = true});
    wrong.node.Add<Corrector>(wrong);
}

} // namespace Tavro::UI::Playground
