#pragma once

#include "model/record/Text.h"

namespace Tavro {

/// Decides whether a typed text can be sent. Bound as "general", "name", "email" and "password".
class Validator {
public:
    virtual ~Validator() = default;
    virtual bool Validate(const Model::Text& input) const = 0;
};

/// Any text that isn't empty.
class ValidatorGeneral : public Validator {
public:
    bool Validate(const Model::Text& input) const override { return !input.OrEmpty().empty(); }
};

class ValidatorName : public Validator {
public:
    bool Validate(const Model::Text& input) const override;
};

class ValidatorEmail : public Validator {
public:
    bool Validate(const Model::Text& input) const override;
};

class ValidatorPassword : public Validator {
public:
    bool Validate(const Model::Text& input) const override;
};

} // namespace Tavro
