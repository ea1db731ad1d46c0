#pragma once

#include "engine/device/TestDevice.h"
#include "engine/reactive/Scheduler.h"
#include "engine/scene/Stage.h"

#include <filesystem>
#include <string>
#include <string_view>
#include <vector>

namespace Engine {

/// The app without a window: time goes by in steps of a frame, and a learner's touches are function calls.
/// Equal runs give equal pictures.
///
///     TestStage stage;
///     BuildLogin(stage.Root());
///     stage.Advance(0.3f);
///     stage.Tap("Continue");
///     stage.Shot("login.png");
///
/// What can't be done, such as a tap on something that is covered, throws and says what can be seen instead.
class TestStage {
public:
    static constexpr float frameSeconds = 1.f / 60;

    /// The screen is 375 × 812 points at two pixels each, with a notch.
    explicit TestStage(std::vector<std::filesystem::path> assetFolders = FolderAssets::Shipped());

    Scheduler scheduler;
    TestDevice device;
    Container container;
    Stage stage;

    Node& Root() { return stage.Root(); }

    /// Runs as many frames as fit into this time, at least one. Before each, real work such as a request is
    /// waited for; no virtual time goes by meanwhile.
    void Advance(float seconds = frameSeconds);
    /// Until the condition holds; false if it doesn't within this virtual time.
    bool AdvanceUntil(const std::function<bool()>& condition, float seconds = 10);

    // ---- What a learner does. Things are named by their node's name or by the whole text they show.

    void Tap(std::string_view what);
    /// The finger stays on it while time goes by.
    void Hold(std::string_view what, float seconds);
    /// Taps these words within a longer text, such as a link.
    void TapWords(std::string_view words);
    void TapAt(Vec2 canvasPoint);
    /// From the middle of something, with constant speed.
    void Drag(std::string_view from, Vec2 by, float seconds = 0.2f);
    void DragFrom(Vec2 canvasPoint, Vec2 by, float seconds = 0.2f);
    /// Into the field that has the keyboard.
    void Type(std::string_view text);
    void Press(Key key);
    /// Does something else for a while, and the phone stops the app.
    void PutAway(double seconds);

    // ---- What a learner sees

    struct Thing {
        Node* node;
        std::string text; ///< what a label or a field shows
        Rect box;         ///< in canvas space
        bool touchable;   ///< reacts to touch, and nothing covers its middle

        const std::string& Name() const { return node->name; }
    };
    /// All texts and all that reacts to touch, from back to front, as far as it is on the screen.
    std::vector<Thing> Things();
    /// A line for each of them.
    std::string Describe();
    bool Sees(std::string_view what);

    /// Saves the picture of the last frame and says where. Relative names go to the folder "shots".
    std::filesystem::path Shot(const std::filesystem::path& file);

private:
    void HoldAt(Vec2 canvasPoint, float seconds);
    void Collect(Node& node, float alpha, Rect visible, std::vector<Thing>& things);
    Thing Find(std::string_view what);
    [[noreturn]] void Fail(const std::string& problem);
};

/// How many nodes, subscriptions and clips there are. What a page has made is gone with it.
std::vector<int> WhatIsAlive();

} // namespace Engine
