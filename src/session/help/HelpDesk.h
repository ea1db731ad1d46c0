#pragma once

#include "engine/reactive/Property.h"
#include "model/record/Text.h"

namespace Tavro {

/// The outside service where learners find and ask for help. It shows its own pages over the app.
class HelpDesk {
public:
    enum class View { HelpCenter, Support, CreateRequest };

    virtual ~HelpDesk() = default;
    /// It takes a moment until the service can be used.
    virtual const Engine::Property<bool>& Initialized() const = 0;
    virtual void SetAnonymousIdentity(const std::string& email, const std::string& firstName) = 0;
    virtual void SetTokenIdentity(const Model::Secret& token) = 0;
    virtual void Open(View view) = 0;
};

} // namespace Tavro
