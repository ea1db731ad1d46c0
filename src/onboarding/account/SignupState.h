#pragma once

#include "engine/reactive/Property.h"
#include "model/record/Text.h"

namespace Tavro {

/// What a new learner has typed before there is an account. Never stored.
class SignupState {
public:
    const Engine::Property<Model::Text>& SignupName() const { return name; }
    const Engine::Property<Model::Text>& SignupEmail() const { return email; }
    void SetSignupName(Model::Text value) { name.Set(std::move(value)); }
    void SetSignupEmail(Model::Text value) { email.Set(std::move(value)); }

    Model::Secret password;
    /// Belongs to the questionnaire, not to the learner: `Clear` keeps it.
    Model::Text questionnaireVersion;

    void Clear() {
        name.Set({});
        email.Set({});
        password = {};
    }

private:
    Engine::Property<Model::Text> name;
    Engine::Property<Model::Text> email;
};

} // namespace Tavro
