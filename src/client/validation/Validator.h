#pragma once

#include <string_view>

namespace Tavro {

/// Says whether a text that a learner typed can be used: "general", "email", "name" or "password".
class Validator {
public:
    virtual ~Validator() = default;
    virtual bool Validate(std::string_view text) const = 0;
};

} // namespace Tavro
