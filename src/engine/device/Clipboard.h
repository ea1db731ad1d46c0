#pragma once

#include <string>

namespace Engine {

/// The system's own: whoever copied last counts, here or in another program.
class Clipboard {
public:
    virtual ~Clipboard() = default;

    /// Empty where something else than a text was copied, such as a picture.
    virtual std::string Text() const = 0;
    virtual void Copy(const std::string& text) = 0;
};

} // namespace Engine
