#pragma once

namespace Engine {

/// The keys that do something else than type a character.
enum class Key {
    Left,
    Right,
    Up,
    Down,
    Home,
    End,
    Backspace,
    Delete,
    Enter,
    Tab,
    Escape,
    // With Control:
    SelectAll,
    Copy,
    Cut,
    Paste
};

struct KeyPress {
    Key key;
    bool shift = false;    ///< extends the selection; with Tab it goes back
    bool word = false;     ///< goes by whole words
    bool repeated = false; ///< it is still held down
};

} // namespace Engine
