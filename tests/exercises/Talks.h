/*
 * Builds recited conversations from short lists of lines and drives their recording turns.
 * RecitedTalk wraps the steps made by Talk, which turns each entry into a step through Line.
 * AwaitTurn then runs the stage until the button found by RecordButton can be used.
 */
#pragma once

#include "Items.h"
#include "exercises/speaking/BranchingTalk.h"
#include "media/recording/IconButtonDragable.h"

namespace Tavro::UI {

/// A step of a recited conversation. What the learner says begins with "+".
struct Said {
    const char* target;
    // Copied into the step as it is; nothing checks that it lies within the talk.
    int nextCorrectIndex = 0;
    const char* afterFailure = nullptr;
    const char* translation = "Sí, claro.";
};

inline Model::Ref<Model::SessionItemRecitedConversationRow> Line(std::string_view target,
                                                                 const char* translation) {
    // The sign only marks the speaker and is cut off: "+Hello" becomes "Hello" with isUser true.
    // An empty line belongs to the partner.
    bool isUser = target.starts_with('+');
    target.remove_prefix(isUser);
    // A view need not end in a null character, so it is copied before c_str() is taken.
    std::string text(target);
    return Make(Model::SessionItemRecitedConversationRow{
        .answer = Answer(text.c_str(), translation), .answerAudio = Sound(text.c_str()), .isUser = isUser});
}

inline BranchingTalk::Steps Talk(const std::vector<Said>& lines) {
    BranchingTalk::Steps steps;
    for (auto& said : lines) {
        // Without afterFailure the step has a null alternative. With it, both lines share one
        // translation.
        auto other = said.afterFailure ? Line(said.afterFailure, said.translation) : nullptr;
        steps.Add(Make(Model::SessionItemRecitedConversationStep{.item = Line(said.target, said.translation),
                                                                 .alternativeItem = other,
                                                                 .nextCorrectIndex = said.nextCorrectIndex}));
    }
    return steps;
}

inline Model::SessionItemAlternatives RecitedTalk(const std::vector<Said>& lines) {
    return {.recitedConversation =
                Make(Model::SessionItemRecitedConversation{.id = "a",
                                                           .exerciseItemId = 7,
                                                           .speakingItemId = 70,
                                                           .profileImage = Drawing("person-emma"),
                                                           .steps = Talk(lines)})};
}

inline IconButtonDragableLargeSpeak& RecordButton(TestStage& phone) {
    return *phone.Root().GetInChildren<IconButtonDragableLargeSpeak>().at(0);
}

/// Lets the partner talk until the learner can record their line.
inline void AwaitTurn(TestStage& phone) {
    // The button is looked up again at each check, so it may be replaced while the partner talks.
    if (!phone.AdvanceUntil([&] { return RecordButton(phone).Interactable(); }, 20))
        throw std::runtime_error("It is never the learner's turn\n" + phone.Describe());
}

} // namespace Tavro::UI
