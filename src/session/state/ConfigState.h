/*
 * Keeps the configuration in one observable property and reads from it for both of its interfaces,
 * so a new response shows in all the getters at once.
 */
#pragma once

#include "client/request/HeldConfiguration.h"
#include "core/log/Logger.h"
#include "core/services/Learner.h"
#include "engine/reactive/Property.h"
#include "model/record/Text.h"

namespace Tavro {

/// The server's last configuration.
class ConfigState : public HeldConfiguration, public ServerConfig {
public:
    using ResponseRef = Model::Ref<Model::ConfigResponse>;

    void SetResponse(const ResponseRef& newResponse);

    /// Nothing until the first one has arrived.
    const Engine::Property<ResponseRef>& ConfigResponse() const { return response; }
    /// All zeros before that.
    Uuid ConfigUuid() const override;
    // Absent before the first configuration; LearnerCountry turns that into an empty string.
    Model::Text Country() const;

    ResponseRef Current() const override { return response.Get(); }
    std::string LearnerCountry() const override { return Country().OrEmpty(); }

private:
    static constexpr Logger log = LogFactory::Create<ConfigState>();

    Engine::Property<ResponseRef> response;
};

} // namespace Tavro
